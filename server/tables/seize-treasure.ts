import type { PropName } from '#src/ui/items.ts';

export interface TreasurePrize {
  id: number;
  name: string;
  picture: string;
  item: PropName;
  count: number;
  /** Tickets for one code. */
  tickets: number;
  /** The most codes for one player. */
  perPlayer: number;
  /** The codes that a draw needs. */
  minimum: number;
  /** How long an issue (one round of a prize) is open. */
  seconds: number;
  condition?: { vipLv?: number; batteryGrade?: number };
}

/** In display order. Each prize runs one issue at a time. */
// biome-ignore format: one prize to a line
export const treasurePrizes: TreasurePrize[] = [
  { id: 1, name: '2万金币', picture: 'coins-3', item: 'coin', count: 20_000, tickets: 1, perPlayer: 10, minimum: 20, seconds: 90 },
  { id: 2, name: '100钻石', picture: 'jewels-3', item: 'jewel', count: 100, tickets: 2, perPlayer: 10, minimum: 30, seconds: 150 },
  { id: 3, name: '5元话费', picture: 'cardHF', item: 'cardHF', count: 50, tickets: 3, perPlayer: 20, minimum: 50, seconds: 210 },
  { id: 4, name: '白银弹头', picture: 'warhead2', item: 'warhead2', count: 1, tickets: 5, perPlayer: 30, minimum: 100, seconds: 300 },
  { id: 5, name: '100万金币', picture: 'coins-4', item: 'coin', count: 1_000_000, tickets: 10, perPlayer: 30, minimum: 100, seconds: 420, condition: { batteryGrade: 500 } },
  { id: 6, name: '50元话费', picture: 'cardHF', item: 'cardHF', count: 500, tickets: 10, perPlayer: 50, minimum: 150, seconds: 600, condition: { vipLv: 2 } },
];

export const treasureRules = {
  /** An issue is drawn immediately when its codes reach this multiple of its minimum. */
  cap: 2,
  /** The codes that seeded players take, as multiples of the minimum. */
  crowd: { least: 0.85, most: 1.6 },
  /** Seconds from a draw until the next issue is listed, and from then until it opens. */
  pause: 11,
  notice: 15,
  /** How many finished issues are kept per prize. Issues with real players are also kept for `keptDays`. */
  keptIssues: 30,
  keptDays: 30,
  /** Finished issues that a new server starts with, for each prize. */
  seededIssues: 3,
  /** Catches worth this many coins drop a ticket. */
  coinsPerTicket: 50_000,
};
