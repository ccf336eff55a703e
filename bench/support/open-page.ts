import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { build, preview } from 'vite';
import { launchBrowser } from '../../tools/browser.js';

const PAGE = 'bench/page/index.html';

/** Builds the benchmark's page, and lets `work` open it in a browser any number of times. An error in it is logged. */
export async function withBenchPage<Result>(work: (open: () => Promise<Page>) => Promise<Result>) {
  const folder = mkdtempSync(join(tmpdir(), 'game-bench-'));
  const outDir = join(folder, 'build');
  // The server behind the page only serves pictures; it must not touch the developer's players.
  process.env.GAME_DATA = join(folder, 'data');
  await build({
    logLevel: 'error',
    resolve: { alias: { 'node:crypto': resolve('bench/page/crypto.ts') } },
    build: { outDir, rollupOptions: { input: PAGE } },
  });
  const server = await preview({ build: { outDir }, preview: { port: 0 } });
  const host = await launchBrowser();
  try {
    const browser = await chromium.connect(host.wsEndpoint());
    return await work(async () => {
      const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
      page.on('pageerror', (error) => console.error(error));
      page.on(
        'console',
        (message) => message.type() === 'error' && console.error(message.text(), message.location().url),
      );
      await page.goto(`${server.resolvedUrls?.local[0]}${PAGE}`);
      await page.waitForFunction(() => window.bench, undefined, { polling: 100, timeout: 60_000 });
      return page;
    });
  } finally {
    await Promise.all([host.close(), server.close()]);
    rmSync(folder, { recursive: true });
  }
}
