/*
 * Plays whole dice games against the simulated server and checks the shown faces, the messages
 * sent and the coins paid. openDice catches a dice fish, dismisses the tip and holds back the
 * guess messages, so a test decides when an answer arrives and whether it wins. The steps in
 * seconds follow the popup's own timers and have to change with them. Later tests cover late
 * answers, and games that the server ends by itself.
 */
import { expect, test, vi } from 'vitest';
import { gx, Popup } from '#framework';
import { DiceAwardMsg, DiceGuessMsg } from '#src/room/messages/bonuses.ts';
import { catchFish, summon, withLuck } from '../../../../test/catching.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';
import type { FishDicePop } from './FishDicePop.tsx';

/** Opens a dice game whose guesses reach the server only through `answer`, which decides whether they win. */
async function openDice() {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game, server, player } = session;
  await catchFish(session, await summon(session, 'fish_shaiziyu'));
  await game.see('我知道了');
  await game.step(0.5);
  // This tap comes while the tip is still open and must not select a bet.
  game.tap('小');
  expect(game.texts('FishDicePop'), 'the tip blocks the bets').not.toContain('开始');
  await game.press('我知道了');
  const link = gx.scene.WSLinkManager;
  // Bound before the spy is installed, so the other messages still go out by the real method.
  const send = link.send.bind(link);
  // Guesses are recorded but not delivered. Everything else passes through.
  const spy = vi.spyOn(link, 'send').mockImplementation((message, ...fields) => {
    if (message !== DiceGuessMsg) send(message, ...fields);
  });
  const seat = server.game.rooms.seatOf(player)!;
  const pop = game.find('FishDicePop')!.getScript<FishDicePop>()!;
  // Makes the server guess directly, with luck fixed at 0 for a win and 0.9 for a loss.
  const answer = (wins: boolean) => withLuck(session, wins ? 0 : 0.9, () => seat.dice!.guess());
  return {
    ...session,
    session,
    pop,
    answer,
    prize: pop.curAwardCoins,
    coins: player.coins,
    // Counts held-back guesses too, since the spy records every call.
    sent: (message: unknown) => spy.mock.calls.filter(([each]) => each === message).length,
    /** Plays a turn up to the end of its roll, and returns the face. */
    async call(bet: '大' | '小', wins: boolean) {
      await game.press(bet, 0.4);
      await game.press('开始', 0);
      answer(wins);
      // Falls between the outcome at 2 s and the end of the roll at 2.4 s, when the thrown face is
      // in place and the popup is still open.
      await game.step(2.3);
      // The picture's name ends in the face, so "dice-5" gives 5.
      return Number(pop.face.picture.at(-1));
    },
  };
}

test('two right guesses and a quit collect four times the prize, once', async () => {
  const { game, session, player, call, sent, prize, coins } = await openDice();
  expect(await call('小', true)).toBeLessThan(4);
  // Brings the turn to 4.9 s. The choice is ready at about 4.7 s: 2.4 for the roll, 2 of waiting
  // and 0.3 of fading.
  await game.step(2.6);
  await game.press('再来一轮');
  expect(await call('大', true)).toBeGreaterThan(3);
  await game.step(2.6);
  await game.press('收下奖金');
  // Two doublings make four times the prize, collected with a single message.
  expect([sent(DiceAwardMsg), player.coins]).toEqual([1, coins + 4 * prize]);
  expectInSync(session);
});

test.each([
  ['小', [4, 5, 6]],
  ['大', [1, 2, 3]],
] as const)('a wrong call of %s shows one of %j and collects nothing', async (bet, faces) => {
  const { game, player, call, sent, coins } = await openDice();
  expect(faces).toContain(await call(bet, false));
  // A lost game closes 1 s after the roll ends, 3.4 s into the turn, which this step passes.
  await game.step(2);
  expect([game.find('FishDicePop'), sent(DiceAwardMsg), player.coins]).toEqual([undefined, 0, coins]);
});

test('another dice fish that is caught while a lost guess shows pays at once, without a message', async () => {
  const { game, session, player, call, sent, coins } = await openDice();
  const next = await summon(session, 'fish_shaiziyu');
  await call('大', false);
  await catchFish(session, next);
  // Taken while the lost game is still on screen. The balance must not change again when it
  // closes.
  const paid = player.coins;
  expect(paid).toBeGreaterThan(coins);
  await game.step(2);
  expect([game.find('FishDicePop'), sent(DiceAwardMsg), player.coins]).toEqual([undefined, 0, paid]);
  expectInSync(session);

  // The lost game must not stand in the way of a new one.
  await catchFish(session, await summon(session, 'fish_shaiziyu'));
  await game.until(() => game.find('FishDicePop'));
});

test('the eighth win collects by itself', async () => {
  const { game, player, call, prize, coins } = await openDice();
  for (let turn = 1; turn <= 8; turn++) {
    expect(game.texts('FishDicePop')).toContain(`${turn}=8`);
    await call('大', true);
    // The eighth win closes by itself 4 s after the roll, at 6.4 s, so the last turn needs the
    // longer step.
    await game.step(turn < 8 ? 2.6 : 5);
    if (turn < 8) await game.press('再来一轮');
  }
  expect([game.find('FishDicePop'), player.coins]).toEqual([undefined, coins + 256 * prize]);
});

test('a guess is resent only after 5 s without a response, and both late responses are shown', async () => {
  const { game, pop, answer, sent, prize } = await openDice();
  // Lets time pass, then tries both to send and to quit. Quitting must have no effect while a
  // guess is open.
  const insist = async (seconds: number) => {
    await game.step(seconds);
    pop.onStart();
    pop.onQuit();
    return sent(DiceGuessMsg);
  };
  await game.press('小');
  // The first call sends, the second at 4.5 s is refused, and the third at 5.5 s is past the 5 s
  // timeout and sends again.
  expect([await insist(0), await insist(4.5), await insist(1)]).toEqual([1, 1, 2]);
  await game.step(3);
  // The first answer starts the roll. The second arrives during it and has to wait in the queue.
  answer(true);
  answer(true);
  // A roll is running, so neither the start nor the quit gets through.
  expect(await insist(2.5)).toBe(2);
  await game.step(12);
  // The queued win was played without any tap: the second turn, at four times the prize.
  expect([pop.curRound, pop.curAwardCoins]).toEqual([2, 4 * prize]);
});

test('a game that the server has ended for lack of guesses closes, and is paid once', async () => {
  const { game, session, player, prize, coins } = await openDice();
  // The game is still open after this wait and gone 6 s later, with the untouched prize paid.
  await game.step(235);
  expect(game.find('FishDicePop')).toBeDefined();
  await game.step(6);
  expect([game.find('FishDicePop'), player.coins]).toEqual([undefined, coins + prize]);
  expectInSync(session);
});

test('a game that the server has ended while it waited behind an overlay does not open', async () => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game } = session;
  const popups = Popup.getScript();
  // A curtain set by hand keeps the popup waiting in the queue, as an overlay would.
  popups.curtain = popups.createShadow();
  await catchFish(session, await summon(session, 'fish_shaiziyu'));
  // Longer than the 241 s after which the previous test finds its game closed, so this one ends
  // while still queued.
  await game.step(245);
  popups.curtain.destroy();
  popups.openNext();
  await game.step(1);
  // The request must be gone from the queue, and the client must agree with the server.
  expect(popups.requests.size).toBe(0);
  expectInSync(session);
});
