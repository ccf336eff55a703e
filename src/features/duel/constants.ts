/** The duel's rules that the client and the local server share. */
export const DuelConstant = {
  PLAY_TYPE: { WINNER: 1, WEAPON_RED: 2, WEAPON_BLUE: 3 },
  WINNER_TYPE: { RED: 1, BLUE: 2, EVEN: 3 },
  /** Seconds without a touch after which the player is sent back to the lobby. */
  DUEL_SEND_PERIOD: 600,
  /** The cannon levels, which are also the bet sizes. */
  DUEL_CANNON_LEVEL: [10_000, 30_000, 50_000, 100_000],
  /** The length of each phase in seconds, by `DUEL_STATE`. */
  STATE_TIME: [0, 25, 10, 3, 2],
  DUEL_STATE: { NONE: 0, BET: 1, MATCH: 2, RESULT: 3, AWARD: 4 },
} as const;

/** The seconds that are left of a round when a phase starts: 40, 15, 5 and 2. After the last phase, 0. */
export const secondsFrom = (phase: number) =>
  DuelConstant.STATE_TIME.slice(phase).reduce<number>((sum, seconds) => sum + seconds, 0);

export type Side = 'red' | 'blue';
export type WinnerType = Side | 'even';

/** The bet ids are fixed: 1 to 3 are these outcomes, and the weapons follow. */
export const WINNER_TYPES = ['red', 'blue', 'even'] as const;
export const WEAPON_IDS = { red: [4, 5, 6], blue: [7, 8, 9] } as const;

export const winnerTypeOf = (outcome: number): WinnerType | undefined => WINNER_TYPES[outcome - 1];
