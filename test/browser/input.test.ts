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
  const release = () => devTools.send('Input.dispatchKeyEvent', { type: 'keyUp', key: 'Escape' });

  await tap(page, '请输入兑换码');
  await compose('鱼');
  await devTools.send('Input.dispatchKeyEvent', {
    type: 'rawKeyDown',
    key: 'Process',
    windowsVirtualKeyCode: 229,
  });
  await compose('');
  await release();
  await compose('没有');
  await tap(page, '领取');
  await expect.poll(() => page.evaluate(() => window.game.texts())).toContain('兑换码无效');

  // As after a dialog of the browser, which has received the key itself.
  await release();
  await tap(page, '没有');
  await page.keyboard.press('Escape');
  await tap(page, '没有');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await expect.poll(() => page.evaluate(() => Boolean(window.game.find('ChangeAwardPop')))).toBe(false);
});
