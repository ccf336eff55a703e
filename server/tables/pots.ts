interface Pot {
  start: number;
  /** Coins that it grows by every 20 seconds. The client counts on with the same steps. */
  growth: number;
  /** Where somebody wins it, and it starts again. */
  end: number;
}

/** The pots of coins that three of the rooms have. */
export const pots: Record<number, Pot> = {
  9: { start: 1_000_000, growth: 122_000, end: 30_000_000 },
  10: { start: 3_000_000, growth: 150_000, end: 50_000_000 },
  11: { start: 8_000_000, growth: 200_000, end: 90_000_000 },
};
