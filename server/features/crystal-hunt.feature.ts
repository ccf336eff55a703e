/*
 * Pays crystals for the five listed kinds of fish and turns those crystals into points on a bonus
 * board. A catch goes through `payCrystals`, which changes the player's balance first and then,
 * for anyone but a robot, credits the board. `GetCrystalRank` later reads that same board for
 * today's and yesterday's rows.
 */
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import type { Ranking } from '../kit/leaderboard.ts';
import { countsOf, itemsText } from '../kit/player.ts';
import { roundByChance } from '../room/chance.ts';
import type { Catch, HitFields } from '../room/plugin.ts';
import { coinsPerCrystal, hunterRanking, pointsPerCrystal } from '../tables/crystal-hunt.ts';
import { BonusBoard } from './room-rankings/bonus-board.ts';

/** The ranking has a single page. */
const ROWS = 50;

/** Crystal fish pay crystals in place of coins, and points for the daily hunter ranking. */
export default function crystalHunt(server: GameServer): Feature {
  const board = new BonusBoard(server, 'room-3', '魔晶猎人榜', hunterRanking);

  // `ranking` and `day` have to mean the same day: the rows come from one, the bonus lookup uses
  // the other.
  const rowsOf = (ranking: Ranking, day: 'today' | 'yesterday') =>
    ranking.page(1, ROWS).map((row) => ({
      ...row,
      addScore: board.bonusOf(row, day),
      propInfoList: countsOf(ranking.prizeOf(row.rank)),
    }));

  function payCrystals({ seat, fish, worth }: Catch): HitFields {
    const { player, table } = seat;
    const { world } = table;
    // A random draw of 0 halves the fish's worth, and a draw near 1 raises it to almost one and a
    // half times. The other kinds pay their plain worth.
    const luck = fish.kind === 'fish_randcrystal' ? 0.5 + world.random() : 1;
    const crystalAdd = roundByChance(world, (worth * luck) / coinsPerCrystal);
    seat.report(player.change({ magicCrystal: crystalAdd }));
    // The count is read after the change above, so the total already includes this catch.
    const crystals = { crystalAdd, crystalTotal: player.count('magicCrystal') };
    // Robots leave before `board.earn`, so they get crystals but no points in the ranking.
    if (seat.isRobot) return crystals;
    const { min, max } = pointsPerCrystal;
    // The points per crystal are drawn anew for each catch. With bounds of 2 and 4, a draw of 0.5
    // makes 20 crystals worth 60 points before the board's bonus.
    const { points, percent } = board.earn(
      player,
      Math.round(crystalAdd * (min + world.random() * (max - min))),
    );
    // The bonus is sent in tenths of a percent.
    return { ...crystals, crystalScore: points, crystalScoreAdd: percent * 10 };
  }

  return {
    activities: [{ type: 16, name: '魔晶猎人榜', days: 1, hasTab: true }],
    // A tier starts one rank after the preceding tier ends, so the prizes must be sorted by
    // `upTo`. Ends of 1, 3 and 10 give the ranks 1–1, 2–3 and 4–10.
    userConfig: () => ({
      RankScoreAwards: hunterRanking.prizes.map(({ upTo, minScore = 0, items }, index, tiers) => ({
        id: index + 1,
        rankIndexStart: (tiers[index - 1]?.upTo ?? 0) + 1,
        rankIndexEnd: upTo,
        scoreMin: minScore,
        award: itemsText(items),
      })),
    }),
    room: {
      prizes: {
        fish_lvmojing: payCrystals,
        fish_lanmojing: payCrystals,
        fish_hongmojing: payCrystals,
        fish_randcrystal: payCrystals,
        fish_zimojing: payCrystals,
      },
    },
    forPlayers: {
      GetCrystalRank(player) {
        const today = board.ranking();
        const { rank, score } = today.own(player);
        return {
          rankAwardResponses: rowsOf(today, 'today'),
          lastDayRank: rowsOf(board.ranking('yesterday'), 'yesterday'),
          selfRank: rank,
          selfCrystal: score,
        };
      },
    },
  };
}
