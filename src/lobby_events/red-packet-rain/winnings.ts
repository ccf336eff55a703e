import type { Sprite } from '#engine';
import { gx } from '#framework';
import { type ItemCount, itemAmount } from '#ui';

const itemOf = ({ propId }: ItemCount) => gx.AccountManager!.propsConfig.getPropById(propId);

export const isCash = (won: ItemCount) => itemOf(won).propType === 'RED_PACK';

/** Cash is written in yuan with two decimals. */
export const amountText = (won: ItemCount) =>
  isCash(won) ? itemAmount(won).toFixed(2) : String(itemAmount(won));

export const showIcon = (icon: Sprite, won: ItemCount, size: number) =>
  icon.loadPropImage(isCash(won) ? 'redPacket' : itemOf(won).icon, size, size);
