/** The activity type of the word collection. */
export const NEW_YEAR = 10;

/** The ways to earn a word. */
export const CHANNELS = { signIn: 1, invitations: 2, lottery: 3, recharge: 4, fishing: 5 } as const;

/** The `fishConfigId` of the koi. */
export const KOI = 61;
/** The `roomConfigId` that stands for the player's default room. */
export const DEFAULT_ROOM = -1;

/** The condition of a `WordWay`. Each channel has its own fields. */
export interface WordCondition {
  days?: number;
  invitationNum?: number;
  fishConfigId?: number;
  roomConfigId?: number;
  rechargeMoneyMin?: number;
  rechargeMoneyMax?: number;
}

/** A malformed text counts as no condition, so that it can't stop a payment or a whole sheet. */
export function readCondition(json: string): WordCondition {
  try {
    return JSON.parse(json) ?? {};
  } catch {
    return {};
  }
}

const WORDS_PER_SET = 4;

export const completeSets = (counts: readonly number[]) =>
  counts.length < WORDS_PER_SET ? 0 : Math.min(...counts);

/** A player's share of the jackpot, in fen: rounded to a tenth of a fen, then cut off. */
export function cashShare(sets: number, allSets: number, jackpot: number): number {
  const yuan = allSets ? Math.min((sets * jackpot) / allSets, jackpot) : 0;
  return Math.floor(Math.round(yuan * 1000) / 10);
}
