import type { Point } from '#engine';
import { gx } from '#framework';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { SpecialFish } from './special-fish.ts';

/** The boss of the first room. It has its own banner, and bursts into coins. */
export class ShrimpSoldier extends SpecialFish {
  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    if (this.isFresh) gx.EffectManager?.onXiaBingBossComing(this.info.value!);
  }

  override showDie(hit?: HitResult) {
    super.showDie(hit);
    gx.AwardManager?.playBoomCoins(this.position);
  }
}
