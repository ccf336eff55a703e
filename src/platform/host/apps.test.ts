/*
 * Checks what reaches the native side when the game runs in the Android or the iOS app. A fake
 * `nativeApp` records the arguments of its calls, `useApp` opens the host for one system, and
 * `askForEverything` sends both systems the same requests. The recorded lists then show how the
 * two tables differ in method names, argument order and supported operations. The last test covers
 * the way back, from a result code to a listener.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { setWorld } from '#engine';
import { bridge, openHost } from '#platform';
import { type Game, play } from '../../../test/play.ts';

const TEXT = 'Ljava/lang/String;';
let game: Game;
/**
 * Holds one array per native call: class, method, then the arguments. It is emptied after the game
 * has started, so calls made during the start don't count.
 */
let calls: unknown[][];

beforeEach(async () => {
  vi.unstubAllGlobals();
  vi.spyOn(console, 'log').mockReturnValue();
  game = await play();
  calls = [];
});

function useApp(system: 'android' | 'ios') {
  const call = (...args: unknown[]) => {
    calls.push(args);
    // Android asks with the full signature and iOS with the bare name, so both forms must get the
    // channel name.
    return args[1] === `getChannelName()${TEXT}` || args[1] === 'getChannelName' ? 'oppo' : undefined;
  };
  // The stub must be in place before `openHost` and the requests that follow.
  vi.stubGlobal('nativeApp', { call, connect() {} });
  setWorld({ device: { system, isBrowser: false, isMobile: true } });
  openHost({ ip: '' });
  // Makes sure that the intended table is in use, so that a wrong choice of host fails here and
  // not in a later comparison.
  expect(bridge.isType(system.toUpperCase())).toBe(true);
}

/** Calls the operations whose signatures differ between the two apps. */
function askForEverything() {
  expect(bridge('getAppChannel').called()).toBe('oppo');
  bridge('regisit', 'phone', 'password', 'code', 'super').called();
  bridge('updateUserInfo', 'address', 'name', 'phone').called();
  // The number 1 shows the conversion on Android, which receives "1". iOS drops it and opens the
  // URL.
  bridge('updateApp', 1, 'url').called();
  bridge('reportTalkingData', 2, '{}').called();
  bridge('updatePsw', 'phone', 'password', 'code').called();
  bridge('qqLoginByOpenId', 'head', 'name', 'id').called();
  bridge('debugLog', { a: 1 }).called();
}

test('calls to the Android app include the method signatures', () => {
  useApp('android');
  askForEverything();
  const methods = [
    [`getChannelName()${TEXT}`],
    [`regisit(${TEXT.repeat(4)})V`, 'phone', 'password', 'code', 'super'],
    [`updateUserReceiveInfo(${TEXT.repeat(3)})V`, 'address', 'name', 'phone'],
    [`updateApp(${TEXT.repeat(2)})V`, '1', 'url'],
    [`reportTalkingData(I${TEXT})V`, 2, '{}'],
    [`updatePsw(${TEXT.repeat(3)})V`, 'phone', 'password', 'code'],
    [`qqLoginByOpenId(${TEXT.repeat(3)})V`, 'head', 'name', 'id'],
    [`debugLog(${TEXT})V`, '{"a":1}'],
  ];
  // The whole list is compared, so an extra, missing or reordered call fails too.
  expect(calls).toEqual(methods.map((method) => ['com/corvane/lib/JsToJava', ...method]));
});

test('the iOS app is called only for the operations that it supports', () => {
  useApp('ios');
  askForEverything();
  const methods = [
    ['getChannelName'],
    ['regisit:withPws:withSMCode:', 'phone', 'password', 'code'],
    ['updateUserReceiveInfo:withName:withPhone:', 'address', 'name', 'phone'],
    ['openWebUrl:', 'url'],
    ['updatePsw:withPhone:withSmsCode:', 'password', 'phone', 'code'],
    ['qqLoginByOpenId:withNickname:withHeadImg:', 'id', 'name', 'head'],
    ['debugLog:', '{"a":1}'],
  ];
  // `reportTalkingData` has no entry here, since iOS doesn't offer it: eight requests lead to
  // seven calls.
  expect(calls).toEqual(methods.map((method) => ['GameTools', ...method]));
});

test.each([
  ['android', 'bindToThirdAccount'],
  ['ios', 'applePay'],
] as const)('on %s the code 22 answers %s', async (system, expected) => {
  useApp(system);
  const answered: string[] = [];
  // Both requests are made on both systems, although each app offers just one of them. Both
  // listeners therefore wait when the code arrives, and the host's code table alone decides which
  // one is answered.
  bridge('applePay', '{}')
    .listen('APPLE_PAY_Res')
    .called(() => answered.push('applePay'));
  bridge('bindToThirdAccount')
    .listen('RES_THIRD_SDK_ACCOUNT_BIND')
    .called(() => answered.push('bindToThirdAccount'));
  bridge.onSuccess(22, '{}');
  await game.step(1);
  expect(answered).toEqual([expected]);
});
