/*
 * Plays the exchange shop against a local server and checks what the player reads, owns and
 * requests. A test arrives with a prepared player, usually opens the shop with openShop, and taps
 * cells found by their title. Prizes, refusals and stock are then read back from the labels, the
 * player's counts or the requests that went out. Where a reply matters, server.intercept replaces
 * the server's answer to one endpoint from that point on. The last test sends its requests without
 * the shop.
 */
import { expect, test, vi } from 'vitest';
import { Button, bus, Sprite } from '#engine';
import { gx, Linker, Popup } from '#framework';
import { SYNTHETIC_SUCCESS } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { prizesOf } from '#server/kit/prize-records.ts';
import { envelope } from '../../../../test/local-server.ts';
import { countRequests, PHONE, register, saveReceiver } from '../../../../test/prizes.ts';
import {
  arriveInLobby,
  arriveInRoom,
  expectInSync,
  type Session,
  watchAwards,
} from '../../../../test/session.ts';
import type { ExchangeShopPop } from './ExchangeShopPop.tsx';

/**
 * Tab numbers as setFirstSate takes them; shop.pageViews is indexed by them too.
 */
const [SYNTHESIS, CRYSTAL, GOLD] = [0, 1, 2];
const rich = { as: 'veteran', prepare: register } as const;

/**
 * Cells are looked up afresh on each call, so after a sale `cell` gives undefined for a prize that
 * has left the shop. `button`, `buy` and `texts` need the cell to exist.
 */
async function openShop({ game }: Session, tab = SYNTHESIS, isGuided = false) {
  const onClose = vi.fn();
  Popup('ExchangeShopPop').show((pop) => {
    pop.setNeedStormGuide(isGuided);
    pop.setFirstSate(tab);
  }, onClose);
  // The lookup below relies on the popup being there, so the game has to run on first.
  await game.step(1.5);
  const shop = game.find('ExchangeShopPop')!.getScript<ExchangeShopPop>()!;
  // Matches a whole label, not a part of one, so a title keeps its exact spacing, as in '5元 话费'.
  const cell = (title: string) => shop.cells.find(({ node }) => game.texts(node).includes(title));
  const button = (title: string) => cell(title)!.node.find('BuyBtn', Button)!;
  const buy = (title: string) => game.press(button(title).node);
  return { shop, cell, button, buy, onClose, texts: (title: string) => game.texts(cell(title)!.node) };
}

test('phone credit is exchanged through the form, recorded, and ends the first-time offers', async () => {
  const session = await arriveInLobby(rich);
  const { game, account, player } = session;
  const synthesized = vi.fn();
  bus.on(SYNTHETIC_SUCCESS, synthesized);
  const { shop, buy, texts } = await openShop(session);
  expect(game.texts()).toContain('免费领30元');

  // Dismissing the receiver form must cost nothing and release the cell. Were isExchange still
  // set, the second tap below would do nothing.
  await buy('30元话费');
  await game.closePopups({ except: 'ExchangeShopPop' });
  expect(player.count('cardHF')).toBe(1000);

  await buy('30元话费');
  await saveReceiver(session);
  await game.see('合成成功');
  // Ten cardHF make one yuan: 1000 is 100 yuan, and the prize takes 30, which leaves 70.
  expect([shop.balance.string, synthesized.mock.calls.length]).toEqual(['70', 1]);
  // The exact list also proves that the 免费领 mark no longer shows on this cell.
  expect(texts('30元话费')).toEqual(['30元话费', '剩余：199件', '30话费']);
  expect(account.phoneConfig).toMatchObject({ isFirst: false, isSumFirst: false });
  expect(game.texts()).not.toContain('免费领30元');
  expectInSync(session);

  await game.press('兑换记录');
  expect(game.texts('RecordAward')).toEqual(expect.arrayContaining([PHONE, '30元话费', '审核中']));
});

/**
 * Enough credit and coins to get past the first check, so that later ones are reached. 50 crystals
 * are too few for 5元 话费 but cover 10000 金币, which costs 10.
 */
const withCredit = (player: Player) => player.change({ cardHF: 1000, coin: 1_000_000, magicCrystal: 50 });

// The gold rows follow the order of checks in onGoldExchangeBuy: coins, then visitor, then VIP
// level. Each of these players passes the checks before the one expected to fail. In the last row
// `??` runs both preparations, which works as long as register returns nothing.
test.each([
  [SYNTHESIS, '2万金币', '您的话费不足哦，多多打鱼能获得更多话费', () => {}],
  [SYNTHESIS, '30元话费', '商品过于神秘，需要VIP1及以上用户才可兑换', withCredit],
  [SYNTHESIS, '1元红包', '解锁50炮等级可免费获得！', withCredit],
  [CRYSTAL, '5元 话费', '魔晶余额不足，快去打魔晶鱼获取魔晶吧！', withCredit],
  [GOLD, '白银弹头', '您的金币不足，参与游戏及活动可获得大量金币', register],
  [GOLD, '白银弹头', '您是游客状态，需要先绑定账号才能兑奖哦', withCredit],
  [
    GOLD,
    '10元话费',
    '商品过于神秘，需要VIP1及以上用户才可兑换',
    (player: Player) => register(player) ?? withCredit(player),
  ],
])('on tab %i, %s is refused with "%s"', async (tab, title, reason, prepare) => {
  const session = await arriveInLobby({ prepare });
  const { buy, cell } = await openShop(session, tab);
  await buy(title);
  expect(session.game.texts()).toContain(reason);
  // A refusal must not leave the lock set, or the cell would ignore later taps.
  expect(cell(title)!.isExchange).toBe(false);
});

test('a newcomer has three exchanges, whichever tab they are spent on, also before the balance is known', async () => {
  const session = await arriveInLobby({ prepare: withCredit });
  const { game, player, server } = session;
  const { coins } = player;
  const { shop, buy } = await openShop(session);
  // Only the first GetCrystalInfo request fails: 1 > 0 holds, then 0 > 0 doesn't, and the server's
  // own answer goes through.
  let failures = 1;
  server.intercept('GetCrystalInfo', (answer) =>
    failures-- > 0 ? envelope({ code: 500, message: '服务器繁忙' }) : answer(),
  );
  for (const title of ['2万金币', '50钻石']) {
    await buy(title);
    await watchAwards(session);
  }
  await game.press('魔晶');
  await buy('10000 金币');
  // An exchange for crystals waits for this confirmation.
  await game.press('确定');
  await watchAwards(session);
  // Crystals fall from 50 to 40. The coins are 20,000 from the first tab and 10,000 from this one;
  // the diamonds add none.
  expect([shop.balance.string, player.coins - coins]).toEqual(['40', 30_000]);
  await buy('10000 金币');
  expect(game.texts()).toContain('兑换次数不足，参与游戏可获得兑换次数');
  expectInSync(session);
});

test('one allotment request a day replaces the stock on both tabs, and pages hold eight cells', async () => {
  const session = await arriveInLobby(rich);
  const { game, server } = session;
  // Type 0 entries apply to the phone credit tab and type 2 entries to the gold tab. The fraction
  // in 7.9 is dropped, so the cell shows 7.
  const list = [
    { type: 0, awardIds: 106, allotNum: 7.9 },
    { type: 0, awardIds: 102, allotNum: 5 },
    { type: 2, awardIds: 205, allotNum: 0 },
  ];
  const allot = vi.fn(() => envelope({ code: 200, data: { mark: true, list } }));
  server.intercept('GetExchangeInfo', allot);
  const { shop, texts, buy, button } = await openShop(session);
  expect(texts('青铜弹头')).toContain('剩余：7件');
  expect(texts('30元话费')).toContain('剩余：200件');
  // Thirteen cells fill one page of eight and leave five for the second.
  expect(shop.pageViews[SYNTHESIS]!.pages.map(({ children }) => children.length)).toEqual([8, 5]);
  await game.press('pageRightBtn');
  expect([shop.pageLeftBtn.disabled, shop.pageRightBtn.disabled]).toEqual([false, true]);

  await game.press('金币');
  await buy('10元话费');
  expect(game.texts()).toContain('库存不足，暂时不能购买哦~');
  // A sold-out prize only looks disabled: its button still takes the tap, which is how the reason
  // gets shown.
  expect(button('10元话费').node.getComponentsBelow(Sprite)[0]!.picture).toBe('button-off');
  expect(allot).toHaveBeenCalledOnce();

  // The stub builds its reply from this same list on each call, so the new numbers arrive with the
  // next day's request.
  list[0]!.allotNum = 4;
  list[2]!.allotNum = 3;
  server.advanceDays(1);
  await game.step(7);
  expect(texts('10元话费')).toContain('剩余：3件');
  await game.press('话费');
  expect(texts('青铜弹头')).toContain('剩余：4件');
  expect(allot).toHaveBeenCalledTimes(2);
});

test('missing receiver details are asked for once, and an unanswered request unlocks the cell', async () => {
  const session = await arriveInLobby(rich);
  const { game, server } = session;
  const { buy, cell } = await openShop(session);
  // Refuses every time. The first refusal opens the form, saving sends the second request, and its
  // refusal must not open the form again: two calls, no form.
  const refuse = vi.fn(() => envelope({ code: 301, message: '请先填写领奖信息' }));
  server.intercept('GetNewSynthesis', refuse);
  await buy('50钻石');
  await saveReceiver(session);
  await game.step(5);
  expect([refuse.mock.calls.length, game.find('ChangeUserAddr')]).toEqual([2, undefined]);

  server.intercept('GetNewSynthesis', () => envelope({ code: 46 }));
  await buy('50钻石');
  // A failed reply has to release the cell as well.
  expect(cell('50钻石')!.isExchange).toBe(false);
});

test('small cash needs WeChat and is sold once; larger cash goes through the red packet', async () => {
  const session = await arriveInLobby(rich);
  const { game, server, player } = session;
  const { shop, buy, cell, texts } = await openShop(session);
  // A status other than 1 brings up the guide instead of the order.
  server.intercept('GetWeChatBindStatus', () => envelope({ code: 200, data: 0 }));
  await buy('1元红包');
  await game.see('红包领取指引');
  await game.closePopups({ except: 'ExchangeShopPop' });
  // Without a handler the stub is removed and the server answers by itself again.
  server.intercept('GetWeChatBindStatus');
  await buy('1元红包');
  await watchAwards(session);
  // Small cash is sold once, so its cell is destroyed when the award closes.
  expect(cell('1元红包')).toBeUndefined();

  await buy('50元红包');
  await game.see('50.00');
  await game.press('提现');
  await saveReceiver(session);
  await game.see('提现成功,请留意微信信息！');
  // 100 yuan less 1 and 50 leaves 49. The second label of a cell is its stock.
  expect([shop.balance.string, texts('50元红包')[1]]).toEqual(['49', '剩余：49件']);
  expect(prizesOf(player, server.now).map(({ name }) => name)).toEqual(['50元红包', '1元红包']);
  expectInSync(session);
});

test('in a room, two quick taps give one order and the seat shows the new coins', async () => {
  const session = await arriveInRoom(1, rich);
  const { player } = session;
  const { coins } = player;
  const { button } = await openShop(session, GOLD);
  const orders = countRequests(session, 'GetExchange');
  // Pressed directly, with no game time between the taps, so the second meets the lock that the
  // first has just set.
  button('白银弹头').press();
  button('白银弹头').press();
  await watchAwards(session);
  // 550,000 is the price of a single warhead; two orders would double it.
  expect([orders.count, coins - player.coins]).toEqual([1, 550_000]);
  expect(gx.scene.CannonManager.own!.coins).toBe(player.coins);
  expectInSync(session);
});

test('the storm guide’s warhead is exchanged once, uses up no exchange, and the result is reported', async () => {
  const session = await arriveInLobby({ prepare: register });
  const { game, player } = session;
  gx.GameManager.setItem('WARHEAD_STORM_USER_TYPE', 'NEW');
  const { onClose } = await openShop(session, GOLD, true);
  await game.press('ground/GoldExchangeItem');
  await game.until(() => onClose.mock.calls.length);
  expect(onClose).toHaveBeenCalledWith('changed');
  // The newcomer's three exchanges are still there, because the storm prize skips the count check.
  expect([player.count('warhead1'), player.count('exchangeTimes')]).toEqual([1, 3]);
  expect((await openShop(session, GOLD)).cell('青铜弹头')).toBeUndefined();
});

test('the phone-credit guide shows once, and offers VIP to a player who lacks it', async () => {
  const session = await arriveInLobby({ prepare: withCredit });
  gx.GameManager.setItem('HUAFEI_EXCHANGE_GUIDE', 1);
  await openShop(session);
  await session.game.press('ground/SynthesisItem');
  expect(session.game.find('ExchangeVipLimitPop')).toBeDefined();
  // Preferences come back as strings, even when a number was stored.
  expect(gx.GameManager.getItem('HUAFEI_EXCHANGE_GUIDE')).toBe('2');
});

test("the crystal room's exchange keeps to the day's limit, and a token makes the prize certain", async () => {
  const session = await arriveInLobby({
    prepare: (player) => player.change({ magicCrystal: 400, crystalToken: 2 }),
  });
  const { game, server, player } = session;
  // Returns the crystals left, so an unchanged balance means that the exchange was refused.
  const exchange = async (num: number, type: 1 | 2) => {
    Linker('GetCrystalExchange', { exchangeId: 1, num, type }).request();
    await game.step(1);
    return player.count('magicCrystal');
  };
  // Run strictly one after another: -1 and 3 are refused, and 2 at 100 crystals each take 400 down
  // to 200.
  expect([await exchange(-1, 2), await exchange(3, 2), await exchange(2, 2)]).toEqual([400, 400, 200]);
  expect(player.count('warheadChuJi')).toBe(2);
  // The second request is refused although 100 crystals would pay for it, so the day's limit is
  // what stops it.
  expect([await exchange(1, 1), await exchange(1, 1)]).toEqual([100, 100]);
  server.advanceDays(1);
  expect(await exchange(1, 1)).toBe(0);
  expectInSync(session);
});
