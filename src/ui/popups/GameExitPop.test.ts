/*
 * Drives the exit popup through the running game: it fills a view, reads the texts on screen, taps
 * an answer and checks the result, the callback or the place it leads to. `open` collects each
 * popup's result in `results`, which is emptied before each test along with the creation of a new
 * game. The last test uses a lobby session instead, because its answers open shops and change
 * rooms.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { gx, Popup, Transfer } from '#framework';
import { useHost } from '#src/platform/host/proxy.ts';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { arriveInLobby } from '../../../test/session.ts';
import type { GameExitPop } from './GameExitPop.tsx';

let game: Awaited<ReturnType<typeof play>>;
let results: unknown[];

beforeEach(async () => {
  game = await play();
  haveAccount();
  results = [];
});

/**
 * Returns the visible texts in order, the view's lines first and then its buttons, so a comparison
 * also shows that the other views are hidden.
 */
async function open(fill: (pop: GameExitPop) => void) {
  Popup('GameExitPop').show(fill, (result) => results.push(result));
  await game.until(() => game.find('GameExitPop'));
  await game.step();
  // Without the popup's title.
  return game.texts().slice(0, -1);
}

test.each([
  ['a room with a treasure', 5, ['800万独享奖池即将开启，', '说不定下一个中奖的就是你！']],
  ['any other room', 9, ['确定要退出房间吗？']],
])('leaving %s shows that room’s text', async (_, room, lines) => {
  // Room 5 has its own entry among the farewells; room 9 has none and gets the general question.
  gx.account.roomConfig.enterRoomId = room;
  expect(await open((pop) => pop.init('exitRoom'))).toEqual([...lines, '残忍离开', '继续游戏']);
});

// An undefined `isFightFinish` counts as a match still in progress.
test.each([
  [undefined, '比赛尚未结束，是否确认退出？'],
  [true, '是否确认退出？'],
])('leaving the arena shows whether the match is over', async (isFightFinish, line) => {
  gx.SceneManager.roomData = { isFightRoom: true };
  Object.assign(gx, { ControlManager: { menuLayer: { fightMenu: { isFightFinish } } } });
  expect(await open((pop) => pop.init('exitRoom'))).toEqual([line, '残忍离开', '继续游戏']);
});

test('the room is left only on confirmation, and the chat is notified', async () => {
  const chat = { onUserLogout: vi.fn() };
  Object.assign(gx, { GameChatRoom: chat });
  for (const button of ['继续游戏', 'GameExitPop/close', '残忍离开']) {
    await open((pop) => pop.init('exitRoom'));
    game.tap(button);
    await game.until(() => !game.find('GameExitPop'));
    await game.step();
  }
  // Staying and closing both give undefined; only the confirmation gives true.
  expect(results).toEqual([undefined, undefined, true]);
  expect(chat.onUserLogout).toHaveBeenCalledTimes(1);
});

test('each view has its own text and buttons; giving up runs the opener’s callback', async () => {
  const giveUp = vi.fn();
  const skip = '退出当前房间新手引导无法继续哦，是否退出并跳过新手引导？';
  expect(await open((pop) => pop.init('exitGuide', giveUp))).toEqual([skip, '跳过引导', '继续引导']);
  game.tap('跳过引导');
  await game.until(() => !game.find('GameExitPop'));
  expect(giveUp).toHaveBeenCalledTimes(1);

  // On this host type the request for `needJewels` is answered with the `noMoneyTips` view, whose
  // only button acknowledges the message instead of leading to the shop.
  useHost({ codes: {}, operations: {}, isType: (type) => type === 'WEIXIN_IOS' });
  expect(await open((pop) => pop.init('needJewels'))).toEqual(['钻石不足，小主继续努力哦！', '知道了']);
});

test.each([
  ['确定', 1],
  ['取消', 0],
])(
  'the question about leaving the game, answered with "%s", calls the host %i times',
  async (button, count) => {
    const exit = vi.fn();
    useHost({ codes: {}, operations: { exit }, isType: () => false });
    await open((pop) => pop.init('exitGame'));
    await game.press(button);
    expect([exit.mock.calls.length, game.find('GameExitPop')]).toEqual([count, undefined]);
  },
);

test('the other answers lead to the shops and the rooms', async () => {
  // This `game` hides the shared one for the rest of the test.
  const { game, account } = await arriveInLobby({ as: 'veteran' });
  const answer = async (button: string, fill: (pop: GameExitPop) => void) => {
    Popup('GameExitPop').show(fill);
    await game.press(button);
    // The keys name the popups requested by the answer, which shows where it led.
    return [...Popup.getScript().requests.keys()];
  };
  expect(await answer('去商城', (pop) => pop.init('needJewels'))).toEqual(['ShopPop']);
  await game.closePopups();
  expect(await answer('查看奖品', (pop) => pop.init('receiveHFTips'))).toEqual(['ExchangeShopPop']);
  await game.closePopups();
  await answer('去看看', (pop) => pop.init('exitChangeRoom'));
  // Waits for the player's cannon and the end of the transfer, so the next answer starts from a
  // room that is fully entered.
  await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  expect(account.roomConfig.enterRoomId).toBe(2);
  // No mode of `init` selects `exitHFRoom`, so it is shown by hand: hide all the views, then
  // activate this one.
  const pieces = (pop: GameExitPop) => {
    pop.enableViewShow(false);
    pop.exitHFRoom.active = true;
  };
  await answer('前往获取', pieces);
  await game.until(() => Transfer.transfer);
  expect(account.roomConfig.enterRoomId).toBe(account.roomConfig.defaultRoomId);
});
