import { gx } from '#framework';
import { Fish } from '#src/room/fish/fish.ts';
import type { KindInfo } from '#src/room/fish/tables.ts';
import type { CannonBattery } from '#src/room/seats/battery.ts';

/** Draw orders. */
export const ORDER = { low: 100, middle: 280, top: 500, box: 1000 };

const COUNT_LIFT = 110;

/** A fish with a draw order of its own. */
export abstract class SpecialFish extends Fish {
  protected drawOrder = ORDER.top;

  override init(info: KindInfo) {
    super.init(info);
    this.node.zOrder = this.drawOrder;
  }
}

/** Shows a count in front of a seat's cannon: below it for the upper seats, where above is off the screen. */
export function floatCount(battery: CannonBattery, count: number, lift = COUNT_LIFT) {
  const { x, y } = battery.getCannonPosition();
  gx.AwardManager?.textsLayer.floatLabel({ x, y: y + (battery.rotation ? -COUNT_LIFT : lift) }, count);
}

/**
 * Runs a delayed step of a death animation: even if the fish is back in its pool by then, but not if the seat is gone.
 */
export function showLater(battery: CannonBattery, seconds: number, show: () => void) {
  gx.AwardManager?.after(seconds, battery.whileValid(show));
}
