import type { Point } from '#engine';
import { gx } from '#framework';
import { StationaryBoss } from './stationary-boss.ts';

const dragonBallButton = () => gx.ControlManager?.menuLayer?.dragonBallButton;

/** The boss that the dragon balls summon. Their button is locked while the boss is present. */
export class Nezha extends StationaryBoss {
  readonly INTERVAL = 300;

  override moving(point: Point) {
    super.moving(point);
    gx.EffectManager?.playBossTimer(this.secondsLeft);
  }

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    dragonBallButton()?.onBossCome();
    gx.EffectManager?.onWarheadBossComing();
    gx.EffectManager?.playLongZhu(this.prepareArrival());
  }

  override onFinish() {
    super.onFinish();
    gx.EffectManager?.playBossTimer(0);
    dragonBallButton()?.onBossGone();
  }
}
