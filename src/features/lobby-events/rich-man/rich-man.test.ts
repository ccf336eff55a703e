/*
 * Plays the event through its popups against a local server and compares what the player sees with
 * the server's own state. `openEvent` gives most tests their start: a lobby session, a number of
 * coins and the open popup. Server replies are delayed, replaced or turned into errors with
 * `intercept`, to reach moments that normal play rarely meets. The board layout is tested
 * directly, without a session.
 */
import { expect, test } from 'vitest';
import { Popup } from '#framework';
import { richManOf } from '#server/features/rich-man.feature.ts';
import { mailboxOf } from '#server/kit/mail.ts';
import { richMan } from '#server/tables/rich-man.ts';
import { after, envelope } from '../../../../test/local-server.ts';
import {
  arriveInLobby,
  arriveInRoom,
  expectInSync,
  type Session,
  watchAwards,
} from '../../../../test/session.ts';
import { layOutBoard, squareAfter } from './board.ts';
import { RichManGameItem as LevelCard } from './RichManGameItem.tsx';

const stateOf = ({ player, server }: Session) => richManOf(player, server.now);

/**
 * The coins are set before the popup is shown, so that it opens with them.
 */
async function openEvent(coins = 0) {
  const session = await arriveInLobby();
  stateOf(session).coins = coins;
  Popup('RichManPop').show();
  await session.game.see('开始挑战');
  return session;
}

// The paths have 2, 3, 4, 5 and 7 throws. Four and five use the fixed landing rows, the others the
// computed throws within one lap.
test.each(['3+1', '3+4+1', '9+3+3+1', '5+6+7+8+1', '3+4+5+6+7+8+1'])(
  'the throws land on the path %s',
  (path) => {
    // Each award equals its position in the list, so the awards on the landing squares, joined by
    // "+", must spell the path itself.
    const awards = [1, 2, 3, 4, 5, 6, 7, 8, 9];
    // The layout is random, so one round would prove little.
    for (let round = 0; round < 200; round++) {
      const { landings, squares } = layOutBoard(awards, path, Math.random)!;
      // The landings count from the start; the differences are the die's faces. Landings 3, 8, 12,
      // 17 give 3, 5, 4, 5.
      const faces = landings.map((hops, index) => hops - (landings[index - 1] ?? 0));
      expect(faces.filter((face) => face < 1 || face > 6)).toEqual([]);
      expect(landings.map((hops) => squares[squareAfter(hops)]).join('+')).toBe(path);
      // With fewer than twelve awards, the teaser falls back to the last one, here 9.
      expect(squares).toContain(9);
      // The first award is never used as a filler, so it appears just where the path ends.
      expect(squares.filter((award) => award === 1)).toHaveLength(1);
    }
    // Position 10 lies beyond the nine awards, which makes the path unwalkable.
    expect(layOutBoard(awards, `10+${path}`, Math.random)).toBeUndefined();
  },
);

test('the free coins pay for games whose walks collect what the server has granted', async () => {
  const session = await openEvent();
  const { game, player } = session;
  await game.press('领取');
  await game.closePopups({ except: 'RichManPop' });
  await game.press('开始挑战');
  // The tip's box starts ticked, so confirming the first game turns the question off for the
  // second.
  for (const asks of [true, false]) {
    const { coins } = player;
    // Read before the game is played, while it is still the next one.
    const prizes = stateOf(session).nextGames[1]!.length;
    await game.press('玩一局');
    if (asks) await game.press('确定');
    // Taps during a throw are ignored.
    await game.until(() => game.find('AwardTipsPop') ?? void game.tap('die'));
    const rows = game.find('awardList')!.children.map((row) => game.texts(row)[1]!);
    expect(rows).toHaveLength(prizes);
    // Drops the leading sign and spells out the unit: "X5W" becomes 50000.
    const amounts = rows.map((row) => Number(row.slice(1).replace('W', '0000')));
    // Amounts from 500 up are counted as coins, and their sum must equal the growth of the
    // player's balance.
    expect(amounts.filter((amount) => amount >= 500).reduce((a, b) => a + b, 0)).toBe(player.coins - coins);
    await game.step(2);
    Popup.getScript().onGameBack();
    await game.see('玩一局');
  }
  // The third game is left by closing its popup at once. The event popup must still show no coins
  // and the 30 points of three games.
  await game.press('玩一局');
  await game.closePopups({ except: 'RichManPop' });
  await game.step(1);
  expect(game.texts('RichManPop')).toEqual(expect.arrayContaining([':0', ':30']));
  expectInSync(session);
});

test('a refresh of the account before the response does not hide the free coins', async () => {
  const { game, server, account } = await openEvent();
  // The server has already granted the coins when the account is refreshed, but the client gets
  // the response later.
  server.intercept('DrawRichFreeCoin', (answer) => {
    const response = answer();
    account.refreshAccount();
    return after(1, () => response);
  });
  await game.press('领取');
  expect(await watchAwards({ game })).toEqual([`X${richMan.freeCoins}`]);
});

test('playing all spends whole games once, and the ranking prize is mailed after the round', async () => {
  const session = await openEvent(1007);
  const { game, server, player } = session;
  // The delay leaves the first request pending while the button is pressed again below.
  server.intercept('PlayRichGameAll', (answer) => after(2, answer));
  game.find('RichManPop')!.getComponentsBelow(LevelCard)[2]!.startGame();
  await game.press('一键领取');
  // At 10 coins a game, 1007 coins pay for 100 whole games and leave 7.
  expect(game.texts('AllGameTip')).toEqual(expect.arrayContaining(['1000', '100局']));
  await game.press('确定', 0.2);
  await game.press('一键领取');
  await game.until(() => game.find('AwardTipsPop'));
  await game.step(2);
  // A second spending attempt with the 7 coins left would bring up this message.
  expect(game.texts()).not.toContain('活动币不足');
  expect(stateOf(session).coins).toBe(7);
  expectInSync(session);
  // Moves past the end of the round; the login that follows clears the coins and brings the prize
  // mail.
  server.advanceDays(7);
  server.game.events.emit('login', { player });
  expect(stateOf(session).coins).toBe(0);
  expect(mailboxOf(player).mails.map(({ title }) => title)).toContain('大富翁积分榜奖励');
});

test('no coin is spent on a board that failed to load', async () => {
  const session = await openEvent(1);
  const { game, server } = session;
  server.intercept('GetRichGameInfo', () => envelope({ code: 500, message: '繁忙' }));
  await game.press('开始挑战');
  // Without a handler, the server answers normally again.
  server.intercept('GetRichGameInfo');
  await game.press('玩一局');
  await game.press('确定');
  // Even the confirmed press must leave the coin alone, since the board never arrived. The next
  // press spends it without a question.
  expect(stateOf(session).coins).toBe(1);
  await game.press('玩一局');
  expect(stateOf(session).coins).toBe(0);
});

test('payments and shots earn coins, and a closed event hides its button in the room', async () => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game, server, player, account } = session;
  const pay = (price: number) =>
    server.game.events.emit('payment', {
      player,
      price,
      goods: { id: 'coins', name: '金币', price, items: {} },
    });
  // Pays for two coins and leaves 20 yuan towards the next, which the popup shows as progress.
  pay(richMan.yuanPerCoin * 2 + 20);
  // One short of a coin, so the single shot below earns the third.
  stateOf(session).fired = richMan.firedPerCoin - 1;
  game.tap({ x: 0, y: 100 });
  await game.see('大富翁币');
  game.tap('RichManButton');
  await game.see(`20/${richMan.yuanPerCoin}`);
  expect(game.texts('RichManPop')).toContain(':3');
  await game.press('去捕鱼');
  // An error reply to the info request must hide the button and reset the activity id to 0.
  server.intercept('GetActivityInfo', () => envelope({ code: 500, message: '活动已关闭' }));
  const button = game.find('RichManButton')!;
  game.tap(button);
  await game.until(() => !button.active);
  expect(account.richManActivityId).toBe(0);
});
