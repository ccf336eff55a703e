/*
 * Tests the text field of the gift code popup through the browser's debugging protocol, which can
 * imitate an input method and a changing screen. Both tests depend on the order of their steps,
 * since each step starts from the typing state that the last one left.
 */
import { expect, test } from 'vitest';
import { openGame, tap } from './page.ts';

test('a text that the input method is still composing counts, and a key that ends it does nothing else', async () => {
  const page = await openGame('dev.html?show=ChangeAwardPop');
  const devTools = await page.context().newCDPSession(page);
  const compose = (text: string) =>
    devTools.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  // Sends only the release of Escape, with no press before it, so the popup must not take it for a
  // back key.
  const release = () => devTools.send('Input.dispatchKeyEvent', { type: 'keyUp', key: 'Escape' });

  await tap(page, '请输入兑换码');
  await compose('鱼');
  // Key code 229 marks a press that the input method handles itself. The empty composition that
  // follows discards the text.
  await devTools.send('Input.dispatchKeyEvent', {
    type: 'rawKeyDown',
    key: 'Process',
    windowsVirtualKeyCode: 229,
  });
  await compose('');
  await release();
  await compose('没有');
  // The text is still being composed here, so the answer about an invalid code shows that it was
  // submitted uncommitted.
  await tap(page, '领取');
  await expect.poll(() => page.evaluate(() => window.game.texts())).toContain('兑换码无效');

  // As after a dialog of the browser, which has received the key itself.
  await release();
  await tap(page, '没有');
  await page.keyboard.press('Escape');
  // This tap works only if the first Escape ended the typing and left the popup open. The next
  // Escape ends the typing again, and the last one closes the popup.
  await tap(page, '没有');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await expect.poll(() => page.evaluate(() => Boolean(window.game.find('ChangeAwardPop')))).toBe(false);
});

test('the keyboard may shrink the page, but folding the phone ends the input, and the game fills the new screen', async () => {
  const page = await openGame('dev.html?show=ChangeAwardPop');
  const devTools = await page.context().newCDPSession(page);
  const resize = (width: number, height: number, deviceScaleFactor: number) =>
    devTools.send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor, mobile: false });
  const state = () =>
    page.evaluate(() => {
      const { width, height } = document.querySelector('canvas')!;
      return { width, height, isTyping: document.querySelector('input') !== null };
    });

  await tap(page, '请输入兑换码');
  // The keyboard brings a navigation bar at the side.
  await resize(1232, 400, 1);
  await page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await state()).toEqual({ width: 1280, height: 720, isTyping: true });
  // A canvas of 1200 × 900 is 800 × 600 at 1.5 device pixels each.
  await resize(800, 600, 1.5);
  await expect.poll(state).toEqual({ width: 1200, height: 900, isTyping: false });
});
