import type { Feature } from '../feature.ts';
import { countsOf } from '../player.ts';
import { crystalExchanges, crystalFish, crystalOffers, pokerOffers } from '../tables/exchanges.ts';

/** What players have collected in the rooms, and what it can be exchanged for. */
export default function collections(): Feature {
  return {
    forPlayers: {
      GetCrystalInfo: (player) => ({
        crystalNum: player.count('magicCrystal'),
        exchangeToken: player.count('crystalToken'),
        exchangeNum: crystalExchanges[player.vipLevel]!,
        usedExchangeNum: 0,
      }),
      GetCrystalConfig: () =>
        Object.entries(crystalOffers).map(([id, { crystals, items }]) => ({
          id: Number(id),
          seq: Number(id),
          crystalNum: crystals,
          normalExchange: countsOf(items)
            .map(({ propId, propNum }) => `${propId},${propNum}`)
            .join('#'),
        })),
      GetCrystalHandbook: () => crystalFish.map((fish, index) => ({ id: index + 1, ...fish })),

      GetPokerUserInfo: (player) => ({
        spades: player.count('pokerSpades'),
        hearts: player.count('pokerHearts'),
        clubs: player.count('pokerClubs'),
        diamonds: player.count('pokerDiamonds'),
        king: player.count('pokerKing'),
      }),
      GetPokerExchangeConfig: () =>
        Object.entries(pokerOffers).map(([id, { cards, items }]) => ({
          id: Number(id),
          seq: Number(id),
          pokerSuitInfos: countsOf(cards),
          propConfigs: countsOf(items),
        })),

      GetPhChargeProgress: (player) => ({ fragmentNum: player.count('cardHF'), isFirst: true }),
    },
  };
}
