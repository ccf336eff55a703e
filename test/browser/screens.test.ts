import { expect, test } from 'vitest';
import { openGame, takeErrors } from './page.ts';

test('every screen opens with its sample and is drawn and laid out without a fault', async () => {
  // Drawing without a graphics card takes time for each pixel, and the layout is the same at any size.
  const viewport = { width: 320, height: 180 };
  const page = await openGame('dev.html?tour&quiet&as=extreme', { viewport });
  await page.waitForFunction(() => window.tour);
  await page.evaluate(() => (window.isDrawing = true));
  const names = await page.evaluate(() => window.tour.names);
  expect(names).toContain('ShopPop');

  const faults: string[] = [];
  for (const name of names) {
    const found = await page.evaluate((name) => window.tour.visit(name), name).catch((error) => [error]);
    faults.push(...[...found, ...takeErrors(page)].map((fault) => `${name}: ${fault}`));
  }
  expect(faults).toEqual([]);
});
