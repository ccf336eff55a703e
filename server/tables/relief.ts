/** For players who have run out of coins: the threshold, the amount granted, and the daily limit. */
export const relief = { below: 1000, coins: 5000, timesPerDay: 3 };
