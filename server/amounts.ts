export const FEN_PER_YUAN = 100;
/** Phone credit and its vouchers are counted in tenths of a yuan. */
export const TENTHS_PER_YUAN = 10;

/** Writes an amount in tens of thousands: 25000 is "2.5万". */
export const inWan = (amount: number) => `${amount / 10_000}万`;
