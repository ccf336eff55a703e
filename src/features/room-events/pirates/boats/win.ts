import { gx, Prefaber } from '#framework';
import { COIN, type PendingCredit } from '#platform';
import type { ItemCount } from '#ui';

/** What a boat or a wheel pays. */
export interface Win {
  shownCoins: number;
  /** The part of the shown coins that has not been credited yet. */
  addedCoins: number;
  items: ItemCount[];
  /** One of `BoatEvent`. */
  eventId: number;
  /** Created when the server's response arrived. */
  credit: PendingCredit;
  done: () => void;
}

/** Shows and credits a win. If the display can't be loaded, the win is credited without it. */
export function showWin(win: Win) {
  const pay = () => {
    win.credit.pay([{ propId: COIN, propNum: win.addedCoins }, ...itemsOf(win)]);
    win.done();
  };
  if (!gx.AwardManager) return pay();
  Prefaber('PirateWinCoin')
    .attachTo(gx.AwardManager.node, -1)
    .load((display) => display.init(win), pay);
}

export const itemsOf = ({ items }: Win) => items.filter(({ propId }) => propId !== COIN);
