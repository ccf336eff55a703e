/*
 * Plays the room guides from the outside, against the local server. Most tests enter a room
 * through a helper that prepares the player and their stored preferences, then tap, emit events or
 * buy cannon levels, and move the game on by hand. They check the texts and nodes on screen, and
 * often the preferences too, because these decide whether a guide comes again. The game is reached
 * through the global `gx`, so a test works on the scene it has just entered.
 */
import { expect, test } from 'vitest';
import { bus } from '#engine';
import { CLOSE, gx, Linker, Popup } from '#framework';
import { ADD_TAP, NEWBIE_CLICK, ROOM_POT_GUIDE_FINISH } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { switches } from '#server/tables/switches.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { FISH_CAUGHT } from '#src/room/fish/events.ts';
import { CannonSkinMsg } from '#src/room/messages/index.ts';
import { CannonWarhead } from '#src/room/weapons/warhead/cannon-warhead.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';
import { MenuLayer } from '../MenuLayer.tsx';
import { GuideControlContinue } from './shot-hints.ts';

const FIELD = { x: 0, y: 40 };

// The local server leaves the guide's steps out.
switches[26] = 1;

/** Enters a room with its guides on. Unless the preferences say otherwise, the first steps are done. */
async function enter(
  roomId: number,
  cannonLevel: number,
  preferences = {},
  prepare?: (player: Player) => void,
) {
  const session = await arriveInRoom(roomId, {
    guides: true,
    // Later sources win in `Object.assign`, so a caller's GUIDE_STEP replaces the finished one.
    prepare(player) {
      player.change({ coin: 150_000, jewel: 1000 }, { cannonLevel });
      Object.assign(
        player.preferences,
        { GUIDE_STEP: 'GUIDE_FINISH', GUIDE_CONTROL_CONTINUE: 'true' },
        preferences,
      );
      // Runs last, so its amounts add to the grants above: a coin change of -150,000 cancels them.
      prepare?.(player);
    },
  });
  return { ...session, menu: gx.scene.ControlManager.node.find('MenuLayer', MenuLayer)! };
}

const shows = ({ game }: Pick<Session, 'game'>, text: string) =>
  game.texts().some((shown) => shown.includes(text));
const isOpen = (name: string) => Popup.getScript().isPopOpen(name);
/**
 * Buys the next cannon level, which sets off the box and then the milestone. The test of the boxes
 * goes from 40 to 50, 60 and so on, one level for each call.
 */
const unlock = () => gx.scene.ControlManager.battery!.unlock!.buy();

// A name that STEPS lacks is read as TAP_HIT_FISH at once. A known step gets there through
// `onGuideFinish`, which puts TAP_HIT_FISH after any other step. So all the cases meet at the same
// hint.
test.each(['', 'EXCHANGE_GIFT', 'UNLOCK_CANNON', 'NEWBIE_TASK', 'UNKNOWN'])(
  'the stored step "%s" leads to the fire hint, and a touch ends the guide',
  async (GUIDE_STEP) => {
    const session = await enter(1, 20, { GUIDE_STEP });
    const { game, player } = session;
    if (GUIDE_STEP === 'UNLOCK_CANNON') unlock();
    if (GUIDE_STEP === 'NEWBIE_TASK') {
      bus.emits(ADD_TAP);
      // There is no step of the game between the event and this check: the hand must appear while
      // the event is handled.
      expect(game.find('GuideTap')).toBeDefined();
      bus.emits(NEWBIE_CLICK);
      await game.step(1);
      await game.closePopups();
    }
    await game.until(() => shows(session, '发射炮弹'));
    game.tap(FIELD);
    await game.step(1);
    // The touch ends TAP_HIT_FISH, the one step that is followed by GUIDE_FINISH.
    expect([game.find('GuideBox'), game.find('GuideTap'), player.preferences.GUIDE_STEP]).toEqual([
      undefined,
      undefined,
      'GUIDE_FINISH',
    ]);
  },
);

test('the exchange step points at the first offer and ends once, however long the shop stays open', async () => {
  const { game, account, menu, player } = await enter(3, 100);
  const { switchConfig } = account;
  // Bound, because the original is called below as a plain function and would lose its `this`. The
  // replacement forces one switch on and passes other names through.
  const isOn = switchConfig.findStateByName.bind(switchConfig);
  switchConfig.findStateByName = (name) => name === 'oneHFGuide' || isOn(name);
  gx.GameManager.closeNormalNewerGuide();
  // `startGuide` returns early while a step runs. The player arrived with GUIDE_FINISH, which
  // creates no step, so this call gets through.
  menu.guide.startGuide();
  const hand = await game.until(() => game.find('GuideHandTapHint'));
  // The step gives way while the shop is still open. The hand stays on the offer, which is why its
  // parent still leads to the button below.
  await game.until(() => menu.guide.EventName === 'TAP_HIT_FISH', 5);
  game.tap(hand.parent!.find('BuyBtn')!);
  await game.see('您的话费不足哦，多多打鱼能获得更多话费');
  await game.closePopups();
  await game.step(1);
  expect([hand.isValid, player.preferences.GUIDE_STEP]).toEqual([false, 'TAP_HIT_FISH']);
});

test('the auto-use tip needs 30 props and shows three times a day', async () => {
  // The 13 extra props leave the player one short of 30, so the single increment further down is
  // what makes the tip due.
  const session = await enter(1, 10, {}, (player) => player.change({ locate: 13 }));
  const { game, menu, account } = session;
  const begin = async () => {
    menu.guide.onAllGuideEnd();
    await game.step(1);
    const isShown = shows(session, '长按可自动使用');
    // Lets the tip go before the next round, which would otherwise find the old text.
    await game.step(5);
    return isShown;
  };
  expect(await begin()).toBe(false);
  account.propsConfig.getPropByName('locate').propNum++;
  expect([await begin(), await begin(), await begin(), await begin()]).toEqual([true, true, true, false]);
  // The value holds a day and a count. The day is long past, so its full count of 3 must not block
  // today's tip.
  gx.GameManager.setLocalStorage('PROP_AUTO_USE', '20200101,3');
  expect(await begin()).toBe(true);
});

test('the shot hints come after pauses, go at a shot and end with the 81st', async () => {
  // Not through `enter`, whose preferences already mark these hints as shown.
  const session = await arriveInLobby({ guides: true });
  const { game, account, player } = session;
  account.statusData.guideSwitch = true;
  goToRoom(1);
  await game.see('点击或者长按屏幕任意位置即可开炮');
  expect(player.preferences.GUIDE_CONTROL_CONTINUE).toBe('true');
  const hints = gx.scene.ControlManager.node.find('MenuLayer', GuideControlContinue)!;
  const pauseAfterShot = async () => {
    game.tap(FIELD);
    await game.step(14);
    // Proves two things: the shot has removed the earlier hint, and 14 seconds of rest are not
    // enough for a new one. It must come within the next two.
    expect(game.find('GuideShotTips')).toBeUndefined();
    await game.step(2);
    return shows(session, '继续游戏可获得大量话费哦');
  };
  // The tap in the next call is shot 80, which still brings a hint. The one after the warhead is
  // shot 81 and brings none.
  hints.shotCount = 79;
  expect(await pauseAfterShot()).toBe(true);

  const aiming = gx.scene.ControlManager.battery!.node.addComponent(CannonWarhead).init(27);
  await game.step(0.5);
  // While a warhead is aimed, the shot hint is kept but stopped, so the node exists and only
  // `isRunning` is false.
  expect([shows(session, '点击奖金鱼发射弹头'), game.find('GuideShotTips')?.isRunning]).toEqual([
    true,
    false,
  ]);
  aiming.destroy();

  expect(await pauseAfterShot()).toBe(false);
});

test('the first room shows one hint at a time', async () => {
  const session = await arriveInLobby({ guides: true, prepare: (player) => player.change({ jewel: 100 }) });
  const { game, account } = session;
  // Counts only running hints, since a hint that has made way for another may still be in the
  // tree. The exact lists below thus prove that the others are silent.
  const hints = () => ['GuideBox', 'GuideShotTips', 'tapHint'].filter((name) => game.find(name)?.isRunning);
  account.statusData.guideSwitch = true;
  goToRoom(1);
  await game.until(() => game.find('GuideBox'));
  await game.step(3);
  expect(hints()).toEqual(['GuideBox']);
  await game.step(3);
  expect(hints()).toEqual(['GuideShotTips']);
  game.tap(FIELD);
  await game.step(2);
  expect(hints()).toEqual(['tapHint']);
});

test('the auto-fire trial asks for its first target', async () => {
  const { game, player } = await arriveInRoom(1);
  const own = gx.scene.ControlManager.battery!;
  await game.press('自动体验');
  await game.press('确认');
  expect(game.find('GuideShotTips')?.isRunning).toBe(true);
  game.tap(FIELD);
  const { coins } = player;
  await game.step(2);
  expect([game.find('GuideShotTips'), own.menu!.btnAuto.isAutoState()]).toEqual([undefined, true]);
  // Nobody taps during these two seconds, so the total must move through auto-fire. The direction
  // is left open.
  expect(player.coins).not.toBe(coins);
});

test('the milestones change the menu, and level 200 offers the first charge', async () => {
  const { game, menu } = await enter(1, 100);
  // Applies the milestone without a purchase: the player's own level stays 100, so the unlock
  // below still leads to 200.
  menu.guide.upGrade({ grade: 35 });
  expect([menu.exchangeShopButtonNode, menu.freeAwardsButton?.isValid]).toEqual([undefined, true]);
  unlock();
  await game.until(() => isOpen('FirstChargePop'));
  await game.closePopups();
  expect(menu.gameShopButton).toBeUndefined();
});

test('each kind of box opens its popup, and the milestone waits for it', async () => {
  const session = await enter(1, 40);
  const { game, player, account, menu } = session;
  const grades: number[] = [];
  // The listener looks up `upGrade` when an unlock happens, so replacing it on the instance works
  // after loading. The list then shows when each milestone is let through, and the real ones don't
  // run.
  menu.guide.upGrade = ({ grade }) => void grades.push(grade);

  unlock();
  await game.see('木宝箱');
  // A prop that is used while the box is closed must not change the list.
  account.propsConfig.getPropByName('locate').propNumAdd = -1;
  await game.until(() => isOpen('AwardTipsPop'));
  await game.step(2);
  // The popup is still open after two seconds, so level 50 must not have reached the list.
  expect([game.texts('AwardTipsPop').filter((text) => text.startsWith('X')), grades]).toEqual([
    ['X5', 'X5'],
    [],
  ]);
  await game.closePopups();
  unlock();
  await game.step(1);
  // Closing the popup has released 50. Level 60 follows without anything to close.
  expect(grades).toEqual([50, 60]);

  unlock();
  await game.press('立即使用');
  const aiming = () => gx.scene.ControlManager.battery!.node.getComponent(CannonWarhead);
  expect(aiming()?.propId).toBe(account.propsConfig.getPropByName('warheadChuJi').propId);
  // Nobody fires, so aiming ends by itself and the warhead is still the player's.
  await game.step(30);
  expect([aiming(), player.count('warheadChuJi')]).toEqual([undefined, 1]);

  unlock();
  await game.step(1);
  unlock();
  await game.see('获得新炮台');
  const link = gx.scene.WSLinkManager;
  // Another seat changes its cannon, which must not close the player's own popup. An empty seat
  // will do, as `isOwn` is then undefined.
  link.deliver(CannonSkinMsg, {
    place: [0, 1].find((place) => !gx.scene.CannonManager.getOccupied(place)?.isOwn)!,
    skinId: 1,
  });
  await game.step(1);
  expect(isOpen('NewCannonPop')).toBe(true);
  await game.step(8);
  // The popup has closed without a tap, which equips the new cannon on server and client alike and
  // releases level 90.
  expect([player.skin, account.batteryConfig.getEquipBattery(), grades]).toEqual([
    5004,
    5004,
    [50, 60, 70, 80, 90],
  ]);
  expectInSync(session);
});

test('the next room invites at its level, once the player has the coins for it', async () => {
  const { game, player, account } = await enter(8, 400, {}, (player) => player.change({ coin: -150_000 }));
  unlock();
  await game.until(() => isOpen('AwardTipsPop'));
  await game.closePopups();
  await game.step(10);
  // The level is reached, but the coins from `enter` were taken away again, so the invitation has
  // to wait.
  expect(isOpen('UnlockNewRoomPop')).toBe(false);
  account.coins = 200_000;
  await game.until(() => isOpen('UnlockNewRoomPop'), 130);
  await game.step(1);
  expect(player.preferences).toMatchObject({ ROOM_GUIDE_8: 1, ROOM_GUIDE_9: 1 });
});

test.each([true, false])(
  'the poker guide holds back the steps until it ends (tapped: %s)',
  async (isTapped) => {
    const session = await enter(2, 100, { GUIDE_STEP: '' });
    const { game, player, menu } = session;
    const { pokerPop, containerNode } = menu.operationManager;
    await game.until(() => shows(session, '击杀扑克鱼'));
    const { coins } = player;
    game.tap({ x: -600, y: -200 });
    await game.step(1);
    // A tap beside the panel neither fires, as the coins show, nor lets the first step begin.
    expect([player.coins, game.find('GuideBox')]).toEqual([coins, undefined]);
    if (isTapped) game.tap(pokerPop!);
    await game.until(() => game.find('GuideBox'), isTapped ? 1 : 21);
    await game.step(1);
    // The panel is back in its container either way. Only a tap marks the guide as done; if it
    // runs out, it is due again on a later visit.
    expect([pokerPop!.parent === containerNode, Boolean(player.preferences.POKER_GUID)]).toEqual([
      true,
      isTapped,
    ]);
  },
);

test('the stone room points at an award fish and, after a catch, at its panel, once each', async () => {
  const session = await enter(5, 200);
  const { game, player, menu } = session;
  await game.until(() => shows(session, '击杀奖金鱼'), 200);
  const [fish] = gx.scene.FishManager.getTypeFishes('AWARD');
  const isGuidedAfterCatch = async () => {
    gx.scene.FishManager.node.emits(FISH_CAUGHT, fish!);
    await game.step(4);
    return shows(session, '恭喜获得原石');
  };
  expect(await isGuidedAfterCatch()).toBe(true);
  const takesBackKey = () => Popup.getScript().onGameBack();
  // The back key is consumed, yet the guide stays: only the tap on the panel ends it.
  expect([takesBackKey(), shows(session, '恭喜获得原石')]).toEqual([true, true]);
  game.tap(menu.operationManager.stoneCollect!);
  expect(await isGuidedAfterCatch()).toBe(false);
  await game.closePopups();
  expect(takesBackKey()).toBe(false);
  await game.until(() => player.preferences.GUID_AWARD_FISH);
  expect(shows(session, '击杀奖金鱼')).toBe(false);
});

test('the exchange button flies in, and its guides come one at a time', async () => {
  const session = await enter(9, 500);
  const { game, player, account, menu } = session;
  // Sets the number of phone pieces as a change of props would, which wakes a waiting guide.
  const pieces = (propNum: number) => account.propsConfig.onPropsChange([{ propId: 3, propNum }]);
  expect([menu.exchangeShopButtonNode, menu.warheadPanel]).toEqual([undefined, undefined]);
  bus.emits(ROOM_POT_GUIDE_FINISH);
  await game.step(0.6);
  game.tap(menu.exchangeShopButtonNode!);
  await game.step(0.5);
  // The button is still in flight, so the tap must not open the shop.
  expect(isOpen('ExchangeShopPop')).toBe(false);
  await game.until(() => shows(session, '把收获换成奖励'));
  expect(menu.exchangeShopButtonNode!.parent).toBe(menu.menuRight.node);
  // The tap on the flying button was a shot, so the guide waits for a pause.
  await game.step(0.6);
  game.tap(menu.exchangeShopButtonNode!);
  await game.until(() => game.find('ExchangeShopPop'));
  await game.step(1);
  await game.closePopups();
  await game.step(1);
  // The shop was closed without an exchange, so the storm guide counts as declined. The warhead
  // panel appears all the same, because it is set up whatever the result.
  expect(player.preferences).toMatchObject({ GOLD_EXCHANGE_GUIDE: 1, WARHEAD_STORM_GUIDE_STEP: '0' });
  expect(menu.warheadPanel).toBeDefined();

  // Starts the check again. The gold guide is marked by now, so the phone-credit guide has its
  // turn and waits for pieces.
  menu.initExchangeButton();
  await game.step(0.1);
  pieces(299);
  await game.step(1);
  expect(player.preferences.HUAFEI_EXCHANGE_GUIDE).toBeUndefined();
  pieces(300);
  await game.step(1);
  expect([shows(session, '30元话费'), player.preferences.HUAFEI_EXCHANGE_GUIDE]).toEqual([true, 1]);
});

test('a player who leaves right after their first exchange is invited to the storm at the next login', async () => {
  const { game, server, player } = await enter(9, 500, { WARHEAD_STORM_USER_TYPE: 'NEW' });
  bus.emits(ROOM_POT_GUIDE_FINISH);
  await game.until(() => shows({ game }, '把收获换成奖励'));
  game.tap(gx.scene.ControlManager.menuLayer!.exchangeShopButtonNode!);
  const shop = await game.until(() => game.find('ExchangeShopPop'));
  // Closes the shop with the result of a successful exchange, without making one.
  shop.emits(CLOSE, 'changed');
  await game.step(1);
  // Leaves after one second, while the invitation is timed for five. Only the stored step 'due'
  // can bring it back.
  gx.SceneManager.loadScene('HomeScene');
  await game.until(() => game.find('HomeLayer'));
  // The same server and player are passed on, so the preferences of the first session carry over.
  const next = await arriveInLobby({ server, player, greetings: true });
  await next.game.see('弹头到手，话费我有！');
});

test('the guide’s phone credit is granted once', async () => {
  const { game, player } = await arriveInLobby();
  for (let i = 0; i < 2; i++) Linker('UserGuidePiece').request();
  await game.step(1);
  // The second request must add nothing: 10 pieces, not 20.
  expect(player.count('cardHF')).toBe(10);
});
