import { Emitter } from '#engine';

/** What the player's status says of the wheel that a payment unlocks. */
export interface LotteryStatus {
  lottery: { remainingSec: number; isDrawed: boolean };
}

export class UserPayTurntableConfig extends Emitter {
  initConfigData(_status: LotteryStatus) {}
}
