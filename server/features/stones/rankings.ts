/*
 * Scores stone drops on two daily boards: every drop counts for the total, and a drop of two or
 * more stones also for the lucky board. A further board for each colour splits up the lucky points
 * for display. score does the writing, and the two reply methods read the boards for the day
 * asked.
 */
import type { GameServer } from '../../game-server.ts';
import { Leaderboard } from '../../kit/leaderboard.ts';
import { countsOf, type Player, propIds } from '../../kit/player.ts';
import { STONE_NAMES, stonePoints, stoneRankings } from '../../tables/stones.ts';
import { BonusBoard } from '../room-rankings/bonus-board.ts';

type Day = 'today' | 'yesterday';
type StoneName = (typeof STONE_NAMES)[number];

export const RANKING_NAME = '原石积分榜';

/** The daily rankings of stone points and lucky points. */
export class StoneRankings {
  private readonly total: BonusBoard;
  private readonly lucky: BonusBoard;

  constructor(private readonly server: GameServer) {
    this.total = new BonusBoard(server, 'stones', RANKING_NAME, stoneRankings.total);
    this.lucky = new BonusBoard(server, 'stones-lucky', '原石幸运榜', stoneRankings.lucky);
  }

  /** Scores a drop, and returns its fields for the hit's response. */
  score(player: Player, stone: StoneName, count: number, stake: number) {
    // The stake is rounded up for one stone and then multiplied. If a point took a stake of 100,
    // two stones at 250 would give 2 × 3 = 6, not 5.
    const points = count * Math.ceil(stake / stonePoints.stakePerPoint);
    const { percent } = this.total.earn(player, points);
    const isLucky = count > 1;
    // The colour's board takes the points that earn returns, while the response carries the base
    // points.
    if (isLucky) this.luckOf(stone).add(player, this.lucky.earn(player, points).points);
    // The client takes the bonus in tenths of a percent.
    return { stoneScore: points, stoneScoreAdd: percent * 10, score: isLucky ? points : 0 };
  }

  totalReply(player: Player, day: Day, page: unknown, count: unknown) {
    const ranking = this.total.ranking(day);
    // Looked up apart from the page, so players see their own rank whichever page they ask for.
    const own = ranking.own(player);
    const rank = ranking.page(page, count).map((row) => ({
      index: row.rank,
      userId: row.userId,
      nickName: row.userName,
      integral: row.score,
      addScore: this.total.bonusOf(row, day),
      propInfos: countsOf(ranking.prizeOf(row.rank)),
    }));
    return { rank, idx: own.rank, integral: own.score, award: own.award };
  }

  luckyReply(player: Player, day: Day, page: unknown, count: unknown) {
    const reply = this.lucky.ranking(day).reply(player, page, count);
    return {
      ...reply,
      rankAwardResponses: reply.rankAwardResponses.map((row) => ({
        ...row,
        addScore: this.lucky.bonusOf(row, day),
      })),
      selfLuckyIntegral: Object.fromEntries(
        STONE_NAMES.map((stone) => [propIds[stone], this.luckOf(stone).scoreOf(player, day)]),
      ),
    };
  }

  /** The lucky points from one colour, which are shown but not ranked. */
  private luckOf(stone: StoneName) {
    // A new object on each call, so scores have to be kept by the server under this name, not in
    // the object.
    return new Leaderboard(this.server, `stones-${stone}`, { topScore: 0 });
  }
}
