/*
 * Plays whole pot periods against the test server, and checks the vacant places of the ranking
 * separately. Both server tests start from the same ten shots, then let a day pass so that the pot
 * pays out.
 */
import { expect, test } from 'vitest';
import { fire } from '#server/room/shooting.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';
import { firepowerRows } from './firepower.ts';

async function fireTenShots() {
  const session = await arriveInRoom(4, { as: 'veteran' });
  const seat = session.server.game.rooms.seatOf(session.player)!;
  for (let shot = 0; shot < 10; shot++) fire(seat, 0);
  // A hundredth of what is fired goes into the pot, and the payout is what a period gathers.
  return { ...session, seat, share: (10 * seat.level) / 100 };
}

test('the pot is shared by the coins fired, once, and the list shows what was paid', async () => {
  const session = await fireTenShots();
  const { game, server, player, share } = session;
  // Read after the shots, so their cost doesn't count in the difference checked below.
  const { coins } = player;
  server.advanceDays(1);
  await game.see('恭喜您瓜分到');
  // Longer than the five seconds that the award popup stays open, so it must be gone by the next
  // check.
  await game.step(6);
  expect([player.coins, game.find('SharePotAwardPop')]).toEqual([coins + share, undefined]);
  expectInSync(session);

  await game.press('SharePot');
  await game.see('当前可瓜分奖励：0');
  await game.press('上期奖励');
  await game.see(`已瓜分奖励：${share}`);
  await game.press('火力排行');
  await game.see('当前火力值');
});

test('a player who has left gets their share by mail', async () => {
  const { game, server, player, seat, share } = await fireTenShots();
  // Leaves before the payout, so the share has to arrive as mail.
  seat.leave();
  server.advanceDays(1);
  await game.step(6);
  const mails = mailsOf(player, '奖池瓜分奖励');
  expect(mails).toMatchObject([{ attachment: { coin: share } }]);
});

test('vacant places of the firepower ranking show the prize of their range', () => {
  const rank = [1, 2, 5].map((place) => ({ rank: place, userId: place, award: 'own' }));
  // The ranges are out of order and one entry is malformed. Place 3 falls in 2-3, place 4 in 4-10,
  // and place 11 is past every range, so it has no prize.
  const rows = firepowerRows({ rank, award: '4-10&2:10@1-1&2:900,11:3@broken@2-3&2:50' });
  expect(rows).toHaveLength(50);
  expect(
    [2, 3, 4, 5, 10, 11].map((place) => rows[place - 1]!).map(({ userId, award }) => [userId, award]),
  ).toEqual([
    [2, 'own'],
    [0, '2:50'],
    [0, '2:10'],
    [5, 'own'],
    [0, '2:10'],
    [0, undefined],
  ]);
});
