import { dayOf, daysLater, weekdayOf, weekOf } from './days.ts';
import type { GameServer } from './game-server.ts';
import { type Items, itemsText, type Player, playerState } from './player.ts';
import { Refusal } from './refusal.ts';
import { type SeededPlayer, seededPlayers, seededShare } from './seeded-players.ts';

export type Period = 'today' | 'yesterday' | 'week' | 'lastWeek' | 'allTime';

/** One place of a ranking. The first five fields are a row as most ranking endpoints send it. */
export interface Standing {
  rank: number;
  userId: number;
  userName: string;
  score: number;
  /** The prize's text, such as "2:25000,1:10"; empty without one. */
  award: string;
  head: string;
}

/** A prize for the ranks down to `upTo`. Tiers are listed from the first place on. */
export interface PrizeTier {
  upTo: number;
  items: Items;
}

const MAX_PAGE_SIZE = 1000;
/** Enough for the whole of last week. */
const DAYS_KEPT = 14;
/** Seeded scores of a period, in days' scores. */
const SEEDED_DAYS: Record<Period, number> = { today: 1, yesterday: 1, week: 5, lastWeek: 5, allTime: 30 };

/** Cuts a page, counted from 1, out of any list. Takes the numbers as the client sent them. */
export function pageOf<Row>(rows: readonly Row[], page: unknown, count: unknown): Row[] {
  const isCount = (value: unknown): value is number => Number.isInteger(value) && (value as number) > 0;
  if (!isCount(page) || !isCount(count) || count > MAX_PAGE_SIZE) throw new Refusal('页码有误');
  return rows.slice((page - 1) * count, page * count);
}

/** Reads the `type` of a ranking request: 1 is today, 2 yesterday. */
export function periodOfType(type: unknown): 'today' | 'yesterday' {
  if (type !== 1 && type !== 2) throw new Refusal('榜单类型有误');
  return type === 1 ? 'today' : 'yesterday';
}

/** Players in the order of their scores at one moment. Those without a score are not ranked; ties go to the lower id. */
export class Ranking {
  readonly rows: Standing[];

  constructor(
    scores: { player: SeededPlayer; score: number }[],
    private readonly prizes: readonly PrizeTier[] = [],
  ) {
    this.rows = scores
      .filter(({ score }) => score > 0)
      .sort((a, b) => b.score - a.score || a.player.id - b.player.id)
      .map(({ player, score }, index) => this.standing(player, index + 1, score));
  }

  page(page: unknown, count: unknown) {
    return pageOf(this.rows, page, count);
  }

  /** The player's place; rank and score are 0 when they are not ranked. */
  own(player: Player): Standing {
    return this.rows.find(({ userId }) => userId === player.id) ?? this.standing(player, 0, 0);
  }

  prizeOf(rank: number): Items {
    return (rank > 0 && this.prizes.find(({ upTo }) => rank <= upTo)?.items) || {};
  }

  /** The response of most ranking endpoints. */
  reply(player: Player, page: unknown, count: unknown) {
    const { rank, score, award } = this.own(player);
    return { rankAwardResponses: this.page(page, count), selfRank: rank, selfScore: score, selfAward: award };
  }

  private standing({ id, name, head }: SeededPlayer, rank: number, score: number): Standing {
    return { rank, userId: id, userName: name, head, score, award: itemsText(this.prizeOf(rank)) };
  }
}

interface Scores {
  total: number;
  days: Record<string, number>;
}

const scoresOf = playerState('leaderboards', (): Record<string, Scores> => ({}));

export interface LeaderboardOptions {
  /** About what the best seeded player scores in a day. With 0 there are only real players. */
  topScore: number;
  prizes?: readonly PrizeTier[];
}

/**
 * A named ranking of real players among seeded ones. Scores are saved with the players, under the board's name.
 *
 * ```ts
 * const pirates = new Leaderboard(server, 'pirate', { topScore: 50_000, prizes: [{ upTo: 3, items: { jewel: 50 } }] });
 * pirates.add(player, 120);
 * return pirates.ranking(periodOfType(type)).reply(player, pageIdx, pageNum);
 * ```
 */
export class Leaderboard {
  constructor(
    private readonly server: Pick<GameServer, 'world' | 'players'>,
    private readonly name: string,
    private readonly options: LeaderboardOptions,
  ) {}

  /** Adds to the player's score of today. Fractions add up; rankings show whole points. */
  add(player: Player, points: number) {
    if (!Number.isFinite(points)) throw new Error(`Board "${this.name}" was given ${points} points.`);
    const now = this.server.world.now();
    const boards = scoresOf(player);
    boards[this.name] ??= { total: 0, days: {} };
    const scores = boards[this.name]!;
    const today = dayOf(now);
    if (!(today in scores.days)) {
      const oldest = dayOf(daysLater(now, -DAYS_KEPT));
      for (const day of Object.keys(scores.days)) if (day < oldest) delete scores.days[day];
    }
    scores.days[today] = (scores.days[today] ?? 0) + points;
    scores.total += points;
  }

  scoreOf(player: Player, period: Period = 'today'): number {
    const { total = 0, days = {} } = scoresOf(player)[this.name] ?? {};
    if (period === 'allTime') return Math.floor(total);
    const { first, last } = this.daysOf(period);
    const within = Object.entries(days).filter(([day]) => day >= first && day <= last);
    return Math.floor(within.reduce((sum, [, points]) => sum + points, 0));
  }

  ranking(period: Period = 'today'): Ranking {
    const { topScore, prizes } = this.options;
    // Seeded by the period's first day, so that today's list is found again tomorrow as yesterday's.
    const seed = `${this.name} ${period === 'allTime' ? '' : this.daysOf(period).first}`;
    const top = topScore * SEEDED_DAYS[period];
    return new Ranking(
      [
        ...this.server.players.all.map((player) => ({ player, score: this.scoreOf(player, period) })),
        ...seededPlayers.map((player) => ({ player, score: Math.round(top * seededShare(seed, player)) })),
      ],
      prizes,
    );
  }

  private daysOf(period: Exclude<Period, 'allTime'>) {
    const now = this.server.world.now();
    if (period === 'today' || period === 'yesterday') {
      const day = dayOf(daysLater(now, period === 'today' ? 0 : -1));
      return { first: day, last: day };
    }
    const time = daysLater(now, period === 'week' ? 0 : -7);
    return { first: weekOf(time), last: dayOf(daysLater(time, 7 - weekdayOf(time))) };
  }
}
