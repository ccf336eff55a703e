import type { Point } from '#engine';
import { gx } from '#framework';
import { StationaryBoss } from './stationary-boss.ts';

/** The boss of the stone room. Her prize comes in a separate message. */
export class Mermaid extends StationaryBoss {
  readonly INTERVAL = 180;

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    if (this.isFresh) gx.EffectManager?.onMermaidComing(this.prepareArrival());
  }
}
