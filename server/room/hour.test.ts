/*
 * Plays an hour at eight seats by calling the table's shooting functions directly, without
 * connections or robots. Each simulated second every seat fires its shots and then the clock moves
 * on. The final balances are checked twice: for how players fare, and for whether the shots paid
 * back the room's intended share.
 */
import { expect, test } from 'vitest';
import { world } from '#engine';
import { TestWorld } from '../../test/world.ts';
import { Events } from '../kit/events.ts';
import { Player } from '../kit/player.ts';
import { returnOf } from '../tables/catches.ts';
import { levelAward } from '../tables/levels.ts';
import type { Seat } from './seat.ts';
import { fire, hit } from './shooting.ts';
import { Table } from './table.ts';

const HOUR = 3600;
const SHOTS_PER_SECOND = 5;

const SHOAL = 4;
const GROUP = 5;

/** Fires at any fish in the sea. Returns whether there was one. */
function shoot(seat: Seat): boolean {
  const { level, table } = seat;
  const below = (count: number) => Math.floor(world.random() * count);
  const { spawns } = table.sea;
  // An empty sea has no spawn to pick, so the id falls back to 0.
  const { id = 0, type } = spawns[below(spawns.length)] ?? {};
  // A shoal or group needs the number of one member, picked at random. That member may be gone
  // already, so the target is looked up before `fire`, and a miss here isn't counted as a shot.
  const target = { fishId: id, fishOrder: type === SHOAL ? below(230) : type === GROUP ? below(5) : 0 };
  if (!table.sea.find(target.fishId, target.fishOrder)) return false;
  fire(seat, 0);
  hit(seat, { ...target, level });
  return true;
}

/**
 * Sums the awards for every level gained since level 1: level 3 gives those of 3 and 2.
 */
const levelAwards = (level: number): number =>
  level > 1 ? levelAward(level).coin! + levelAwards(level - 1) : 0;

test.each([
  { who: 'a newcomer', roomId: 1, level: 10, start: 50_000, median: 1.4 },
  { who: 'a regular', roomId: 1, level: 100, start: 500_000, median: 0.95 },
  { who: 'a rich player', roomId: 8, level: 1000, start: 5_000_000, median: 0.9 },
])('an hour of shooting leaves $who with coins', ({ roomId, level, start, median }) => {
  const time = new TestWorld(level);
  const seats = [1, 2].flatMap(() => {
    const table = new Table({ world, events: new Events(), plugins: [], robotsPerTable: 0 }, roomId, 0);
    return [1, 2, 3, 4].map((id) => {
      const player = new Player(id, time.now);
      // Adding the difference sets the balance to exactly `start`, whatever a new player is given.
      player.change({ coin: start - player.coins }, { cannonLevel: level });
      return table.join(player, level);
    });
  });
  let shots = 0;
  for (let second = 0; second < HOUR; second++) {
    for (const seat of seats) {
      for (let i = 0; i < SHOTS_PER_SECOND; i++) if (shoot(seat)) shots++;
    }
    time.advance(1000);
  }

  const shares = seats.map(({ coins }) => coins / start).sort((a, b) => a - b);
  // Of eight sorted shares, index 4 is the upper of the two middle ones.
  const [worst, middle, best] = [0, 4, 7].map((place) => shares[place]!) as [number, number, number];
  // For the newcomer, 1.4 ± 0.25 means ending with 57,500 to 82,500 coins, level awards included.
  expect(Math.abs(middle - median), `the median is ${middle}`).toBeLessThan(0.25);
  // Some win and some lose, but nobody loses everything.
  expect(best - worst).toBeGreaterThan(0.1);
  expect(worst).toBeGreaterThan(0.3);

  // Level awards don't come from shots, so they are taken out before the return is measured.
  const gains = seats.reduce((sum, { coins, player }) => sum + coins - start - levelAwards(player.level), 0);
  // Losing 1,000 of 20,000 coins fired gives 1 - 0.05 = 0.95.
  expect(Math.abs(1 + gains / (shots * level) - returnOf(roomId))).toBeLessThan(0.06);
});
