/*
 * Starts the real game in the browser and judges it from outside, by the colours on the page and
 * by the requests that a touch causes.
 */
import { expect, test } from 'vitest';
import { drawFrame, loseContext, openGame, shownColors } from './page.ts';

test('the game starts and fills the page, also if the graphics context is lost before anything is drawn', async () => {
  const page = await openGame();
  // The page gets a colour of its own, so any spot that the canvas leaves uncovered shows up as
  // 0xff00ff.
  await page.addStyleTag({ content: 'body, #game { background: #ff00ff }' });
  await page.waitForSelector('canvas', { state: 'attached' });
  const restoreContext = await loseContext(page);
  await page.waitForSelector('canvas:not([hidden])');
  await drawFrame(page);
  await restoreContext();
  const picture = async () => {
    const colors = await shownColors(page);
    return { isPainted: colors.size > 1000, showsThePage: colors.has(0xff00ff) };
  };
  await expect.poll(picture).toEqual({ isPainted: true, showsThePage: false });
});

test('on a phone held upright the game is rotated, and touches land in the right place', async () => {
  const page = await openGame('', { viewport: { width: 360, height: 640 }, isMobile: true, hasTouch: true });
  let hasLoggedIn = false;
  page.on('request', (request) => {
    hasLoggedIn ||= request.url().includes('get/status');
  });
  // The start button's offset from the centre, in design units.
  const [right, down] = [130, 204];
  // Turned upright, the game's right points down the page and its down points left. At half scale
  // the tap lands at (180 - 102, 320 + 65) = (78, 385).
  const begin = async () => {
    await page.touchscreen.tap(180 - down / 2, 320 + right / 2);
    return hasLoggedIn;
  };
  await expect.poll(begin).toBe(true);
});
