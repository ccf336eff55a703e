/*
 * Tests the logins, stored tokens and device description of the browser page's host against a fake
 * platform server. The server given to `play` records every request in `requests` and answers from
 * `replies`, so a test scripts it by filling `replies` before it sends a request. `answerTo` sends
 * a request through the bridge and waits for whichever callback brings a value. These shared
 * variables are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { setWorld, world } from '#engine';
import { CCGlobal } from '#framework';
import { bridge, openHost } from '#platform';
import { play } from '../../../test/play.ts';

const PHONE = '13800138000';
/** The digests of the phone number with "secret", and with "super". */
const PASSWORD = '5c1fa2b9d343efcdae0a32cd06b58615';
const SUPER_PASSWORD = 'ee2517e2f03481624bca524430ea1392';

let game: Awaited<ReturnType<typeof play>>;
/** The requests to the platform, by the end of their URL. */
let requests: [string, unknown][];
/**
 * The data to reply with, by the same path as in `requests`. A path without an entry is refused.
 */
let replies: Record<string, unknown>;
/**
 * Everything written to the console during a test, joined into one string to search for secrets.
 */
let logs: string;

// The console is replaced before `play` starts the game, so that startup output is captured as
// well.
beforeEach(async () => {
  logs = '';
  for (const method of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation((...texts) => {
      logs += texts.join(' ');
    });
  }
  // A `location` or `history` stubbed by an earlier test must not reach the game started below.
  vi.unstubAllGlobals();
  requests = [];
  replies = {};
  game = await play({
    servers: {
      // A request without a body is recorded as null, because 'null' is valid JSON and an empty
      // text is not.
      answer({ url, body = 'null' }) {
        const path = url.split('/').slice(-2).join('/');
        requests.push([path, JSON.parse(body)]);
        const data = replies[path];
        // The refusal repeats the path, so a test can tell which step failed: without a reply for
        // 'login/requestToken' the message is 'login/requestToken?'.
        const reply = data ? { code: 200, data } : { code: 6, message: `${path}?` };
        return { status: 200, body: JSON.stringify(reply) };
      },
      accept: () => {},
    },
  });
});

type Listener = (event: { detail?: unknown }) => void;

/** Sends a request and waits for its response. */
async function answerTo(request: { called(onSuccess: Listener, onFailure: Listener): unknown }) {
  let answer: unknown;
  const hear: Listener = ({ detail }) => {
    answer = detail;
  };
  // Both callbacks share one listener, so a refusal yields its message where a success yields its
  // data.
  request.called(hear, hear);
  return game.until(() => answer);
}

test('logging in and registering send digests, and exchange the result for an access token', async () => {
  const logIn = () => answerTo(bridge('phoneLogin', PHONE, 'secret').listen('RES_PHONE_LOGIN'));
  // Each attempt gets one step further: first the request token is refused, then the access token,
  // and the third time both are granted.
  expect(await logIn()).toBe('login/requestToken?');
  replies['login/requestToken'] = 'R1';
  expect(await logIn()).toBe('login/accessToken?');
  replies['login/accessToken'] = { accessToken: 'T', refreshToken: 'R' };
  expect(await logIn()).toEqual({ accessToken: 'T', refreshToken: 'R' });
  // The failed attempts have left requests of their own, so only the last two belong to the
  // successful login.
  expect(requests.slice(-2)).toEqual([
    ['login/requestToken', { phone: PHONE, password: PASSWORD }],
    ['login/accessToken', { deviceType: 3, requestToken: 'R1' }],
  ]);

  // Registration replies with an object that holds the request token, whereas 'login/requestToken'
  // above replies with the bare token.
  replies['register/verify'] = { requestToken: 'R2' };
  const registration = bridge('regisit', PHONE, 'secret', '1234', 'super').listen('RES_REGISIT');
  expect(await answerTo(registration)).toEqual({ accessToken: 'T', refreshToken: 'R' });
  expect(requests.slice(-2)).toEqual([
    ['register/verify', { password: PASSWORD, phone: PHONE, sms: '1234', superPassword: SUPER_PASSWORD }],
    ['login/accessToken', { deviceType: 3, requestToken: 'R2' }],
  ]);
});

test('no password or token is written to the log', async () => {
  // The page host has neither `frozenVerify` nor `saveToken`. `called` logs the name of such an
  // operation and must leave out its arguments.
  bridge('frozenVerify', 'secret').listen('RES_FROZEN_VERIFY').called();
  bridge('saveToken', 'T0K3N').called();
  await answerTo(bridge('phoneLogin', PHONE, 'secret').listen('RES_PHONE_LOGIN'));
  expect(logs).toContain('frozenVerify');
  // '5c1fa' is the start of `PASSWORD`: the digest must stay out of the log just like the password
  // itself.
  expect(logs).not.toMatch(/secret|T0K3N|5c1fa/);
});

test('a visitor is identified by the token in the page URL, which is then removed from the URL', async () => {
  const visit = () => answerTo(bridge('visitorLogin').listen('RES_VISITOR_LOGIN'));
  expect(await visit()).toBe('login/accessToken?');
  world.secrets.setItem('fishtoken', 'old\r\n+token');
  // The line break inside the stored token is dropped, while its plus sign survives.
  expect(await visit()).toEqual({ accessToken: 'old+token' });

  const replaceState = vi.fn();
  vi.stubGlobal('location', { pathname: '/game', search: '?a=1+2&token=new%2Ftoken&b=3', hash: '#x' });
  vi.stubGlobal('history', { state: null, replaceState });
  // Opening the host again makes it read the token from the stubbed URL, which then wins over the
  // stored one.
  openHost({ ip: '' });
  expect(await visit()).toEqual({ accessToken: 'new/token' });
  // Only the token's parameter goes. The other parameters, the hash and the undecoded '1+2' stay
  // as they were.
  expect(replaceState).toHaveBeenCalledWith(null, '', '/game?a=1+2&b=3#x');
});

test('each installation has its own id, unless the settings provide one', () => {
  const open = (deviceId?: string) => {
    let record = {};
    // The callback has to run before `getDeviceInfo` returns, or `open` would return the empty
    // record.
    openHost({ deviceId, ip: '10.0.0.1' }).getDeviceInfo((answer) => {
      record = JSON.parse(answer as string);
    });
    return record as { deviceId: string };
  };
  const first = open();
  expect(first).toMatchObject({ appChannel: '200001', gameId: '10000', ip: '10.0.0.1' });
  expect(open()).toEqual(first);
  expect(open('D').deviceId).toBe('D');
  // Without its stored id, the same game counts as a new installation.
  world.storage.removeItem('DEVICE_ID');
  setWorld({ device: { system: 'android', isBrowser: true, isMobile: true } });
  const other = open();
  expect(other).toMatchObject({ appChannel: '400001', gameId: '10002' });
  expect(other.deviceId).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
  expect(other.deviceId).not.toBe(first.deviceId);
  // A stored id with a line break and a foreign character must give a well-formed id, which the
  // next opening then keeps.
  world.storage.setItem('DEVICE_ID', `${other.deviceId}\n中`);
  const repaired = open();
  expect(repaired.deviceId).toMatch(/^[\da-f-]{36}$/);
  expect(open()).toEqual(repaired);
});

test('the automatic logins respond with the stored tokens', async () => {
  world.secrets.setItem('fishtoken', 'PAGE');
  // The two tokens differ, so the answers show which source each login reads.
  CCGlobal.accessToken = 'CURRENT';
  expect(await answerTo(bridge('autoLogin').listen('RES_AUTO_LOGIN'))).toEqual({ accessToken: 'PAGE' });
  expect(await answerTo(bridge('thirdSdkAutoLogin').listen('RES_SHARE'))).toEqual({ accessToken: 'CURRENT' });
  expect(await answerTo(bridge('canVisitorLogin').listen('RES_CAN_VISITOR_LOGIN'))).toEqual({ msg: 1 });
});
