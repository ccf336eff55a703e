import { daysLater, timeText } from './days.ts';
import type { Player } from './player.ts';

export const ownsSkinForEver = (player: Player, skinId: number) =>
  player.skins.some(({ skinCannonId, useEndTime }) => skinCannonId === skinId && !useEndTime);

/** Grants a cannon skin permanently, or for some days in addition to the time that the player has left. */
export function grantSkin(player: Player, skinId: number, term?: { now: number; days: number }) {
  if (ownsSkinForEver(player, skinId)) return;
  const owned = player.skins.find(({ skinCannonId }) => skinCannonId === skinId);
  const heldUntil = Date.parse(owned?.useEndTime ?? '') || 0;
  const useEndTime = term && timeText(daysLater(Math.max(term.now, heldUntil), term.days));
  if (owned) owned.useEndTime = useEndTime;
  else player.skins.push({ skinCannonId: skinId, useEndTime });
}
