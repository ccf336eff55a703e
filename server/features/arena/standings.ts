/*
 * Keeps one day board for each match and a week board for the grand match, and shapes them into
 * the rows that the arena shows. A finished play enters through record, which adds only its
 * improvement over the day's best. The grand match adds the same amount to the week board, which
 * is how a week's score stays the sum of daily bests. current and previous both read the boards
 * through describe and differ in the periods they ask for.
 */
import type { ArenaRank, RankBand } from '#src/features/room-menu/arena/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import { daysLater, roundOf, timestampOf } from '../../kit/days.ts';
import { Leaderboard, type Ranking } from '../../kit/leaderboard.ts';
import { itemsText, type Player } from '../../kit/player.ts';
import { dailyMatch, grandMatch, type Match, weekPrizes } from '../../tables/arena.ts';

/** A band of several ranks shows the score needed to reach it. */
const bandsOf = ({ prizes }: Match, { rows }: Ranking): RankBand[] =>
  prizes.map(({ upTo, items }, index) => {
    // Each band starts just after the one before it, so the prizes must be in ascending order of
    // upTo. With upTo values of 1, 3 and 10, the bands are 1 to 1, 2 to 3 and 4 to 10.
    const startRank = (prizes[index - 1]?.upTo ?? 0) + 1;
    // Takes the lowest player present in the band. With 6 rows, the band 4 to 10 yields the player
    // in place 6; a band that nobody has reached yields undefined and so has no score.
    const last = rows.slice(startRank - 1, upTo).at(-1);
    const userName = startRank === upTo ? last?.userName : undefined;
    return { startRank, endRank: upTo, userName, integral: last?.score, award: itemsText(items) };
  });

/** The arena's rankings: each match by the day's best play, and the grand match's week by the sum of those. */
export class Standings {
  private readonly days: Record<Match['id'], Leaderboard>;
  private readonly week: Leaderboard;

  constructor(private readonly server: GameServer) {
    const dayBoard = ({ id, name, topScore, prizes }: Match) =>
      new Leaderboard(server, `arena${id}`, { topScore, prizes, mail: { title: name, period: 'today' } });
    this.days = { 1: dayBoard(dailyMatch), 2: dayBoard(grandMatch) };
    this.week = new Leaderboard(server, 'arenaWeek', {
      topScore: grandMatch.topScore,
      prizes: weekPrizes,
      mail: { title: '大奖赛周榜', period: 'week' },
    });
  }

  /** Records a finished play, and returns the player's current place and prize. */
  record(player: Player, match: Match, score: number) {
    const board = this.days[match.id];
    // The old best must be read before anything is added. With a best of 800, a play of 950 adds
    // 150, and a play of 700 gives -100 and is ignored.
    const gain = score - board.scoreOf(player);
    if (gain > 0) {
      board.add(player, gain);
      // Matches are compared by identity, so callers must pass the table's own object; a copy
      // would never count for the week.
      if (match === grandMatch) this.week.add(player, gain);
    }
    // Ranked after the gain is added, so the place and prize returned already include this play.
    const ranking = board.ranking();
    const own = ranking.own(player);
    return { best: own.score, prize: ranking.prizeOf(own.rank) };
  }

  current(player: Player, match: Match) {
    return this.describe(player, match, 'today', 'week');
  }

  previous(player: Player, match: Match): ArenaRank {
    const now = this.server.world.now();
    // Seven days back from now falls in the seven-day round before the current one.
    const lastWeek = roundOf(7, daysLater(now, -7));
    return {
      ...this.describe(player, match, 'yesterday', 'lastWeek'),
      dailyRankDate: timestampOf(daysLater(now, -1)),
      weekRankStartDate: timestampOf(lastWeek.start),
      weekRankDate: timestampOf(daysLater(lastWeek.end, -1)),
    };
  }

  private describe(
    player: Player,
    match: Match,
    day: 'today' | 'yesterday',
    week: 'week' | 'lastWeek',
  ): ArenaRank {
    const ranking = this.days[match.id].ranking(day);
    const own = ranking.own(player);
    const info = {
      ranks: bandsOf(match, ranking),
      selfRank: own.rank,
      integral: own.score,
      award: own.award,
    };
    // Only the grand match has a week board, so other matches return without the weekly fields.
    if (match !== grandMatch) return info;
    const weekly = this.week.ranking(week);
    const [first] = weekly.rows;
    const { rank, score } = weekly.own(player);
    // Stays undefined while the week has no rows.
    const weekChampion = first && { userName: first.userName, integral: first.score, award: first.award };
    return { ...info, selfWeekRank: rank, weekIntegral: score, weekChampion };
  }
}
