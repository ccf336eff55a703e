import type { Point } from '#engine';
import { gx } from '#framework';
import { SpecialFish } from './special-fish.ts';

/** Swims above all other fish. Its gems come in a message of their own, which the pirate panel shows. */
export class Pirate extends SpecialFish {}

export class PirateCaptain extends Pirate {
  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    gx.EffectManager?.onPirateBossComing();
  }
}
