/*
 * Follows a purchase from the game through the payment page in a second window and back. The game
 * is asked to sell coins, the popup confirms the payment, and the game must then show the award
 * and the higher balance.
 */
import { expect, test } from 'vitest';
import { openGame, tap } from './page.ts';

test('what is paid for on the page beside the game arrives in it', async () => {
  const page = await openGame('dev.html?show=LoginScene&quiet');
  // The lobby is quicker to draw when it is small.
  await page.setViewportSize({ width: 480, height: 270 });
  await tap(page, '开始游戏');
  await page.waitForFunction(() => window.game.find('HomeLayer'));
  const before = await page.evaluate(() => {
    const account = window.game.gx.AccountManager!;
    const coins = { awardsType: 2, awardsNum: 60_000, awardsName: '金币', awardsImage: 'coin', propId: 2 };
    account.openPay({ bizId: 'coins-6', name: '6万金币', price: 6, awardsList: [coins] });
    return account.coins;
  });
  // The wait starts before the tap, since a window that opened earlier would be missed.
  const opening = page.waitForEvent('popup');
  await tap(page, '确认支付');
  const payPage = await opening;
  await payPage.click('text=确认支付');
  await payPage.waitForSelector('text=支付成功');
  await payPage.close();
  await expect.poll(() => page.evaluate(() => window.game.texts())).toContain('X60000');
  await expect.poll(() => page.evaluate(() => window.game.gx.AccountManager?.coins)).toBe(before + 60_000);
});
