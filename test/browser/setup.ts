import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { launchBrowser } from '../../tools/browser.js';
import { buildGame, serveBuild } from '../../tools/serve.js';

declare module 'vitest' {
  interface ProvidedContext {
    /** The address of the production build. */
    gameUrl: string;
    /** The address of the built `expose-game.ts`. */
    exposeGameUrl: string;
    /** The address of the browser that all tests share. */
    browserUrl: string;
  }
}

const PAGES = ['index.html', 'dev.html', 'editor.html', 'test/browser/expose-game.ts'];

/** Builds the game and starts one server and one browser for all tests. */
export default async function setup(project: TestProject) {
  const folder = mkdtempSync(join(tmpdir(), 'game-tests-'));
  const outDir = join(folder, 'build');
  process.env.GAME_DATA = join(folder, 'data');
  // The client is built as for players. The server keeps its development routes, which create veterans.
  process.env.NODE_ENV = 'production';
  await buildGame({ outDir, pages: PAGES });
  process.env.NODE_ENV = 'test';
  const server = await serveBuild({ outDir, port: 0 });
  const browser = await launchBrowser().catch(async (error) => {
    await server.close();
    throw error;
  });
  const gameUrl = server.resolvedUrls?.local[0] ?? '';
  const script = readdirSync(join(outDir, 'assets')).find((file) => file.startsWith('expose-game'));
  project.provide('gameUrl', gameUrl);
  project.provide('exposeGameUrl', `${gameUrl}assets/${script}`);
  project.provide('browserUrl', browser.wsEndpoint());
  return async () => {
    await Promise.all([browser.close(), server.close()]);
    rmSync(folder, { recursive: true });
  };
}
