/** Values that the lottery's endpoints use. The local server reads this file too. */

/** An issue's `status`. A failed one had too few codes, and its tickets were returned. */
export const RUNNING = 0;
export const DRAWN = 1;
export const FAILED = 2;

/** A prize's `awardType`: delivered to a phone number, or granted in the game. */
export const AWARD_BY_PHONE = 1;
export const AWARD_DIRECT = 2;
