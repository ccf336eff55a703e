/*
 * Runs the attached game server on real HTTP ports and checks what depends on the network and the
 * disk: saving, restarts, repeated requests, origin and size limits, and files that cannot be read
 * or written. Each test has its own temporary data folder, whose path must be in the environment
 * before the server is attached. Tests compare responses with the saved file, and close their
 * servers before the folder is deleted.
 */
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { writeFrame } from '#src/framework/wire/frame.ts';
import { CannonFireMsg, EnterRoomMsg } from '#src/room/messages/index.ts';
import { attach } from './index.ts';

let file: string;

beforeEach(() => {
  const folder = mkdtempSync(join(tmpdir(), 'game-data-'));
  vi.stubEnv('GAME_DATA', folder);
  file = join(folder, 'players.json');
  // Vitest runs a function returned from beforeEach as the cleanup after the test.
  return () => rmSync(folder, { recursive: true });
});

async function start() {
  const http = createServer();
  attach(http);
  // Port 0 lets the system pick a free port, so two servers can run side by side. The number is
  // known only once the server is listening.
  http.listen(0, 'localhost');
  await once(http, 'listening');
  const address = `localhost:${(http.address() as AddressInfo).port}`;
  return {
    address,
    // Without a body the server reads an empty text, which it treats as an empty JSON object.
    ask: async (path: string, body?: string, Authorization = '') => {
      const response = await fetch(`http://${address}/api/${path}`, {
        method: 'POST',
        headers: { Authorization },
        body,
      });
      return response.text();
    },
    // Resolves after the server's own "close" handler, which stops the timers and saves a last
    // time.
    stop: () => new Promise((stopped) => http.close(stopped)),
  };
}

const LOGIN = 'platform/member/api/login/accessToken';
const STATUS = 'game/app/fish/api/get/status_v2';

test('players survive a restart, even after a crash during a write', async () => {
  const first = await start();
  const login = await first.ask(LOGIN, '{"requestToken":""}');
  const { accessToken } = JSON.parse(login).data;
  const status = JSON.parse(await first.ask(STATUS, undefined, accessToken));
  expect(status).toMatchObject({ code: 200, data: { visitor: 1 } });

  // Imitates a crash halfway through a write: the temporary file is cut off, while the real file
  // was not yet replaced.
  writeFileSync(`${file}.new`, readFileSync(file, 'utf8').slice(0, 100));
  const second = await start();
  expect(JSON.parse(await second.ask(STATUS, undefined, accessToken))).toEqual(status);
  expect(JSON.parse(await second.ask(STATUS, undefined, 'made up'))).toMatchObject({ code: 401 });
  // The token is valid here, so the 400 comes from the broken JSON alone.
  expect(JSON.parse(await second.ask(STATUS, '{', accessToken))).toMatchObject({ code: 400 });
  expect(await second.ask('files/items/coin.svg')).toContain('<svg');
  // The encoded slashes are not decoded, and the name does not fit the pattern for drawings, so no
  // file outside the folder is read.
  expect(await second.ask('files/items/..%2f..%2f..%2fpackage.json')).toBe('There is no such picture.');

  // The upgrade itself succeeds for an unknown path. The game server then closes the socket, as it
  // has no handler for it.
  const socket = new WebSocket(`ws://${second.address}/ws/nowhere`);
  await once(socket, 'close');
  await Promise.all([first.stop(), second.stop()]);
});

test('a request that is delivered twice runs once, and gets the same answer', async () => {
  const { address, stop } = await start();
  const logIn = async (device: string) => {
    // The submission number is the same for both devices, so the device must count as well when
    // repeats are recognised.
    const headers = { 'Repeated-Submission': '1750000000000', 'App-DeviceNum': device };
    const body = '{"requestToken":""}';
    return (await fetch(`http://${address}/api/${LOGIN}`, { method: 'POST', headers, body })).text();
  };
  const first = await logIn('A');
  expect(await logIn('A')).toBe(first);
  expect(await logIn('B')).not.toBe(first);
  // Three logins were sent, but the repeated one created nobody.
  expect(JSON.parse(readFileSync(file, 'utf8')).players).toHaveLength(2);
  await stop();
});

test('other origins and oversized bodies are refused before anything happens', async () => {
  const { address, stop } = await start();
  const logIn = async (headers: Record<string, string>, padding = '') => {
    const body = JSON.stringify({ requestToken: '', padding });
    return (await fetch(`http://${address}/api/${LOGIN}`, { method: 'POST', headers, body })).status;
  };
  // Another site, another port on the same host, and the literal text "null" that browsers send
  // for opaque origins.
  for (const origin of ['https://example.com', 'http://localhost:1', 'null']) {
    expect(await logIn({ origin })).toBe(403);
    // A refused upgrade surfaces in the client as an error that contains the HTTP status.
    const [error] = await once(new WebSocket(`ws://${address}/ws/room`, { origin }), 'error');
    expect(error.message).toContain('403');
  }
  // No origin is sent here, so the fetch metadata decides, and "same-site" is not enough.
  const codes = await fetch(`http://${address}/api/dev/codes`, {
    headers: { 'Sec-Fetch-Site': 'same-site' },
  });
  expect(codes.status).toBe(403);
  // The server reads an oversized body to its end, so the client receives the 413 instead of a
  // broken connection.
  expect(await logIn({}, 'a'.repeat(2_000_000))).toBe(413);
  expect(await logIn({ origin: `http://${address}` })).toBe(200);
  // Only the last request has created a player.
  expect(JSON.parse(readFileSync(file, 'utf8')).players).toHaveLength(1);
  await stop();
});

test('a file that cannot be written is reported once, and what it misses is saved later', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const { ask, stop } = await start();
  // A folder in the place of the temporary file makes every write fail.
  mkdirSync(`${file}.new`);
  const { accessToken } = JSON.parse(await ask(LOGIN, '{"requestToken":""}')).data;
  expect(JSON.parse(await ask(STATUS, undefined, accessToken))).toMatchObject({ code: 200 });
  // Both requests tried to save and failed, yet there is only one report, and it names the file.
  expect(report.mock.calls).toEqual([[expect.stringContaining(file)]]);
  expect(existsSync(file)).toBe(false);

  rmSync(`${file}.new`, { recursive: true });
  // This request creates nobody. The player found in the file is the one from the login whose save
  // had failed.
  await ask(STATUS, undefined, accessToken);
  expect(JSON.parse(readFileSync(file, 'utf8')).players).toHaveLength(1);
  await stop();
});

test('play in a room is saved without any further request', async () => {
  const { address, ask, stop } = await start();
  const { accessToken } = JSON.parse(await ask(LOGIN, '{"requestToken":""}')).data;
  const savedCoins = () => JSON.parse(readFileSync(file, 'utf8')).players[0].items.coin;
  const coins = savedCoins();
  const socket = new WebSocket(`ws://${address}/ws/room`, { origin: `http://${address}` });
  await once(socket, 'open');
  socket.send(writeFrame(EnterRoomMsg, 'send', { accessToken, enterRoomId: 1, cannonLevel: 10 }));
  // Waits for the server's first message after entering before the shot is fired.
  await once(socket, 'message');
  socket.send(writeFrame(CannonFireMsg, 'send', { rotation: 0 }));
  // No request follows the shot, so the regular save has to write it. It runs every second, hence
  // the polling. The shot costs 10 coins.
  await expect.poll(savedCoins, { timeout: 20_000 }).toBe(coins - 10);
  socket.close();
  await stop();
});

// An empty file, JSON that is cut off, a list in place of an object, and two players with the same
// id.
test.each(['', '{"players":[{"id"', '[]', '{"players":[{"id":1},{"id":1}],"tokens":[]}'])(
  'the damaged file "%s" is named in the error and left unchanged',
  (text) => {
    writeFileSync(file, text);
    // The file is read while attaching, so the error is thrown before the server listens and
    // before any save could overwrite the file.
    expect(() => attach(createServer())).toThrow(file);
    expect(readFileSync(file, 'utf8')).toBe(text);
  },
);
