import type { Items } from '../kit/player.ts';

export const invitation = {
  /** For both players, when the friend enters the code. */
  award: { coin: 20_000, jewel: 5 } satisfies Items,
  /** The most friends a day for whom the inviter is rewarded. */
  dailyLimit: 5,
  /** For the inviter, when a rewarded friend unlocks this cannon level. */
  milestone: { cannonLevel: 100, award: { coin: 100_000 } satisfies Items },
};

export const apprenticeship = {
  /** For the apprentice, when they bind to a master. */
  award: { coin: 30_000, locate: 5 } satisfies Items,
  /** Only accounts up to this age can become apprentices. */
  newcomerDays: 7,
  /** How long an apprentice earns the master money, and how much at most, in fen. */
  earningDays: 30,
  maxFen: 10_000,
  /** The master's share of the apprentice's payments, in percent. */
  paymentPercent: 10,
  /** Fen for the master, by the cannon level that the apprentice unlocks. */
  cannonFen: { 100: 100, 1000: 300 } as Record<number, number>,
};
