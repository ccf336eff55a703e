/*
 * Starts a real Vite server on a temporary folder and requests the players' file by several paths;
 * each answer is searched for the word `tokens`, which all the written files contain.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer } from 'vite';
import { expect, onTestFinished, test, vi } from 'vitest';
import { localServer } from '../tools/local-server.ts';

test("the development server does not serve the players' file", async () => {
  const root = mkdtempSync(join(tmpdir(), 'game-root-'));
  const folder = join(root, 'saves');
  mkdirSync(folder);
  vi.stubEnv('GAME_DATA', folder);
  for (const name of ['players.json', 'players.json.new', 'other.json']) {
    writeFileSync(join(folder, name), '{"players":[],"tokens":[]}');
  }
  const server = await createServer({
    root,
    configFile: false,
    logLevel: 'silent',
    plugins: [localServer()],
    server: { port: 0, watch: null },
  });
  onTestFinished(async () => {
    await server.close();
    rmSync(root, { recursive: true });
  });
  await server.listen();

  const isServed = async (path: string) =>
    (await (await fetch(server.resolvedUrls!.local[0] + path)).text()).includes('tokens');
  // Shows that files in this folder are served at all; otherwise a wrong path would pass the
  // checks below too.
  expect(await isServed('saves/other.json')).toBe(true);
  for (const end of ['', '.new', '?import', '?raw', '?import&raw']) {
    for (const start of ['saves', `@fs${folder}`]) {
      expect(await isServed(`${start}/players.json${end}`), start + end).toBe(false);
    }
  }
});
