/*
 * Checks who may enter which room, what a refusal shows, which room counts as the best and how the
 * room lists are ordered. A fresh game and local server start before each test, then `roomsFor`
 * sets up an account and loads the same rows into it. Two popups are replaced by `Opened`, which
 * writes to the shared `shown`, while toasts are read from the game's texts.
 */
import { beforeEach, expect, test } from 'vitest';
import { Component, Node, screen, stage } from '#engine';
import { CCGlobal, gx, screens } from '#framework';
import { haveAccount } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { screenFiles } from '../../screens.gen.ts';
import { useHost } from '../host/proxy.ts';
import type { UserStatus } from './account-status.ts';
import type { RoomRow } from './room-config.ts';

const row = (id: number, level: number, coins: number, more: Partial<RoomRow> = {}): RoomRow => ({
  id,
  name: `房间${id}`,
  type: 1,
  enterBatteryLv: level,
  enterMaxBatteryLv: level * 20,
  enterMinMoney: coins,
  ...more,
});

/**
 * Room 101 states its VIP level twice because `canEnterRoom` reads `roomExtraObj`, while sorting
 * and the best room read the parsed `extendedParams`. The text of room 201 isn't JSON, and loading
 * has to survive it.
 */
const roomConfig = [
  row(1, 1, 0),
  row(3, 100, 5000),
  row(7, 500, 0),
  row(8, 50, 1000),
  row(9, 50, 2000),
  row(10, 20_000, 0),
  row(101, 100, 0, { type: 2, roomExtraObj: { enterVIP: 3 }, extendedParams: '{"enterVIP":3}' }),
  row(201, 10_000, 0, { roomType: 'MATCH', extendedParams: 'nonsense' }),
];

/** A popup that records its arguments. */
class Opened extends Component {
  init(content: unknown) {
    shown.push(content);
  }
}

const shown: unknown[] = [];
let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;

beforeEach(async () => {
  server = new LocalServer();
  offerTables({ ws: 'ws://tables', room: ['table'] });
  game = await play({ servers: server });
  const popup = (name: string) => [name, async () => ({ default: screen(Opened, () => <node />, { name }) })];
  const names = ['RoomIntroducePop', 'SelectRoom'];
  screens.setFiles({ ...screenFiles, ...Object.fromEntries(names.map(popup)) });
  // Emptied in place, since `Opened` pushes to this same array.
  shown.length = 0;
});

const offerTables = (data: object) =>
  server.intercept('GetSelectRoomConfig', () => envelope({ code: 200, data }));

/** Switches off the restriction of the beginners' rooms. */
const OPEN_TO_ALL = { 124: 0 };

function roomsFor(batteryGrade: number, coin: number, vipLevel = 0, functonSwitch = {}) {
  const { roomConfig: rooms } = haveAccount({ batteryGrade, coin, vipLevel, functonSwitch });
  rooms.initConfigData({ room: { roomConfig } });
  return rooms;
}

type Player = Parameters<typeof roomsFor>;

// The order of the checks decides the reason. With cannon 10 and no coins, room 8 opens its
// introduction because the cannon is tested first, whereas room 3 names the missing 5000 coins
// because beginners' rooms test coins first.
test.each<[string, Player, room: number, table: number | undefined, said: unknown[]]>([
  ['a poor player with a weak cannon', [10, 0], 8, undefined, [{ id: 8 }]],
  ['a poor player', [50, 999], 8, undefined, ['您的金币不足1000，无法进入该房间哦']],
  ['a weak cannon and no VIP level', [50, 0], 101, undefined, [{ id: 101 }]],
  ['a low VIP level', [100, 0, 2], 101, undefined, ['您的VIP等级不足3，无法进入该房间哦']],
  ['a poor beginner with a weak cannon', [10, 0], 3, undefined, ['您的金币不足5000，无法进入该房间哦']],
  ['a beginner with a weak cannon', [10, 5000], 3, undefined, [{ id: 3 }]],
  ['a master among beginners', [10_000, 5000], 3, undefined, ['您已经是大神啦，无法进入新手场哦']],
  ['a player who must choose a table', [100, 0, 3], 101, undefined, [['table']]],
  ['a room that there is not', [100, 0], 77, undefined, []],
])('%s is refused, and shown the reason once', async (_, player, room, table, said) => {
  expect(roomsFor(...player).canEnterRoom(room, table)).toBe(false);
  await game.step(1);
  expect([...shown, ...game.texts()]).toMatchObject(said);
  expect(shown.length + game.texts().length).toBe(said.length);
});

test.each<[string, Player, room: number, table?: number]>([
  ['a player with just enough', [50, 1000], 8],
  ['a beginner', [100, 5000], 3],
  ['a master where everybody may', [10_000, 5000, 0, OPEN_TO_ALL], 3],
  ['a player who has chosen a table', [100, 0, 3], 101, 5],
])('%s may enter', (_, player, room, table) => {
  expect(roomsFor(...player).canEnterRoom(room, table)).toBe(true);
});

test('loading the tables yields their server’s address, or an error message', async () => {
  roomsFor(100, 0, 3).canEnterRoom(101);
  await game.until(() => shown.length);
  expect(CCGlobal.websocketUrl).toBe('ws://tables');
  // The reply still has code 200 but no `ws`, so the error comes from the missing address and not
  // from a failed request.
  offerTables({ room: [] });
  gx.account.roomConfig.canEnterRoom(101);
  await game.until(() => game.texts().includes('获取房间入口失败'));
});

// With cannon 100 and 5000 coins, rooms 1, 3, 8 and 9 qualify and 3 wins by its entry level. At
// 10,000 it drops out, and 9 beats 8 by its 2000 coins. If no normal room qualifies, `ROOM.first`
// is returned, here 1.
test.each<[string, Player, all: number, normal: number]>([
  ['nothing', [1, 0], 1, 1],
  ['the same cannon for two rooms', [50, 2000], 9, 9],
  ['a cannon for a beginners’ room', [100, 5000], 3, 9],
  ['a cannon that has outgrown it', [10_000, 5000], 9, 9],
  ['the same where everybody may', [10_000, 5000, 0, OPEN_TO_ALL], 3, 9],
  ['a strong cannon and no coins', [20_000, 0], 10, 10],
])('the best room for %s', (_, player, all, normal) => {
  const { defaultRoomId, defaultNormalRoomId } = roomsFor(...player);
  expect([defaultRoomId, defaultNormalRoomId]).toEqual([all, normal]);
});

test("the pearl room's cannon opens no other room, and the player's own closes none", async () => {
  const rooms = roomsFor(100, 5000);
  rooms.enterRoomId = 7;
  stage.showScene(new Node('GameScene'));
  const account = gx.account;
  const choice = () => [
    account.cannonLevel,
    rooms.defaultRoomId,
    ...[3, 10].map((id) => rooms.isRoomUnlcoked(id)),
    ...[3, 10].map((id) => rooms.canEnterRoom(id)),
  ];
  expect(choice()).toEqual([100_000, 3, true, false, true, false]);
  account.onRefreshAccount({ ...account.statusData, batteryGrade: 20_000 } as UserStatus);
  // Cannon 20,000 is enough for room 3 but above the beginners' limit of 10,000, so the room is
  // unlocked and still refused.
  expect(choice()).toEqual([100_000, 10, true, true, false, true]);
  // A message may repeat the player's own level.
  account.onPropertyChange({ propertys: [{ propertyType: 4, value: 20_000 }] });
  expect(choice()).toEqual([100_000, 10, true, true, false, true]);
});

test('lists of rooms', () => {
  const rooms = roomsFor(50, 0);
  const ids = () =>
    [rooms.getNormalRoomsConfig(), rooms.getHappyRoomsConfig(), rooms.getRoomsIntroduceConfig()].map((list) =>
      list.map(({ id }) => id),
    );
  expect(ids()).toEqual([
    [8, 9, 10],
    [3, 101],
    [8, 9, 10, 3, 101],
  ]);
  // The highest levels are 20 for room 1, 1000 for 8 and 9, which keep the server's order, 2000
  // for 3, 10,000 for 7 and 400,000 for 10. Rooms 201 and 101 are placed by their group, not their
  // level.
  expect(rooms.getRoomConfigByMaxLevel().map(({ id }) => id)).toEqual([201, 1, 8, 9, 3, 7, 10, 101]);
  // Room 1 isn't a normal room, so `indexOf` gives -1 and the next index is 0, which is room 8.
  // The id after 10 has no row here, hence undefined.
  expect([1, 8, 10].map((id) => rooms.getNextNormalRoom(id)?.id)).toEqual([8, 9, undefined]);
  useHost({ codes: {}, operations: {}, isType: (type) => type === 'WEIXIN' });
  // Each list loses its last id. Among the normal rooms that id has no row, so only 101
  // disappears.
  expect(ids()).toEqual([[8, 9, 10], [3], [8, 9, 10, 3]]);
});
