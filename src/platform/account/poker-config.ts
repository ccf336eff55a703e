import { defineEvent, Emitter } from '#engine';
import { Linker, newBuryingPoint, usableRows } from '#framework';
import { type ItemCount, propIds } from '#ui';
import { ask } from '../ask.ts';

/** The cards' item ids, by the server's suit names. */
const SUITS = {
  spades: propIds.pokerSpades,
  hearts: propIds.pokerHearts,
  clubs: propIds.pokerClubs,
  diamonds: propIds.pokerDiamonds,
  king: propIds.pokerKing,
};

export type Suit = keyof typeof SUITS;

/** What some cards can be exchanged for. */
export interface PokerOffer {
  id: number;
  seq: number;
  /** The cards that it costs. */
  pokerSuitInfos: ItemCount[];
  /** Its prizes. A count of 0 means a random count between `min` and `max`. */
  propConfigs: (ItemCount & { min?: number; max?: number })[];
  /** Its bonus game: the kind is between the first "#" and the next ",". */
  event?: string;
}

/** All cards have new counts. */
export const REFRESH_POKER_NUMBER = defineEvent('REFRESH_POKER_NUMBER');
/** One card has a new count, which is the payload. */
export const REFRESH_ONE_POKER = defineEvent<ItemCount>('REFRESH_ONE_POKER');

/** The player's poker cards and their exchange offers, loaded on demand. */
export class UserPokerConfig extends Emitter {
  /** Always all five, the king last. */
  data?: ItemCount[];
  exchangeConfig?: PokerOffer[];

  refreshData(done?: () => void, failed?: () => void, showsMessage = true) {
    const take = (counts?: Partial<Record<Suit, number>>) => {
      this.data = Object.entries(SUITS).map(([suit, propId]) => ({
        propId,
        propNum: counts?.[suit as Suit] ?? 0,
      }));
      done?.();
      this.emits(REFRESH_POKER_NUMBER);
    };
    ask(Linker('GetPokerUserInfo').showMessage(showsMessage), take, failed);
  }

  refreshExchangeConfig(done?: () => void, failed?: () => void) {
    const take = (reply: PokerOffer[]) => {
      const offers = usableRows(reply);
      if (offers) this.exchangeConfig = offers.sort((a, b) => a.seq - b.seq);
      (offers ? done : failed)?.();
    };
    ask(Linker('GetPokerExchangeConfig'), take, failed);
  }

  getPokerPropNumById(id: number) {
    return this.data?.find(({ propId }) => propId === id)?.propNum;
  }

  /** Adds to the count of a card. */
  setPokerPropNumById(id: number, gain: number) {
    newBuryingPoint('A_VELQUIN0118001046');
    const card = this.data?.find(({ propId }) => propId === id);
    if (!card) return;
    card.propNum += gain;
    this.emits(REFRESH_ONE_POKER, { ...card });
  }

  private has(...suits: Suit[]) {
    return suits.every((suit) => this.getPokerPropNumById(SUITS[suit]));
  }

  /** Whether the player has a card of each kind. */
  judgePokerIsFull() {
    return this.has('spades', 'hearts', 'clubs', 'diamonds', 'king');
  }

  /** Whether the player has two cards of a colour, which is the least that can be exchanged. */
  judgePokerCanExchange() {
    return this.has('spades', 'hearts') || this.has('clubs', 'diamonds');
  }
}
