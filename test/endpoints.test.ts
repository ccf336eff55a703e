import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { GameUrls } from '#framework';
import { GameServer } from '#server/game-server.ts';

/** Logins and payments that need a mini-game platform, so a browser never requests them. */
const MINI_GAMES_ONLY = [
  'GetWXLoginToken',
  'WXLogin',
  'bdSwanidAuth',
  'jdGetRequestToken',
  'WXCreateOrder',
  'WXCreateTradOrder',
];

const source = join(import.meta.dirname, '../src');

test('the local server handles every endpoint that the client uses', () => {
  // Keys are often passed through tables and props, so every quoted word counts, not only those in a `Linker` call.
  const quoted = new Set(
    readdirSync(source, { recursive: true, encoding: 'utf8' })
      .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|\bendpoints\.ts$/.test(file))
      .flatMap((file) => readFileSync(join(source, file), 'utf8').match(/(?<=['"`])\w+(?=['"`])/g) ?? []),
  );
  const server = new GameServer({
    world: { now: () => 0, random: () => 0.5, after: () => () => {} },
  });
  const isUnknown = (url: string) => JSON.parse(server.answer({ url, headers: {} }).body).code === 404;

  const unanswered = Object.entries(GameUrls).filter(([key, { path }]) => quoted.has(key) && isUnknown(path));
  expect(unanswered.map(([key]) => key).sort()).toEqual([...MINI_GAMES_ONLY].sort());
});
