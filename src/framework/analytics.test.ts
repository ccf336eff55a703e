/*
 * Starts the framework with fake hosts and checks the JSON that reaches them. The steps of the
 * single test build on each other: the first event is sent without an account, then one is put
 * into `gx` and the scene changes, and last a web host takes over.
 */
import { expect, test, vi } from 'vitest';
import { Node, setWorld, stage } from '#engine';
import { newBuryingPoint } from './analytics.ts';
import { gx } from './gx.ts';
import { type Host, startFramework } from './start.ts';

const servers = { gameUrl: '', platformUrl: '', fileUrl: '' };
/**
 * The channel is text here, yet the record must carry the number 7.
 */
const device = { gameId: 10000, appChannel: '7', deviceId: 'D', model: 'M', os: 'Android 14', ip: '1.2.3.4' };
const hostOf = (kind: string) =>
  ({
    getDeviceInfo: (answer) => answer(device),
    isType: (type) => type === kind,
    call: vi.fn(),
  }) satisfies Host;

test('an event reaches the host app’s analytics with the player’s current state', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  setWorld({ now: () => 5, device: { system: 'android', isBrowser: false, isMobile: true } });
  const app = hostOf('ANDROID');
  startFramework({ host: app, servers });
  const sent = () => JSON.parse(app.call.mock.lastCall?.[1]);

  newBuryingPoint('P_VELQUIN0113');
  // `version`, `net`, `lon` and `lat` are undefined, so `JSON.stringify` drops them from the
  // record.
  expect(sent()).toEqual({
    deviceid: 'D',
    plateform: 'android',
    channel: 7,
    client: 'M',
    os: 'Android 14',
    logs: [{ uid: 0, eventid: 'P_VELQUIN0113', begintime: 5, ip: '1.2.3.4', eventcontent: {} }],
  });

  Object.assign(gx, {
    AccountManager: { userId: 42, cannonLevel: 100, coins: 9, roomConfig: { enterRoomId: 3 } },
  });
  const rooms = ['GameScene', 'GuideScene', 'AbyssDuelScene', 'HomeScene'].map((scene) => {
    stage.showScene(new Node(scene));
    newBuryingPoint('A_VELQUIN0114000817', { step: 1 });
    const [{ uid, eventcontent }] = sent().logs;
    expect([uid, eventcontent]).toMatchObject([42, { step: 1, cannon_level: 100, residual_gold: 9 }]);
    return eventcontent.room_id;
  });
  // Only "GameScene" takes the account's room, 3; the next two come from `ROOM_IDS`, and
  // "HomeScene" falls back to -1.
  expect(rooms).toEqual([3, 0, 10000, -1]);

  const page = hostOf('WEB');
  startFramework({ host: page, servers });
  newBuryingPoint('P_VELQUIN0113');
  expect(page.call).not.toHaveBeenCalled();
});
