/*
 * Plays other players' boats and wheels in small at their seats. The seat's balance is raised at
 * once, without waiting for the animation, and a timer removes the boat or wheel afterwards. If
 * the seat is empty, neither is shown.
 */
import { gx, Prefaber, type ResultOf } from '#framework';
import { COIN, JEWEL } from '#platform';
import type { PirateTurntableEventDropMsg } from '#src/room/messages/index.ts';
import { BOATSTAYTIME, BoatEvent } from '../terms.ts';
import { amountOf, type BoatOutcome, spawnBox } from './outcome.ts';

/**
 * Outlasts the 6 seconds that the small wheel turns.
 */
const WHEEL_SECONDS = 8;
const UPPER_SEAT_RISE = 100;

/** Shows another player's boat at their seat. `onBox` runs when it has left a treasure box behind. */
export function showOthersBoat(outcome: BoatOutcome, onBox: () => void) {
  const awards = gx.scene.AwardManager;
  // Comes before the check of the seat, so the box appears even if its caller has left. The timer
  // belongs to the award manager, as there may be no boat to hold it.
  if (outcome.eventId === BoatEvent.box) {
    awards.after(BOATSTAYTIME, () => {
      spawnBox(outcome);
      onBox();
    });
  }
  const seat = gx.scene.CannonManager.getOccupied(outcome.place);
  if (!seat) return;
  seat.coins += outcome.coinNumber;
  const { x, y } = seat.getAwardAnimPosition();
  Prefaber('PirateVirtualBoat')
    .attachTo(awards.node, { x, y: y > 0 ? y + UPPER_SEAT_RISE : y })
    .load((boat) => {
      boat.show(outcome.boatLevel);
      boat.after(BOATSTAYTIME, () => boat.node.destroy());
    });
}

/** Shows another player's wheel at their seat. */
export function showOthersWheel({ place, propInfo }: ResultOf<typeof PirateTurntableEventDropMsg>) {
  const seat = gx.scene.CannonManager.getOccupied(place);
  if (!seat) return;
  seat.coins += amountOf(propInfo, COIN);
  seat.jewels += amountOf(propInfo, JEWEL);
  Prefaber('PirateVirtualTurnTabel')
    .attachTo(gx.scene.AwardManager.node, seat.getAwardAnimPosition())
    .load((wheel) => wheel.after(WHEEL_SECONDS, () => wheel.node.destroy()));
}
