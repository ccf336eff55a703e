import { expect, test } from 'vitest';
import { openGame, tap } from './page.ts';

test('a popup opens at a touch and closes at a touch beside it', async () => {
  const page = await openGame('dev.html?show=services');
  const texts = () => page.evaluate(() => window.game.texts());
  await tap(page, '弹窗');
  await expect.poll(texts).toContain('停服公告');
  await page.mouse.click(40, 40);
  await expect.poll(texts).not.toContain('停服公告');
});
