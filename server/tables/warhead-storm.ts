import type { PropName } from '#src/ui/items.ts';

/** The three standard warheads, and the one that the exchange shop sells for the guide. */
export const stormWarheads: PropName[] = ['warhead4', 'warheadHeiJin', 'warheadZuanShi', 'warhead1'];

/** The coins in a box, as a share of what the warhead pays in a room: 0.68 on average. */
export const boxCoins = [
  { share: 0.4, weight: 40 },
  { share: 0.7, weight: 40 },
  { share: 1, weight: 16 },
  { share: 2, weight: 4 },
];

/** Fragments for every 10,000 coins of that worth. The guide's warhead must pay for the first prize of the forge. */
export const fragmentRate = 3;

export const forgePrizes: { id: number; item: PropName; count: number; fragments: number }[] = [
  { id: 1, item: 'cardHF', count: 10, fragments: 30 },
  { id: 2, item: 'jewel', count: 200, fragments: 200 },
  { id: 3, item: 'cardHF', count: 200, fragments: 580 },
  { id: 4, item: 'warhead3', count: 1, fragments: 1000 },
  { id: 5, item: 'warhead4', count: 1, fragments: 2000 },
  { id: 6, item: 'cardHF', count: 1000, fragments: 2800 },
];
