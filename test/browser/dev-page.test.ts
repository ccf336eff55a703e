/*
 * Opens the development page with `room=101` for a veteran, waits until the page reports itself
 * complete, and expects 101 as the entered room.
 */
import { expect, test } from 'vitest';
import { openGame } from './page.ts';

test('the development page takes a veteran to a table in the VIP room', async () => {
  const page = await openGame('dev.html?play=veteran&room=101');
  await page.waitForFunction(() => window.isComplete?.());
  expect(await page.evaluate(() => window.game.gx.AccountManager?.roomConfig.enterRoomId)).toBe(101);
});
