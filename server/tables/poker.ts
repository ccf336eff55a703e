import type { FishName } from '#src/room/fish/tables.ts';
import type { PropName } from '#src/ui/items.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';
import type { Items } from '../kit/player.ts';

/**
 * The card that a fish drops, one per `coins` coins of its worth. With the room's lowest cannon that is one card. The
 * cards are worth as much as the coins: see `totalWorth` in their records.
 */
export const cardDrops: { [Name in FishName]?: { card: PropName; coins: number } } = {
  fish_spades: { card: 'pokerSpades', coins: 1200 },
  fish_hearts: { card: 'pokerHearts', coins: 1200 },
  fish_clubs: { card: 'pokerClubs', coins: 1200 },
  fish_diamonds: { card: 'pokerDiamonds', coins: 1200 },
  fish_king: { card: 'pokerKing', coins: 7500 },
};

export type Range = [min: number, max: number];

export interface CardOffer {
  cards: Items;
  coins: number;
  /** Phone credit, in tenths of a yuan. */
  credit?: Range;
  /** Points for the ranking. The day's best draw of an offer that `isLucky` is the player's lucky score. */
  points?: Range;
  isLucky?: boolean;
  /** The bonus game that may replace the coins: 1 is the suit table, 2 the queen's gift. */
  game?: 1 | 2;
}

const suits = { pokerSpades: 1, pokerHearts: 1, pokerClubs: 1, pokerDiamonds: 1 };

export const cardOffers: Record<number, CardOffer> = {
  1: { cards: { pokerSpades: 1, pokerHearts: 1 }, coins: 1600, game: 1 },
  2: { cards: { pokerClubs: 1, pokerDiamonds: 1 }, coins: 1600, game: 2 },
  3: { cards: suits, coins: 4500, points: [500, 1500] },
  4: {
    cards: { ...suits, pokerKing: 1 },
    coins: 10_000,
    credit: [1, 3],
    points: [1000, 20_000],
    isLucky: true,
  },
};

/** The chance that an exchange opens its bonus game. */
export const gameChance = 0.3;

/** The most exchanges that "claim all" makes at a time. */
export const maxExchanges = 1000;

/** The suit table's patterns. Cards are numbered from 1: ace to king of spades, then hearts, clubs and diamonds. */
export const patterns = [
  { id: 1, name: '对子', weight: 50, factor: 1.5, hands: ['5,18,35', '12,38,42', '21,47,3', '13,26,33'] },
  { id: 2, name: '顺子', weight: 25, factor: 2.5, hands: ['3,17,31', '22,36,50', '32,46,8'] },
  { id: 3, name: '同花', weight: 15, factor: 4, hands: ['2,7,12', '14,18,23', '29,34,39', '41,45,50'] },
  { id: 4, name: '同花顺', weight: 7, factor: 6, hands: ['11,12,13', '20,21,22', '43,44,45'] },
  { id: 5, name: '豹子', weight: 3, factor: 10, hands: ['1,14,27', '13,26,52', '8,34,47'] },
];

/** The queen's gifts. `picks` counts the two bombs too. */
export const queenGifts: { weight: number; factor: number; picks: Range }[] = [
  { weight: 55, factor: 1.5, picks: [4, 5] },
  { weight: 35, factor: 3, picks: [6, 7] },
  { weight: 10, factor: 8, picks: [8, 9] },
];

/** `topScore` is about what the best seeded player scores in a day. */
export const pokerRankings: Record<'total' | 'lucky', { topScore: number; prizes: PrizeTier[] }> = {
  total: {
    topScore: 600_000,
    prizes: [
      { upTo: 1, items: { warhead2: 1, cardHF: 50 } },
      { upTo: 3, items: { warhead1: 2, cardHF: 20 } },
      { upTo: 10, items: { coin: 80_000 } },
      { upTo: 30, items: { coin: 25_000 } },
    ],
  },
  lucky: {
    topScore: 19_000,
    prizes: [
      { upTo: 1, items: { cardHF: 300, queenCard: 2 } },
      { upTo: 3, items: { cardHF: 50, queenCard: 1 } },
      { upTo: 10, items: { coin: 10_000 } },
    ],
  },
};
