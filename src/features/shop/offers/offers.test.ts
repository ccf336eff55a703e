/*
 * Plays the shop's paid offers as a player would, tapping through popups and payments against a
 * local server, then compares what is shown with what the player received. A session begins in the
 * lobby or in a room, and its prepare callback sets up the player beforehand. From there buy
 * carries a purchase through to the award texts it returns, while payOrder and watchPaidAwards
 * split that path where a test has to act between payment and awards. Intercepted requests stand
 * for failing or slow answers, and many tests end by checking that client and server agree.
 */
import { expect, test, vi } from 'vitest';
import { bus, KEY_UP } from '#engine';
import { gx, Popup, serverClock } from '#framework';
import { mailboxOf } from '#server/kit/mail.ts';
import type { Player } from '#server/kit/player.ts';
import { multiplierGift } from '#server/tables/offers.ts';
import { TextButton, Wheel } from '#ui';
import { after, envelope } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import {
  arriveInLobby,
  arriveInRoom,
  buy,
  expectInSync,
  payOrder,
  type Session,
  watchPaidAwards,
} from '../../../../test/session.ts';

/**
 * Payments count ten to the yuan, as the 6元 purchases below add 60, so this player has already
 * spent 6 yuan. In the closing test that history makes showAllPackage bring up CalabashPop, where
 * a player who has paid nothing gets FirstChargePop.
 */
const customer = (player: Player) => {
  player.paid = 60;
  player.change({}, { cannonLevel: 300 });
};

const refuse = () => envelope({ code: 400, message: '稍后再试' });

/**
 * Both assertions need the wheel to be on screen, so its index has to be read while the popup is
 * still open, or the call throws.
 */
const wheelOf = ({ game }: Session) => game.find('PrizeWheel')!.getComponent(Wheel)!;

// The pack brings the cannon to level 1000 or, if it is there already, gives 100 jewels instead.
// From 900 the level rises, the jewels stay as they were and the unlock awards are mailed; from
// 1000 the level stays, 100 jewels arrive and no such mail is sent.
test.each([
  [900, 'X1000', 0, [{ coin: 100_000, locate: 20, freeze: 20, cloneFree: 5 }]],
  [1000, 'X100', 100, []],
])(
  'the first pack at cannon level %i shows %s, mails the unlock awards, and the calabashes follow',
  async (cannonLevel, shown, jewels, mailed) => {
    const session = await arriveInLobby({ prepare: (player) => player.change({}, { cannonLevel }) });
    const { game, player, account } = session;
    const before = player.count('jewel');
    await game.press('首充');
    await game.see('倒计时：6天23时59分');
    expect(await buy(session, '6元')).toEqual([shown, 'X80000', 'X5']);
    expect([account.cannonLevel, player.count('jewel') - before]).toEqual([1000, jewels]);
    expect(mailsOf(player, '炮解锁奖励').map(({ attachment }) => attachment)).toEqual(mailed);

    await game.see('赤焰宝葫芦');
    expect((await buy(session, '6元抢购'))[0]).toBe('X120000');
    await game.see('橙霞宝葫芦');
    expect(game.find('FirstChargePop')).toBeUndefined();
    expectInSync(session);
  },
);

test.each([
  ['CalabashPop', '6元抢购', customer],
  ['FirstChargePop', '6元', undefined],
])('closing %s right after a tap on buy opens no shop over the payment', async (offer, button, prepare) => {
  const session = await arriveInLobby({ prepare });
  const { game, player } = session;
  // One row starts at 60 and the other at 0, so the final check is on the growth: 6 yuan adds 60
  // in both.
  const { paid } = player;
  gx.PopupManager.showAllPackage();
  await game.step(2);
  // No step runs between the two taps, so the close arrives directly behind the buy.
  game.tap(button);
  game.tap(`${offer}/close`);
  await game.step(2);
  // Keeping the names of the open popups lets a failure say which one was in the way.
  expect([offer, 'ShopPop'].filter((name) => Popup.getScript().isPopOpen(name))).toEqual([]);
  await payOrder(session);
  expect(player.paid).toBe(paid + 60);
});

test('the relief for a player without coins does not open over the payment of an offer', async () => {
  // The first argument of change holds differences, so subtracting the whole balance leaves
  // exactly zero coins.
  const session = await arriveInLobby({ prepare: (player) => player.change({ coin: -player.coins }) });
  const { game, player } = session;
  await game.press('快速开始', 3);
  game.tap('6元');
  game.tap('FirstChargePop/close');
  await game.step(3);
  expect(game.find('ReliefBagPop')).toBeUndefined();
  await payOrder(session);
  expect(player.paid).toBe(60);
});

// The last two numbers are the cost of a shot before and after. In room 1 the pack's level 1000
// lifts it from 5 to 100 only, the limit of that room; the 12元 pack brings coins and leaves it at
// 5; room 7 stays at 10000 even though its pack carries a cannon level too.
test.each([
  ['with a higher cannon level raises a shot as far as the room allows', 1, 10, '6元', 'X1000', 5, 100],
  ['without one leaves the cost of a shot', 1, 100, '12元', 'X360000', 5, 5],
  ['leaves the cannon of the pearl room', 7, 200, '6元', 'X1000', 10_000, 10_000],
])('a first pack %s', async (_, roomId, cannonLevel, price, award, before, after) => {
  const session = await arriveInRoom(roomId, {
    prepare: (player) => player.change({ pearl: 50_000 }, { cannonLevel }),
  });
  // A function, because the value changes during the test and has to be read again after the
  // purchase.
  const level = () => gx.ControlManager?.battery?.level;
  expect(level()).toBe(before);
  const onClose = vi.fn();
  Popup('FirstChargePop').show(undefined, onClose);
  expect((await buy(session, price))[0]).toBe(award);
  await session.game.step(2);
  expect(level()).toBe(after);
  expect(onClose).toHaveBeenCalledWith('isFirstGetSuccess');
});

test('the third pack brings its skin, and no other pack can be ordered after it', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  await game.press('首充');
  await game.press('30元');
  await payOrder(session);
  await game.see('获得新炮台');
  await game.until(() => account.batteryConfig.checkIsHave(5005));
  // Ordering directly on the server goes round the buttons, so this checks the server's own
  // refusal and not just a disabled button.
  expect(() => server.game.mall.order(player, 'first-charge-1')).toThrow();
});

test('the first-charge offer closes when its time is up, and only its first pack stays on sale', async () => {
  const { game, server, account } = await arriveInLobby();
  await game.press('首充');
  await game.see('6元');
  // The countdown in the first test starts just below seven days, so eight days are certain to
  // pass its end.
  server.advanceDays(8);
  await game.until(() => !game.find('FirstChargePop'));
  expect(account.showFirstChargeBtn).toBe(false);
  Popup('FirstChargePop').show();
  await game.see('6元');
  // Of the packs for 6, 12 and 30 yuan, the first keeps its price and the other two show that they
  // have expired.
  expect(game.texts('FirstChargePop').filter((text) => text === '已到期')).toHaveLength(2);
});

test('a daily bag is sold once a day even if the refresh fails, and the next day has the next card', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const button = () => game.texts('BuyBtn');
  await game.press('每日礼包');
  await game.see('￥12');
  let isDown = true;
  // The flag is read at each request, so the test can switch the refresh from failing to working
  // without a second intercept.
  server.intercept('GetDailyGift', (answer) => (isDown ? refuse() : answer()));
  expect((await buy(session, '￥12'))[0]).toBe('X132000');
  expect(button()).toEqual(['已购买']);
  await game.press('DailyGiftbagPop/next');
  // The next card can be looked at but not bought today, and the order below shows that the server
  // refuses it as well.
  expect(game.find('BuyBtn')!.getComponent(TextButton)).toMatchObject({ text: '￥12', disabled: true });
  expect(() => server.game.mall.order(player, 'daily-gift-12-2')).toThrow('您今天已购买过此礼包');

  // The new day's cards come from this request, so it has to work again before the date changes.
  isDown = false;
  await game.press('30元礼包');
  server.advanceDays(1);
  await game.step(7);
  expect(button()).toEqual(['￥30']);
  await game.press('12元礼包');
  // The amount tells the cards apart: 132000 was the first day's card, and 144000 is the one that
  // follows it.
  expect((await buy(session, '￥12'))[0]).toBe('X144000');
  expectInSync(session);
});

test('a daily bag that is paid after midnight is sold out on the new day, even if the refresh fails', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  await game.press('每日礼包');
  await game.press('￥12');
  // The order is confirmed on the old day and left unpaid, so that the date can change before the
  // money arrives.
  await game.press('确认支付', 0);
  server.advanceDays(1);
  await game.step(7);
  // With the refresh refused from here on, the sold-out button can only follow from the payment
  // itself, not from a newly loaded list.
  server.intercept('GetDailyGift', () => refuse());
  await payOrder(session);
  await watchPaidAwards(session);
  expect(game.texts('BuyBtn')).toEqual(['已购买']);
});

test('a daily bag that is paid before midnight and noticed after it leaves the new day’s on sale', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  await game.press('每日礼包');
  await game.press('￥12');
  await game.press('确认支付', 0);
  // The payment page may open before it has an address, so the search is repeated until one has.
  const page = await game.until(() => game.world.pages.find(({ url }) => url));
  // This settles the order on the server while the client's page stays open. The client notices
  // only after page.close(), by which time the day has changed, and the purchase must then count
  // for the old day.
  server.game.showPage(page.url, true);
  server.advanceDays(1);
  await game.step(7);
  page.close();
  await watchPaidAwards(session);
  expect(game.texts('BuyBtn')).toEqual(['￥12']);
});

test('a payment that raises the VIP level opens both daily cards, which can be claimed in a row', async () => {
  // At 240 the player is one 6元 purchase, worth 60, short of 300, the total at which this test
  // expects the higher VIP level.
  const session = await arriveInLobby({ prepare: (player) => (player.paid = 240) });
  const { game, server, account } = session;
  Popup('ShopPop').show();
  await game.press('gold');
  await buy(session, '￥6');
  await game.closePopups();
  Popup('DailyFirstChargePop').show();
  await game.see('单笔充值6元');
  // The first response redraws the cards while the second request runs.
  server.intercept('GetDailyChargeAward', (answer) => after(1, answer));
  // With answers delayed by 1 and waits of 0.5 and 0.7, the buttons are read at 1.2. The first
  // answer came at 1 and the second is due at 1.5, so one card reads as claimed and the other as
  // still claiming.
  await game.press('any/ClaimButton', 0.5);
  await game.press('single/ClaimButton', 0.7);
  expect(['any', 'single'].map((card) => game.texts(`${card}/ClaimButton`)[0])).toEqual(['已领取', '领取中']);
  // Each claim has its own award popup, so the awards are watched twice; sorting leaves the order
  // inside a popup open.
  expect((await watchPaidAwards(session)).sort()).toEqual(['X2', 'X6000']);
  expect((await watchPaidAwards(session)).sort()).toEqual(['X6', 'X6000']);
  expect([account.dailyChargeAnyStatus, account.dailyChargeSingleSumStatus]).toEqual([2, 2]);
});

test.each([
  [4, ['单笔充值50元', 'X200']],
  [5, []],
])('the single-sum card of VIP level %i shows %j', async (awardVip, shown) => {
  const { game, server } = await arriveInLobby();
  // The part before # fills the first card, shown as X5.5 and X2万 in both rows. After it come
  // entries by VIP level: level 4 finds 4&50元&2:200 and shows 50元 with X200, while level 5 has no
  // entry and adds nothing.
  const award = '3:55,2:20000#3&25元&2:100,1:5|4&50元&2:200';
  server.intercept('GetDailyChargeStatus', () =>
    envelope({ code: 200, data: { anyStatus: 0, singleSumStatus: 0, awardVip, award } }),
  );
  Popup('DailyFirstChargePop').show();
  await game.see('X5.5');
  expect(game.texts('DailyFirstChargePop').filter((text) => /^(X|单笔)/.test(text))).toEqual([
    'X5.5',
    'X2万',
    ...shown,
  ]);
});

test('running out of coins offers the chance gift, whose purchase ends the offers and its countdown', async () => {
  const session = await arriveInRoom(2, { prepare: customer });
  const done = vi.fn();
  gx.PopupManager.showShopPopWhenBroken(false, done);
  await session.game.see('原价:18元');
  // Only the minutes are fixed, since the seconds run on while the test polls.
  await session.game.until(() => session.game.texts('ChanceGiftPop').some((text) => /^29：\d\d$/.test(text)));
  expect((await buy(session, '￥6'))[0]).toBe('X120000');
  await session.game.until(() => done.mock.calls.length);
  expect(gx.GameManager.getItem('CHANCE_1_DATE')).toBe(serverClock.dayStamp);
  expect(gx.scene.ControlManager.menuLayer!.superBagBtn!.chanceCountdown).toBeUndefined();
  expectInSync(session);
});

test('a room’s pack is sold once a day', async () => {
  const session = await arriveInRoom(2, { prepare: customer });
  const { game } = session;
  await game.press('扑克礼包');
  expect(await buy(session, '立即购买')).toEqual(['X156000', 'X1', 'X10', 'X5']);
  await game.press('扑克礼包');
  // The sold-out button still takes a tap and answers with the notice, which is why it is pressed
  // here and not merely read.
  await game.press('已购买', 0);
  await game.see('该礼包每日限购一次，请不要重复购买！');
  expectInSync(session);
});

test.each([
  ['room9', 500, ['X500', 'X200000', 'X15']],
  ['room7', 200, ['X200', 'X100000', 'X10']],
])('the level-up gift of %s opens the room at level %i and mails the awards', async (mark, level, awards) => {
  const session = await arriveInLobby();
  const onClose = vi.fn();
  Popup('UpToOneHundredPop').show((pop) => pop.init(mark), onClose);
  expect(await buy(session, '获取')).toEqual(awards);
  expect(onClose).toHaveBeenCalledWith(true);
  expect(session.account.cannonLevel).toBe(level);
  // The room number is what follows the four letters of the mark, so room9 gives 9.
  expect(session.account.roomConfig.isRoomUnlcoked(Number(mark.slice(4)))).toBe(true);
  expect(mailboxOf(session.player).mails.at(-1)?.attachment).toMatchObject({
    freeze: level === 500 ? 15 : 5,
  });
  expectInSync(session);
});

test('a bought skin is owned, and is listed last when the shop reopens', async () => {
  const session = await arriveInLobby();
  const { game, account } = session;
  await game.press('炮台');
  await game.see('1/2');
  await buy(session, '￥128');
  await game.see('已获得的炮台至背包中查看');
  expect(account.batteryConfig.getHasBatteryById(5005)).toEqual({ skinCannonId: 5005 });
  await game.closePopups();
  await game.press('炮台');
  await game.press('BatteryShopPop/next');
  await game.see('2/2');
  // Bought skins go behind those on sale, and the order within that group is kept, so the ￥128
  // skin stands in the last two places, ahead of the ￥6 one.
  expect(
    game
      .texts('BatteryShopPop')
      .filter((text) => text.startsWith('￥'))
      .slice(-2),
  ).toEqual(['￥128', '￥6']);
});

test('the multiplier wheel stops on what each pack has paid, also after a failed refresh, and then ends', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const onClose = vi.fn();
  let failures = 0;
  // The counter is lowered at each request, and requests are refused only while it is above zero;
  // a value of 2 refuses two and lets the third through.
  server.intercept('GetUserStatusNew', (answer) => (failures-- > 0 ? refuse() : answer()));
  Popup('NewerMultiGiftPop').show((pop) => pop.init(), onClose);
  for (const [index, { price, coin }] of multiplierGift.packs.entries()) {
    const before = player.coins;
    await game.press(`${price}元转一次`);
    // Set between opening the order and paying it, so that the refusals hit the refresh after the
    // payment. The packs get 0, 1 and 2 failures in turn.
    failures = index;
    await payOrder(session);
    // The third pack meets two failures and gets no result to read, so the checks on the wheel are
    // left out for it.
    if (index === 2) break;
    await game.see('恭喜转到');
    const gain = player.coins - before;
    // The multiplier is worked out from the coins really received: a gain of three times the
    // pack's coins must find the wheel on the entry 3.
    expect(multiplierGift.multipliers[wheelOf(session).index]).toBe(gain / coin);
    expect(await watchPaidAwards(session)).toEqual([`X${gain}`]);
  }
  // Two failed refreshes: the wheel shows no result rather than a wrong one.
  await game.see('快去看看其他精彩活动吧！');
  await game.until(() => !game.find('NewerMultiSuccessPop'));
  expect(onClose).toHaveBeenCalledWith({ hide: true, buy: true });
});

test('a cancelled or unanswered multiplier payment leaves the button usable', async () => {
  const { game, account } = await arriveInLobby();
  Popup('NewerMultiGiftPop').show((pop) => pop.init());
  await game.press('6元转一次');
  await game.press('WebPayMethodPop/close');
  await game.see('继续支付');
  await game.press('NewerMultiFailPop/close');
  await game.press('6元转一次');
  await game.press('确认支付');
  // Nobody pays this order, so the wait lasts until the client gives up on it, which needs a far
  // higher limit than usual.
  await game.until(() => !account.isOpenPayCalled, 200);
  await game.press('6元转一次');
  await game.see('确认支付');
});

test.each([
  ['its button', ({ game }: Session) => game.tap('NewerMultiGiftPop/close')],
  ['the back key', () => bus.emits(KEY_UP, 'Escape')],
])('%s closes the multiplier gift during a payment, but not during the spin', async (_, close) => {
  const session = await arriveInLobby();
  const { game, player } = session;
  const open = () => Popup('NewerMultiGiftPop').show((pop) => pop.init());
  const isOpen = async () => {
    // Closing takes a moment, so the popup is looked up only after a step.
    await game.step(1);
    return game.find('NewerMultiGiftPop') !== undefined;
  };
  const before = player.coins;
  open();
  await game.press('6元转一次');
  await game.press('确认支付');
  close(session);
  expect(await isOpen()).toBe(false);
  open();
  // The order was made by the popup that has been closed; its payment must still show the awards
  // in the newly opened one.
  await payOrder(session);
  expect(await watchPaidAwards(session)).toEqual([`X${player.coins - before}`]);

  await game.press(`${multiplierGift.packs[1]!.price}元转一次`);
  await payOrder(session);
  // The payment has gone through but its awards have not been shown, so this close falls into the
  // spin and must be ignored.
  close(session);
  expect(await isOpen()).toBe(true);
  await watchPaidAwards(session);
  close(session);
  expect(await isOpen()).toBe(false);
  expectInSync(session);
});

test('the pay wheel leads to the shop until a payment, and then draws once a day', async () => {
  const session = await arriveInLobby();
  const { game, server, account } = session;
  const open = () => Popup('PayTurntablePop').show();
  open();
  await game.press('1元开启');
  await buy(session, '￥12');
  await game.closePopups();

  let isDown = true;
  server.intercept('GetPayTurntableDraw', (answer) => (isDown ? refuse() : answer()));
  open();
  // The refused draw must leave the button usable, as the same button is pressed again below.
  await game.press('免费抽奖', 2);
  isDown = false;
  await game.press('免费抽奖');
  // This close comes too early to take effect: the wheel is still read afterwards, and the popup
  // goes on to say that today's draw is used.
  await game.press('PayTurntablePop/close');
  const amounts = await watchPaidAwards(session);
  expect(amounts).toEqual([
    `X${account.payTurntableConfig.payTurntableList![wheelOf(session).index]!.propNum}`,
  ]);
  await game.see('今日已抽');
  await game.press('PayTurntablePop/close');
  expect(game.find('PayTurntablePop')).toBeUndefined();
  expectInSync(session);
});
