import { Emitter } from '#engine';

/** The player's magic crystals. */
export class UserCrystalConfig extends Emitter {}
