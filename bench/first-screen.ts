import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium, type Page } from 'playwright-core';
import { build, preview } from 'vite';
import type { Benchmark } from '../tools/benchmark.ts';
import { launchBrowser } from '../tools/browser.js';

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
async function sizeOfFirstScreen(): Promise<number> {
  const outDir = mkdtempSync(join(tmpdir(), 'game-build-'));
  await build({ logLevel: 'error', build: { outDir } });
  const server = await preview({ build: { outDir }, preview: { port: 0 } });
  const host = await launchBrowser();
  try {
    const browser = await chromium.connect(host.wsEndpoint());
    const page = await browser.newPage({ viewport: { width: 640, height: 360 } });
    const scripts = await scriptsOfFirstScreen(page, server.resolvedUrls!.local[0]!);
    const bytes = scripts.map((path) => gzipSync(readFileSync(join(outDir, path))).length);
    return bytes.reduce((sum, size) => sum + size) / 1024;
  } finally {
    await Promise.all([host.close(), server.close()]);
    rmSync(outDir, { recursive: true });
  }
}

export default [
  {
    name: 'the script that the first screen needs, compressed',
    measure: sizeOfFirstScreen,
    unit: 'KB',
    aim: 250,
  },
] satisfies Benchmark[];
