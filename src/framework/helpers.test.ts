/*
 * Checks the framework's small helpers one by one: text and number formatting, dates, copying,
 * random choice, callback chains, device info, error reports and URL parameters. Time, chance and
 * the device come from `setWorld`, so the expected values are exact. Some tests also write to the
 * shared `CCGlobal` and set again what they depend on.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, type Device, type HttpRequest, pictures, setWorld } from '#engine';
import { expectError } from '../../test/faults.ts';
import { cloneObject } from './clone-object.ts';
import { dateOf } from './dates.ts';
import { CCGlobal, isDebugMode } from './global.ts';
import { MiddleWare } from './middleware.ts';
import { decimal, decimalFloor, rand, shuffle } from './numbers.ts';
import { Steps } from './promise.ts';
import { GET_DEVICE_INFO, startFramework } from './start.ts';
import { bytesToSize, format, getUrlParams, sliceName } from './text.ts';
import { trycatch } from './trycatch.ts';

const computer: Device = { system: 'other', isBrowser: true, isMobile: false };
const phonePage: Device = { system: 'android', isBrowser: true, isMobile: true };

// Some tests switch to a phone or replace the clock, so the device is set again each time. The
// console is silenced because failures are provoked on purpose.
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  setWorld({ device: computer });
});

// In the `sliceName` rows a Chinese character counts as two, and the kept text may be one wider
// than the limit: "深海猎a" has width 7 for a limit of 6. 999,999 bytes would round to 1000.00KB, so
// the next unit is expected. `decimalFloor` gives text, `decimal` a number.
test.each([
  [format('{0}/{1}', 3, 5), '3/5'],
  [format('{0} and {0}, {1}', 'x'), 'x and x, {1}'],
  [format('{name}:{name} {age}', { name: 'A', age: null }), 'A:A {age}'],
  // Replacement patterns in a player's name are inserted literally.
  [format('{0}', '$&'), '$&'],
  [sliceName('abcdef', 4), 'abcde...'],
  [sliceName('abcde', 4), 'abcde'],
  [sliceName('深海猎手', 4), '深海...'],
  [sliceName('深海猎ab', 6), '深海猎a...'],
  [bytesToSize(0), '0B'],
  [bytesToSize(1500), '1.50KB'],
  [bytesToSize(2_500_000), '2.50MB'],
  [bytesToSize(999_999), '1.00MB'],
  [decimalFloor(12.349, 2), '12.34'],
  [decimalFloor(12.9), '12'],
  [decimal(12.345, 2), 12.35],
])('%j is %j', (written, expected) => {
  expect(written).toBe(expected);
});

test('dates are formatted by their pattern', () => {
  // Months count from 0, so 2 is March, and the quarter is floor(2 / 3) + 1 = 1.
  const date = dateOf(new Date(2025, 2, 7, 15, 4, 9, 123).getTime());
  const patterns = ['yyyy-MM-dd hh:mm:ss', 'yy/M/d h:m', 'yyyy年MM月dd日', 'q S', 'yyyyMMdd'];
  expect(patterns.map((pattern) => date.format(pattern))).toEqual([
    '2025-03-07 15:04:09',
    '25/3/7 15:4',
    '2025年03月07日',
    '1 123',
    '20250307',
  ]);
  setWorld({ now: () => date.getTime() });
  // Zero counts as no value, so this formats the world's current time and not 1970.
  expect(dateOf(0).format('hh:mm')).toBe('15:04');
  expect(dateOf('2025-03-07 15:04').format('d/M h')).toBe('7/3 15');
  // Hour 0 holds in any time zone only because the dashes become slashes first; with dashes the
  // text would be read as UTC.
  expect(dateOf('2025-03-07').format('d/M h')).toBe('7/3 0');
});

test('cloneObject copies shallowly or deeply, as requested', () => {
  const original = { list: [1, { deep: true }], gone: 1 };
  expect(cloneObject(original).list).toBe(original.list);
  // The filter also runs on nested entries. Array indexes reach it as numbers, so they never equal
  // "gone".
  const copy = cloneObject(original, true, (key) => key !== 'gone');
  expect(copy).toEqual({ list: [1, { deep: true }] });
  expect(copy.list[1]).not.toBe(original.list[1]);
  // `typeof null` is "object", so null passes the check for plain values and is copied as an
  // object without entries.
  expect(cloneObject(null)).toEqual({});
});

test('rand includes both bounds, and shuffle keeps every item', () => {
  const rolls = [0, 0.5, 0.999].map((chance) => {
    setWorld({ random: () => chance });
    return rand(1, 6);
  });
  // The results agree with floor(chance * 6) + 1: 0.5 gives 3 + 1 = 4, and 0.999 gives 5 + 1 = 6.
  expect(rolls).toEqual([1, 4, 6]);
  setWorld({ random: () => 0 });
  // With chance 0, swapping each item from the last down with the first gives [3, 2, 1], then [2,
  // 3, 1].
  expect(shuffle([1, 2, 3])).toEqual([2, 3, 1]);
});

test('steps run in order until one ends the chain', () => {
  const log: unknown[] = [];
  const step = (next: () => void) => {
    log.push('step');
    next();
  };
  Steps(step)
    .then(step)
    .counting((finished, total) => log.push(`${finished}/${total}`))
    .finish(() => log.push('done'));
  // `splice(0)` also empties the log, so the aborted chain below is checked alone.
  expect(log.splice(0)).toEqual(['step', '1/2', 'step', '2/2', 'done']);
  Steps<(reason: string) => void>((_, abort) => abort('no'))
    .then(step)
    .finish(
      () => log.push('done'),
      (reason) => log.push(reason),
    );
  expect(log).toEqual(['no']);
});

test('middleware hooks share their arguments and can stop the chain', () => {
  const chain = new MiddleWare<[{ coins: number }]>();
  chain.use((reply, next) => {
    reply.coins++;
    if (reply.coins < 10) next();
  });
  const seen: number[] = [];
  for (const coins of [1, 9, 2]) chain.start({ coins }, (reply) => seen.push(reply.coins));
  // The hook raises 9 to 10 and doesn't call `next`, so that reply never reaches the final
  // callback. The others arrive as changed: 1 as 2, and 2 as 3.
  expect(seen).toEqual([2, 3]);
});

test('the host’s device info is stored with numeric IDs, however it is delivered', () => {
  const servers = { gameUrl: '', platformUrl: '', fileUrl: 'https://files/', mobileFileUrl: 'http://m/' };
  const start = (record: unknown, device = computer) => {
    setWorld({ device });
    // Cleared first, so that a record that can't be parsed shows as `undefined` and not as the
    // previous case's info.
    CCGlobal.appInfo = undefined;
    const listener = vi.fn();
    bus.once(GET_DEVICE_INFO, listener);
    const host = { getDeviceInfo: (answer: (it: unknown) => void) => answer(record) };
    startFramework({ host: { ...host, isType: () => false, call: () => {} }, servers });
    // After malformed JSON the event is never emitted, so the `once` listener would otherwise stay
    // for the next case.
    bus.off(GET_DEVICE_INFO);
    return [CCGlobal.appInfo, listener.mock.calls.length];
  };
  expect(start('{"gameId":"10002","appChannel":"7","os":"x"}')).toEqual([
    { gameId: 10002, appChannel: 7, os: 'x' },
    1,
  ]);
  expect(start({ gameId: 10000, appChannel: 1 })).toEqual([{ gameId: 10000, appChannel: 1 }, 1]);
  expect(start('{"gameId"')).toEqual([undefined, 0]);
  expect([CCGlobal.platform, isDebugMode(), pictures.remoteAddress('a.png', false)]).toEqual([
    'WAP',
    true,
    'https://files/a.png',
  ]);
  // On a phone's page the mobile address replaces the file server's, under http as well as https,
  // while a URL on another host is left alone.
  start({}, phonePage);
  expect([CCGlobal.platform, isDebugMode()]).toEqual(['ANDROID', false]);
  expect(
    ['a.png', 'https://files/a.png', 'http://files/a.png', 'https://else/a.png'].map((url) =>
      pictures.remoteAddress(url, false),
    ),
  ).toEqual(['http://m/a.png', 'http://m/a.png', 'http://m/a.png', 'https://else/a.png']);
});

test('trycatch reports an error and does not rethrow it', () => {
  expectError('SyntaxError');
  expectError('again');
  const sent: HttpRequest[] = [];
  setWorld({ post: (request) => sent.push(request), now: () => 5 });
  CCGlobal.HTTPURL = { gameUrl: '', platformUrl: '', fileUrl: '', dataUrl: 'https://data' };
  CCGlobal.appChannel = 7;
  const failed = vi.fn(() => {
    throw new Error('again');
  });
  expect(trycatch(() => JSON.parse('{'), failed)).toBeUndefined();
  expect(failed).toHaveBeenCalledOnce();
  // Two reports: one for the parse error and one for the error that the failure handler itself
  // throws.
  expect(sent.map(({ url }) => url)).toEqual(Array(2).fill('https://data/log/collection'));
  expect(JSON.parse(sent[0]?.body ?? '')).toEqual({
    logCentent: expect.stringContaining('JSON'),
    type: 0,
    date: 5,
    extend: 'userId:',
    appName: 'qm_game_velquin',
    channel: 7,
  });
  expect(trycatch(() => 3)).toBe(3);
});

test('tokens in the page’s URL are read intact', () => {
  vi.stubGlobal('location', { search: '?token=a+b%3D%3D&name=%E6%B7%B1&t=x==' });
  // The plus sign stays a plus, where `URLSearchParams` would make it a space, and only the first
  // "=" separates name and value.
  expect(getUrlParams()).toEqual({ token: 'a+b==', name: '深', t: 'x==' });
  vi.unstubAllGlobals();
  expect(getUrlParams()).toEqual({});
});
