/*
 * Tests the room menu as a whole: which buttons each room offers, how they fit on the screen, and
 * how the single features behave. The tests share enter, which brings a fully unlocked player into
 * a room on a test server, and each test takes away or adds just what it is about. Time moves only
 * by game.step and game.until, so the waits in the tests mark the limits of delays and locks.
 * Several tests hold back or alter messages to reach states that a quick server would never show.
 */
import { afterEach, expect, test } from 'vitest';
import { type Node, rectsOverlap, stage } from '#engine';
import { dateOf, gx, Popup, serverClock } from '#framework';
import { isSuperFundOffered } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { cannonLevels } from '#server/tables/cannons.ts';
import { redTickets } from '#server/tables/red-tickets.ts';
import { middleOf } from '#src/dev/handle.ts';
import { ErrorCodeMsg, NewPlayerFireInfoMsg, RedPacketTaskButtonMsg } from '#src/room/messages/index.ts';
import { CannonWarhead } from '#src/room/weapons/warhead/cannon-warhead.ts';
import { after, envelope } from '../../../test/local-server.ts';
import { enterRoom, RoomServer } from '../../../test/room.ts';
import { arriveInRoom, buy, expectInSync, payOrder, watchAwards } from '../../../test/session.ts';
import { MenuLayer } from './MenuLayer.tsx';
import type { MenuColumn } from './menu-column.ts';

/** Enters a room as a player who has unlocked everything and seen every guide. */
async function enter(roomId: number, prepare?: (player: Player) => void, server = new RoomServer()) {
  const room = await enterRoom(server, roomId, (player) => {
    player.cannonLevel = 10_000;
    player.paid = 100_000;
    player.change({ coin: 100_000_000 });
    Object.assign(player.preferences, {
      GUIDE_STEP: 'GUIDE_FINISH',
      GOLD_EXCHANGE_GUIDE: 1,
      ROOM_POT_GUIDE: 1,
      HUAFEI_EXCHANGE_GUIDE: 2,
    });
    // Runs last, so a test can override the defaults above. A test that assigns a new preferences
    // object replaces all of these guide entries, not just the one it names.
    prepare?.(player);
  });
  return {
    ...room,
    menu: gx.scene.ControlManager.node.find('MenuLayer', MenuLayer)!,
    link: gx.scene.WSLinkManager,
  };
}

/**
 * Only the first match is cut, which is enough for names such as FreeDrawPanel. The order is that
 * of the children, so the result also checks the sorting of the column.
 */
const namesIn = ({ node }: MenuColumn) =>
  node.children.map(({ name }) => name.replace(/Button|Panel/, '')).join(' ');

// The stage is shared by the tests in this file, and the layout test leaves it at another size.
afterEach(() => stage.resize(1280, 720));

// The first two rows differ only in the cannon level and show that the free draw appears between
// 50 and 60. The rows with a level of 100000 have no unlock panel.
test.each([
  [1, { cannonLevel: 50 }, 'Unlock', 'Exchange GetCoins'],
  [1, { cannonLevel: 60 }, 'Unlock FreeDraw', 'Exchange GetCoins'],
  [2, { cannonLevel: 1000 }, 'Unlock FreeDraw KingCard', 'SuperBag RoomGift FreeAwards Task'],
  [4, {}, 'Unlock FreeDraw DragonBall', 'GetCoins Exchange RoomGift Task'],
  [7, { cannonLevel: 100_000 }, 'PearlExchange PearlCoral', 'HappyFromSky'],
  [8, {}, 'Unlock FreeDraw Warhead', 'Exchange GetCoins'],
  [8, { preferences: { HUAFEI_EXCHANGE_GUIDE: 1 } }, 'Unlock FreeDraw Warhead', ''],
  [11, { cannonLevel: 100_000 }, 'FreeDraw Warhead DragonBall', 'Exchange GetCoins'],
  [6, { cannonLevel: 1000 }, 'Unlock FreeDraw', 'SuperBag RoomGift FreeAwards Task'],
])('room %i has its buttons in order for %j', async (roomId, fields, left, right) => {
  const { menu } = await enter(roomId, (player) => Object.assign(player, fields));
  expect([namesIn(menu.menuLeft), namesIn(menu.menuRight)]).toEqual([left, right]);
});

test('with every button present, nothing covers anything else from 4:3 to 20:9', async () => {
  const { game, menu, account } = await enter(5);
  // These values switch on activities that the test server does not offer by itself, so that the
  // columns are as full as they can get.
  account.richManActivityId = 1;
  account.getActivityIdByType = () => 1;
  account.bountyEndTime = account.serverTimestamp + 100;
  account.initConfig!.wordTagInitConfig ??= Object.create(null);
  // The second round repeats the calls to show that a button already there is not added again; the
  // counts below would otherwise be higher.
  for (const round of [0, 1]) {
    menu.initWarheadPropButton();
    menu.initDragonBallButton();
    menu.initGetCoinsButton();
    menu.initGameShopButton();
    menu.initSeacraftButton();
    menu.initRichManButton();
    menu.initHundredMissionBtn();
    if (round && !menu.newYearButton) menu.initNewYearButton();
  }
  await game.step(0.2);
  const columns = [menu.menuLeft, menu.menuRight, menu.menuRight2].map(({ node }) => node.children);
  // Guards the test itself: with a button absent, the overlap check would pass too easily.
  expect(columns.map(({ length }) => length)).toEqual([4, 6, 3]);

  for (const [width, height] of [
    [1280, 720],
    [1024, 768],
    [1600, 720],
  ] as const) {
    stage.resize(width, height);
    // Gives the columns time to shrink to the new height before anything is measured.
    await game.step(0.2);
    const named = [
      'AutoTrialButton',
      'HorseRaceLamp',
      'StoneCollect',
      'openBtn',
      'pullTab',
      'MenuLayer/OperationManager/switch',
    ];
    const parts = [...columns.flat(), ...named.map((name) => game.find(name)!)];
    // Boxes for things that belong to the seats: 220 by 260 around each cannon, and 360 by 172
    // centred on the edge of the screen. With a width of 1280, a seat on the left gets a box from
    // -820 to -460, of which 180 are on screen.
    const seats = gx.scene.CannonManager.batterys!.flatMap(({ assets }) => {
      const { x, y } = assets.showPosition;
      const side = Math.sign(x) * (stage.screenBoundingBox.width / 2);
      return [
        { name: 'seat', worldBox: { x: x - 110, y: y - 130, width: 220, height: 260 } },
        {
          name: 'totals',
          worldBox: { x: side - 180, y: y - 86, width: 360, height: 172 },
        },
      ];
    });
    // Each part is compared only with those after it, so a pair is reported once. Seats are not
    // compared with one another.
    const clashes = parts.flatMap((part, index) =>
      [
        ...parts.slice(index + 1),
        ...seats,
        { name: 'event button', worldBox: game.find('NewYearButton')!.worldBox },
      ]
        .filter((other) => rectsOverlap(part.worldBox, other.worldBox))
        .map((other) => `${part.name} / ${other.name}`),
    );
    // Comparing with an empty list makes a failure name the pairs that overlap.
    expect(clashes, `${width} x ${height}`).toEqual([]);
  }
});

test('the slot flips its panels, holds one on request, and is never left empty', async () => {
  const { game, menu, link, server } = await enter(9);
  const slot = menu.operationManager;
  // A panel that faces the player has a scaleX of exactly 1, so one in the middle of a flip is not
  // counted.
  const shown = () => slot.operations.filter((node) => node.scaleX === 1).map(({ name }) => name);
  const [pot] = slot.operations as [Node];
  expect([shown(), slot.switchBtn.active]).toEqual([['RoomPotPanel'], false]);

  const info = {
    isFinish: 0,
    jumpRoomId: 0,
    endTime: 0,
    curWaterFlow: 0,
    needWaterFlow: 9,
    remainDrawTimes: 1,
    awards: [],
  };
  link.deliver(NewPlayerFireInfoMsg, info);
  // Delivered twice on purpose: the second message must not add a second panel.
  link.deliver(NewPlayerFireInfoMsg, info);
  await game.step(0.1);
  const redPack = slot.operations[1]!;
  // The new panel joins the slot without pushing away the one being shown.
  expect([slot.operations.length, ...shown()]).toEqual([2, pot.name]);
  await game.step(6);
  expect(shown()).toEqual([redPack.name]);

  slot.changeTo(pot, true);
  // Much longer than the 6 s that sufficed for a flip before, so the hold is what keeps the pot in
  // place.
  await game.step(11);
  expect(shown()).toEqual([pot.name]);
  slot.cancelForce(pot);
  await game.step(5);
  expect(shown()).toEqual([redPack.name]);

  game.tap(slot.switchBtn);
  await game.step(7);
  expect(shown()).toEqual([pot.name]);

  // From now on the server reports that the room has no pool, which makes the pot panel remove
  // itself.
  server.intercept('GetPoolInfo', () => envelope({ code: 500, message: '当前房间没有奖池' }));
  await game.until(() => !pot.isValid, 30);
  await game.step(1);
  // With one panel left there is nothing to switch to, so the button is hidden again.
  expect([shown(), slot.switchBtn.active]).toEqual([[redPack.name], false]);
});

test('a slow unlock buys one level however often it is tapped, and a timeout or a refusal frees the panel', async () => {
  const { game, menu, player, account, link } = await enter(1, (player) => {
    player.change({ jewel: 90 });
    player.cannonLevel = 10;
  });
  const panel = menu.unlockPanel!;
  // Kept for passing on other messages and for restoring the link later; it is called with link as
  // its receiver.
  const { send } = link;
  const held: Parameters<typeof send>[] = [];
  // The upgrade request is recorded instead of sent, which looks to the client like a server that
  // does not answer.
  link.send = (message, ...params) =>
    message.name === 'CannonUpgradeMsg' ? void held.push([message]) : send.call(link, message, ...params);
  expect(panel.tapHint?.active).toBe(true);
  game.tap(panel.menuPanel);
  await game.step(12);
  game.tap('unlockBtn');
  gx.scene.ControlManager.battery!.showUnlockPop();
  // The panel, its button and the cannon's popup all ask for the same unlock, yet one request went
  // out.
  expect(held.length).toBe(1);

  // After 32 s in all the first request has been given up, so a new attempt is sent.
  await game.step(20);
  gx.scene.ControlManager.battery!.showUnlockPop();
  expect(held.length).toBe(2);

  // The refusal must free the panel at once, since the next tap follows without a wait.
  link.deliver(ErrorCodeMsg, { code: 7 });
  link.send = send;
  game.tap(panel.menuPanel);
  await game.until(() => game.texts().includes('点击解锁30倍'));
  // One level was gained, from 10 to 20, and the client's balances match the server's.
  expect([account.cannonLevel, account.coins, account.jewels]).toEqual([
    20,
    player.coins,
    player.count('jewel'),
  ]);

  // One diamond short of the price of 8, the panel stays folded; with the eighth it slides out by
  // itself.
  account.jewels = 7;
  await game.step(5);
  expect([panel.jewelsRate.string, panel.menuPanel.x]).toEqual(['7/8', -123]);
  account.jewels = 8;
  await game.step(6);
  expect([panel.isCanUnlock, panel.menuPanel.x]).toEqual([true, 113]);
});

test('the box of a cannon level lists its contents although a refresh came before it opened', async () => {
  const { game, server, account, player } = await enter(2, (player) => {
    player.cannonLevel = 4000;
    player.change({ jewel: 400 });
  });
  // Holds the level table back, so the account refresh below comes before the box can be shown.
  server.intercept('CannonUpgradeConfig', (answer) => after(2, answer));
  gx.scene.ControlManager.battery!.showUnlockPop();
  await game.until(() => player.cannonLevel === 5000);
  await game.step(0.5);
  account.refreshAccount();
  // The contents stand under 4000, the level that the player leaves, not under the 5000 just
  // reached.
  const { freeze, warheadChuJi } = cannonLevels[4000]!.box!.items;
  expect(await watchAwards({ game })).toEqual(expect.arrayContaining([`X${freeze}`, `X${warheadChuJi}`]));
});

test('choosing a warhead arms it, and opening the row again disarms it', async () => {
  const { game, menu, account } = await enter(10, (player) => player.change({ warhead2: 1 }));
  // Undefined while no warhead component sits on the player's cannon, so it tells both whether and
  // which one is armed.
  const armed = () => gx.scene.ControlManager.battery!.node.getComponent(CannonWarhead)?.propId;
  const { foldPanel } = menu.warheadPanel!;
  // The player owns none of this kind, so the tap brings a hint instead of arming it.
  game.tap('entries/warhead1');
  await game.until(() => game.texts().includes('弹头数量不足，击杀哪吒能获得弹头哦！'));
  game.tap('entries/warhead2');
  await game.step(1);
  expect([armed(), foldPanel.isOpenStatus]).toEqual([
    account.propsConfig.getPropByName('warhead2').propId,
    false,
  ]);
  game.tap('WarheadPanel/button');
  // Checked without a step in between: the tap itself has to disarm and open the row.
  expect([armed(), foldPanel.isOpenStatus]).toEqual([undefined, true]);
});

test('a warhead row that opens under a shooting finger arms nothing until the finger has paused', async () => {
  const { game, menu } = await enter(10, (player) => player.change({ warhead2: 1 }));
  const armed = () => gx.scene.ControlManager.battery!.node.getComponent(CannonWarhead) !== undefined;
  const { foldPanel } = menu.warheadPanel!;
  await game.step(1);
  // Taken while the row is still open, because the entry is no longer at this place once the row
  // has folded in.
  const place = middleOf(game.find('entries/warhead2')!);
  await game.until(() => !foldPanel.isOpenStatus);
  await game.step(1);
  // This shot lands just before the row opens, so the finger counts as already shooting when the
  // entry appears under it.
  game.tap(place);
  foldPanel.showPanel();
  // Ten taps 0.2 s apart go on for 2 s. Each one has to restart the wait, or a late one would arm
  // the warhead.
  for (let shot = 0; shot < 10; shot++) {
    await game.step(0.2);
    game.tap(place);
  }
  expect([armed(), foldPanel.isOpenStatus]).toEqual([false, true]);
  // A pause of 0.6 s is enough, and the same tap now counts as a choice.
  await game.step(0.6);
  game.tap(place);
  expect(armed()).toBe(true);
});

test('the dragon ball asks before it spends diamonds, and stays locked for 10 s after its boss', async () => {
  // change adds to what is there, so the difference sets the diamonds to exactly 50.
  const { game, menu, player, account } = await enter(4, (player) =>
    player.change({ jewel: 50 - player.count('jewel'), dragonBall: 1 }),
  );
  const button = menu.dragonBallButton!;
  const isAsked = async () => {
    game.tap(button.node);
    // This half second counts towards the lock as well.
    await game.step(0.5);
    return Popup.getScript().isPopOpen('ToastDialogPop');
  };
  button.onBossCome();
  button.onBossGone();
  // The first tap comes at 9 s and is ignored. With the 0.5 s inside isAsked and the 0.6 s below,
  // the second comes at 10.1 s, just after the lock ends.
  await game.step(9);
  expect(await isAsked()).toBe(false);
  await game.step(0.6);
  expect(await isAsked()).toBe(true);
  game.tap('确认');
  await game.until(() => account.jewels === 0);
  // The diamonds paid for the call, and the dragon ball in stock was not touched.
  expect([player.count('jewel'), player.count('dragonBall')]).toEqual([0, 1]);
});

test("a newcomer's ring earns tickets once a period, and not when claimed early", async () => {
  const { game, player, account, link } = await enter(5);
  const tickets = () => [
    account.propsConfig.getPropByName('redPacketTicket').propNum,
    player.count('redPacketTicket'),
  ];
  // A claim right after arriving, before a period has passed, must give nothing on either side.
  link.send(RedPacketTaskButtonMsg);
  await game.step(1);
  expect(tickets()).toEqual([0, 0]);
  // The test sends no claim here, so the tickets must come from the ring's own request when the
  // period ends.
  const gain = await game.until(() => tickets()[0], redTickets.period);
  expect(game.texts()).toContain(`+${gain}`);
  expect(gain).toBeGreaterThanOrEqual(redTickets.least);
  link.send(RedPacketTaskButtonMsg);
  await game.step(1);
  expect(tickets()).toEqual([gain, gain]);
});

test('the chance gift counts down its half hour in place of the calabash', async () => {
  const { game, menu, account, server } = await enter(5);
  const bag = menu.superBagBtn!;
  const state = () => [bag.outerChanceCountdown.string, bag.calabashButtonScript?.node.active];
  const brokeAgo = async (seconds: number) => {
    // Stored in whole seconds of the server's time, under a key that holds the VIP level, so the
    // gift looks as if it had begun that long ago.
    gx.GameManager.setItem(`BROKEN_TIME_STAMP_${account.vipLevel}`, Math.floor(server.now / 1000) - seconds);
    bag.onShowChanceGift();
    await game.step(0.3);
  };
  // 1800 s is the full half hour, so the gift is already over and the calabash stays.
  await brokeAgo(1800);
  expect(state()).toEqual(['', true]);
  // The server's clock jumps ahead when the device wakes up.
  await brokeAgo(0);
  // 630 s of the 1800 are gone at once, which leaves 1170 s, or 19:30, less the moment that has
  // passed since.
  serverClock.set(serverClock.timestamp + 630);
  bag.onChanceClick();
  await game.until(() => bag.chancePop);
  expect(state()).toEqual([expect.stringMatching(/^19:/), false]);
  await game.closePopups();
  // Takes back the jump, or the next case would be 630 s too late.
  serverClock.set(Math.floor(server.now / 1000));
  // Leaves 4 s, so the countdown can be seen to reach its end within the following 6 s.
  await brokeAgo(1796);
  expect(state()).toEqual([expect.stringMatching(/^00:0[34]$/), false]);
  await game.step(6);
  expect(state()).toEqual(['', true]);
  // With today's date stored as used, the gift is not offered, although only 10 s of its time have
  // passed.
  gx.GameManager.setItem(`CHANCE_${account.vipLevel}_DATE`, dateOf(server.now).format('yyyyMMdd'));
  await brokeAgo(10);
  expect(state()).toEqual(['', true]);
});

test('the super bag leads to the first charge, then to the calabash, and to the fund as it was left', async () => {
  const session = await arriveInRoom(2, { prepare: (player) => player.change({}, { cannonLevel: 100 }) });
  const { game } = session;
  const choose = async (entry: string) => {
    await game.closePopups();
    // The open row closes by itself.
    await game.step(5);
    await game.press('超值礼包');
    // Taken while the row is open, so the result lists what was on offer at the moment of
    // choosing.
    const entries = game.texts('SuperBagButton');
    await game.press(entry);
    return entries;
  };
  expect(await choose('首充')).not.toContain('葫芦礼包');
  // The first purchase is what exchanges the first charge for the calabash in the next list.
  await buy(session, '6元');
  expect(await choose('超级基金')).toContain('葫芦礼包');
  await game.press('立即投资');
  await payOrder(session);
  await game.see('已投资');
  expect(await choose('超级基金')).not.toContain('首充');
  // The popup was closed and opened anew, so the state of the investment must survive that.
  expect(game.texts('SuperFundPop')).toContain('已投资');
  expectInSync(session);
});

test('the first charge leaves the super bag when it has been bought elsewhere', async () => {
  const newcomer = { cannonLevel: 1000, paid: 0 };
  const { game, menu, account, player } = await enter(2, (player) => Object.assign(player, newcomer));
  const { firstChargeBtn } = menu.superBagBtn!;
  expect(firstChargeBtn.active).toBe(true);
  // Changes the server's record only; the client hears of the payment through the account refresh,
  // not through a purchase of its own.
  player.paid = 6;
  account.refreshAccount();
  await game.step(1);
  expect(firstChargeBtn.active).toBe(false);
});

// The fund has two days, and the third column lists those already drawn. After buying has ended,
// it is offered only as long as one of them is left.
test.each([
  ['can still be bought', 60, '1,2', true],
  ['has a day left to draw', -60, '1', true],
  ['is closed and drawn', -60, '1,2', false],
])('a super fund that %s', (_, secondsLeft, fundDrawInfo, isOffered) => {
  const days = [1, 2].map((id) => ({ id, fundDayIndex: id, fundAward: '2:1' }));
  const info = {
    buyEndTime: dateOf(serverClock.now + secondsLeft * 1000).format('yyyy-MM-dd hh:mm:ss'),
    fundConfigs: [{ fundId: 1, productCode: 'fund', fundAwardResponses: days }],
    userFundInfo: [{ fundId: 1, fundDrawInfo }],
  };
  expect(isSuperFundOffered(info)).toBe(isOffered);
});
