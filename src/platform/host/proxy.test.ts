/*
 * Checks the life of a request to the host: which response it gets, when it is delivered, and that
 * the request ends even if nothing comes. A small fake host starts the operations, and the tests
 * play its later responses by calling `onSuccess` and `onFailed` on the bridge. Callbacks and
 * endings go into `eventLog` in the order in which they happen, while `game.step` moves the time
 * forward.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine';
import { CCGlobal, gx, Waiting } from '#framework';
import { expectError } from '../../../test/faults.ts';
import { play } from '../../../test/play.ts';
import type { PlatformTable } from './operations.ts';
import { bridge, useHost } from './proxy.ts';

let game: Awaited<ReturnType<typeof play>>;
let eventLog: unknown[];

/**
 * Two names share code 6, so a response with it must go to the first, `RES_PHONE_LOGIN`. The table
 * has no `exit`, which a test below relies on.
 */
const host: PlatformTable = {
  codes: { RES_PHONE_LOGIN: 6, RES_REGISIT: 6, RES_QQ_LOGIN: 7, RES_PAY: 14 },
  isType: (type) => type === 'TEST',
  tweaks: { down: (node: Node) => node && 'moved' },
  operations: {
    getUpdateInfo: () => null,
    getAppChannel: () => 'normal',
    // Returns nothing, so the request stays open until a response with code 6 comes.
    phoneLogin: (phone) => {
      if (phone === 'broken') throw new Error('a fault');
    },
    qqLogin() {},
    openPay() {},
    copyText() {},
  },
};

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
  useHost(host);
  eventLog = [];
});

/**
 * Logs the response's detail first and then how the request ended, so each completed login leaves
 * two entries.
 */
const logIn = (phone: string) =>
  bridge('phoneLogin', phone, 'secret')
    .showLoading(true)
    .listen('RES_PHONE_LOGIN')
    .finally((end) => eventLog.push(`${phone} ${end}`))
    .called(
      ({ detail }) => eventLog.push(detail),
      ({ detail }) => eventLog.push(detail),
    );

test('a response is delivered once, after half a second, to the request that was pending when it arrived', async () => {
  logIn('A');
  // A newer login replaces the one that waits, so A ends at once.
  logIn('B');
  expect(eventLog).toEqual(['A unanswered']);
  // The code may come as text or as a number. This response belongs to B, even though C starts
  // before it is delivered. The repeated one is dropped.
  bridge.onSuccess('6', '{"accessToken":"T"}');
  bridge.onSuccess(6, '{"accessToken":"again"}');
  logIn('C');
  bridge.onFailed(99, 'a code without a name');
  await game.step(0.4);
  expect(eventLog).toEqual(['A unanswered']);
  // Now 0.4 + 0.2 = 0.6 s have passed, more than the delay of half a second.
  await game.step(0.2);
  expect(eventLog).toEqual(['A unanswered', { accessToken: 'T' }, 'B success']);

  eventLog = [];
  bridge.onFailed(6, '密码错误');
  await game.step(0.6);
  expect(eventLog).toEqual(['密码错误', 'C failure']);
  // Every request that showed the loading indicator must have released it, or it would stay on the
  // screen.
  expect(Waiting.getScript().loadCount).toBe(0);
});

test('a request always ends, even if the host responds at once, lacks the operation, throws or sends invalid data', async () => {
  expectError('a fault');
  expectError('SyntaxError');
  const hear = ({ detail }: { detail?: unknown }) => eventLog.push(detail);
  expect(bridge('getAppChannel').called(hear, hear)).toBe('normal');
  // The immediate `null` is a valid answer and ends the request, although it listens for a
  // response.
  bridge('getUpdateInfo').listen('RES_GET_UPDATE_INFO').called(hear, hear);
  expect(eventLog).toEqual(['normal', null]);

  eventLog = [];
  const end = (how: string) => eventLog.push(how);
  // A missing operation and one that returns nothing, with no response to listen for, both end as
  // unanswered right away and call neither callback.
  bridge('exit').showLoading(true).finally(end).called(hear, hear);
  bridge('copyText', 'text').showLoading(true).finally(end).called(hear, hear);
  logIn('broken');
  logIn('A');
  // Text that can't be parsed is reported as an error. A's callbacks log nothing, but the request
  // still ends and frees the loading indicator.
  bridge.onSuccess(6, 'no JSON');
  await game.step(0.6);
  expect(eventLog).toEqual(['unanswered', 'unanswered', undefined, 'broken failure', 'A success']);
  expect(Waiting.getScript().loadCount).toBe(0);
});

test('a request ends after 12 s without an answer, and a later one still counts, unless the player pays', async () => {
  const pay = () =>
    bridge('openPay', '')
      .listen('RES_PAY')
      .patiently()
      .finally((end) => eventLog.push(`payment ${end}`))
      .called();
  logIn('A');
  pay();
  await game.step(11.9);
  expect(eventLog).toEqual([]);
  await game.step(0.2);
  expect(eventLog).toEqual(['A unanswered']);
  // A's time ran out at 12 s, but its callback still gets this late answer. The ending isn't
  // logged a second time, and the patient payment is still open.
  bridge.onSuccess(6, '{}');
  await game.step(1);
  expect(eventLog).toEqual(['A unanswered', {}]);
});

test('each step towards an answer gives the host another 12 s', async () => {
  logIn('A');
  // The login survives 30 s, because every `advance` restarts the 12 s. It ends once they pass
  // without another step.
  for (let step = 0; step < 3; step++) {
    await game.step(10);
    bridge.advance('RES_PHONE_LOGIN');
  }
  expect(eventLog).toEqual([]);
  await game.step(12.1);
  expect(eventLog).toEqual(['A unanswered']);
});

test('a newer login and a frozen account end a login that waits, but no payment', () => {
  const hear = (what: string) => (end: string) => eventLog.push(`${what} ${end}`);
  bridge('openPay', '').listen('RES_PAY').finally(hear('payment')).called();
  logIn('A');
  // A login of another kind also replaces the one that waits. The payment never appears in the
  // log, so it stays open throughout.
  bridge('qqLogin').listen('RES_QQ_LOGIN').finally(hear('B')).called();
  expect(eventLog).toEqual(['A unanswered']);
  bridge.onIsFrozen();
  expect(eventLog).toEqual(['A unanswered', 'B unanswered']);
});

test('the host reports expired logins and account switches', async () => {
  // The defaults allow for a call without an argument or a token, which logs an empty name, as in
  // "logout ".
  const hear =
    (what: string) =>
    ({ accessToken = '' } = {}) =>
      eventLog.push(`${what} ${accessToken}`);
  Object.assign(gx, {
    AccountManager: { emits: (type: string) => eventLog.push(type) },
    ChannelManager: { onAccountSwitch: hear('channel') },
    GameManager: { onAccountSwitch: hear('game'), onUserLogout: hear('logout') },
  });
  // With no access token nobody is logged in, so there is nothing to expire. Just one of the two
  // `kickOut` calls may reach the log.
  CCGlobal.accessToken = '';
  bridge.kickOut();
  CCGlobal.accessToken = 'T';
  bridge.kickOut();
  bridge.switchAccount('{"accessToken":"N"}');
  // A switch that brings no token logs the player out, while one with a token informs both
  // managers.
  bridge.switchAccount('{}');
  expect(eventLog).toEqual(['EVENT_USER_LOGOUT', 'channel N', 'game N', 'logout ']);
  await game.step(0.5);
  expect(game.texts()).toContain('游戏提示：\n用户信息失效，请重新登录！');
});

test('layout tweaks apply only on hosts that define them', () => {
  const node = new Node();
  // An undefined tweak yields false, and a defined one its own result.
  expect([bridge.adapt('down', node), bridge.adapt('exitButton', node)]).toEqual(['moved', false]);
  expect([bridge.isType('TEST'), bridge.isType('WEB')]).toEqual([true, false]);
});
