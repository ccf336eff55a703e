import { COIN, JEWEL } from '#platform';
import { isInYuan, itemAmount, parseAwards, propById } from '#ui';
import type { CrystalEntry } from './endpoints.ts';

/** The pictures for more than one diamond or coin. */
const PILES: Record<number, string> = { [JEWEL]: 'jewels-2', [COIN]: 'coins-3' };

/** What a crystal offer gives, with the amount in the item's own unit. */
export function crystalPrizeOf({ normalExchange }: CrystalEntry) {
  const [item = { propId: 0, propNum: 0 }] = parseAwards(normalExchange);
  const { propId, propName, name, icon } = propById(item.propId);
  return {
    propId,
    name,
    amount: itemAmount(item),
    picture: PILES[propId] ?? propName ?? icon,
    isYuan: isInYuan(propId),
    isFreeProp: propName === 'crazyFree' || propName === 'cloneFree',
  };
}
