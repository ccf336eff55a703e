import { world } from '#engine';
import type { Side, WinnerType } from '../constants.ts';

export interface Shot {
  side: Side;
  isLastHit: boolean;
}

/** Seconds per exchange of blows. With less time left than this, there is no fight. */
const SECONDS_PER_EXCHANGE = 3;

const randomOrder = (): [Side, Side] => (world.random() < 0.5 ? ['red', 'blue'] : ['blue', 'red']);

/** The shots of a fight that fits into the seconds left. Only the last one gives the winner away. */
export function planFight(secondsLeft: number, winner: WinnerType): Shot[] {
  if (secondsLeft <= SECONDS_PER_EXCHANGE) return [];
  const exchanges = Array.from({ length: Math.floor((secondsLeft - 1) / SECONDS_PER_EXCHANGE) }, randomOrder);
  const last: Shot =
    winner === 'even' ? { side: randomOrder()[0], isLastHit: false } : { side: winner, isLastHit: true };
  return [...exchanges.flat().map((side) => ({ side, isLastHit: false })), last];
}
