/*
 * Reports how many of each poker item a player holds and lists the offers they can be exchanged
 * for; both handlers only read.
 */
import type { Feature } from '../feature.ts';
import { countsOf } from '../player.ts';
import { pokerOffers } from '../tables/exchanges.ts';

/** What players have collected in the rooms, and what it can be exchanged for. */
export default function collections(): Feature {
  return {
    forPlayers: {
      GetPokerUserInfo: (player) => ({
        spades: player.count('pokerSpades'),
        hearts: player.count('pokerHearts'),
        clubs: player.count('pokerClubs'),
        diamonds: player.count('pokerDiamonds'),
        king: player.count('pokerKing'),
      }),
      // Object keys are strings, so each id is turned back into a number, which also serves as
      // seq.
      GetPokerExchangeConfig: () =>
        Object.entries(pokerOffers).map(([id, { cards, items }]) => ({
          id: Number(id),
          seq: Number(id),
          pokerSuitInfos: countsOf(cards),
          propConfigs: countsOf(items),
        })),
    },
  };
}
