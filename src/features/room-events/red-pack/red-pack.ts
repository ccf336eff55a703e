import { gx, type ResultOf } from '#framework';
import type { NewPlayerFireInfoMsg } from '#src/room/messages/index.ts';

export type RedPackInfo = ResultOf<typeof NewPlayerFireInfoMsg>;

/** The shots still needed for the next draw, at the player's current cannon level. */
export const shotsNeeded = ({ needWaterFlow, curWaterFlow }: RedPackInfo) =>
  Math.ceil(Math.max(0, needWaterFlow - curWaterFlow) / (gx.CannonManager?.own?.level || 1));
