/*
 * Checks a popup in the page of services, first with a working network and then with its script's
 * first request left hanging.
 */
import { expect, test } from 'vitest';
import { openGame, takeErrors, tap, tapAny } from './page.ts';

test('a popup opens at a touch and closes at a touch beside it', async () => {
  const page = await openGame('dev.html?show=services');
  const texts = () => page.evaluate(() => window.game.texts());
  await tap(page, '弹窗');
  await expect.poll(texts).toContain('停服公告');
  await page.mouse.click(40, 40);
  await expect.poll(texts).not.toContain('停服公告');
});

test('a popup whose script got no answer opens once the network is back', async () => {
  const page = await openGame('dev.html?show=services');
  let requests = 0;
  // The first request is neither continued nor aborted, so it stays pending; the second and later
  // ones go through.
  await page.route(/\/UpdateTipsPop-/, (route) => {
    if (++requests > 1) route.continue();
  });
  // Each poll taps again if the button can be reached, because one tap may only start the request
  // that hangs.
  const openAgain = async () => {
    await tapAny(page, '弹窗');
    return page.evaluate(() => window.game.texts());
  };
  await expect.poll(openAgain).toContain('停服公告');
  expect(takeErrors(page).join()).toContain('The screen "UpdateTipsPop" can\'t be loaded');
});
