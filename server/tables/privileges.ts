import { ROOM } from '#src/framework/rooms.ts';
import { rooms } from './rooms.ts';

interface PrivilegeLevel {
  /** The total prestige that the level needs. One coin fired is one prestige. */
  prestige: number;
  /** Mailed once, when the level is reached. */
  upgradeCoins: number;
  /** The full salary, and the prestige of one period that earns it. */
  week: { coins: number; prestige: number };
  month: { coins: number; prestige: number };
}

/** Each of the two salaries pays back at most one coin per this many coins fired. */
const PRESTIGE_PER_COIN = 200;
const WEEKS_PER_MONTH = 4;

const salary = (coins: number) => ({ coins, prestige: coins * PRESTIGE_PER_COIN });

const level = (prestige: number, upgradeCoins: number, weekCoins: number): PrivilegeLevel => ({
  prestige,
  upgradeCoins,
  week: salary(weekCoins),
  month: salary(weekCoins * WEEKS_PER_MONTH),
});

/** The privilege levels from 1 on. */
export const privilegeLevels = [
  level(1_000_000, 5000, 2000),
  level(5_000_000, 10_000, 5000),
  level(20_000_000, 30_000, 10_000),
  level(50_000_000, 60_000, 20_000),
  level(100_000_000, 100_000, 40_000),
  level(300_000_000, 300_000, 100_000),
  level(1_000_000_000, 800_000, 250_000),
  level(3_000_000_000, 2_000_000, 600_000),
  level(10_000_000_000, 5_000_000, 1_500_000),
  level(30_000_000_000, 12_000_000, 4_000_000),
];

/** The rooms whose shots earn prestige. Arena matches and the pearl room are not played with coins. */
export const prestigeRooms = Object.keys(rooms)
  .map(Number)
  .filter((id) => id !== ROOM.pearl && !rooms[id]!.match);
