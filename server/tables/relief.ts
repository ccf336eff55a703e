/** For players who have run out of coins: how few they must have, what they get, and how often. */
export const relief = { below: 1000, coins: 5000, timesPerDay: 3 };
