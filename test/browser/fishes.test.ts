/*
 * Passes once some colour on the canvas has red above 230, green below 130 and blue below 40, as
 * 0xff6410 has.
 */
import { expect, test } from 'vitest';
import { openGame, shownColors } from './page.ts';

test('fish appear in the colours of their pictures', async () => {
  const page = await openGame('dev.html?show=fishes');
  const isOrange = (color: number) => color >> 16 > 230 && ((color >> 8) & 255) < 130 && (color & 255) < 40;
  await expect.poll(async () => [...(await shownColors(page))].some(isOrange)).toBe(true);
});
