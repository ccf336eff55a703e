/*
 * Plays the lobby through its real screens against a local server. The tests get a new server and
 * game from beforeEach, bring a prepared player in with arrive or logIn, then tap by visible text
 * or node name, let time pass with step and check texts, scene or account. Answers changed with
 * server.intercept must be set before the action that asks for them. The stage and the gx objects
 * are module-wide, so what a test changes there is shared state.
 */
import { Texture, TextureSource } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Digits, KEY_UP, pictures, stage, touches } from '#engine';
import { CCGlobal, gx, screens } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { skipGreetings } from '#src/dev/shortcuts.ts';
import { responseCodes } from '#src/platform/host/codes.ts';
import { bridge, useHost } from '#src/platform/host/proxy.ts';
import { altered, envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { arriveInLobby, logIn } from '../../../test/session.ts';
import { screenFiles } from '../../screens.gen.ts';
import type { HorseRaceLamp } from './banner/HorseRaceLamp.tsx';
import type { ModelSelect } from './modes/ModelSelect.tsx';
import type { RoomLayer } from './rooms/room-list.tsx';

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;

// The stage is shared and some tests resize it, so its size is set again before each one. The
// greeting popups are skipped here, which lets the tests reach the lobby's own buttons.
beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  stage.resize(1280, 720);
  server = new LocalServer();
  game = await play({ servers: server });
  skipGreetings();
});

type Traits = Partial<Pick<Player, 'cannonLevel' | 'paid'>> & { coins?: number };

/**
 * Makes the step that prepares a player. Coins are applied as a difference, so a player who holds
 * 50000 and should have 777 is changed by -49223; the other traits are simply assigned.
 */
const having =
  ({ coins = 50_000, ...rest }: Traits) =>
  (player: Player) => {
    player.change({ coin: coins - player.coins });
    Object.assign(player, rest);
  };

async function arrive(traits: Traits = {}) {
  return (await arriveInLobby({ game, server, prepare: having(traits) })).player;
}

const pressBack = async () => {
  bus.emits(KEY_UP, 'Escape');
  await game.step(1);
};

test('a new player comes from the first screen through the lobby into a room, and back', async () => {
  gx.SceneManager.loadScene('LoginScene');
  await game.see('开始游戏');
  await game.step(1);
  game.tap('开始游戏');
  // Waits until the account exists and keeps its user name, which the lobby must show later.
  const name = await game.until(() => gx.AccountManager?.userName);
  await game.until(() => game.find('HomeLayer'));
  await game.step(1);
  expect(game.texts()).toEqual(expect.arrayContaining([name, '50000', '10']));

  game.tap('快速开始');
  await game.until(() => gx.SceneManager.roomData.enterRoomData);
  // With the starting 50000 coins, quick start picks room 1.
  expect(gx.account.roomConfig.enterRoomId).toBe(1);
  gx.SceneManager.loadScene('HomeScene');
  await game.see('快速开始');
});

/**
 * Enough cannon level and coins to get past those two checks, so that a case built on it fails for
 * the one reason it is about.
 */
const RICH = { cannonLevel: 5000, coins: 9_000_000 };

test('a lobby that fails to load can be retried', async () => {
  // A copy to put back later, because setFiles replaces the whole table and HomeLayer is made to
  // reject in the meantime.
  const files = { ...screenFiles };
  screens.setFiles({ ...files, HomeLayer: () => Promise.reject('offline') });
  await logIn({ game, server });
  await game.see('加载失败，请检查网络后重试！');
  // The working files must be back before the button is pressed, since the press starts the retry.
  screens.setFiles(files);
  await game.press('确认');
  await game.see('快速开始');
});

test('a large advertising picture leaves the fish on its card in view', async () => {
  // Every picture read through here becomes 900 by 450. The card must shrink it with its 2:1 shape
  // kept: 900 * 4/15 = 240 and 450 * 4/15 = 120.
  pictures.read = async () =>
    new Texture({ source: new TextureSource({ width: 900, height: 450, resolution: 1 }) });
  server.intercept('FightRoomMessage', altered({ bombMsg: 'activity/ad.png' }));
  await arrive();
  const { width, height } = game.find('ModelSelect')!.getScript<ModelSelect>()!.tips.node;
  expect([width, height]).toEqual([240, 120]);
});

// The coins case sits one below the limit of 20000, so it also pins the boundary. The first case
// uses the default player, whose cannon is refused before anything else is said.
test.each<[string, Traits, mode: string, room: string, said: string]>([
  ['a weak cannon', {}, '经典渔场', '珊瑚浅海', '炮等级>=50'],
  ['few coins', { ...RICH, coins: 19_999 }, '经典渔场', '珊瑚浅海', '您的金币不足20000，无法进入该房间哦'],
  ['no VIP level', RICH, '欢乐渔场', '龙珠贵宾厅', '您的VIP等级不足3，无法进入该房间哦'],
  [
    'too good a cannon',
    { ...RICH, cannonLevel: 10_000 },
    '欢乐渔场',
    '魔晶洞窟',
    '您已经是大神啦，无法进入新手场哦',
  ],
])('a player with %s is told why they cannot enter', async (_, player, mode, room, said) => {
  await arrive(player);
  await game.press(mode);
  // This room is not among the first cards, so the list has to be moved before its card can be
  // pressed.
  if (room === '龙珠贵宾厅') await game.press('btnRight');
  await game.press(room);
  expect(game.texts()).toContain(said);
  // A refusal must leave the player in the lobby and not merely show a text on the way to the
  // room.
  expect(stage.scene?.name).toBe('HomeScene');
});

test('a mode that the server has closed stays closed', async () => {
  server.intercept('GetUserStatusNew', altered({ functonSwitch: { 52: 0 } }));
  await arrive();
  await game.press('经典渔场');
  expect(game.texts()).toContain('维护中，敬请期待');
  // The message alone is not enough: the list of rooms must not have opened behind it.
  expect(game.find('RoomLayer')).toBeUndefined();
});

test('a VIP sits down at the chosen table', async () => {
  // The amount paid is what lifts the VIP level here; RICH without it is refused at the same room
  // in the table above.
  await arrive({ ...RICH, paid: 100_000 });
  await game.press('欢乐渔场');
  await game.press('btnRight');
  await game.press('龙珠贵宾厅');
  await game.press('2');
  await game.until(() => stage.scene?.name === 'GameScene');
  // enterRoomId is the kind of room and selectRoomId the table pressed in it.
  expect(gx.account.roomConfig).toMatchObject({ enterRoomId: 101, selectRoomId: 2 });
});

test('a full table refreshes the list, and the next table is entered on the server that came with it', async () => {
  // Builds a reply with a single table, number 2 of room 101, holding the given number of players,
  // together with the server address that belongs to that list.
  const list = (user: number, ws: string) => altered({ ws, room: [{ id: 2, user, roomConfigId: 101 }] });
  await arrive({ ...RICH, paid: 100_000 });
  server.intercept('GetSelectRoomConfig', list(4, '/ws/gone'));
  gx.SceneManager.enterGameRoom(101);
  await game.press('(4/4)');
  expect(game.texts()).toContain('当前房间已满哦');
  server.intercept('GetSelectRoomConfig', list(3, '/ws/room'));
  await game.press('(3/4)');
  // The first reply named '/ws/gone' and the second '/ws/room', so arriving here shows that the
  // address was replaced along with the list.
  await game.until(() => gx.SceneManager.roomData.enterRoomData);
});

test.each([
  [1280, 720],
  [844, 390],
])('on a screen of %i by %i the list of rooms comes to rest with whole cards only', async (width, height) => {
  stage.resize(width, height);
  await arrive();
  await game.press('经典渔场');
  // Tells for three neighbouring rooms, from left to right, whether their names are on the screen.
  const shown = () => ['珊瑚浅海', '沉船秘境', '龙宫圣殿'].map((room) => game.texts().includes(room));
  // Drags in ten equal moves, 15 units each for -150, pauses before letting go, and then gives the
  // list two seconds to come to rest.
  const drag = async (way: number) => {
    touches.start(1, { x: 0, y: 0 });
    for (let step = 1; step <= 10; step++) {
      touches.move(1, { x: (way * step) / 10, y: 0 });
      await game.step();
    }
    await game.step(0.2);
    touches.end(1, { x: way, y: 0 });
    await game.step(2);
    return shown();
  };
  // A drag of 150 settles back on the first two cards, while one of 260 moves on by a card.
  // Neither may leave a card cut off.
  expect(await drag(-150)).toEqual([true, true, false]);
  expect(await drag(-260)).toEqual([false, true, true]);
  await game.press('btnLeft');
  expect(shown()).toEqual([true, true, false]);
  await game.press('btnRight');
  expect(shown()).toEqual([false, true, true]);
  // The list stands at its right end here. After the screen has become wider it must still be
  // there, with only the left arrow on offer and no scrolling under way.
  stage.resize(1600, 720);
  await game.step(1);
  expect(['btnLeft', 'btnRight'].map((arrow) => game.find(arrow)!.active)).toEqual([true, false]);
  expect(game.find('RoomLayer')!.getScript<RoomLayer>()!.scrollView.isScrolling).toBe(false);
});

test.each([0, 1])(
  'after %i s, turning the phone leaves the first three rooms side by side on the screen',
  async (seconds) => {
    await arrive();
    game.tap('经典渔场');
    await game.until(() => game.find('RoomLayer')?.find('ScrollView/Layout'));
    // The screen turns either just after the list has appeared or a second later, so that both a
    // list still opening and one at rest are covered.
    await game.step(0.1 + seconds);
    for (const [width, height] of [
      [1600, 720],
      [800, 600],
    ] as const) {
      stage.resize(width, height);
      await game.step(1);
      const { x, width: whole } = stage.screenBoundingBox;
      const cards = game
        .find('ScrollView/Layout')!
        .children.slice(0, 3)
        .map(({ worldBox }) => worldBox);
      const edges = cards.flatMap((card) => [card.x, card.x + card.width]);
      // The list equals its sorted copy only if the numbers already rise from left to right. That
      // proves at once that no card overlaps the next and that all three lie between the screen's
      // edges.
      expect([x, ...edges, x + whole]).toEqual([x, ...edges, x + whole].sort((a, b) => a - b));
      // The world width includes all scaling, so the cards must keep their size on both screens.
      expect(cards[0]!.width).toBe(315);
    }
  },
);

test('coins and diamonds roll to their new number', async () => {
  await arrive();
  gx.account.coins = 60_000;
  await game.step(0.3);
  // The new number may not jump into place: it is still rolling after 0.3 s and has arrived after
  // one second in total.
  expect(game.texts()).not.toContain('60000');
  await game.step(0.7);
  expect(game.texts()).toContain('60000');
});

test('a player without coins gets some, and plays on', async () => {
  await arrive({ coins: 0 });
  // Both taps come with no time between them, as from an impatient player, and the relief popup
  // must still lead on normally.
  game.tap('快速开始');
  game.tap('快速开始');
  await game.closePopups({ except: 'ReliefBagPop' });
  await game.until(() => game.find('ReliefBagPop'));
  await game.step(0.5);
  await game.press('领取');
  // Starting from 0 coins, the gift of 5000 is also the whole new balance.
  expect(game.texts()).toEqual(expect.arrayContaining(['成功领取5000金币', '5000']));
  game.tap('快速开始');
  await game.until(() => stage.scene?.name === 'GameScene');
});

test('nothing of a player is left for the next one who logs in', async () => {
  // Installs a host that answers a logout at once in the given way, so that a refusal and a
  // confirmation can be played one after the other.
  const answerLogOut = (answer: () => void) =>
    useHost({ codes: responseCodes, operations: { logOut: answer }, isType: () => false });
  const anna = await arrive({ coins: 777 });
  // Leaves a setting behind besides the name and the coins, to be looked for after the next login.
  gx.GameManager.setItem('isHorseLamp', false);
  await pressBack();

  // Until the host confirms the logout, the player stays in the game.
  answerLogOut(() => bridge.onFailed(responseCodes.RES_LOG_OUT));
  await game.press('退出登录');
  // The token is compared with the empty string, so false means that the player is still logged
  // in.
  expect([CCGlobal.accessToken === '', stage.scene?.name]).toEqual([false, 'HomeScene']);
  answerLogOut(() => bridge.onSuccess(responseCodes.RES_LOG_OUT, '{}'));
  game.tap('退出登录');
  await game.until(() => !gx.AccountManager);
  expect([CCGlobal.accessToken, stage.scene?.name]).toEqual(['', 'LoginScene']);

  const ben = await arrive({ coins: 888 });
  expect(game.texts()).toEqual(expect.arrayContaining([ben.name, '888']));
  expect(game.texts()).not.toContain('777');
  expect(game.texts()).not.toContain(anna.name);
  // Anna switched this off, so true shows that Ben starts from the default.
  expect(game.find('HomeLayer')!.getScript()).toMatchObject({ isShowHorseLamp: true });
});

test('the banner setting is applied and saved when the settings close', async () => {
  const player = await arrive();
  const heard = vi.spyOn(game.find('HorseRaceLamp')!.getScript<HorseRaceLamp>()!, 'setHorseLamp');
  await pressBack();
  await game.press('banner');
  // Pressing the switch changes nothing yet. The second press of Back closes the settings, and
  // only then is the value applied, once.
  expect(heard).not.toHaveBeenCalled();
  await pressBack();
  expect(heard.mock.calls).toEqual([[false]]);
  expect(player.preferences).toMatchObject({ isHorseLamp: false });
});

test('the menus load even if the activity list fails, and block input until the greeting popups start', async () => {
  server.intercept('GetActivityList', () => 'offline');
  await logIn({ game, server });
  await game.until(() => ['MenuBottom', 'MenuTop', 'MenuRight'].every((menu) => game.find(menu)));
  // Taps made while the input is blocked are dropped, not kept for later: a second afterwards
  // there is still no list of rooms.
  game.tap('经典渔场');
  await game.step(1);
  expect(game.find('RoomLayer')).toBeUndefined();
  game.tap('经典渔场');
  await game.step(1);
  await pressBack();
  // No greeting popups this time.
  await game.step(2.5);
  game.tap('经典渔场');
  await game.step(1);
  expect(game.find('RoomLayer')).toBeDefined();
});

test("the normal mode's card keeps showing the pot, whatever its type", async () => {
  let pool = 3_000_000;
  // The reply is built per request and reads `pool` at that moment, so changing the variable
  // changes what later requests receive.
  server.intercept('GetPoolInfo', () => envelope({ code: 200, data: { type: 2, pool } }));
  await arrive();
  // Rounded down to whole millions, so that small movements of the shown number do not matter.
  const millions = () =>
    Math.floor(Number(game.find('ModelSelect')!.getComponentsBelow(Digits)[0]!.string) / 1e6);
  expect(millions()).toBe(3);
  pool = 7_000_000;
  // Long enough for the lobby to ask for the pot again and show the new one.
  await game.step(20);
  expect(millions()).toBe(7);
});

test('the closed warhead card opens the score ranking', async () => {
  await arrive();
  await game.press('弹头场');
  expect(game.texts('FishRankListPop')).toContain('积分=(击杀炮倍数*鱼分值)/100');
});
