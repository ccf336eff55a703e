import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import { build, type InlineConfig, preview } from 'vite';
import { launchBrowser } from '../../tools/browser.js';

interface ServedBuild {
  browser: Browser;
  url: string;
  outDir: string;
}

/** Builds into a temporary folder, and serves that build and a browser for as long as `work` runs. */
export async function withServedBuild<Result>(
  config: InlineConfig,
  work: (served: ServedBuild) => Promise<Result>,
) {
  const folder = mkdtempSync(join(tmpdir(), 'game-bench-'));
  const outDir = join(folder, 'build');
  // The local server behind the build must not touch the developer's players.
  process.env.GAME_DATA = join(folder, 'data');
  await build({ ...config, logLevel: 'error', build: { ...config.build, outDir } });
  const server = await preview({ build: { outDir }, preview: { port: 0 } });
  const host = await launchBrowser();
  try {
    const browser = await chromium.connect(host.wsEndpoint());
    return await work({ browser, url: server.resolvedUrls!.local[0]!, outDir });
  } finally {
    await Promise.all([host.close(), server.close()]);
    rmSync(folder, { recursive: true });
  }
}
