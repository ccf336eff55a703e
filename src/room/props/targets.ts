import { gx } from '#framework';
import type { Fish } from '../fish/fish.ts';
import type { FishTarget } from '../messages/records.ts';

/** Identifies a swimming fish. Keep this in place of the fish: its object is pooled and returns as another fish. */
export const targetOf = ({ data, order }: Fish): FishTarget => ({ fishId: data!.id, fishOrder: order });

/** The fish that a target names, while it is in the room. */
export const findFish = (target: FishTarget | undefined) =>
  target && gx.FishManager?.getFishById(target.fishId, target.fishOrder);
