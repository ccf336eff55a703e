import { screen } from '#engine';
import { CannonStatus } from '#src/room/overlays/CannonStatus.tsx';
import { TicketDrops } from '#src/room/overlays/ticket-drops.tsx';
import type { CannonControl } from '#src/room/seats/control.ts';

/** The overlays of the own seat, without the prop buttons and the cannon menu's buttons. */
export class DuelCannonStatus extends CannonStatus {
  override bindBattery(battery: CannonControl) {
    this.attachOverlays(battery, { hasButtons: false });
  }
}

export default screen(DuelCannonStatus, (_, part) => (
  <node>
    <TicketDrops ref={part.drops} />
  </node>
));
