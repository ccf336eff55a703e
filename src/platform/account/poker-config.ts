import { Emitter } from '#engine';

/** The player's poker cards. */
export class UserPokerConfig extends Emitter {}
