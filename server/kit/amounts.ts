/** Writes an amount in tens of thousands: 25000 is "2.5万". */
export const inWan = (amount: number) => `${amount / 10_000}万`;
