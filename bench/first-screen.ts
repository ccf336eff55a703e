import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import type { Benchmark } from '../tools/benchmark.ts';
import { withServedBuild } from './support/serve-build.ts';

/** Runs in the page: notes what has been fetched at the moment when the canvas is first shown. */
function noteFirstScreen() {
  new MutationObserver((changes, observer) => {
    if (!changes.some(({ target }) => target instanceof HTMLCanvasElement && !target.hidden)) return;
    observer.disconnect();
    Object.assign(window, { fetched: performance.getEntriesByType('resource').map(({ name }) => name) });
  }).observe(document, { subtree: true, attributeFilter: ['hidden'] });
}

/** The scripts that the login screen waits for, and the worker that it starts for its music. */
async function scriptsOfFirstScreen(page: Page, url: string): Promise<string[]> {
  await page.addInitScript(noteFirstScreen);
  const [worker] = await Promise.all([page.waitForEvent('worker'), page.goto(url)]);
  const fetched = await page.waitForFunction(() => (window as { fetched?: string[] }).fetched);
  const urls = new Set([...((await fetched.jsonValue()) ?? []), worker.url()]);
  return [...urls].map((url) => new URL(url).pathname).filter((path) => path.endsWith('.js'));
}

/** Builds the game as it is shipped, opens it in a browser, and adds up the scripts of its first screen. */
const sizeOfFirstScreen = () =>
  withServedBuild({}, async ({ browser, url, outDir }) => {
    const page = await browser.newPage({ viewport: { width: 640, height: 360 } });
    const scripts = await scriptsOfFirstScreen(page, url);
    const bytes = scripts.map((path) => gzipSync(readFileSync(join(outDir, path))).length);
    return bytes.reduce((sum, size) => sum + size) / 1024;
  });

export default [
  {
    name: 'the script that the first screen needs, compressed',
    measure: sizeOfFirstScreen,
    unit: 'KB',
    aim: 250,
  },
] satisfies Benchmark[];
