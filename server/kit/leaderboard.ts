import type { GameServer } from '../game-server.ts';
import { isCount } from './checks.ts';
import { dayOf, daysLater, roundOf, weekdayOf } from './days.ts';
import { sendMail } from './mail.ts';
import { type Items, itemsText, type Player, playerState } from './player.ts';
import { Refusal } from './refusal.ts';
import { type SeededPlayer, seededPlayers, seededShare } from './seeded-players.ts';

type Period = 'today' | 'yesterday' | 'week' | 'lastWeek' | 'allTime';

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
  /** A lower score wins nothing. */
  minScore?: number;
  items: Items;
}

const MAX_PAGE_SIZE = 1000;
/** Enough for the whole of last week. */
const DAYS_KEPT = 14;
/** The number of days that seeded players count as having played. */
const SEEDED_ALL_TIME_DAYS = 30;

/** Returns one page of a list, counted from 1. Validates the numbers that the client sent. */
export function pageOf<Row>(rows: readonly Row[], page: unknown, count: unknown): Row[] {
  if (!isCount(page) || !isCount(count, MAX_PAGE_SIZE)) throw new Refusal('页码有误');
  return rows.slice((page - 1) * count, page * count);
}

/** Reads the `type` of a ranking request: 1 is today, 2 yesterday. */
export function periodOfType(type: unknown): 'today' | 'yesterday' {
  if (type !== 1 && type !== 2) throw new Refusal('榜单类型有误');
  return type === 1 ? 'today' : 'yesterday';
}

/** Players in the order of their scores at one moment. Those without a score are not ranked; ties go to whoever got there first, then to the lower id. */
export class Ranking {
  readonly rows: Standing[];

  constructor(
    scores: { player: SeededPlayer; score: number; since?: number }[],
    private readonly prizes: readonly PrizeTier[] = [],
  ) {
    this.rows = scores
      .filter(({ score }) => score > 0)
      .sort((a, b) => b.score - a.score || (a.since ?? 0) - (b.since ?? 0) || a.player.id - b.player.id)
      .map(({ player, score }, index) => this.standing(player, index + 1, score));
  }

  page(page: unknown, count: unknown) {
    return pageOf(this.rows, page, count);
  }

  /** The player's place; rank and score are 0 when they are not ranked. */
  own(player: Player): Standing {
    return this.rows.find(({ userId }) => userId === player.id) ?? this.standing(player, 0, 0);
  }

  prizeOf(rank: number, score = this.rows[rank - 1]?.score ?? 0): Items {
    const tier = rank > 0 ? this.prizes.find(({ upTo }) => rank <= upTo) : undefined;
    return tier && score >= (tier.minScore ?? 0) ? tier.items : {};
  }

  /** The response of most ranking endpoints. */
  reply(player: Player, page: unknown, count: unknown) {
    const { rank, score, award } = this.own(player);
    return { rankAwardResponses: this.page(page, count), selfRank: rank, selfScore: score, selfAward: award };
  }

  private standing({ id, name, head }: SeededPlayer, rank: number, score: number): Standing {
    return { rank, userId: id, userName: name, head, score, award: itemsText(this.prizeOf(rank, score)) };
  }
}

interface PrizeMail {
  title: string;
  rankingName: string;
  /** Coins on top of the rank's prize. */
  bonusCoins?: (rank: number) => number;
}

/** Mails the player their prize in a finished ranking, if they have won one. */
export function mailRankPrize(server: GameServer, player: Player, ranking: Ranking, mail: PrizeMail) {
  const { rank, award } = ranking.own(player);
  if (!award) return;
  const prize = ranking.prizeOf(rank);
  const bonus = mail.bonusCoins?.(rank);
  sendMail(server, player, {
    title: mail.title,
    content: `恭喜您在${mail.rankingName}中获得第${rank}名！`,
    attachment: bonus ? { ...prize, coin: (prize.coin ?? 0) + bonus } : prize,
  });
}

interface Scores {
  total: number;
  days: Record<string, number>;
  /** When each day's score last changed. */
  times?: Record<string, number>;
  /** The end of the last period whose prize was settled. */
  paidUntil?: number;
}

const scoresOf = playerState('leaderboards', (): Record<string, Scores> => ({}));

interface LeaderboardOptions {
  /** About what the best seeded player scores in a day. With 0 there are only real players. */
  topScore: number;
  prizes?: readonly PrizeTier[];
  /**
   * Mails the prizes of finished days or weeks, at a player's next login or at anybody's first score of a day. The title
   * names the ranking.
   */
  mail?: {
    title: string;
    period: 'today' | 'week';
    /** Coins on top of a rank's prize, such as a share of a pool. `time` is the period's last moment. */
    bonusCoins?: (rank: number, time: number) => number;
  };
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
    private readonly server: GameServer,
    private readonly name: string,
    private readonly options: LeaderboardOptions,
  ) {
    if (options.mail) server.events.on('login', ({ player }) => this.mailPrizes(player));
  }

  /** Adds to the player's score of today. Fractions add up; rankings show whole points. */
  add(player: Player, points: number) {
    if (!Number.isFinite(points)) throw new Error(`Board "${this.name}" was given ${points} points.`);
    const now = this.server.world.now();
    const boards = scoresOf(player);
    boards[this.name] ??= { total: 0, days: {} };
    const scores = boards[this.name]!;
    const today = dayOf(now);
    if (!(today in scores.days)) {
      // Whoever hasn't been back since is still ranked against the scores that are forgotten here.
      for (const each of this.server.players.all) this.mailPrizes(each);
      const oldest = dayOf(daysLater(now, -DAYS_KEPT));
      for (const day of Object.keys(scores.days).filter((day) => day < oldest)) {
        delete scores.days[day];
        delete scores.times?.[day];
      }
    }
    scores.days[today] = (scores.days[today] ?? 0) + points;
    scores.times = { ...scores.times, [today]: now };
    scores.total += points;
  }

  /** `time` determines which day counts as today. */
  scoreOf(player: Player, period: Period = 'today', time = this.server.world.now()): number {
    const { total = 0, days = {} } = scoresOf(player)[this.name] ?? {};
    if (period === 'allTime') return Math.floor(total);
    const { first, last } = daysOf(period, time);
    const within = Object.entries(days).filter(([day]) => day >= first && day <= last);
    return Math.floor(within.reduce((sum, [, points]) => sum + points, 0));
  }

  ranking(period: Period = 'today', time = this.server.world.now()): Ranking {
    const { topScore, prizes } = this.options;
    // Seeded by the period's first day, so that today's list reappears tomorrow as yesterday's.
    const { first, last, count } =
      period === 'allTime'
        ? { first: '', last: dayOf(time), count: SEEDED_ALL_TIME_DAYS }
        : daysOf(period, time);
    const seeded = (player: SeededPlayer) =>
      Math.round(topScore * count * seededShare(`${this.name} ${first}`, player));
    const since = (player: Player) =>
      Object.entries(scoresOf(player)[this.name]?.times ?? {})
        .filter(([day]) => day <= last)
        .at(-1)?.[1];
    return new Ranking(
      [
        ...this.server.players.all.map((player) => ({
          player,
          score: this.scoreOf(player, period, time),
          since: since(player),
        })),
        ...seededPlayers.map((player) => ({ player, score: seeded(player) })),
      ],
      prizes,
    );
  }

  /** Mails the prize of each finished day or week in which the player scored, once. */
  private mailPrizes(player: Player) {
    const { mail } = this.options;
    const scores = scoresOf(player)[this.name];
    if (!mail || !scores) return;
    for (const day of Object.keys(scores.days).sort()) {
      const { end } = roundOf(mail.period === 'week' ? 7 : 1, new Date(`${day}T12:00`).getTime());
      if (end > this.server.world.now() || end <= (scores.paidUntil ?? 0)) continue;
      scores.paidUntil = end;
      mailRankPrize(this.server, player, this.ranking(mail.period, end - 1), {
        title: `${mail.title}奖励`,
        rankingName: `${dayOf(end - 1)}结算的${mail.title}`,
        bonusCoins: (rank) => mail.bonusCoins?.(rank, end - 1) ?? 0,
      });
    }
  }
}

/** The first and last day of a period, and how many days that makes. The running week ends with the day of `time`. */
function daysOf(period: Exclude<Period, 'allTime'>, time: number) {
  const daysBack = { today: 0, yesterday: 1, week: 0, lastWeek: weekdayOf(time) }[period];
  const last = daysLater(time, -daysBack);
  const count = period === 'week' || period === 'lastWeek' ? weekdayOf(last) : 1;
  return { first: dayOf(daysLater(last, 1 - count)), last: dayOf(last), count };
}
