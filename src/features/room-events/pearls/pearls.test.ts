/*
 * Plays the pearl features through a room session against a local server, mostly by pressing
 * buttons found by name or caption. Within a test the steps build on each other: counts, jewels
 * and levels left by one step are what the next one expects, so they can't be reordered freely.
 * Some tests deliver a server message by hand to reach a state that the player's own actions
 * wouldn't produce.
 */
import { expect, test } from 'vitest';
import { gx, Popup, type ScriptOf } from '#framework';
import { CannonPropMsg, CannonUpgradeMsg, ErrorCodeMsg, PearlExchangeMsg } from '#src/room/messages/index.ts';
import { propIds } from '#ui';
import { catchFish } from '../../../../test/catching.ts';
import { envelope } from '../../../../test/local-server.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';
import { PearlLockItem } from './pearl-lock-item.tsx';

test('the guide leads to the conversion, whose count wraps and clamps, and which pays both ways', async () => {
  const session = await arriveInRoom(7, { as: 'veteran', guides: true });
  const { game, player } = session;
  await game.press('guideButton');
  const pop = game.find('PearlExchangePop')!.getScript<ScriptOf<'PearlExchangePop'>>()!;
  // Pressing the guide's copy of the button must both remove the guide and open the popup.
  expect([game.find('PearlGuide'), pop.entry?.sourcePropId]).toEqual([undefined, 65]);
  // Stepping down from 1 wraps to 99, more than the player can pay for, so the conversion is
  // refused with a message.
  await game.press('minus');
  expect(pop.count).toBe(99);
  await game.press('转化');
  await game.see('星耀弹头不足');
  await game.press('plus');
  expect(pop.count).toBe(1);

  await game.press('next');
  await game.press('最大');
  // Taken before the first conversion; the pearl figures further down are measured against it.
  const pearls = player.count('pearl');
  pop.doExchange();
  await game.see('兑换成功');
  // The last value shows that the popup's label followed the account, and not just that the server
  // counted correctly.
  expect([player.count('warhead1'), player.count('pearl') - pearls, pop.owned.string]).toEqual([
    0,
    500_000,
    '0',
  ]);
  expect(gx.GameManager.getItem('showPearlGuideActor')).toBe('1');

  // The player owns a warhead that can't be fired, but pearls buy none. A double tap converts once.
  pop.onTitleClick(2);
  expect(pop.entry?.targetPropId).toBe(propIds.warhead4);
  pop.reshExchange(1);
  pop.doExchange();
  // The first call's timer is still running, so this one must return without sending.
  pop.doExchange();
  await game.step(1);
  // The first conversion brought 500,000 pearls and 395,000 of them remain, so one warhead cost
  // 105,000. A second conversion would show in both figures.
  expect([player.count('warhead1'), gx.scene.CannonManager.own!.coins]).toEqual([1, pearls + 395_000]);

  // Sent past the popup's own checks, these have to be refused by the server: the warhead count
  // stays at 1.
  for (const [excId, excNum] of [
    [1, -1],
    [1, 100],
    [1, 2],
    [0, 1],
  ] as const) {
    gx.scene.WSLinkManager.send(PearlExchangeMsg, { excId, excNum });
  }
  await game.step(1);
  expect(player.count('warhead1')).toBe(1);
  expectInSync(session);

  await game.closePopups({ except: 'PearlExchangePop' });
  // The response may come when the popup has closed.
  pop.doExchange();
  // Destroys the popup while the request is pending, so the answer finds no popup to update.
  pop.node.destroy();
  await game.see('兑换成功');
  expectInSync(session);
});

test('the horn checks VIP level and diamonds, cools down, and its turtle enters the winners list', async () => {
  const session = await arriveInRoom(7, { as: 'veteran' });
  const { game, account, player } = session;
  const { vipLevel, jewels } = account;
  // With both values at 0 the VIP message must win; once the VIP level is back, the missing jewels
  // lead to the shop.
  Object.assign(account, { vipLevel: 0, jewels: 0 });
  await game.press('珊瑚角');
  await game.see('只有VIP用户才能使用此技能哦');
  account.vipLevel = vipLevel;
  await game.press('珊瑚角');
  expect(game.find('ShopPop')).toBeDefined();
  await game.closePopups();
  account.jewels = jewels;
  await game.press('珊瑚角');
  await game.press('确认');
  await game.step(6);
  await game.press('珊瑚角');
  // Six seconds after the horn was blown the pattern accepts 170 to 179 seconds left.
  expect(game.texts().join()).toMatch(/珊瑚角冷却中，17\ds后可召唤北冥海龟/);

  await catchFish(session, gx.scene.FishManager.getFishByName('fish_guichengxiang')[0]!);
  await game.until(() => !gx.scene.CannonManager.own!.fakeShooting, 30);
  await game.press('HappyFromSky');
  await game.press('获奖名单');
  expect(game.texts('NorthSeaActivity')).toContain(player.name);
  expect(game.texts('NorthSeaActivity').join()).toMatch(/活动时间:\d\d\.\d\d-\d\d\.\d\d/);
  await game.press('珍珠排行');
  await game.press('查看榜单');
  await game.see('战力日榜');
  expectInSync(session);
});

test("another player's horn starts the cooldown; without the activity only the winners show", async () => {
  const { game, account } = await arriveInRoom(7, { as: 'veteran' });
  await game.see('珊瑚角');
  // Nobody pressed the horn here; the message alone starts the cooldown. Its 12 seconds read as
  // 11, as the button shows one less than the count.
  gx.scene.WSLinkManager.deliver(CannonPropMsg, { place: 3, propId: 81, propTime: 12 });
  await game.step(0.3);
  game.tap('珊瑚角');
  await game.see('珊瑚角冷却中，11s后可召唤北冥海龟');

  // Without the id the page skips its request and sets up the winners tab alone, so the
  // introduction's title must be absent.
  account.statusData!.evilId = undefined;
  await game.press('HappyFromSky');
  await game.see('获奖时间');
  expect(game.texts('NorthSeaActivity')).not.toContain('活动介绍');
});

test('a refused level stays locked and can be tried again', async () => {
  const { game, account, server, player } = await arriveInRoom(7, { as: 'veteran' });
  // Three levels, of which the first is already reached: 20,000 is the next to unlock and 30,000
  // is out of turn.
  const levels = [10_000, 20_000, 30_000].map((grade) => ({
    grade,
    diamond: 10,
    coin: 0,
    lock: grade < 20_000,
  }));
  server.intercept('PearlCannonConfig', () => envelope({ code: 200, data: levels }));
  // Set before the popup opens, because rows compare their grade with the account's level once,
  // when they are filled.
  account.bmhyCannonLevel = 10_000;
  player.cannonLevel = 10_000;
  Popup('PearlCannonLayer').show();
  await game.see('30000倍');
  const [, next, later] = game.find('PearlCannonLayer')!.getScript<ScriptOf<'PearlCannonLayer'>>()!.scroller
    .content.children;
  later!.getComponent(PearlLockItem)!.doUnLock();
  await game.see('请先解锁上一级炮台');
  const refusals: number[] = [];
  gx.scene.WSLinkManager.on(
    ErrorCodeMsg,
    ({ code }) => refusals.push(code),
    next!.getComponent(PearlLockItem)!,
  );
  // The second attempt is the point: if the error left isUnlocking set, doUnLock would return
  // silently and only one refusal would be recorded.
  for (let attempt = 0; attempt < 2; attempt++) {
    next!.getComponent(PearlLockItem)!.doUnLock();
    await game.step(1);
  }
  expect(refusals).toEqual([10, 10]);
  // A refusal must change the level neither in the client's account nor on the server's player.
  expect([account.bmhyCannonLevel, player.cannonLevel]).toEqual([10_000, 10_000]);

  next!.getComponent(PearlLockItem)!.doUnLock();
  // Stands in for the server's consent, which the two attempts above didn't get; the row then
  // raises the level to 20,000.
  gx.scene.WSLinkManager.deliver(CannonUpgradeMsg, { propertyChange: [], boxAward: [], props: [] });
  await game.see('炮台升级成功');
  expect(account.bmhyCannonLevel).toBe(20_000);
});

test('pearls that a message brings as an item lift the seat out of its shortage', async () => {
  const { game, server, player } = await arriveInRoom(7, { as: 'veteran' });
  const own = gx.scene.CannonManager.own!;
  const seat = server.game.rooms.seatOf(player)!;
  // Takes away exactly what the player has, so the count starts at 0 and the later gift must show
  // as 60,000.
  seat.report(player.change({ pearl: -player.count('pearl') }));
  await game.step(0.1);
  // Puts the seat into its shortage directly, without having to shoot until the pearls run out.
  own.onBroken();
  await game.see('珍珠不足');
  seat.report(player.change({ pearl: 60_000 }));
  await game.step(0.1);
  // Checks the state along with the coins: a seat that got its pearls but stayed disabled would
  // still fail.
  expect([own.coins, own.state.type]).toEqual([60_000, 'ENABLE']);
});
