import type { Point } from '#engine';
import { gx } from '#framework';
import type { HitResult } from '../seats/hit-result.ts';
import { Fish } from './fish.ts';
import type { KindInfo } from './tables.ts';

/** The boss of the first room. It is drawn above all other fish, has its own banner, and bursts into coins. */
export class ShrimpSoldier extends Fish {
  override init(info: KindInfo) {
    super.init(info);
    this.node.zOrder = 500;
  }

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    if (this.isFresh) gx.EffectManager?.onXiaBingBossComing(this.info.value!);
  }

  override showDie(hit?: HitResult) {
    super.showDie(hit);
    gx.AwardManager?.playBoomCoins(this.position);
  }
}
