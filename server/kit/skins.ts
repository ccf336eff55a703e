import type { World } from '#src/engine/world.ts';
import { daysLater, timeText } from './days.ts';
import { isNoble } from './noble.ts';
import type { Player } from './player.ts';
import { Refusal } from './refusal.ts';

const NO_SUCH_CANNON = 70;
/** The skin that everybody gets with a cannon level, and that level. */
const FREE_SKIN = { skinId: 3001, level: 20 };
const NOBLE_SKIN = 1001;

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

export function mayWear(player: Player, skinId: number, now: number) {
  if (skinId === NOBLE_SKIN) return isNoble(player, now);
  if (skinId === FREE_SKIN.skinId) return player.cannonLevel >= FREE_SKIN.level;
  if (Number.isInteger(skinId) && skinId >= 0 && skinId <= player.vipLevel) return true;
  return player.skins.some(
    ({ skinCannonId, useEndTime }) =>
      skinCannonId === skinId && (!useEndTime || Date.parse(useEndTime) > now),
  );
}

/** Equips a skin that the player is entitled to. */
export function wearSkin({ now }: Pick<World, 'now'>, player: Player, skinId: number) {
  if (!mayWear(player, skinId, now())) throw new Refusal(NO_SUCH_CANNON);
  player.skin = skinId;
}
