import { gx, type ResultOf } from '#framework';
import type { PirateCallBoatMsg } from '#src/room/messages/index.ts';
import type { ItemCount } from '#ui';

/** The response to summoning a boat, with the coins taken out of `propInfo`. */
export type BoatOutcome = ResultOf<typeof PirateCallBoatMsg> & { coinNumber: number };

export const amountOf = (items: readonly ItemCount[], id: number) =>
  items.reduce((sum, { propId, propNum }) => sum + (propId === id ? propNum : 0), 0);

/** `path` is the last of the fields that a box needs to swim. */
const hasBox = (outcome: BoatOutcome): outcome is Required<BoatOutcome> => outcome.path !== undefined;

/** Spawns a boat's treasure box, unless a reconnect has brought it already. */
export function spawnBox(outcome: BoatOutcome) {
  const layer = gx.FishManager?.fishLayer;
  if (layer && hasBox(outcome) && !layer.checkHasFish(outcome.id)) layer.bornFish({ ...outcome, dead: [] });
}
