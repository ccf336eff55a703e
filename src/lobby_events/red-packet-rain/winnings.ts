/*
 * An item's record decides whether it is cash, and that choice sets both the text and the picture.
 */
import type { Sprite } from '#engine';
import { type ItemCount, itemAmount } from '#ui';
import { itemOf } from '../item-of.ts';

export const isCash = (won: ItemCount) => itemOf(won.propId).propType === 'RED_PACK';

/** Cash is written in yuan with two decimals. */
export const amountText = (won: ItemCount) =>
  isCash(won) ? itemAmount(won).toFixed(2) : String(itemAmount(won));

/**
 * Cash has a fixed picture, whatever icon its record names.
 */
export const showIcon = (icon: Sprite, won: ItemCount, size: number) =>
  icon.loadPropImage(isCash(won) ? 'redPacket' : itemOf(won.propId).icon, size, size);
