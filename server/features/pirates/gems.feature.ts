/*
 * Rewards the capture of a pirate with gems, which go to the player's items, and with points,
 * which go to a daily leaderboard. Gift packs bought today raise the points by a percentage. That
 * extra part is added to the main board and also kept on a second board, so the ranking reply can
 * show it beside each total. Both boards must therefore be fed together and read for the same
 * period.
 */
import { PirateFishDropMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard, periodOfType } from '../../kit/leaderboard.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { typeOf } from '../../room/catches.ts';
import { roundByChance } from '../../room/chance.ts';
import { packBonus, pirateDrops, pirateRanking } from '../../tables/pirates.ts';
import { packsToday } from './holdings.ts';

const NAME = '海盗积分榜';

/** The gems and points that pirates drop, and the daily ranking of the points. */
export default function pirateGems(server: GameServer): Feature {
  const board = new Leaderboard(server, 'pirate', {
    ...pirateRanking,
    mail: { title: NAME, period: 'today' },
  });
  /** The part of each score that came from gift packs. */
  const bonuses = new Leaderboard(server, 'pirate-bonus', { topScore: 0 });

  return {
    activities: [{ type: 18, name: NAME, days: 1, hasTab: true }],

    room: {
      drops({ seat, fish, worth }) {
        if (typeOf(fish) !== 'PIRATE') return undefined;
        const { player, place, table } = seat;
        // Chance rounding can give 0 for a small catch, so one gem is the least.
        const gems = Math.max(1, roundByChance(table.world, worth / pirateDrops.coinsPerGem));
        // Rounded up, so any catch worth more than nothing earns at least one point.
        const points = Math.ceil(worth / pirateDrops.coinsPerPoint);
        const percent = packsToday(server, player) * packBonus.score;
        // Rounded down: 15 points at 30 percent give a bonus of 4, and 3 points give none.
        const bonus = Math.floor((points * percent) / 100);
        board.add(player, points + bonus);
        if (bonus) bonuses.add(player, bonus);
        // The message carries the points without the bonus, and the percentage times ten: 30
        // percent is sent as 300.
        table.send(PirateFishDropMsg, {
          playerId: player.id,
          place,
          fishId: fish.id,
          pirateStoneNum: gems,
          integralNum: points,
          integralAddNum: percent * 10,
        });
        seat.report(player.change({ pirateStone: gems }));
        // The gems have been credited and reported above, so no prize is returned.
        return undefined;
      },
    },

    forPlayers: {
      GetPirateRank(player, { pageIdx, pageNum, type }) {
        const period = periodOfType(type);
        const reply = board.ranking(period).reply(player, pageIdx, pageNum);
        // A player without any bonus has no row here, which leaves `addScore` undefined.
        const bonusOf = new Map(bonuses.ranking(period).rows.map(({ userId, score }) => [userId, score]));
        const rows = reply.rankAwardResponses.map((row) => ({ ...row, addScore: bonusOf.get(row.userId) }));
        return { ...reply, rankAwardResponses: rows, rule: ruleUrlOf('pirate-ranking') };
      },
    },

    rules: {
      'pirate-ranking': [
        `在海盗湾捕获海盗，每${pirateDrops.coinsPerPoint}金币获得1积分。`,
        `每购买一个海盗礼包，当天的积分加成${packBonus.score}%。`,
        '每天0:00结算，奖励通过邮件发放。',
      ],
    },
  };
}
