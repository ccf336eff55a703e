/*
 * Checks the rankings from end to end on a local server: it seats a player, emits catch events by
 * hand and reads the scores back through the same request that a client sends. Moving the server
 * on by a day then shows the daily list starting afresh.
 */
import { expect, test } from 'vitest';
import { GameUrls } from '#framework';
import { Angler } from '../../test/angler.ts';
import { LocalServer } from '../../test/local-server.ts';
import { TestWorld } from '../../test/world.ts';
import { rankEvents } from '../tables/rankings.ts';

test('catches count for the score ranking, for the boss ranking if golden, and for the master ranking from level 100', () => {
  const server = new LocalServer();
  const time = new TestWorld(7, server);
  const { player } = new Angler(server).enter(1);
  time.advance(100);
  const { events, players, rooms } = server.game;
  const seat = rooms.seatOf(player)!;
  // The golden fish gives 50 * 120 / 100 = 60 points and the other one 100 * 35 / 100 = 35. Score
  // gets both, 95, boss the first alone, and master the second alone.
  for (const [level, kind, value] of [
    [50, 'fish_jinshayu', 120],
    [100, 'fish_shayu', 35],
  ] as const) {
    // The points are computed from the seat's level, not from the stake in the event.
    seat.level = level;
    const fish = { id: 1, order: 0, kind, value };
    events.emit('catch', { player, seat, fish, by: 'bullet', stake: level, coins: level * value });
  }

  // Type 1 asks for today's list and type 2 for yesterday's.
  const scoreIn = ({ rankId }: { rankId: number }, type = 1) => {
    const { body } = server.game.answer({
      url: GameUrls.GetFishRankDetail.path,
      headers: { Authorization: players.giveToken(player, 'game') },
      body: JSON.stringify({ rankId, type, pageIdx: 1, pageNum: 8 }),
    });
    return JSON.parse(body).data.selfScore;
  };
  const { score, boss, master } = rankEvents;
  expect([scoreIn(score), scoreIn(boss), scoreIn(master), scoreIn(score, 2)]).toEqual([95, 60, 35, 0]);
  server.advanceDays(1);
  expect([scoreIn(score), scoreIn(score, 2)]).toEqual([0, 95]);
});
