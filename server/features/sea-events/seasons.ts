import type { GameServer } from '../../game-server.ts';
import { DAY, dayOf, daysLater, type Round, roundOf } from '../../kit/days.ts';
import { Leaderboard, mailRankPrize, Ranking } from '../../kit/leaderboard.ts';
import { type Player, playerState } from '../../kit/player.ts';
import { seededPlayerById } from '../../kit/seeded-players.ts';
import { seacraft } from '../../tables/sea-events.ts';

export const SEASON_DAYS = 7;
const FIRST_SEASON = new Date(2024, 0, 1).getTime();
/** Keeps the seasons' ids apart from those of other activities. */
const ID_BASE = 20_000;

interface Season extends Round {
  id: number;
  issue: number;
}

export function seasonAt(time: number): Season {
  const round = roundOf(SEASON_DAYS, time);
  const issue = 1 + Math.round((round.start - FIRST_SEASON) / (SEASON_DAYS * DAY));
  return { ...round, issue, id: ID_BASE + issue };
}

export const seasonBefore = ({ start }: Season, count = 1) =>
  seasonAt(daysLater(start, -count * SEASON_DAYS));

type Zone = (typeof seacraft.zones)[number];

interface Result {
  rank: number;
  score: number;
}

/** A day or a season in which the player scored. `result` is set once it has ended and its prize was mailed. */
interface Played {
  time: number;
  result?: Result;
}

/** A player's days by date, and their seasons by id. */
export const logOf = playerState('seacraft', () => ({
  days: {} as Record<string, Played & { rankType: number }>,
  seasons: {} as Record<number, Played>,
}));

/** The seacraft rankings, and the results that players keep from them. */
export class Seasons {
  private readonly board: Leaderboard;

  constructor(private readonly server: GameServer) {
    this.board = new Leaderboard(server, 'seacraft', seacraft);
  }

  get current() {
    return seasonAt(this.server.world.now());
  }

  add(player: Player, points: number) {
    const time = this.server.world.now();
    const { days, seasons } = logOf(player);
    if (!days[dayOf(time)]) {
      // The leaderboard forgets old days when a new one is added, and others may have played on them too.
      for (const each of this.server.players.all) this.settle(each);
      days[dayOf(time)] = { time, rankType: this.zoneOf(player).rankType };
      seasons[this.current.id] ??= { time };
    }
    this.board.add(player, points);
  }

  /** The first score of a day fixes the zone for that day. */
  zoneOf(player: Player, time = this.server.world.now()): Zone {
    const fixed = logOf(player).days[dayOf(time)]?.rankType;
    const { zones } = seacraft;
    return (
      zones.find(({ rankType }) => rankType === fixed) ??
      zones.filter(({ minVip }) => minVip <= player.vipLevel).at(-1)!
    );
  }

  totalRanking(time?: number) {
    return this.board.ranking('week', time);
  }

  dailyRanking(zone: Zone, time?: number) {
    const { zones } = seacraft;
    const scores = this.board.ranking('today', time).rows.flatMap(({ userId, score, rank }) => {
      const player = this.server.players.byId(userId);
      const own = player ? this.zoneOf(player, time) : zones[userId % zones.length];
      // The overall rank keeps the order of ties.
      return own === zone ? { player: player ?? seededPlayerById(userId)!, score, since: rank } : [];
    });
    return new Ranking(scores, zone.prizes);
  }

  /** The player's place in the last season, if it carries a title; else 0. */
  titleOf(player: Player) {
    this.settle(player);
    const rank = logOf(player).seasons[seasonBefore(this.current).id]?.result?.rank ?? 0;
    return rank <= seacraft.titleAwards.length ? rank : 0;
  }

  /** Records the results of the days and seasons that have ended, and mails their prizes, once. */
  settle(player: Player) {
    const { days, seasons } = logOf(player);
    const today = dayOf(this.server.world.now());
    for (const [day, played] of Object.entries(days)) {
      if (played.result || day >= today) continue;
      const ranking = this.dailyRanking(this.zoneOf(player, played.time), played.time);
      played.result = this.award(player, ranking, `${day}赛季日榜`);
    }
    for (const played of Object.values(seasons)) {
      const { end, issue } = seasonAt(played.time);
      if (played.result || end > this.server.world.now()) continue;
      played.result = this.award(player, this.totalRanking(end - 1), `第${issue}季赛季总榜`);
    }
  }

  private award(player: Player, ranking: Ranking, rankingName: string): Result {
    mailRankPrize(this.server, player, ranking, { title: '航海争霸奖励', rankingName });
    const { rank, score } = ranking.own(player);
    return { rank, score };
  }
}
