import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openGame } from './page.ts';

/** Taps the middle of a node, as soon as it is there. */
async function tap(page: Page, name: string) {
  await page.waitForFunction((name) => window.game?.find(name), name);
  const { x, y } = await page.evaluate((name) => {
    const { find, point } = window.game;
    return point(find(name) as never);
  }, name);
  await page.mouse.click(x, y);
}

test('a popup opens at a touch and closes at a touch beside it', async () => {
  const page = await openGame('dev.html?show=services');
  const texts = () => page.evaluate(() => window.game.texts());
  await tap(page, '弹窗');
  await expect.poll(texts).toContain('停服公告');
  await page.mouse.click(40, 40);
  await expect.poll(texts).not.toContain('停服公告');
});
