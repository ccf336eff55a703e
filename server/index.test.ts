import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocket } from 'ws';
import { attach } from './index.ts';

async function start() {
  const http = createServer();
  attach(http);
  http.listen(0, 'localhost');
  await once(http, 'listening');
  const address = `localhost:${(http.address() as AddressInfo).port}`;
  return {
    address,
    ask: async (path: string, body?: string, Authorization = '') => {
      const response = await fetch(`http://${address}/api/${path}`, {
        method: 'POST',
        headers: { Authorization },
        body,
      });
      return response.text();
    },
    stop: () => new Promise((stopped) => http.close(stopped)),
  };
}

const STATUS = 'game/app/fish/api/get/status_v2';

test('players outlive the server, even one that ended while it was writing', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'game-data-'));
  process.env.GAME_DATA = folder;
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const first = await start();
  const login = await first.ask('platform/member/api/login/accessToken', '{"requestToken":""}');
  const { accessToken } = JSON.parse(login).data;
  const status = JSON.parse(await first.ask(STATUS, undefined, accessToken));
  expect(status).toMatchObject({ code: 200, data: { visitor: 1 } });

  const file = join(folder, 'players.json');
  writeFileSync(`${file}.new`, readFileSync(file, 'utf8').slice(0, 100));
  const second = await start();
  expect(JSON.parse(await second.ask(STATUS, undefined, accessToken))).toEqual(status);
  expect(JSON.parse(await second.ask(STATUS, undefined, 'made up'))).toMatchObject({ code: 401 });
  expect(JSON.parse(await second.ask(STATUS, '{', accessToken))).toMatchObject({ code: 400 });
  expect(await second.ask('files/items/coin.svg')).toContain('<svg');
  expect(await second.ask('files/items/..%2f..%2f..%2fpackage.json')).toBe('There is no such picture.');

  const socket = new WebSocket(`ws://${second.address}/ws/nowhere`);
  await once(socket, 'close');
  await Promise.all([first.stop(), second.stop()]);
});
