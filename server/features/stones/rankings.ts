import type { GameServer } from '../../game-server.ts';
import { Leaderboard, type Standing } from '../../leaderboard.ts';
import { countsOf, type Player, propIds } from '../../player.ts';
import { STONE_NAMES, stonePoints, stoneRankings } from '../../tables/stones.ts';

type Day = 'today' | 'yesterday';
type StoneName = (typeof STONE_NAMES)[number];

export const RANKING_NAME = '原石积分榜';

/** The daily rankings of stone points and lucky points. */
export class StoneRankings {
  private readonly total: Leaderboard;
  private readonly lucky: Leaderboard;

  constructor(private readonly server: GameServer) {
    const mail = (title: string) => ({ title, period: 'today' }) as const;
    this.total = new Leaderboard(server, 'stones', { ...stoneRankings.total, mail: mail(RANKING_NAME) });
    this.lucky = new Leaderboard(server, 'stones-lucky', {
      ...stoneRankings.lucky,
      mail: mail('原石幸运榜'),
    });
  }

  /** Scores a drop, and returns its fields for the hit's response. */
  score(player: Player, stone: StoneName, count: number, stake: number) {
    const points = count * Math.ceil(stake / stonePoints.stakePerPoint);
    const percent = player.vipLevel * stonePoints.bonusPerVipLevel;
    const bonus = Math.floor((points * percent) / 100);
    const isLucky = count > 1;
    this.total.add(player, points + bonus);
    this.tally('bonus').add(player, bonus);
    if (isLucky) {
      this.lucky.add(player, points + bonus);
      this.tally('lucky-bonus').add(player, bonus);
      this.tally(stone).add(player, points + bonus);
    }
    // The client takes the bonus in tenths of a per cent.
    return { stoneScore: points, stoneScoreAdd: percent * 10, score: isLucky ? points : 0 };
  }

  totalReply(player: Player, day: Day, page: unknown, count: unknown) {
    const ranking = this.total.ranking(day);
    const own = ranking.own(player);
    const rank = ranking.page(page, count).map((row) => ({
      index: row.rank,
      userId: row.userId,
      nickName: row.userName,
      integral: row.score,
      addScore: this.bonusOf(row, 'bonus', day),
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
        addScore: this.bonusOf(row, 'lucky-bonus', day),
      })),
      selfLuckyIntegral: Object.fromEntries(
        STONE_NAMES.map((stone) => [propIds[stone], this.tally(stone).scoreOf(player, day)]),
      ),
    };
  }

  /** A part of the players' daily scores that is shown but not ranked. */
  private tally(part: 'bonus' | 'lucky-bonus' | StoneName) {
    return new Leaderboard(this.server, `stones-${part}`, { topScore: 0 });
  }

  private bonusOf({ userId, score }: Standing, part: 'bonus' | 'lucky-bonus', day: Day) {
    const player = this.server.players.byId(userId);
    if (player) return this.tally(part).scoreOf(player, day);
    // A made-up player's id stands in for their VIP level.
    return Math.floor((score * (userId % 8) * stonePoints.bonusPerVipLevel) / 100);
  }
}
