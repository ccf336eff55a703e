// Pseudo item ids, for prizes that are not items.

/** A prize that the server picks at random when it is won. */
export const RANDOM_PRIZE = -1;
/** A share of the prize pool, in percent. */
export const POOL_SHARE = 51;
/** A multiple of the purchased coins, in hundredths. */
export const COIN_MULTIPLIER = 61;
