/*
 * Decides how a won item looks: cash shares one picture and is written with decimals, while other
 * items keep their own icon and plain amount.
 */
import type { Sprite } from '#engine';
import { type ItemCount, itemAmount, propById } from '#ui';

export const isCash = (won: ItemCount) => propById(won.propId).propType === 'RED_PACK';

/** Cash is written in yuan with two decimals. */
export const amountText = (won: ItemCount) =>
  isCash(won) ? itemAmount(won).toFixed(2) : String(itemAmount(won));

export const showIcon = (icon: Sprite, won: ItemCount, size: number) =>
  icon.loadPropImage(isCash(won) ? 'redPacket' : propById(won.propId).icon, size, size);
