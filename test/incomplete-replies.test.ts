/*
 * Feeds the client replies and room frames that lack data, and checks that play goes on, or that
 * the login fails with a message. HTTP replies are either replaced outright by an envelope, or
 * taken from the local server and altered by `rewrite`. Room frames are built by the test and
 * pushed through the socket that `OpenServer` keeps. An interceptor set before `arriveInLobby` or
 * `logIn` also affects the login; one set afterwards leaves it with ordinary replies.
 */
import { expect, test } from 'vitest';
import type { Socket } from '#engine';
import { type EndpointKey, gx, Linker, Popup } from '#framework';
import type { MallProduct } from '#platform';
import type { CelebrityListPop } from '#src/features/lobby/rankings/CelebrityListPop.tsx';
import { writeFrame } from '#src/framework/wire/frame.ts';
import {
  ChangeRoomMsg,
  MermaidAwardMsg,
  PropertyChangeMsg,
  WarheadUseMsg,
} from '#src/room/messages/index.ts';
import { envelope, LocalServer } from './local-server.ts';
import { enterRoom, RoomServer } from './room.ts';
import { arriveInLobby, logIn } from './session.ts';

/** Modifies an endpoint's replies before the client receives them. */
function rewrite(server: LocalServer, key: EndpointKey, change: (data: never) => void) {
  // Calling `answer` lets the server handle the request as usual before its data is changed.
  // `change` must modify the object in place, since its return value is ignored.
  server.intercept(key, (answer) => {
    const { data } = JSON.parse((answer() as { body: string }).body);
    change(data as never);
    return envelope({ code: 200, data });
  });
}

type Row = Record<string, unknown>;
const inRooms = (field: string) => (base: { room: { roomConfig: Row[] } }) => {
  for (const room of base.room.roomConfig) room[field] = null;
};

test.each<[string, EndpointKey, (data: never) => void]>([
  ['functonSwitch', 'GetUserStatusNew', (status: Row) => Object.assign(status, { functonSwitch: null })],
  ['vip', 'GetUserConfig', (config: Row) => Object.assign(config, { vip: null })],
  ['vip.dailyAward', 'GetUserConfig', (config: Row) => Object.assign(config, { vip: { dailyAward: null } })],
  ['fishDescr', 'GetBaseConfig', inRooms('fishDescr')],
  ['levelCondition', 'GetBaseConfig', inRooms('levelCondition')],
])("with %s as null, the player still gets to a room's introduction", async (_, key, change) => {
  const server = new LocalServer();
  rewrite(server, key, change);
  const { game } = await arriveInLobby({ server });
  await game.press('经典渔场');
  await game.press('珊瑚浅海');
  expect(game.texts('RoomIntroducePop')).toContain('炮等级>=50');
});

test('goods whose awardsList is null can be paid for', async () => {
  const { game, server } = await arriveInLobby();
  server.intercept('GetHuaFeiMsg', () => envelope({ code: 200, data: { price: 6, awardsList: null } }));
  let isShown = false;
  Linker('GetHuaFeiMsg').request(
    (goods) =>
      gx.PopupManager.showChargeTips(goods as MallProduct, () => {
        isShown = true;
      }),
    'ignore',
  );
  await game.until(() => isShown, 10);
});

test.each<[EndpointKey, () => void, string]>([
  ['EnableAutoFire', () => gx.PopupManager.showVipGiftPop(() => {}), '贵族周卡'],
  ['GetWebSocketUrl', () => gx.SceneManager.enterGameRoom(1), '获取房间入口失败'],
  ['GetAbyssHistoryInfo', () => Popup('AbyssHistoryPop').show(), '暂无记录'],
  ['GetUserSign', () => Popup('CelebrityListPop').show(openSignature), '该用户很懒，暂时没有个性签名哦~'],
])('a response to %s without data is an answer too', async (key, act, text) => {
  // The interceptor below doesn't call `answer`, so the server never sees the request, and the
  // client gets code 200 with null data.
  const { game, server } = await arriveInLobby();
  server.intercept(key, () => envelope({ code: 200, data: null }));
  act();
  await game.see(text);
});

/**
 * Declared after the table that uses it, which works because the row reads it inside an arrow
 * function, when the test runs.
 */
const openSignature = (pop: CelebrityListPop) =>
  pop.showSignature(
    { index: 1, rank: 1, userId: 1, nickName: '船长', headImg: '1' },
    { closesOutside: true },
  );

test('a player without a name leaves the ranking whole, and a prize without an allotment keeps its stock', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  rewrite(server, 'GetBombList', ({ rank }: { rank: Row[] }) => Object.assign(rank[0]!, { nickName: null }));
  Popup('CelebrityListPop').show();
  await game.until(() => game.texts().filter((text) => text === '留言').length > 3);
  await game.closePopups();

  const list = [{ type: 0, awardIds: 106, allotNum: null }];
  server.intercept('GetExchangeInfo', () => envelope({ code: 200, data: { list } }));
  Popup('ExchangeShopPop').show((pop) => pop.setFirstSate());
  await game.see('剩余：3件');
});

/**
 * The code 200 marks this as a success, so only the missing fields can tell the client that
 * something is wrong.
 */
const emptyStatus = () => envelope({ code: 200, data: {} });

test('an empty status fails the login with a message', async () => {
  const server = new LocalServer();
  server.intercept('GetUserStatusNew', emptyStatus);
  const { game } = await logIn({ server });
  await game.see('登录失败，请稍后重试！');
  expect(gx.AccountManager).toBeUndefined();
});

/** A server that lets the test send its own frames. */
class OpenServer extends RoomServer {
  /**
   * Set when a client connects, so there is none before that; a new connection replaces it.
   */
  socket!: Socket;

  override accept(url: string, socket: Socket) {
    this.socket = socket;
    super.accept(url, socket);
  }
}

/** Cuts off the coin total, which is the last field, and what follows it. */
const cut = (frame: ArrayBuffer, bytesAfter = 0) => frame.slice(0, -4 - bytesAfter);

function warheadFrame(place: number) {
  // The frame names a fish that is in the scene and not yet caught; if there is none, reading
  // `fish.data` throws.
  const fish = gx.scene.FishManager.fishLayer.fishes.find(({ caught }) => !caught)!;
  const target = { fishId: fish.data!.id, fishOrder: fish.order };
  return cut(writeFrame(WarheadUseMsg, 'receive', { place, propId: 21, ...target, gainCoins: 100 }));
}

/**
 * Delays building the frame until the test calls `disturb`, because the player's place and the
 * fish are read from the scene of the room that was entered.
 */
const sends = (frame: (place: number) => ArrayBuffer) => (server: OpenServer) =>
  server.socket.send(frame(gx.scene.CannonManager.own!.data!.place));

// The 2 in the first row makes `cut` drop six bytes: four for the total and two that follow it.
test.each<[string, (server: OpenServer) => void]>([
  [
    'a property change without its total',
    sends(() => cut(writeFrame(PropertyChangeMsg, 'receive', { propertys: [{ propertyType: 1 }] }), 2)),
  ],
  ['a warhead without its total', sends(warheadFrame)],
  [
    "a mermaid's award without its total",
    sends((place) => cut(writeFrame(MermaidAwardMsg, 'receive', { place, gainCoins: 100 }))),
  ],
  ['a list of seats without the player’s own', sends(() => writeFrame(ChangeRoomMsg, 'receive', {}))],
  [
    'an empty status',
    (server) => {
      // Set only now, so that the player entered the room with the usual status.
      server.intercept('GetUserStatusNew', emptyStatus);
      gx.account.refreshAccount();
    },
  ],
])('after %s the totals stay and the cannon fires', async (_, disturb) => {
  const server = new OpenServer();
  const { game, player, account } = await enterRoom(server);
  // Copies the number before the disturbance, so later changes to the player don't move the
  // expected value.
  const { coins } = player;
  disturb(server);
  await game.step(12);
  expect([account.coins, gx.scene.CannonManager.own!.coins]).toEqual([coins, coins]);
  // A change of `player.coins` is the sign that the cannon fires, so the tap is repeated until it
  // happens.
  await game.until(() => {
    game.tap({ x: 0, y: 100 });
    return player.coins !== coins;
  }, 20);
});
