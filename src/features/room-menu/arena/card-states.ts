/*
 * Works out, from a match's hours and the player's cannon level, which of a few states an arena
 * card is in. The functions keep nothing between calls: the clock and the level are passed in, so
 * the same arguments give the same state. Both state functions test the running hours first and
 * the level last.
 */
import type { TimeTick } from '#ui';
import type { MatchEntry } from './endpoints.ts';

/** The numbers are reported to analytics. */
export const CARD_STATE = { SIGN_OPEN: 0, SIGN_STOPPED: 1, NO_MATCH: 2, SIGNED: 3, LEVEL_LOCKED: 4 } as const;
export type CardState = (typeof CARD_STATE)[keyof typeof CARD_STATE];
export type StormState = 'STORM_OPEN' | 'STORM_CLOSED' | 'STORM_LOCKED';

/**
 * Indexed by the `CARD_STATE` numbers 0 to 3, so the order matters. `LEVEL_LOCKED` (4) has no text
 * here.
 */
export const STATE_TEXTS = ['立即报名', '停止报名', '暂未开赛', '继续比赛'] as const;

type Clock = Pick<TimeTick, 'equalTime'>;

/** The cannon level that a match requires; 0 if it has no such condition. */
export function requiredLevel({ signConditon = '' }: MatchEntry) {
  // "1,100" becomes [1, 100] and gives 100; "2,50" is of another kind and gives 0.
  const [kind, level = 0] = signConditon.split(',').map(Number);
  return kind === 1 ? level : 0;
}

const isRunning = (match: MatchEntry, clock: Clock) =>
  clock.equalTime(match.matchStartTime) >= 0 && clock.equalTime(match.matchEndTime) < 0;

export function cardStateOf(match: MatchEntry, clock: Clock, cannonLevel: number): CardState {
  if (!isRunning(match, clock)) return CARD_STATE.NO_MATCH;
  // Tested before the sign-up deadline and the level, so a player with an unfinished play can
  // still return after sign-up has ended.
  if (match.signMark === 1) return CARD_STATE.SIGNED;
  if (clock.equalTime(match.matchSignEndTime) >= 0) return CARD_STATE.SIGN_STOPPED;
  return cannonLevel < requiredLevel(match) ? CARD_STATE.LEVEL_LOCKED : CARD_STATE.SIGN_OPEN;
}

export function stormStateOf(match: MatchEntry, clock: Clock, cannonLevel: number): StormState {
  if (!isRunning(match, clock)) return 'STORM_CLOSED';
  return cannonLevel < requiredLevel(match) ? 'STORM_LOCKED' : 'STORM_OPEN';
}
