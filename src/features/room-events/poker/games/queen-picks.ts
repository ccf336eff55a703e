import { clamp, world } from '#engine';
import { rand } from '#framework';

export const GIFTS = 9;
export const BOMBS = 2;

/**
 * What the gifts hold, in the order in which they are opened: shares that add up to the coins, and a 0 for each bomb.
 * The last one is a bomb. The rule gives the least and the most picks, as in "4,6".
 */
export function queenPicks(rule: string, coins: number): number[] {
  const [least = 0, most = least] = rule.split(',').map((text) => Number(text) || 0);
  // More crowns than coins would make empty shares, which count as bombs.
  const crowns = Math.max(1, clamp(rand(least, most) - BOMBS, 1, Math.min(GIFTS - BOMBS, coins)));
  const base = Math.trunc(coins / crowns);
  const picks: number[] = [];
  let rest = coins;
  let lastJitter = 0;
  while (picks.length < crowns - 1) {
    const jitter = Math.trunc(base * (world.random() / 2 - 0.25));
    const share = base - lastJitter + jitter;
    picks.push(share);
    rest -= share;
    lastJitter = jitter;
  }
  picks.push(rest);
  picks.splice(rand(0, picks.length - 1), 0, 0);
  return [...picks, 0];
}
