/** What the rule popup promises. The local server plays by the same numbers. */
export interface MatchTerms {
  /** Times of day. A match can't span midnight: "24:00" is the latest. */
  start: string;
  signEnd: string;
  end: string;
  cannonLevel: number;
  shots: number;
  /** Per day: free plays, all plays (below 0: unlimited), and plays that tickets may pay for. */
  freePlays: number;
  plays: number;
  tickets: number;
  /** In coins. */
  fee: number;
  /** In percent of the score, for each earlier play of the day. */
  repeatBonus: { step: number; most: number };
}

export const dailyTerms: MatchTerms = {
  start: '00:00',
  signEnd: '24:00',
  end: '24:00',
  cannonLevel: 10,
  shots: 800,
  freePlays: 1,
  plays: 5,
  tickets: 0,
  fee: 5000,
  repeatBonus: { step: 2, most: 8 },
};

export const grandTerms: MatchTerms = {
  start: '00:00',
  signEnd: '23:55',
  end: '24:00',
  cannonLevel: 100,
  shots: 1500,
  freePlays: 1,
  plays: -1,
  tickets: 3,
  fee: 20_000,
  repeatBonus: { step: 2, most: 10 },
};

export const grandBonuses = {
  /** Above level `from`, every full `step` levels add the share `gain`, up to `most`. */
  level: { from: 100, step: 500, gain: 0.01, most: 0.2 },
  /** In percent. */
  perVipLevel: 1,
  /** Diamonds for a high score in the day's first play. */
  firstPlay: { score: 2000, jewels: 20 },
};

/** The share of rage's additional multiplier that counts towards the score. */
export const RAGE_SHARE = 0.5;
