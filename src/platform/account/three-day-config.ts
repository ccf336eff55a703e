/** The awards of a new player's first three days. */
export class UserThreeDayConfig {}
