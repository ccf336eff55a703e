/*
 * Builds the benchmark page once, then gives the callback a function that opens a fresh, ready tab
 * on each call, while server and browser last until the callback settles.
 */
import { resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { withServedBuild } from './serve-build.ts';

const PAGE = 'bench/page/index.html';

/** Builds the benchmark's page, which `work` can open in a browser any number of times. Page errors are logged. */
export function withBenchPage<Result>(work: (open: () => Promise<Page>) => Promise<Result>) {
  const config = {
    resolve: { alias: { 'node:crypto': resolve('bench/page/crypto.ts') } },
    build: { rollupOptions: { input: PAGE } },
  };
  return withServedBuild(config, ({ browser, url }) =>
    work(async () => {
      const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
      page.on('pageerror', (error) => console.error(error));
      page.on(
        'console',
        (message) => message.type() === 'error' && console.error(message.text(), message.location().url),
      );
      await page.goto(`${url}${PAGE}`);
      // Loading can finish before the page's scripts set `window.bench`, so callers get the page
      // only once it is truthy; the wait rejects after 60 seconds.
      await page.waitForFunction(() => window.bench, undefined, { polling: 100, timeout: 60_000 });
      return page;
    }),
  );
}
