import { DuelConstant } from '../constants.ts';

const LEVELS = DuelConstant.DUEL_CANNON_LEVEL;

/** Steps through the bet sizes, wrapping around. Also accepts a level that is not one of them. */
export function getNextDuelLevel(level: number, direction: number): number {
  const [lowest] = LEVELS;
  if (direction > 0) return LEVELS.find((other) => other > level) ?? lowest;
  return level === lowest ? Math.max(...LEVELS) : (LEVELS.filter((other) => other < level).at(-1) ?? lowest);
}
