import { dailyTerms, grandTerms, type MatchTerms } from '#src/features/room-menu/arena/terms.ts';
import { ROOM } from '#src/framework/rooms.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';

/** The terms that the rule popup states are shared with the client. */
export interface Match extends MatchTerms {
  /** Also its type: 1 is the daily match, 2 the grand one. */
  id: 1 | 2;
  name: string;
  roomId: number;
  /** About what the best seeded player scores in a day. */
  topScore: number;
  /** One item per band. */
  prizes: PrizeTier[];
}

export const dailyMatch: Match = {
  ...dailyTerms,
  id: 1,
  name: '话费赛',
  roomId: ROOM.dailyMatch,
  topScore: 2400,
  prizes: [
    { upTo: 1, items: { cardHF: 50 } },
    { upTo: 2, items: { cardHF: 30 } },
    { upTo: 3, items: { cardHF: 20 } },
    { upTo: 10, items: { cardHF: 5 } },
    { upTo: 20, items: { fightTicket: 1 } },
    { upTo: 50, items: { jewel: 10 } },
    { upTo: 100, items: { coin: 5000 } },
  ],
};

export const grandMatch: Match = {
  ...grandTerms,
  id: 2,
  name: '大奖赛',
  roomId: ROOM.awardMatch,
  topScore: 5000,
  prizes: [
    { upTo: 1, items: { warhead3: 1 } },
    { upTo: 2, items: { warhead2: 1 } },
    { upTo: 3, items: { warhead1: 3 } },
    { upTo: 10, items: { warhead1: 1 } },
    { upTo: 20, items: { jewel: 50 } },
    { upTo: 50, items: { coin: 30_000 } },
    { upTo: 100, items: { fightTicket: 1 } },
  ],
};

export const matches = [dailyMatch, grandMatch];

/** For the highest sum of daily best scores in the grand match. */
export const weekPrizes: PrizeTier[] = [{ upTo: 1, items: { warhead4: 2 } }];

/** The warhead storm has a card among the matches, but no room. */
export const storm = { start: '00:00', signEnd: '24:00', end: '24:00', cannonLevel: 100 };

/** A hunt is announced `pause` seconds after it is requested, and then lasts for `seconds`. */
export const huntTimes = { pause: 12, seconds: 90 };

/** The fish to catch, and the points for all of them. Clients can mark only some kinds. */
export const hunts: { points: number; targets: Partial<Record<FishKind, number>> }[] = [
  { points: 100, targets: { fish_hudieyu: 3, fish_jianyu: 1 } },
  { points: 120, targets: { fish_beikeyu: 1, fish_bianyu: 1 } },
  { points: 150, targets: { fish_hudieyu: 2, fish_jianyu: 1, fish_denglongyu: 1 } },
  { points: 200, targets: { fish_beikeyu: 2, fish_moguiyu: 1 } },
];
