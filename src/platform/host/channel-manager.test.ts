/*
 * Tests how the distribution channel changes login reports, the exit dialog and the binding of
 * visitors. `open` installs a fake host with a given channel name and returns a new channel
 * manager. The fake host and a fake account write to one shared log, so the tests can check the
 * order of calls across both.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { world } from '#engine';
import { CCGlobal, gx, Popup, Toast } from '#framework';
import { play } from '../../../test/play.ts';
import { ChannelManager, type LoginCheckReply } from './channel-manager.ts';
import { bridge, useHost } from './proxy.ts';

let game: Awaited<ReturnType<typeof play>>;
/** The calls to the host and to the account. */
let eventLog: unknown[];
/**
 * Read when the fake host is asked to bind, so a test may change it after `open` but must do so
 * before `onBindAccount`.
 */
let isBindingAllowed: boolean;

beforeEach(async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
  eventLog = [];
  isBindingAllowed = true;
  // A plain object with just the fields that the channel manager reads. It is a visitor, which
  // `needVisitorBind` requires.
  Object.assign(gx, {
    AccountManager: {
      userId: 7,
      userName: '渔夫',
      coins: 500,
      jewels: 3,
      playerLevel: 12,
      vipLevel: 2,
      isVisitor: true,
      onGetToken: ({ accessToken }: { accessToken: string }) => eventLog.push(accessToken),
    },
  });
});

/** Creates the channel manager for an app with this channel name. */
function open(name: string, logins: Partial<LoginCheckReply> = {}) {
  useHost({
    codes: { RES_THIRD_SDK_ACCOUNT_BIND: 22 },
    isType: () => false,
    operations: {
      getAppChannel: () => name,
      exit: () => void eventLog.push('exit'),
      reportUserInfo: (report) => void eventLog.push(JSON.parse(report)),
      // Answers at once with code 22, which the table above maps to the event that the binding
      // listens for.
      bindToThirdAccount: () =>
        isBindingAllowed ? bridge.onSuccess(22, '{"accessToken":"T"}') : bridge.onFailed(22),
    },
  });
  const channel = new ChannelManager();
  // The new manager's login flags are all false, so spreading it first fills in whatever `logins`
  // leaves out.
  channel.onLoginStateData({ ...channel, ...logins });
  return channel;
}

test('a channel id takes precedence over the name that the app reports', () => {
  // Must be set before `open`, because the name is fixed when the manager is constructed.
  // 200001052 is in the table of names; 1 isn't, so there the app's answer is used.
  CCGlobal.appChannel = 200001052;
  expect(open('oppo').channelName).toBe('tianlang');
  CCGlobal.appChannel = 1;
  expect(open('oppo').channelName).toBe('oppo');
});

// Type 2 marks a role that is new to the game, so report 1 (created) precedes report 2 (entered).
// Type 1 gives only the 2. The last two channels report nothing at login, even after a switch of
// type 2.
test.each([
  ['qihoo', undefined, [2]],
  ['qihoo', 2, [1, 2]],
  ['oppo', 1, [2]],
  ['sllcq_meizu', 2, []],
  ['normal', 2, []],
])('on "%s", after a switch of type %s, a login is reported as %j', (name, type, reports) => {
  const channel = open(name);
  if (type) channel.onAccountSwitch({ accessToken: 'T', type });
  channel.onUserLogin();
  expect(eventLog).toEqual(reports.map((number) => expect.objectContaining({ type: number })));
});

test('reports to stores are sent as strings', () => {
  const role = { roleId: '7', roleLevel: '12', roleName: '渔夫', vipLevel: '2' };
  const channel = open('sllcq_meizu');
  channel.reportUserInfo('role_upgrade');
  channel.reportUserVipLevel();
  const balanceInfos = [
    { balanceId: '2', balanceName: '金币', balanceNum: '500' },
    { balanceId: '1', balanceName: '钻石', balanceNum: '3' },
  ];
  // The second report has no `type` at all: it is undefined there, and `JSON.stringify` drops such
  // fields.
  expect(eventLog).toEqual([{ balanceInfos, extInfo: '', ...role, type: 3 }, role]);
  open('qihoo').reportUserVipLevel();
  // Still two entries, since this channel isn't sent the VIP level.
  expect(eventLog).toHaveLength(2);
});

test('the player is asked before leaving, except where the store does it', () => {
  open('oppo').onShowExitGame();
  expect([eventLog, Popup.getScript().isPopOpen('GameExitPop')]).toEqual([['exit'], false]);
  open('normal').onShowExitGame();
  // The log still holds the one exit from the first channel, so the second only opened the dialog.
  expect([eventLog, Popup.getScript().isPopOpen('GameExitPop')]).toEqual([['exit'], true]);
});

// In the first row both visitor flags are set, and the phone dialog wins because `isYKLogin` is
// checked first. In the second, "T" precedes "bound": the account receives its new token before
// the callback runs.
test.each<
  [string, Partial<LoginCheckReply>, boolean, { eventLog?: string[]; popup?: string; notice?: string }]
>([
  ['with a phone', { isYKLogin: true, isSDKYKLogin: true }, true, { popup: 'PhoneRegisterPop' }],
  ['at the host', { isSDKYKLogin: true }, true, { eventLog: ['T', 'bound'], notice: '绑定成功' }],
  ['at a host that refuses', { isSDKYKLogin: true }, false, { popup: 'BindAccountHelpPop' }],
  ['in no way', {}, true, { notice: '未配置绑定方式' }],
])('a visitor gets an account %s', async (_, logins, isAllowed, end) => {
  const channel = open('meizu', logins);
  expect(channel.needVisitorBind()).toBe(true);
  isBindingAllowed = isAllowed;
  world.storage.setItem('VISITOR_LOGIN_USER', '渔夫');
  channel.onBindAccount(() => eventLog.push('bound'));
  await game.step(0.8);
  const popup = ['PhoneRegisterPop', 'BindAccountHelpPop'].find((name) => Popup.getScript().isPopOpen(name));
  // An empty log is the default, which a row can override. `toEqual` treats an undefined `popup`
  // or `notice` like an absent one, so each row names only what it expects.
  expect({ eventLog, popup, notice: game.texts(Toast.getScript().node)[0] }).toEqual({
    eventLog: [],
    ...end,
  });
  // The remembered visitor is removed only when the binding succeeded. Otherwise the player must
  // still be able to return as that visitor.
  expect(world.storage.getItem('VISITOR_LOGIN_USER')).toBe(end.eventLog ? null : '渔夫');
});
