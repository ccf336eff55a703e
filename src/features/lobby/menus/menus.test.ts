/*
 * Plays the lobby against a local server and checks its menus from the outside: layout, folds,
 * badges, and buttons that come and go. A test usually sets the server's replies, arrives in the
 * lobby, presses buttons by caption or node name, and steps the game's clock before it reads nodes
 * and texts. Replies must be in place before the action that requests them. Steps are in seconds,
 * long enough for fades, retries or a change of day.
 */
import { expect, test, vi } from 'vitest';
import { bus, type Node, rectsOverlap, stage, world } from '#engine';
import { CLOSE, gx, ON_BEAT_HTTP_RECEIVED, Prefaber } from '#framework';
import { type ActivityEntry, FRESH_ACTIVITY_RED } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { lookLike } from '#src/dev/hosts.ts';
import { altered, envelope, LocalServer } from '../../../../test/local-server.ts';
import { play } from '../../../../test/play.ts';
import { arriveInLobby, type Session } from '../../../../test/session.ts';
import { CLOSE_PANEL } from '../events.ts';
import { MenuButton } from './menu-button.tsx';

/**
 * The id follows from the type, so type 23 gets id 123 and equal types keep equal ids between
 * replies.
 */
const activitiesOf = (...types: number[]): ActivityEntry[] =>
  types.map((activityType) => ({ activityId: 100 + activityType, activityType }));

/** Arrives with these activities running. */
async function arrive(activities: ActivityEntry[], prepare?: (player: Player, server: LocalServer) => void) {
  // The activity list is intercepted before the arrival, so that the first menus are already built
  // from it. `prepare` can then change the player or add further replies.
  const server = new LocalServer();
  const game = await play({ servers: server });
  server.intercept('GetActivityList', () => envelope({ code: 200, data: activities }));
  return arriveInLobby({ game, server, prepare: (player) => prepare?.(player, server) });
}

/**
 * Leaves for a fishing ground and loads the lobby again, so the menu buttons are new components.
 * What they show afterwards must come from stored marks, not from the old buttons' state.
 */
async function rebuildMenus({ game }: Session) {
  await game.press('经典渔场');
  gx.SceneManager.loadLayer('HomeLayer');
  await game.step(2);
}

const hasDot = ({ game }: Session, button: string) => game.find(`${button}/RedPoint`)!.active;

test.each(['web', 'wechat', 'baidu'])(
  'no two buttons overlap when all of them show, from 4:3 to 20:9, in the host "%s"',
  async (host) => {
    const { game } = await arrive([], () => lookLike(host));
    const layer = game.find('HomeLayer')!;
    // The first pass triggers the buttons' onLoad, which hides the waiting ones again. They have
    // loaded by the second pass, so they stay visible.
    for (const pass of [1, 2]) {
      // A button that waits for the server hides itself when it first loads.
      for (const { node } of layer.getComponentsBelow(MenuButton)) node.active = true;
      await game.step(pass / 10);
    }
    for (const name of ['superBagBtn', 'rank', 'modelFight'])
      if (game.find(name)) game.find(name)!.active = true;
    const menus = ['MenuLeft/column', 'MenuRight', 'MenuTop'].flatMap((menu) => layer.find(menu)!.children);
    const parts: Node[] = [
      ...menus,
      ...game.find('ShopButton')!.parent!.children,
      ...game.find('ModelSelect')!.children,
      ...['MenuLeft/superBagBtn', 'PlayButton', 'HorseRaceLamp'].map((name) => layer.find(name)!),
      game.find('NewYearButton')!,
    ].filter((node) => node.active && node.name !== 'CalabashBtnControl');
    // Guards the overlap check: with few or no parts found, it would pass without testing much.
    expect(parts.length).toBeGreaterThan(22);

    // At a height of 720 these widths are 4:3, 16:9 and 20:9.
    for (const width of [960, 1280, 1600]) {
      stage.resize(width, 720);
      await game.step(0.1);
      // Slicing from index + 1 compares each pair once and no part with itself. The names are
      // collected so that a failure tells which buttons collide and at what width.
      const overlaps = parts.flatMap((one, index) =>
        parts
          .slice(index + 1)
          .filter((other) => rectsOverlap(one.worldBox, other.worldBox))
          .map((other) => `${width}: ${one.name} and ${other.name}`),
      );
      expect(overlaps).toEqual([]);
    }
  },
);

test('the top menu makes way for the settings fold, and returns when another fold opens', async () => {
  const { game } = await arrive([]);
  await game.press('菜单');
  expect(game.texts()).not.toContain('全民夺宝');
  // Opening this fold closes the settings fold through the shade, and that closing is what brings
  // the top menu back.
  await game.press('福利');
  expect(game.texts()).toContain('全民夺宝');
  // The texts return as soon as the node is active, at the start of the fade. Full opacity shows
  // that the fade has run to its end.
  expect(game.find('MenuTop')!.opacity).toBe(255);
});

test('one fold is open at a time, the gift fold included, and the cards are dimmed meanwhile', async () => {
  const { game } = await arrive([]);
  // Lists every open fold, so two open at once would give an extra item and fail the comparison.
  const state = () => [
    ...['free', 'SuperBagButton'].filter((fold) => game.find(`${fold}/window`)!.active),
    game.find('foldShade')!.opacity ? 'dimmed' : 'bright',
  ];
  await game.press('福利');
  expect(state()).toEqual(['free', 'dimmed']);
  await game.press('超值礼包');
  expect(state()).toEqual(['SuperBagButton', 'dimmed']);
  game.find('HomeLayer')!.emits(CLOSE_PANEL);
  // The shade needs 0.2 seconds to fade out, so after one second its opacity is 0.
  await game.step(1);
  expect(state()).toEqual(['bright']);
  // Neither button belongs to the fold, so this covers the shade's listener for taps elsewhere in
  // the scene.
  for (const button of ['商城', 'HomeChatOpenBtn']) {
    await game.press('福利');
    await game.press(button);
    expect(state()).toEqual(['bright']);
    await game.closePopups();
  }
});

test('a day badge returns on the next server day, and a button comes and goes with its activity, not with a round of it', async () => {
  const session = await arrive(activitiesOf(23));
  const { game, server } = session;
  expect(hasDot(session, 'btnMonthEnd')).toBe(true);
  await game.press('btnMonthEnd');
  await game.closePopups();
  // The tap has stored today's mark, so the new button must start without its dot.
  await rebuildMenus(session);
  expect(hasDot(session, 'btnMonthEnd')).toBe(false);

  server.advanceDays(1);
  await game.step(6);
  expect(hasDot(session, 'btnMonthEnd')).toBe(true);
  const closeAsEnded = async () => {
    await game.press('btnMonthEnd');
    // Imitates the popup's report that its activity has ended, which makes the button hide and the
    // activity list refresh.
    game.find('MonthEndPop')!.emits(CLOSE, 'hide');
    await game.step(1);
    return game.find('btnMonthEnd')!.active;
  };
  // The server still lists type 23, as with a next round, so the button returns. With the empty
  // list below it stays hidden.
  expect(await closeAsEnded()).toBe(true);
  server.intercept('GetActivityList', () => envelope({ code: 200, data: [] }));
  expect(await closeAsEnded()).toBe(false);

  // The button is hidden at this point. The first day brings it back with its activity, and the
  // second removes both the button and its dot.
  for (const types of [[23], []]) {
    server.intercept('GetActivityList', () => envelope({ code: 200, data: activitiesOf(...types) }));
    server.advanceDays(1);
    await game.step(6);
    const isRunning = types.length > 0;
    expect([game.find('btnMonthEnd')!.active, hasDot(session, 'btnMonthEnd')]).toEqual([
      isRunning,
      isRunning,
    ]);
  }
});

test('an activity counts as new once, and each badge refresh starts the greeting popups', async () => {
  const session = await arrive(activitiesOf(4));
  // The spy still calls the real method. It is set after the arrival, so only the two refreshes
  // made through count() are counted.
  const greet = vi.spyOn(gx.PopupManager, 'initLoginPopups');
  const count = (activity: ActivityEntry[]) => {
    session.account.initConfig.activity = activity;
    bus.emits(FRESH_ACTIVITY_RED);
    return hasDot(session, 'ActivityButton');
  };
  expect(hasDot(session, 'ActivityButton')).toBe(true);
  expect(count(activitiesOf(4, 5))).toBe(false);
  // The list holds no new type this time, so the dot comes from canDrawAble.
  expect(count([{ activityId: 105, activityType: 5, canDrawAble: true }])).toBe(true);
  expect(greet).toHaveBeenCalledTimes(2);
});

test('the heartbeat updates the badges of mail and tasks', async () => {
  const session = await arrive([]);
  // The order matters, as all three replies act on the same badge: the first raises it, the one
  // without the field leaves it, and the empty array clears it.
  const mailDots = [{ newMailTypes: [1] }, {}, { newMailTypes: [] }].map((reply) => {
    bus.emits(ON_BEAT_HTTP_RECEIVED, reply);
    return hasDot(session, 'MailButton');
  });
  expect(mailDots).toEqual([true, true, false]);
  bus.emits(ON_BEAT_HTTP_RECEIVED, { newTask: 1 });
  expect(hasDot(session, 'TaskButton')).toBe(true);
});

test('a fold-out menu shows only if it has a button, and closes on a tap outside it', async () => {
  const switchesOff = { 42: 0, 57: 0, 77: 0, 110: 0, 111: 0, 126: 0 };
  const session = await arrive([], (_, server) => {
    server.intercept('GetUserStatusNew', altered({ functonSwitch: switchesOff }));
    server.intercept('GetSignInInfo', altered({ isNewSevenSign: '0' }));
  });
  const { game } = session;
  const shown = ['MenuRight/free', 'MenuRight/activity', 'VipCardBtn', 'btnSign', 'btnNewStar'].map(
    (name) => game.find(name)!.active,
  );
  // The free fold stays because the ordinary calendar is visible in it. The activity fold has no
  // visible entry, so it hides itself.
  expect(shown).toEqual([true, false, false, true, false]);
  // A fold's own button carries the badges of its offered entries, here the calendar's.
  expect(hasDot(session, 'free/button')).toBe(true);

  await game.press('福利');
  // The tray's edge, which lies over a card.
  const { x, y, height } = game.find('free/window/entries')!.worldBox;
  // Four units in from the left edge and a fifth of the way up still counts as inside the fold, so
  // it must stay open.
  game.tap({ x: x + 4, y: y + height / 5 });
  await game.step(1);
  expect(game.texts('free')).toContain('签到');
  game.tap({ x: 0, y: -235 });
  await game.step(1);
  // Once closed, the fold shows no text but its own caption.
  expect(game.texts('free')).toEqual(['福利']);
});

test('after a gap in the network, the buttons that wait for a response show', async () => {
  // Maps each request to the node that its reply reveals. The order is reused in the final
  // comparison.
  const waiting = {
    GetFishRankTabList: 'rank',
    GetSignInInfo: 'btnNewStar',
    GetCalabash: 'CalabashBtnControl',
    GetBatteryGift: 'btnBettery',
    GetNewerMultiData: 'NewerMultiBtn',
  } as const;
  const keys = Object.keys(waiting) as (keyof typeof waiting)[];
  const { game, server } = await arrive([], (player, server) => {
    player.paid = 6;
    // Stored in seconds, hence the division. Ten minutes is well beyond the 30 seconds stepped
    // below, so the offer can't run out during the test.
    player.preferences.NEW_MULTI_END = Math.floor(world.now() / 1000) + 600;
    for (const key of keys) server.intercept(key, () => 'offline');
  });
  const shown = () => Object.values(waiting).filter((name) => game.find(name)!.active);
  expect(shown()).toEqual([]);
  for (const key of keys) server.intercept(key);
  // Must come after the loop, which would otherwise replace this reply.
  server.intercept('GetNewerMultiData', () => envelope({ code: 200, data: { mark: 1 } }));
  // Leaves time for the failed requests to be repeated; nothing in the test asks for them again.
  await game.step(30);
  expect(shown()).toEqual(Object.values(waiting));
});

test('open rankings come first in their fold, and a closed one says so', async () => {
  const lists = [{ rankId: 1, rankName: '日榜', rankOrder: 1, startTime: '', endTime: '', updateTime: 1 }];
  // The closed list stands between two open ones, so the expected order can't come from the
  // server's order alone.
  const rankActivity = [
    { activityName: '大师榜', status: 1, rankInfoResponseList: lists },
    { activityName: '战力榜', status: 0, rankInfoResponseList: lists },
    { activityName: '大师榜和猎杀榜', status: 1, rankInfoResponseList: lists },
  ];
  const { game } = await arrive([], (_, server) =>
    server.intercept('GetFishRankTabList', () => envelope({ code: 200, data: rankActivity })),
  );
  await game.press('排行榜');
  expect(game.texts('rank/window')).toEqual(['猎杀榜', '大师榜', '战力榜', '积分榜']);
  await game.press('btnPower');
  expect(game.texts()).toContain('战力榜暂未开启，下次再来哦！');
});

test('the newcomer’s offer counts down and then disappears', async () => {
  const { game } = await arrive([], (player, server) => {
    // Fifteen seconds leave time to arrive before the countdown ends. From "0:0:1" a step of 2.1
    // seconds passes the end.
    player.preferences.NEW_MULTI_END = Math.floor(world.now() / 1000) + 15;
    server.intercept('GetNewerMultiData', () => envelope({ code: 200, data: { mark: 1 } }));
  });
  await game.see('0:0:1');
  await game.step(2.1);
  expect(game.find('NewerMultiBtn')!.active).toBe(false);
});

test('the older strip offers the activity centre while fewer than two limited activities run', async () => {
  const { game, account, server } = await arrive(activitiesOf(23, 24));
  Object.assign(account, { richManActivityId: 0, titleAwardActivityId: 0 });
  Prefaber('DownView').attachTo(stage.scene!, 20_000).load();
  await game.step(1);
  expect(game.find('hotActivityButton')!.active).toBe(false);
  await game.press('seaRewardButton');
  // The shorter list must be set before the popup closes, because the "hide" result is what makes
  // the client fetch it. One activity is then left, and the centre's button appears.
  server.intercept('GetActivityList', () => envelope({ code: 200, data: activitiesOf(23) }));
  game.find('SeaRewardPop')!.emits(CLOSE, 'hide');
  await game.step(1);
  expect(game.find('hotActivityButton')!.active).toBe(true);
});
