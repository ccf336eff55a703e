/*
 * Plays the lucky draw against the local server, from the menu button to the paid prize. The tests
 * set the kills and points on the server, drive the screens by their visible texts and node names,
 * and then compare what the client shows with what the server holds.
 */
import { expect, test } from 'vitest';
import { CLOSE, gx } from '#framework';
import { drawProgressOf } from '#server/features/lucky-draw.feature.ts';
import { drawLevels } from '#server/tables/lucky-draw.ts';
import { FISH_CAUGHT } from '#src/room/fish/events.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import { propIds } from '#ui';
import { altered } from '../../../../test/local-server.ts';
import { arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';
import { FreeDrawItem } from './free-draw-item.tsx';
import { findLevels } from './levels.ts';

const arriveWith = (kill: number, score: number) =>
  arriveInRoom(8, {
    as: 'veteran',
    // Written into the server's record, so the client learns of it only through its own requests.
    prepare: (player) => Object.assign(drawProgressOf(player), { kill, score }),
  });

async function openCards({ game }: Session) {
  // The second press finds its text only with enough kills for the first level, so callers must
  // arrive with those.
  await game.press('freeDrawBtn');
  await game.press('点击免费抽奖');
  await game.press('DrawButton');
}

// The first row shows that points alone open nothing, and the last that a player who meets all
// levels stays on the highest.
test.each([
  [0, 9_000_000, 0, 0],
  [5, 100_000, 3, 2],
  [5, 4_000_000, 5, 5],
])('%i kills and %i points work towards level %i and draw level %i', (kill, score, current, drawn) => {
  const levels = drawLevels.map((level, type) => ({ ...level, type, props: [] }));
  expect(findLevels(levels, { kill, score })).toEqual({ current, drawn });
});

test('an untouched draw picks by itself, shows each prize once and uses up the pool', async () => {
  const session = await arriveWith(5, 100_000);
  const { game, player } = session;
  await openCards(session);
  const cards = () => game.find('DrawAnimation')!.getComponentsBelow(FreeDrawItem);
  const faces = () =>
    cards()
      .map(({ awardName, awardAmount }) => awardName.string + awardAmount.string)
      .sort();
  // Sorted, since the shuffle may move a prize to another place but must not change the set. A
  // prize shown twice would fail the later comparison.
  const dealt = faces();
  // The kills drop to zero on the server once the draw has been made, although nobody tapped a
  // card.
  await game.until(() => !drawProgressOf(player).kill, 40);
  await game.step(1.3);
  expect(faces()).toEqual(dealt);
  expect(cards().filter(({ mask }) => !mask.active)).toHaveLength(1);
  await game.until(() => !game.find('DrawAnimation'));
  expect(gx.scene.ControlManager.menuLayer!.freeDrawPanel!.isCanDraw).toBe(false);
  expectInSync(session);
});

test('a draw whose response was lost is dealt again and pays once', async () => {
  const session = await arriveWith(5, 4_000_000);
  const { game, server, player } = session;
  const wealth = () => JSON.stringify([player.coins, player.count('jewel'), player.props]);
  // Two cards are tapped in a row; the count of requests at the end shows that the second tap
  // sends nothing.
  const pick = async () => {
    await game.press('开始抽奖');
    await game.see('请选择一张牌');
    game.tap('Apai2');
    game.tap('Apai3');
  };
  let requests = 0;
  server.intercept('GetDrawReward', (answer) => {
    // The server handles the request and pays before the timeout is reported, so only the answer
    // is lost.
    const response = answer();
    return ++requests === 1 ? 'timeout' : response;
  });
  await openCards(session);
  const before = wealth();
  await pick();
  await game.see('当前网络环境不佳，是否重新抽奖');
  const paid = wealth();
  expect(paid).not.toBe(before);
  await game.press('确认');
  await pick();
  await game.until(() => !game.find('DrawAnimation'));
  // The second request was answered normally, yet the wealth is the same as after the first.
  expect([requests, wealth()]).toEqual([2, paid]);
  expectInSync(session);
});

test('a player who leaves before the card is turned gets a list with the amount that it would have shown', async () => {
  const session = await arriveWith(5, 100_000);
  const { game, server } = session;
  server.intercept('GetDrawReward', altered({ award: { id: propIds.cardHF, count: 2 } }));
  await openCards(session);
  await game.press('开始抽奖');
  await game.see('请选择一张牌');
  game.tap('Apai2');
  // Long enough for the answer to arrive, but short of the card being turned.
  await game.step(0.4);
  game.find('DrawAnimation')!.emits(CLOSE);
  await game.until(() => game.find('AwardTipsPop'));
  await game.step(0.5);
  expect(game.texts('AwardTipsPop')).toContain('X2');
});

test('the catch that earns a draw shows the panel, but not again once it was ignored', async () => {
  const { game, server, player } = await arriveWith(4, 0);
  const panel = await game.until(() => gx.ControlManager?.menuLayer?.freeDrawPanel);
  const catchAwardFish = async () => {
    const fish = { id: 0, order: 0, kind: 'fish_jinbianyu', value: 65 } as const;
    const seat = server.game.rooms.seatOf(player)!;
    // The server must count the catch before the client event starts the polling.
    server.game.events.emit('catch', { player, seat, fish, by: 'bullet', stake: 100, coins: 6500 });
    gx.scene.FishManager.node.emits(FISH_CAUGHT, { info: { type: 'AWARD' } } as Fish);
    await game.step(2);
  };
  await catchAwardFish();
  // The panel has slid from -125 by its distance of 250.
  expect([panel.menuPanel.x, panel.awardPool.string]).toEqual([125, '650']);
  // Outlasts the delay of 4 s, so the panel folds in without a click and stores that it was
  // ignored.
  await game.step(5);
  await catchAwardFish();
  expect([panel.menuPanel.x, panel.awardPool.string]).toEqual([-125, '1300']);
});
