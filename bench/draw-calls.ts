/*
 * Measures the real game in a real browser. It builds `dev.html` into a temporary folder, serves
 * that folder and lets a room play for the run-up. Then it wraps the WebGL draw methods inside the
 * page and keeps the highest count of one frame. The folder, the server and the browser host
 * belong to a single measurement and are removed after it.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import type { Benchmark } from '../tools/benchmark.ts';
import { launchBrowser } from '../tools/browser.js';

/** Seconds until the sea is full and all seats fire. */
const RUN_UP = 15;
const FRAMES = 100;

/** Opens a room at its busiest, freezes it halfway, and counts the draw calls of the heaviest frame. */
async function countDrawCalls(): Promise<number> {
  const outDir = mkdtempSync(join(tmpdir(), 'game-build-'));
  await build({ logLevel: 'error', build: { outDir, rollupOptions: { input: 'dev.html' } } });
  const server = await preview({ build: { outDir }, preview: { port: 0 } });
  const host = await launchBrowser();
  try {
    const browser = await chromium.connect(host.wsEndpoint());
    const page = await browser.newPage({ viewport: { width: 640, height: 360 } });
    await page.goto(`${server.resolvedUrls?.local[0]}dev.html?show=room&rush`);
    await page.waitForTimeout(RUN_UP * 1000);
    return await page.evaluate(async (frames) => {
      let calls = 0;
      const card = WebGL2RenderingContext.prototype as unknown as Record<
        string,
        (...args: unknown[]) => void
      >;
      for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced']) {
        const draw = card[name]!;
        // The wrapper sits on the prototype, so it also counts for a context that already exists;
        // `this` is that context.
        card[name] = function (...args) {
          calls++;
          draw.apply(this, args);
        };
      }
      let most = 0;
      for (let i = 0; i < frames; i++) {
        // With 100 frames this is true at 50. An odd number of frames would never match, and the
        // freeze would be left out.
        if (i === frames / 2) window.game.gx.FishManager!.playFreeze(60);
        calls = 0;
        await new Promise(requestAnimationFrame);
        most = Math.max(most, calls);
      }
      return most;
    }, FRAMES);
  } finally {
    // The server reads from the folder, so both are closed before the folder is deleted.
    await Promise.all([host.close(), server.close()]);
    rmSync(outDir, { recursive: true });
  }
}

export default [
  {
    name: 'the busiest frame of the fullest moment in a room',
    measure: countDrawCalls,
    unit: 'draw calls',
    aim: 60,
  },
] satisfies Benchmark[];
