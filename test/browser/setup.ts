import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { launchBrowser } from '../../tools/browser.js';
import { serveGame } from '../../tools/serve.js';

declare module 'vitest' {
  interface ProvidedContext {
    /** The address of the game as players get it. */
    gameUrl: string;
    /** The address of the browser that all tests share. */
    browserUrl: string;
  }
}

/** Builds the game and starts one server and one browser for all tests. */
export default async function setup(project: TestProject) {
  const folder = mkdtempSync(join(tmpdir(), 'game-tests-'));
  const outDir = join(folder, 'build');
  process.env.GAME_DATA = join(folder, 'data');
  const pages = ['index.html', 'dev.html', 'editor.html'];
  const server = await serveGame({ production: true, port: 0, outDir, pages });
  const browser = await launchBrowser().catch(async (error) => {
    await server.close();
    throw error;
  });
  project.provide('gameUrl', server.resolvedUrls?.local[0] ?? '');
  project.provide('browserUrl', browser.wsEndpoint());
  return async () => {
    await Promise.all([browser.close(), server.close()]);
    rmSync(folder, { recursive: true });
  };
}
