/*
 * Checks the month-end gift popup against a local server, from the sorting of VIP rows to sales
 * limits, failed requests and the prize by mail. Apart from the plain table test of vipRowsOf, the
 * tests open the popup through openGift, then press its buttons and read its texts. Server answers
 * are replaced per endpoint with intercept, and a later call for the same endpoint takes the place
 * of the earlier one, so the order of intercepts and presses matters.
 */
import { expect, test, vi } from 'vitest';
import type { HttpOutcome } from '#engine';
import { Popup } from '#framework';
import { ordersOf } from '#server/kit/mall.ts';
import { after, envelope, LocalServer } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInLobby, buy, expectInSync, payOrder, type SessionOptions } from '../../../../test/session.ts';
import type { TierState } from './endpoints.ts';
import type { MonthEndAwardListPop } from './MonthEndAwardListPop.tsx';
import { vipRowsOf } from './tiers.ts';

/**
 * Resolves once the first tier's limit is on screen, so a test can count down from 10. The mock is
 * handed to show as its second argument, which lets a test see how the popup ends.
 */
async function openGift(options?: SessionOptions) {
  const session = await arriveInLobby(options);
  const closed = vi.fn();
  Popup('MonthEndPop').show(undefined, closed);
  await session.game.see('(剩余10次)');
  await session.game.step(1);
  return { ...session, closed };
}

// The order of the rows counts as well as their status: 6:0 9:1 3:2 means that level 6 can be
// claimed, 9 is beyond the player and 3 is already claimed. The text '13' must be read as level
// 13, not as 1 and 3, so level 3 stays open there.
test.each<[number, TierState['awardStatus'], string]>([
  [1, [3], '6:0 9:1 3:2'],
  [1, '3,6', '9:1 3:2 6:2'],
  [1, '13', '3:0 6:0 9:1'],
  [0, [3], '3:1 6:1 9:1'],
])('VIP rows at level 6 after %i purchases, with %j claimed', (buyCount, awardStatus, expected) => {
  const config = { giftBuyNumber: 1, drawNumber: 1, vipAwardConfigs: '9#2:9&3#2:3&6#2:6,11:1' };
  const rows = vipRowsOf({ startDateTime: 0, endDateTime: 0, buyCount, awardStatus, config }, 6);
  expect(rows.map(({ vipLv, drawStatus }) => `${vipLv}:${drawStatus}`).join(' ')).toBe(expected);
});

test('a pack sells up to its limit and unlocks each VIP extra once', async () => {
  const session = await openGift({ as: 'veteran' });
  const { game, player } = session;
  await game.press('炉火纯青(648元)');
  for (const left of [1, 0]) {
    await game.press('648元');
    await payOrder(session);
    await game.closePopups({ except: 'MonthEndPop' });
    await game.see(`(剩余${left}次)`);
  }
  // After two purchases the pack is sold out, so another tap must not lead to the choice of a
  // payment method.
  game.tap('648元');
  await game.step(2);
  expect(game.find('WebPayMethodPop')).toBeUndefined();

  const { coins } = player;
  game.tap('V1领取');
  // The second tap hits the button while its claim is still running. A gain of exactly 108000
  // coins shows that the extra was paid out once.
  game.tap('领取中');
  await game.step(1);
  expect(player.coins - coins).toBe(108_000);
  expect(game.texts('vipList').filter((text) => text.includes('领取'))[0]).toBe('V3领取');
  expectInSync(session);
});

test('phone credit and shopping cards read the same in a pack and after it was paid', async () => {
  const server = new LocalServer();
  const row = { awardsName: '话费', awardsImage: 'cardHF' };
  server.intercept('GetGiftInfoByType', (answer) => {
    const { data } = JSON.parse((answer() as { body: string }).body);
    // The three awards differ only in their type. With an amount of 50, types 3 and 4 must read X5
    // and type 2 must read X50.
    data[0].awardsList = [3, 4, 2].map((awardsType) => ({ ...row, awardsType, awardsNum: 50 }));
    return envelope({ code: 200, data });
  });
  const session = await openGift({ server });
  expect(session.game.texts('MonthEndPop').filter((text) => text.startsWith('X'))).toEqual(
    expect.arrayContaining(['X5', 'X5', 'X50']),
  );
  expect(await buy(session, '6元')).toEqual(['X5', 'X5', 'X50']);
});

test.each<[string, HttpOutcome]>([
  ['offline', 'offline'],
  ['without data', envelope({ code: 200, data: {} })],
])(
  'a pack whose limit can’t be loaded (%s) is not shown, and the one before it stays on sale',
  async (_, outcome) => {
    const { game, server } = await openGift();
    const shown = game.texts('MonthEndPop');
    server.intercept('GetMonthEndGiftInfo', () => outcome);
    await game.press('炉火纯青(648元)');
    expect(game.texts('MonthEndPop')).toEqual(shown);
    // Without a handler the server's own answer is used again, so the same press now succeeds.
    server.intercept('GetMonthEndGiftInfo');
    await game.press('炉火纯青(648元)');
    expect(game.texts('MonthEndPop')).toContain('炉火纯青幸运奖');
  },
);

test('if the limit can’t be loaded after a purchase, a button loads it again', async () => {
  const session = await openGift();
  const { game, server } = session;
  // Set only after the popup has loaded, so the request that fails is the one that follows the
  // purchase.
  server.intercept('GetMonthEndGiftInfo', () => 'offline');
  await buy(session, '6元');
  server.intercept('GetMonthEndGiftInfo');
  await game.press('重新加载');
  expect(game.texts('MonthEndPop')).toContain('(剩余9次)');
  await buy(session, '6元');
});

test('buyers who are on the next day’s list get their prize by mail, once', async () => {
  const session = await openGift({ as: 'veteran' });
  const { game, server, player } = session;
  const prizes = () => mailsOf(player, '月末礼包幸运奖');
  // Every draw has a chance of one in three.
  for (let day = 0; day < 30 && !prizes().length; day++) {
    // Orders and settles on the server directly, without the popup. The login after the date has
    // moved on brings the result, and the loop ends with the first mail. Thirty days without a
    // prize have a chance of (2/3)^30, about five in a million.
    const order = server.game.mall.order(player, 'month-end-1');
    ordersOf(player)[day] = order;
    server.game.mall.settle(player, order);
    server.advanceDays(1);
    server.game.events.emit('login', { player });
  }
  // One more login must not send the mail again.
  server.game.events.emit('login', { player });
  expect(prizes()).toHaveLength(1);
  await game.press('获奖名单(20)');
  expect(game.find('MonthEndAwardListPop')!.getScript<MonthEndAwardListPop>()!.list.entries).toContainEqual(
    expect.objectContaining({ name: player.name }),
  );
});

test('a late response of another tier is ignored, and the event’s end closes the popup', async () => {
  const { game, server, closed } = await openGift();
  // Only the first request is held back. The short step lets it leave before the handler is
  // replaced; the step of 5 then outlasts the delay of 3, so the late answer arrives while the
  // third tier is selected.
  server.intercept('GetMonthEndGiftInfo', (answer) => after(3, answer));
  game.tap('炉火纯青(648元)');
  await game.step(0.1);
  server.intercept('GetMonthEndGiftInfo', (answer) => answer());
  game.tap('初窥门径(30元)');
  await game.step(5);
  expect(game.texts('MonthEndPop')).toContain('限购8次');

  // The limit request is now refused, so choosing another tier closes the popup, and the callback
  // gets 'hide'.
  server.intercept('GetMonthEndGiftInfo', () => envelope({ code: 400, message: '活动已结束' }));
  await game.press('小试身手(12元)');
  expect(closed).toHaveBeenCalledExactlyOnceWith('hide');
});
