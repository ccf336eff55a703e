/*
 * Covers the word collection from the arithmetic of the cash share to its button, popups, mail and
 * drops in a room. The first test calls the functions directly; the others start a game against a
 * local server, act through presses or server events and wait for the result with until or see.
 * Some reach into gx or the server's plugins to bring about a state directly.
 */
import { expect, test, vi } from 'vitest';
import { gx, screens } from '#framework';
import { propIds } from '#server/kit/player.ts';
import type { Fish } from '#server/room/sea.ts';
import { wordSources } from '#server/tables/new-year.ts';
import { SpringFestivalMsg } from '#src/room/messages/drops.ts';
import { MultiNumScroller } from '#ui';
import { altered } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInLobby, arriveInRoom, expectInSync } from '../../../../test/session.ts';
import { cashShare, completeSets } from './words.ts';

// The smallest count is the number of complete sets, and three words instead of four give none.
// One set among 300 is 100000 / 300 fen, cut to 333. With 2 sets and a total of 1 the share is
// held at the whole jackpot, and a total of 0 gives 0.
test.each([
  [[3, 1, 2, 5], 300, 333],
  [[3, 1, 2], 300, 0],
  [[3, 1, 2, 5], 0, 0],
  [[2, 2, 2, 2], 1, 100_000],
  [[2, 2, 2, 2], 300, 666],
])('words %j among %d sets get %d fen of 1000 yuan', (counts, allSets, fen) => {
  expect(cashShare(completeSets(counts), allSets, 1000)).toBe(fen);
});

test('the button stays off the room list, also if it loads late', async () => {
  const { game } = await arriveInLobby();
  const load = screens.load.bind(screens);
  let finish: (() => void) | undefined;
  // Holds back only the button's screen; its request is kept in finish until the player has left
  // the home screen.
  const loading = vi.spyOn(screens, 'load').mockImplementation((...request) => {
    if (request[0] === 'NewYearButton') finish = () => load(...request);
    else load(...request);
  });
  gx.SceneManager.loadScene('HomeScene');
  const loadButton = await game.until(() => finish);
  loading.mockRestore();
  await game.press('经典渔场');
  loadButton();
  const button = await game.until(() => game.find('NewYearButton'));
  // The button is created while the room list is open, so it has to start inactive. It appears on
  // the return to HomeLayer.
  expect(button.active).toBe(false);
  gx.SceneManager.loadLayer('HomeLayer');
  await game.until(() => button.active);
});

test('the guide opens the first word once, and a row’s button closes the sheet and the event', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  await game.press('NewYearButton');
  await game.see('当前可获得现金红包：14.78 元');
  // The face under ground is the guide's copy of the first cell, and pressing it opens that word's
  // sheet.
  await game.press(await game.until(() => game.find('ground')?.find('face')));
  expect(game.texts('ReceiveSpringWordPop')).toEqual(
    expect.arrayContaining(['累计签到3天，邮件发放(0/3)', '去签到', '去充值']),
  );
  await game.press('去充值');
  expect([game.find('ReceiveSpringWordPop'), game.find('NewYearPop')]).toEqual([undefined, undefined]);

  await game.closePopups();
  await game.press('NewYearButton', 2);
  // The guide was shown at the first opening, so it doesn't come again.
  expect(game.find('ground')).toBeUndefined();
  server.intercept(
    'GetNewYearRank',
    altered({
      rankAwardResponses: [{ rank: 1, userName: '船长', score: 9, award: '2:120000' }],
      selfRank: 4,
      selfAward: '2:120000',
    }),
  );
  await game.press('排行');
  // The same award of 120000 appears both in full and shortened to 12万.
  expect(game.texts('NewYearRankPop')).toEqual(expect.arrayContaining(['X120000', 'X12万']));
});

test.each([
  [500, '500'],
  [12_345, '12345'],
])('a jackpot of %i has one cell for each digit', async (jackpot, digits) => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  server.intercept('GetNewYearInfo', altered({ jackpot }));
  await game.press('NewYearButton');
  // The cells start with the lowest digit, so their digits are reversed before the comparison.
  const { nums } = game.find('jackpot')!.getComponent(MultiNumScroller)!;
  expect(
    nums
      .map(({ digit }) => digit)
      .reverse()
      .join(''),
  ).toBe(digits);
});

test('a locked room keeps the sheet open', async () => {
  const { game, account } = await arriveInLobby();
  // Marks the guide as already shown for this event, so that it doesn't get in the way of the
  // press on a word.
  gx.GameManager.setLocalStorage('CONLLECT_WORD_GUID', account.initConfig.wordTagInitConfig!.activityId);
  await game.press('NewYearButton');
  await game.press(`word-${propIds.wordRong}`);
  await game.press('去捕鱼', 0);
  await game.see(
    `${account.roomConfig.getRoomConfigById(wordSources.koi.roomId)!.enterBatteryLv}级解锁该房间`,
  );
  await game.step(1);
  expect(game.find('ReceiveSpringWordPop')).toBeDefined();
});

test('the sign-in goal mails its word once', async () => {
  const { server, player } = await arriveInLobby();
  // Five sign-ins go past the goal of three, and still only one mail may arrive.
  for (let day = 0; day < 5; day++) server.game.events.emit('signIn', { player });
  expect(mailsOf(player, '集字活动奖励')).toHaveLength(1);
});

test('fish drop words and cards; a word waits until a big prize or the koi has been shown', async () => {
  const session = await arriveInRoom(1, { as: 'veteran' });
  const { game, server, player } = session;
  const seat = server.game.rooms.seatOf(player)!;
  // Reports a catch straight to the plugins of the player's table, so no fish has to be shot.
  const land = (fish: Pick<Fish, 'kind' | 'value'>) => {
    for (const plugin of seat.table.host.plugins)
      plugin.drops?.({ seat, fish: { id: 1, order: 0, ...fish }, stake: 1, worth: 0 });
  };
  land({ kind: 'fish_shayu', value: wordSources.fishing.fishValue });
  await game.see('刮刮卡');
  await game.until(() => game.find('SpringFestiveAnim'));
  await game.until(() => !game.find('SpringFestiveAnim'));

  // The word's message arrives while the big prize is on screen, so the word may appear only once
  // PrizePop has gone.
  gx.scene.AwardManager.playBigWinPop({ battery: gx.scene.ControlManager.battery!, gainCoins: 1000 });
  gx.scene.WSLinkManager.deliver(SpringFestivalMsg, { propId: propIds.wordLao });
  await game.until(() => !game.find('PrizePop'));
  expect(game.find('SpringFestiveAnim')).toBeUndefined();
  await game.until(() => game.find('SpringFestiveAnim'), 1);
  await game.until(() => !game.find('SpringFestiveAnim'));

  // Makes the koi's animation look unfinished, so the word that drops next is kept in wordData and
  // not shown.
  gx.scene.AwardManager.isHaveJinLiEffect = { place: 0, awardType: 0, awardConfig: [] };
  land({ kind: 'fish_jinli', value: 130 });
  await game.step(1);
  expect(game.find('SpringFestiveAnim')).toBeUndefined();
  expect(gx.scene.ControlManager.menuLayer!.newYearButton!.wordData).toMatchObject({
    propId: propIds.wordRong,
  });
  expect([player.count('wordLao'), player.count('wordRong')]).toEqual([6, 6]);
  expectInSync(session);
});
