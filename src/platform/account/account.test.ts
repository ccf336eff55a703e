/*
 * Checks how an account manager takes in the server's data, and which values, events and callbacks
 * come out of it. Before each test a new local server, game and account are set up, and the
 * account is also put into the global gx, where other modules look it up. The status tests feed
 * onRefreshAccount and then read fields or the recorded events. The payment tests replace the host
 * and answer its payments by hand, while game.step and game.until let time pass.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { EventType } from '#engine';
import {
  type AnyMessage,
  CCGlobal,
  gx,
  Linker,
  type ResultOf,
  readFrame,
  serverClock,
  writeFrame,
} from '#framework';
import { ordinary } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { useHost } from '../host/proxy.ts';
import { type PayAnswer, payThrough } from '../pay/payment.ts';
import { AccountManager } from './account-manager.ts';
import type { UserStatus } from './account-status.ts';
import * as events from './events.ts';
import { PropertyChangeMsg, PropsChangeMsg } from './messages.ts';

/**
 * createTime is in milliseconds, while the account's own times are in seconds. The first-charge
 * offer ends at 1_600_604_800, which is 1_600_000_000 plus 604_800 seconds, or seven days.
 */
const status: UserStatus = { ...ordinary, vipLevel: 2, createTime: 1_600_000_000_000 };

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let account: AccountManager;
/** The events that the account has emitted since the last call. */
let takeEmitted: () => string[];

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  game = await play({ servers: server });
  account = new AccountManager();
  gx.AccountManager = account;
  CCGlobal.accessToken = 'T';
  const emitted: string[] = [];
  // Listens to every export of the events module, so a new event is recorded without a change
  // here. This needs the module to export nothing but event names.
  for (const name of Object.values(events)) account.on(name as EventType<unknown>, () => emitted.push(name));
  // Emptying the array in place matters: the listeners keep pushing to this same array, so a
  // replacement would miss later events.
  takeEmitted = () => emitted.splice(0);
  // Only VIP level 3 has a row, while the status above has level 2. The item test uses that step
  // from a level without a row to one with a row.
  account.vipConfig.initConfigData({ config: [{ vipLevel: 3, recharge: 1, openSkillArray: [2, 1] }] });
  account.propsConfig.initConfigData({
    prop: [
      { propId: 11, name: '锁定', icon: '', propNum: 0 },
      { propId: 12, name: '冰冻', icon: '', propNum: 0 },
      { propId: 13, name: '狂暴', icon: '', propNum: 0, effectValue: '10,2#10,3#10,4' },
      { propId: 82, name: '珍珠', icon: '', propNum: 0 },
    ],
  });
});

test('a status update emits events only for what changed, and the refresh event last', () => {
  account.onRefreshAccount({ ...status, userProp: [{ propId: 12, propNum: 3 }] });
  expect(takeEmitted()).toEqual([
    events.EVENT_COINS_CHANGE,
    events.EVENT_JEWELS_CHANGE,
    events.EVENT_CANNONLEVEL_CHANGE,
    events.EVENT_VIPLEVEL_CHANGE,
    events.EVENT_PROPS_CHANGE,
    events.EVENT_REFRESH_WQUIPMENT,
    events.EVENT_REFRESH_ACCOUNT,
  ]);
  // Only the diamonds differ from the first status. The missing userProp doesn't count as a change
  // to the items, so no props event is expected.
  account.onRefreshAccount({ ...status, diamond: 6 });
  expect(takeEmitted()).toEqual([
    events.EVENT_JEWELS_CHANGE,
    events.EVENT_REFRESH_WQUIPMENT,
    events.EVENT_REFRESH_ACCOUNT,
  ]);
});

// Each row gives a title, the fields that replace those of the status, a reader and the value it
// must return. A temporary VIP level shows in vipLevel but leaves _vipLevel at 2, and broken JSON
// in clientData gives empty preferences without stopping the coins from being applied.
test.each<[string, Partial<UserStatus>, (it: AccountManager) => unknown, unknown]>([
  ['a VIP level for a while', { timeLimitVipLevel: 5 }, (it) => [it.vipLevel, it._vipLevel], [5, 2]],
  ['a task version', { userTaskVersion: '1.1.4' }, (it) => it.userTaskVersion, 114],
  ['no task version', {}, (it) => it.userTaskVersion, 0],
  [
    'a chat that is off',
    { chat: 'ws://chat', functonSwitch: { 67: 0 } },
    (it) => it.websocketChatUrl,
    undefined,
  ],
  ['a chat that is on', { chat: 'ws://chat' }, (it) => it.websocketChatUrl, 'ws://chat'],
  ['damaged preferences', { clientData: '[1' }, (it) => [it.preference, it.coins], [{}, 500]],
  ['an unreadable flag', { isNewSevenSign: '?' }, (it) => it.isNewSevenSign, 0],
  ['an old account', {}, (it) => [it.firstChargeEndTime, it.showFirstChargeBtn], [1_600_604_800, false]],
])('%s', (_, more, read, expected) => {
  account.onRefreshAccount({ ...status, ...more });
  expect(read(account)).toEqual(expected);
});

test('changes from an HTTP response and from a room are applied alike', async () => {
  const onLevelUpgrade = vi.fn();
  Object.assign(gx, { AwardManager: { onLevelUpgrade } });
  const props = [{ propId: 12, propNum: 15 }];
  const propertyChange = {
    propertys: [
      { propertyType: 1, changeValue: 100, value: 600 },
      { propertyType: 5, changeValue: 1, value: 1 },
      { propertyType: 4, changeValue: 0, value: 60 },
      { propertyType: 9, changeValue: 0, value: 70 },
      { propertyType: 3, changeValue: 1, value: 5 },
    ],
    propInfos: props,
  };
  // Encodes the record and decodes it again, so the room handlers get what the message format
  // really delivers, not the literal object.
  const received = <M extends AnyMessage>(message: M, record: object) =>
    readFrame(message, 'receive', writeFrame(message, 'receive', record)) as ResultOf<M>;
  const ways = {
    async answer() {
      server.intercept('GetCrystalInfo', () => envelope({ code: 200, data: { props, propertyChange } }));
      // The request passes no callback, so the changes in the reply have to be applied without any
      // help from the caller.
      Linker('GetCrystalInfo').request(undefined, 'ignore');
      await game.step(0.1);
    },
    room() {
      // Items go first here because the reply's events are expected in that order too: the props
      // event comes before those of the properties.
      account.onPropsChange(received(PropsChangeMsg, { props }).props);
      account.onPropertyChange(received(PropertyChangeMsg, propertyChange));
    },
  };
  const outcomes = [];
  for (const way of Object.values(ways)) {
    // Resets the account for each way, so the second doesn't start from the 600 coins of the
    // first. Item 12 starts at 10, and the new total of 15 must therefore give a propNumAdd of 5.
    account.onRefreshAccount({ ...status, userProp: [{ propId: 12, propNum: 10 }] });
    // Throws away the events of the reset, so that only those of the change are compared.
    takeEmitted();
    await way();
    const { coins, jewels, cannonLevel, playerLevel, propsConfig } = account;
    const { propNum, propNumAdd } = propsConfig.getPropById(12);
    outcomes.push([takeEmitted(), coins, jewels, cannonLevel, playerLevel, propNum, propNumAdd]);
  }
  const { EVENT_PROPS_CHANGE, EVENT_COINS_CHANGE, EVENT_CANNONLEVEL_CHANGE } = events;
  const emitted = [
    EVENT_PROPS_CHANGE,
    EVENT_COINS_CHANGE,
    EVENT_CANNONLEVEL_CHANGE,
    EVENT_CANNONLEVEL_CHANGE,
  ];
  // The two cannon level events show that entries with a changeValue of 0 still take effect; the
  // level ends at 70, the value of the later entry.
  expect(outcomes[0]).toEqual([emitted, 600, 5, 70, 5, 15, 5]);
  expect(outcomes[1]).toEqual(outcomes[0]);
  expect(onLevelUpgrade.mock.calls).toEqual([[props], [props]]);
});

test('a new VIP level reloads the VIP table, except on the first status', async () => {
  const reported: number[] = [];
  // Records the level at the moment of the report, which proves that the account already holds the
  // new level when the channel reads it.
  vi.spyOn(gx.ChannelManager, 'reportUserVipLevel').mockImplementation(() => {
    reported.push(account.vipLevel);
  });
  const refresh = vi.spyOn(account.vipConfig, 'refreshData');
  account.onRefreshAccount(status);
  expect([refresh.mock.calls.length, reported]).toEqual([0, []]);
  account.onRefreshAccount({ ...status, vipLevel: 3 });
  expect([refresh.mock.calls.length, reported]).toEqual([1, [3]]);
});

test('unsaved preferences survive a refresh', async () => {
  account.onRefreshAccount({
    ...status,
    clientData: '{"GUIDE_STEP":"1","isHorseLamp":false,"DICE_TIP":null}',
  });
  const game = gx.GameManager;
  // getItem is handed to map without its object, so it must work without `this`. Stored values
  // come back as strings: false becomes 'false', while null and a missing key both become ''.
  expect(['GUIDE_STEP', 'isHorseLamp', 'DICE_TIP', 'BombGuide'].map(game.getItem)).toEqual([
    '1',
    'false',
    '',
    '',
  ]);
  // This local change is newer than what the next status brings. The refresh must keep 'END' over
  // the server's '1', yet still take over BombGuide, which has no local change.
  game.setItem('GUIDE_STEP', 'END');
  account.onRefreshAccount({ ...status, clientData: '{"GUIDE_STEP":"1","BombGuide":2}' });
  expect([game.getItem('GUIDE_STEP'), game.getItem('BombGuide')]).toEqual(['END', '2']);
});

test('a refresh always completes, whatever the server responds', async () => {
  // The first callback is expected only after a success, the second after any outcome. Waiting for
  // 'ended' therefore also covers the failures.
  const refresh = async () => {
    const emitted: string[] = [];
    account.refreshAccount(
      () => emitted.push('done'),
      () => emitted.push('ended'),
    );
    await game.until(() => emitted.includes('ended'));
    return emitted;
  };
  server.intercept('GetUserStatusNew', () => envelope({ code: 200, data: status }));
  expect(await refresh()).toEqual(['done', 'ended']);
  server.intercept('GetUserStatusNew', () => 'timeout');
  expect(await refresh()).toEqual(['ended']);
  // Without a token the refresh can't succeed either, but callers that wait for the end must still
  // be released.
  CCGlobal.accessToken = '';
  expect(await refresh()).toEqual(['ended']);
});

test('the clock uses the server’s time once that is known', () => {
  const { now } = game.world;
  // Until the server's time is known, the account falls back on the game world's clock, converted
  // from milliseconds to whole seconds.
  expect(account.serverTimestamp).toBe(Math.floor(now / 1000));
  serverClock.set(1_600_000_100);
  account.onRefreshAccount(status);
  // The set time lies 604_700 seconds before the end of the offer, so the button shows, unlike for
  // the old account in the table above.
  expect([account.serverTimestamp, account.showFirstChargeBtn]).toEqual([1_600_000_100, true]);
});

test('an item’s type, strength and availability depend on the player', () => {
  const { propsConfig } = account;
  const crazy = () => {
    const { propLevel, propEnabled, openLevel } = propsConfig.getPropByName('crazy');
    return [propLevel, propEnabled, openLevel];
  };
  account.onRefreshAccount(status);
  // VIP level 2 has no row in the table, so the item has no strength and is disabled.
  expect(crazy()).toEqual([undefined, false, undefined]);
  account.vipLevel = 3;
  expect(crazy()).toEqual([3, true, undefined]);
  expect(propsConfig.getPropByName('clone').openLevel).toBe(3);
  expect(propsConfig.getPropByName('cloneFree')).toMatchObject({
    propId: 26,
    propLevel: 2,
    propType: 'clone',
  });
  expect(propsConfig.getPropByName('freeze').propEnabled).toBe(true);
  account.cannonLevel = 40;
  expect(propsConfig.getPropByName('freeze').propEnabled).toBe(false);
  // Item 81 isn't in the loaded table, but is still found, with a count of 0 and an icon of its
  // own.
  expect(propsConfig.getPropById(81)).toMatchObject({ propName: 'coral', propNum: 0, icon: 'coral.png' });
  expect([propsConfig.getPropDescById(2), propsConfig.getPropDescById(82)]).toEqual(['金币', '珍珠']);
});

test('switches that a status omits keep their values', () => {
  const { switchConfig } = account;
  const states = () => [switchConfig.findStateByName('shop'), switchConfig.findStateByName('quietSail')];
  expect(states()).toEqual([true, false]);
  // Turns both switches away from their defaults. Otherwise the empty configuration below couldn't
  // tell a kept value from a restored default.
  switchConfig.initConfigData({ 2: 2, 118: 1, 200: 1 });
  expect(states()).toEqual([false, true]);
  switchConfig.initConfigData({});
  expect(states()).toEqual([false, true]);
});

test('one payment at a time, until its awards have been shown and the account refreshed', async () => {
  const answers: PayAnswer[] = [];
  // Each payment that reaches the host adds one entry, so the length of answers counts the
  // payments that were let through.
  const gameOpenPay = payThrough((_, answer) => answers.push(answer));
  useHost({ codes: {}, operations: { gameOpenPay }, isType: () => false });
  const status = { anyStatus: 0, singleSumStatus: 1 };
  server.intercept('GetDailyChargeStatus', () => envelope({ code: 200, data: status }));
  const goods = { bizId: '1', name: '礼包', price: 6 };
  const emitted: string[] = [];
  const pay = () =>
    account.openPay(
      goods,
      () => emitted.push('paid'),
      () => emitted.push('failed'),
    );
  pay();
  pay();
  // The second call is dropped silently: it neither reaches the host nor calls its failure
  // callback.
  expect([answers.length, emitted]).toEqual([1, []]);
  answers[0]?.refused();
  expect(emitted).toEqual(['failed']);
  pay();
  // A paid answer doesn't free the way at once. The next call is still dropped, and 'paid' is not
  // reported before the follow-up work is done.
  answers[1]?.paid();
  pay();
  expect([answers.length, emitted]).toEqual([2, ['failed']]);
  // The daily charge status comes from the intercepted response, so once it is set, the refresh
  // after the payment has got through.
  await game.until(() => account.dailyChargeSingleSumStatus);
  expect(emitted).toEqual(['failed', 'paid']);

  vi.spyOn(gx.ChannelManager, 'needVisitorBind').mockReturnValue(true);
  const bind = vi.spyOn(gx.ChannelManager, 'onBindAccount').mockReturnValue();
  pay();
  expect(answers).toHaveLength(2);
  // Runs the callback that was given to onBindAccount, as if the visitor had just bound the
  // account. Only then does the payment go on to the host.
  bind.mock.lastCall?.[0]?.();
  expect(answers).toHaveLength(3);
});

test('a payment that the host never answers holds back the next one for three minutes', async () => {
  const answers: PayAnswer[] = [];
  const gameOpenPay = payThrough((_, answer) => answers.push(answer));
  useHost({ codes: {}, operations: { gameOpenPay }, isType: () => false });
  const pay = () => account.openGamePay({ bizId: '1', name: '礼包', price: 6 });
  pay();
  // After 175 seconds the payment still blocks the next one; ten more make 185, past the limit of
  // 180.
  await game.step(175);
  pay();
  expect(answers).toHaveLength(1);
  await game.step(10);
  pay();
  expect(answers).toHaveLength(2);
  // A late answer doesn't end the newer payment.
  answers[0]?.refused();
  pay();
  expect([answers.length, account.isOpenPayCalled]).toEqual([2, true]);
});

test('an unavailable product is refused with a reason', async () => {
  const goods = { bizId: '1', name: '礼包', price: 6 };
  // A nextTime of 0 with a buyFlag of 1 allows the purchase. The second call has a nextTime of
  // 3600 and no buyFlag, and its reason must appear on the screen.
  expect(account.onIsCanBuy({ ...goods, nextTime: 0, buyFlag: 1 })).toBe(true);
  expect(account.onIsCanBuy({ ...goods, nextTime: 3600 }, '明天再来')).toBe(false);
  await game.step(0.5);
  expect(game.texts()).toContain('明天再来');
});
