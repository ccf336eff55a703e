import { test } from 'vitest';
import { openGame, tap } from './page.ts';

test('a new player finds the way into the first room', async () => {
  const page = await openGame('dev.html?show=LoginScene');
  await tap(page, '开始游戏');
  await tap(page, '快速开始');
  await page.waitForFunction(() => window.game.gx.SceneManager?.roomData.enterRoomData);
});
