/*
 * Plays the shop through against a local server: opening it, paying, and comparing the awards
 * shown with the coins granted. The helpers open the shop and set what a player has paid before.
 * Later tests disturb the flow with slow or failed replies, hidden pages and logouts, and check
 * that awards appear once and nothing is sold twice.
 */
import { expect, test } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, Sprite, stage } from '#engine';
import { Popup, Transfer } from '#framework';
import { EVENT_USER_LOGOUT, type MallProduct } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { items } from '#server/tables/items.ts';
import type { AccountInfo } from '#src/features/lobby/AccountInfo.tsx';
import { after, envelope } from '../../../../test/local-server.ts';
import {
  arriveInLobby,
  buy,
  expectInSync,
  logIn,
  payOrder,
  type Session,
  type SessionOptions,
  watchPaidAwards,
} from '../../../../test/session.ts';

/** Opens the shop on its gift tab. */
async function openShop(options?: SessionOptions) {
  const session = await arriveInLobby(options);
  Popup('ShopPop').show();
  await session.game.see('VIP特权');
  await session.game.step(1);
  return session;
}

const hasPaid = (yuan: number) => (player: Player) => {
  // Counted in tenths of a yuan, like the VIP experience: 30 yuan are 300.
  player.paid = 10 * yuan;
};

const prices = ({ game }: Session) => game.texts('GoodsShelf').filter((text) => text.startsWith('￥'));

test('the lobby opens the shop, and each purchase grants what its cell shows', async () => {
  const session = await arriveInLobby();
  const { game, player } = session;
  const { coins } = player;
  await game.press(game.find('AccountInfo')!.getScript<AccountInfo>()!.goldButton);
  await game.see('再充值12元，即可升级到');
  await game.press('gold');
  expect(game.texts('CommonItem')).toEqual([';10000', '赠1钻石', '￥1']);
  expect(await buy(session, '￥6')).toEqual(['X60000', 'X6']);
  // 6 yuan count as 60 of the 120 that VIP 1 needs, which leaves (120 - 60) / 10 = 6 yuan.
  expect(game.texts('VipProgress')).toEqual(['再充值6元，即可升级到', 'VIP1', 'V0', 'V1', '60:120']);

  await game.press('diamond');
  expect(await buy(session, '￥18')).toEqual(['X190', 'X9000']);
  // 60,000 coins were bought, and 9,000 came as a present with the diamonds.
  expect(player.coins - coins).toBe(69_000);
  expectInSync(session);
});

test('a first-charge chest brings no treasure box, and can be bought again the next day', async () => {
  const session = await openShop();
  const { game, server } = session;
  expect(game.texts('GiftPanel')).toEqual(
    expect.arrayContaining(['小资首充宝箱礼包', '( 新用户专属礼包 )', ':200000', '合计原价：30元']),
  );
  await buy(session, '￥12');
  expect(game.find('VipBoxAwardPop')).toBeUndefined();
  expect(game.texts('GiftPanel')).toEqual(expect.arrayContaining(['( 购买次数已达上限 )', '已购买']));
  expectInSync(session);

  server.advanceDays(1);
  // Leaving the gift tab and coming back makes the panel request its chests again.
  await game.press('gold');
  await game.press('gift');
  // The 12 yuan paid the day before are exactly what VIP 1 costs, so the chest now addresses that
  // level. While it was sold out, the label named no audience.
  await game.see('( vip1用户专属礼包 )');
});

test('a tap on an award of a chest describes it', async () => {
  const { game } = await openShop();
  await game.press('X50');
  expect(game.texts('DesViewPop')).toEqual(expect.arrayContaining(['钻石', '道具', items.jewel.desc]));
});

test.each([
  ['on a tap', true],
  ['by itself', false],
])(
  'the treasure box of a VIP chest opens %s, and shows the rest of the coins that were granted',
  async (_, taps) => {
    const session = await openShop({ prepare: hasPaid(30) });
    const { game, player } = session;
    const { coins } = player;
    await game.press('尊贵神秘宝箱礼包');
    expect(await buy(session, '￥50')).toContain('X580000');
    // Seven is less than the nine seconds that the box waits, so it must still be closed at the
    // next check.
    await game.step(taps ? 0 : 7);
    expect(game.texts('VipBoxAwardPop')).toContain('立即开启');
    if (taps) await game.press('立即开启');
    expect(await watchPaidAwards(session)).toEqual(['X72000']);
    // Longer than the whole countdown: one that was still running after a tap would have shown its
    // effect by now.
    await game.step(12);
    expect([game.find('VipBoxAwardPop'), game.find('AwardTipsPop')]).toEqual([undefined, undefined]);
    // 580,000 coins from the chest and 72,000 from its box.
    expect(player.coins - coins).toBe(652_000);
    expectInSync(session);
  },
);

test('a top VIP gets doubled goods and the bonus as shown, once a day', async () => {
  const session = await openShop({ prepare: hasPaid(5888) });
  const { game, player } = session;
  const { coins } = player;
  expect(game.texts('VipProgress')).toEqual(['您已达到最高VIP等级', 'VIP8']);
  await game.press('VIP特惠');
  expect(await buy(session, '￥30')).toEqual(['X660000', 'X15000']);
  expect(player.coins - coins).toBe(675_000);
  // Disabled buttons are recognised by their picture, and the texts around each tell which product
  // it belongs to.
  const greyed = game
    .find('ShopPop')!
    .getComponentsBelow(Sprite)
    .filter(({ picture }) => picture === 'button-off');
  expect(greyed.flatMap(({ node }) => game.texts(node.parent!))).toEqual(['￥30']);
  // The greyed button still takes the press, but the purchase check answers with a message and no
  // payment dialog follows.
  await game.press('￥30');
  await game.see('您已购买过该礼包,请不要重复购买!');
  expect(game.find('WebPayMethodPop')).toBeUndefined();
});

test('the payment that reaches the top VIP level is already paid the bonus that it shows', async () => {
  // 8 yuan short of the amount that the previous test uses for the top level, so a purchase of 18
  // passes it.
  const session = await openShop({ prepare: hasPaid(5880) });
  const { game, player } = session;
  const { coins } = player;
  await game.press('gold');
  expect(await buy(session, '￥18')).toEqual(['X190000', 'X18', 'X9000']);
  // 190,000 coins plus 9,000, which is 500 for each yuan, the same rate as 15,000 on 30 yuan in
  // the previous test.
  expect(player.coins - coins).toBe(199_000);
  expectInSync(session);
});

test('an order that is paid after its payment was given up shows its awards then, and the next purchase is paid', async () => {
  const session = await openShop();
  const { game, player, server } = session;
  const { coins } = player;
  await game.press('gold');
  await game.press('￥6');
  await game.press('确认支付');
  const page = await game.until(() => game.world.pages.find(({ url }) => url));
  // The player comes back without having paid, and the page is paid only during the second absence
  // below.
  bus.emits(GAME_HIDE);
  bus.emits(GAME_SHOW);
  await game.press('再看一下');
  bus.emits(GAME_HIDE);
  server.game.showPage(page.url, true);
  page.close();
  bus.emits(GAME_SHOW);
  expect(await watchPaidAwards(session)).toEqual(['X60000', 'X6']);
  expect(player.coins - coins).toBe(60_000);
  await buy(session, '￥6');
  // Two purchases of 60,000 each: the late order is neither lost nor counted again with the
  // second.
  expect(player.coins - coins).toBe(120_000);
  expectInSync(session);
});

test('a player who has paid, but returns without a network, gets the awards when it is back', async () => {
  const session = await openShop();
  const { game, server } = session;
  await game.press('gold');
  await game.press('￥6');
  await game.press('确认支付');
  const page = await game.until(() => game.world.pages.find(({ url }) => url));
  // Set before the player returns, so the check of the order fails at first. The call without an
  // answer further down lets it through again.
  server.intercept('WebcheckOrder', () => 'offline');
  bus.emits(GAME_HIDE);
  server.game.showPage(page.url, true);
  page.close();
  bus.emits(GAME_SHOW);
  await game.press('再看一下');
  server.intercept('WebcheckOrder');
  expect(await watchPaidAwards(session)).toEqual(['X60000', 'X6']);
  expectInSync(session);
});

test('pages follow the list, and neither a late nor a failed response changes the cells', async () => {
  const session = await openShop({ prepare: hasPaid(5888) });
  const { game, server } = session;
  // Prices run from 1 upwards, so the price texts alone tell which list is on the shelf.
  const listOf = (length: number) =>
    envelope({
      code: 200,
      data: Array.from({ length }, (_, index): MallProduct => ({ bizId: '', name: '', price: index + 1 })),
    });
  const arrows = () =>
    ['previous', 'next'].filter((name) => game.find(name)?.isRunning && game.find(name)?.active);

  server.intercept('GetShopConfigList', () => listOf(7));
  await game.press('gold');
  expect(arrows()).toEqual(['next']);
  await game.press('next');
  expect(arrows()).toEqual(['previous']);

  server.intercept('GetShopConfigList', () => listOf(3));
  // The VIP reply is held back until the diamond tab is open. `ShopPop` must then drop it, as its
  // tab is no longer the chosen one.
  server.intercept('GetGiftInfoByType', (answer) => after(3, answer));
  await game.press('VIP特惠');
  await game.press('diamond', 4);
  // Three goods fit on one page, so no arrow is left, although the coins were on their second
  // page.
  expect([prices(session), arrows()]).toEqual([['￥1', '￥2', '￥3'], []]);

  server.intercept('GetGiftInfoByType', () => envelope({ code: 400, message: '商城维护中' }));
  await game.press('VIP特惠');
  await game.see('商城维护中');
  // The failed request leaves the three diamond goods in place, because `offerRetry` does nothing
  // on a shelf that has pages.
  expect(prices(session)).toHaveLength(3);
  // The coin list comes from the cache.
  await game.press('gold');
  // The server would now send three goods, so seven can only come from the first reply.
  expect(prices(session)).toHaveLength(7);
});

test('the relief popup that follows the shop for a player without coins does not open in the next scene', async () => {
  const { game } = await arriveInLobby({ prepare: (player) => player.change({ coin: -player.coins }) });
  await game.press('快速开始');
  await game.closePopups({ except: 'ShopPop' });
  await game.see('VIP特权');
  // Removes the shop without the player closing it, as a change of scene would.
  Popup.getScript().clearPopups();
  await game.step(2);
  expect(game.find('ReliefBagPop')).toBeUndefined();
});

test('a purchase works after one whose award list was removed, with the heartbeat failing', async () => {
  const session = await openShop();
  const { game, server } = session;
  server.intercept('HttpHeartBeat', () => envelope({ code: 500, message: '' }));
  await game.press('￥12');
  await payOrder(session);
  // Takes the award list away before it has run its course. The next purchase must still show its
  // own awards.
  Popup.getScript().clearPopups();
  await game.step(1);
  Popup('ShopPop').show();
  await game.press('gold');
  expect(game.texts('ShopPop')).not.toContain('VIP特惠');
  expect(await buy(session, '￥6')).toEqual(['X60000', 'X6']);
  expectInSync(session);
});

test.each(['chooses a payment method', 'pays'])(
  'a logout while the player %s leaves no dialog on the login screen',
  async (when) => {
    const { game, server, account } = await openShop();
    await game.press('gold');
    await game.press('￥6');
    await game.see('确认支付');
    if (when === 'pays') await game.press('确认支付');
    account.emits(EVENT_USER_LOGOUT);
    await game.until(() => stage.scene?.name === 'LoginScene' && !Transfer.transfer);
    // Pays whatever page is still open after the logout, so a late result reaches the login
    // screen.
    for (const page of game.world.pages) {
      server.game.showPage(page.url, true);
      page.close();
    }
    await game.step(5);
    expect([...Popup.getScript().requests.keys()]).toEqual([]);
  },
);

test('an order that is paid after a logout shows its awards at the next login, not in place of the next purchase', async () => {
  const session = await openShop();
  const { game, server, account, player } = session;
  await game.press('gold');
  await game.press('￥6');
  await game.press('确认支付');
  account.emits(EVENT_USER_LOGOUT);
  await game.until(() => stage.scene?.name === 'LoginScene' && !Transfer.transfer);
  server.game.showPage(game.world.pages[0]!.url, true);
  await game.step(5);

  await logIn({ game, server, player });
  expect(await watchPaidAwards(session)).toEqual(['X60000', 'X6']);
  Popup('ShopPop').show();
  // The old order must not answer for this purchase, so the choice of payment has to appear as
  // usual.
  await game.press('gold');
  await game.press('￥6');
  await game.see('确认支付');
});

test.each([
  ['GetVipGift', 'new', '礼包', '￥12'],
  ['GetGiftInfoByType', 'veteran', 'VIP特惠', '￥30'],
] as const)('what has been bought is not sold again while %s is slow', async (endpoint, as, tab, price) => {
  const session = await openShop({ as });
  const { game, server, account } = session;
  await game.press(tab);
  // Set after the tab has loaded, so only the reload that follows the purchase is slow. In that
  // gap the product's cleared `buyFlag` is what prevents a second sale.
  server.intercept(endpoint, (answer) => after(5, answer));
  await game.press(price);
  await payOrder(session);
  await game.until(() => !account.isOpenPayCalled);
  await game.press(price);
  await game.see('您已购买过该礼包,请不要重复购买!');
  expect(game.find('WebPayMethodPop')).toBeUndefined();
});

test('a payment that takes longer than others are held back for shows its awards once', async () => {
  const session = await openShop();
  const { game } = session;
  await game.press('gold');
  await game.press('￥6');
  await game.press('确认支付');
  // Long enough for the hold on other purchases to end before this order is paid.
  await game.step(200);
  await payOrder(session);
  expect(await watchPaidAwards(session)).toEqual(['X60000', 'X6']);
  await game.step(10);
  // A second list for the same order would have opened by now.
  expect(game.find('AwardTipsPop')).toBeUndefined();
});
