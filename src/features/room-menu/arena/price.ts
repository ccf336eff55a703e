import type { PlayTerms } from './endpoints.ts';

export type Price = 'free' | { item: 'coin' | 'fightTicket'; count: number };

/** What the next play costs a player, given their tickets; undefined when today's plays are used up. */
export function priceOfPlay(terms: PlayTerms, isGrand: boolean, tickets: number): Price | undefined {
  const { joinCount, freeCount, matchCount, needDiamond, residueTicket = 0 } = terms;
  if (joinCount < freeCount) return 'free';
  if (matchCount >= 0 && joinCount >= matchCount) return undefined;
  if (isGrand && tickets > 0 && residueTicket > 0) return { item: 'fightTicket', count: 1 };
  return { item: 'coin', count: needDiamond };
}
