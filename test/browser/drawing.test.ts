/*
 * Compares exact colours read from the canvas, polling until the first expected one turns up. One
 * test checks blending, the other a layer that is activated after the graphics context was lost
 * and restored.
 */
import { expect, test } from 'vitest';
import { loseContext, openGame, shownColors } from './page.ts';

test('shaders draw with their parameters and switches, and blend with the background', async () => {
  const page = await openGame('dev.html?show=drawing');
  // (1, 0, 0.5) at an opacity of 102 over black, and red in a node with an opacity of 51.
  await expect.poll(() => shownColors(page)).toContain(0x660033);
  // Red at 51/255 over black leaves 255 × 0.2 = 51, which is 0x33.
  expect(await shownColors(page)).toContain(0x330000);
});

test('a layer that is made after the graphics context was lost shows all of its pictures', async () => {
  const page = await openGame('dev.html?show=drawing');
  await expect.poll(() => shownColors(page)).toContain(0x660033);
  const restoreContext = await loseContext(page);
  await restoreContext();
  await page.evaluate(() => {
    window.game.find('later')!.active = true;
  });
  await expect.poll(() => shownColors(page)).toContain(0x00ff00);
});
