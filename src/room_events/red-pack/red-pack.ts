import { gx, type ResultOf } from '#framework';
import type { NewPlayerFireInfoMsg } from '#src/room/messages/index.ts';

export type RedPackInfo = ResultOf<typeof NewPlayerFireInfoMsg>;

export const PIECES_PER_YUAN = 10;

/** The player's phone credit in yuan. */
export const ownCredit = () => gx.AccountManager!.phoneConfig.fragmentNum / PIECES_PER_YUAN;

/** The shots that are missing for the next draw, at the own cannon's level. */
export const shotsNeeded = ({ needWaterFlow, curWaterFlow }: RedPackInfo) =>
  Math.ceil(Math.max(0, needWaterFlow - curWaterFlow) / (gx.CannonManager?.own?.level || 1));
