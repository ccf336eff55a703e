import { Component, type Node, type Point } from '#engine';
import { gx, Sound } from '#framework';
import { WarheadUseMsg } from '../../messages/weapons.ts';
import { CannonBattery, type Toucher } from '../../seats/battery.ts';
import CannonStatusWarhead from './CannonStatusWarhead.tsx';
import FishMarks from './FishMarks.tsx';

/** Higher than that of a drill or a bomb. */
const TOUCH_PRIORITY = 100;
const TARGET_TYPE = 'AWARD';

/**
 * Aims a warhead: marks the award fish and waits for a touch on one. Destroying it cancels the aiming.
 *
 * ```ts
 * seat.node.addComponent(CannonWarhead).init(propId);
 * ```
 */
export class CannonWarhead extends Component implements Toucher {
  propId = 0;
  private battery?: CannonBattery;
  private fishMarks?: Node;
  private animWarheadTip?: Node;

  init(propId: number): this {
    // A seat aims one warhead at a time.
    for (const other of [...this.node.components]) {
      if (other instanceof CannonWarhead && other !== this) other.destroy();
    }
    const battery = this.node.getComponent(CannonBattery)!;
    this.propId = propId;
    this.battery = battery;
    battery.bindToucher(this, TOUCH_PRIORITY);
    Sound.playSound('sWarheadAim');

    const tip = this.node.parent!.addChildByClone(CannonStatusWarhead);
    tip.node.setPosition(battery.getAwardAnimPosition()).scale = 0.8;
    tip.init(propId);
    this.animWarheadTip = tip.node;

    const marks = battery.bulletLayer.node.addChildByClone(FishMarks);
    marks.init(TARGET_TYPE, battery.getCannonPosition());
    this.fishMarks = marks.node;
    return this;
  }

  onTouchStart(point: Point) {
    const fish = gx.FishManager?.getTouchFish(point);
    if (!fish?.data || fish.info.type !== TARGET_TYPE) return;
    gx.WSLinkManager?.send(WarheadUseMsg, {
      propId: this.propId,
      fishId: fish.data.id,
      fishOrder: fish.order,
    });
    this.destroy();
  }

  onTouchMove() {}

  onTouchEnd() {}

  override onDestroy() {
    this.fishMarks?.destroy();
    this.animWarheadTip?.destroy();
    this.battery?.offBindToucher(this);
  }
}
