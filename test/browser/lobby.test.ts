/*
 * Follows two ways into a room: a new player's taps from the login scene, and the page address
 * that seats a veteran directly.
 */
import { expect, test } from 'vitest';
import { openGame, tap } from './page.ts';

test('a new player finds the way into the first room', async () => {
  const page = await openGame('dev.html?show=LoginScene&quiet');
  await tap(page, '开始游戏');
  await tap(page, '快速开始');
  // The test ends as soon as the room's entry data is there, without waiting for the room to be
  // drawn.
  await page.waitForFunction(() => window.game.gx.SceneManager?.roomData.enterRoomData);
});

test('the development page takes a veteran to a table in the VIP room', async () => {
  const page = await openGame('dev.html?play=veteran&room=101');
  await page.waitForFunction(() => window.isComplete?.());
  expect(await page.evaluate(() => window.game.gx.AccountManager?.roomConfig.enterRoomId)).toBe(101);
});
