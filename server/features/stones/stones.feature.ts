/*
 * Connects the stone room's events, messages and requests to Treasure, which holds the pool and
 * the keys, and StoneRankings, which holds the points. Shots and table ticks feed the pool, caught
 * award fish drop stones, and a client message forges stones into keys. Shots and ticks are
 * announced for other rooms too, so the listeners check the room first.
 */
import { ROOM } from '#src/framework/rooms.ts';
import { StoneChangeMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf, periodOfType } from '../../kit/leaderboard.ts';
import { type Player, propIds } from '../../kit/player.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { typeOf } from '../../room/catches.ts';
import { draw, oneOf } from '../../room/chance.ts';
import { on } from '../../room/connection.ts';
import type { Catch } from '../../room/plugin.ts';
import type { Seat } from '../../room/seat.ts';
import { STONE_NAMES, stoneDrops, stonePoints, treasure as tuning } from '../../tables/stones.ts';
import { BONUS_PER_VIP_LEVEL } from '../room-rankings/bonus-board.ts';
import { RANKING_NAME, StoneRankings } from './rankings.ts';
import { Treasure } from './treasure.ts';

const RANKING_ACTIVITY = 17;

const RANKING_RULES = [
  `每颗原石的积分为炮倍的1/${stonePoints.stakePerPoint}，每级VIP加成${BONUS_PER_VIP_LEVEL}%。`,
  '一次掉落两颗或更多原石时，这些积分同时计入幸运积分榜。',
  '两个榜单的奖励分别结算，次日通过邮件发放。',
];

/**
 * A missing seat counts as being outside the room, so callers needn't check for one.
 */
const isInStoneRoom = (seat?: Seat) => seat?.table.roomId === ROOM.stone;

/** The stone room: award fish leave stones, three colours make a key, and one key wins the treasure. */
export default function stones(server: GameServer): Feature {
  const { events, rooms, world } = server;
  const treasure = new Treasure(server);
  const rankings = new StoneRankings(server);

  events.on('shot', ({ player, seat, stake }) => {
    if (isInStoneRoom(seat)) treasure.addShot(player, stake);
  });
  events.on('tableTick', ({ table }) => {
    // Each table passes its share of a second: with four tables every tick adds 1/4, so a round of
    // ticks adds one second however many tables are open. The `|| 1` avoids a division by zero.
    if (table.roomId === ROOM.stone) treasure.advance(1 / (rooms.tables(ROOM.stone).length || 1));
  });

  function drops({ seat, fish, stake }: Catch) {
    if (!isInStoneRoom(seat) || typeOf(fish) !== 'AWARD') return;
    const stone = oneOf(world, STONE_NAMES);
    // The number of stones is drawn by the chances in stoneDrops; the colour above is picked
    // separately and doesn't affect it.
    const { count } = draw(world, stoneDrops, ({ chance }) => chance);
    seat.report(seat.player.change({ [stone]: count }));
    return { stoneID: propIds[stone], stoneNum: count, ...rankings.score(seat.player, stone, count, stake) };
  }

  /** Forges every complete set. The client repeats its request while it shows old counts; that gets no response. */
  function forge(seat: Seat) {
    const { player } = seat;
    // The scarcest colour sets the limit: 5, 3 and 4 stones make 3 sets and leave 2, 0 and 1.
    const sets = Math.min(...STONE_NAMES.map((stone) => player.count(stone)));
    if (!sets || !isInStoneRoom(seat)) return;
    // The colours are written out here and in the message below, while `sets` goes by STONE_NAMES,
    // so a change to that list has to be carried over to both.
    player.change({ redStone: -sets, purpleStone: -sets, yelloStone: -sets });
    // All sets go in one call because forgeKeys divides the player's contribution by the count and
    // then clears it. One call per set would give the first key everything.
    treasure.forgeKeys(player, sets);
    // These are the counts left after forging, not the differences.
    seat.send(StoneChangeMsg, {
      redStoneNum: player.count('redStone'),
      purpleStoneNum: player.count('purpleStone'),
      yelloStoneNum: player.count('yelloStone'),
      stoneKeyNum: treasure.keysOf(player).length,
    });
  }

  /** Updates the room's panel with stones that were bought there. */
  const status = (player: Player) =>
    isInStoneRoom(rooms.seatOf(player))
      ? {
          stone: {
            red: player.count('redStone'),
            purple: player.count('purpleStone'),
            golden: player.count('yelloStone'),
          },
        }
      : {};

  return {
    status,
    heartbeat: () => ({ stoneAwardsPoolNum: treasure.pool }),
    activities: [{ type: RANKING_ACTIVITY, name: RANKING_NAME, days: 1, hasTab: true }],
    rules: { 'stone-ranking': RANKING_RULES },
    room: {
      drops,
      handlers: [on(StoneChangeMsg, forge)],
      entry: ({ player }) => ({ stoneKeyNum: treasure.keysOf(player).length }),
    },
    forPlayers: {
      GetStoneConfig: () => ({ config: { awardsPoolNum: tuning.drawAt, hintAwardsPoolNum: tuning.hintAt } }),
      GetStonePoolNumber: () => ({ stoneAwardsPoolNum: treasure.pool }),
      GetTreasureBox: () => treasure.box,
      // The period picks an issue of the treasure, not a calendar day: 'today' means the keys
      // waiting for the next draw, anything else those of the last draw.
      GetStoneVoucherInfo: (player, { page, count, type }) =>
        pageOf(treasure.keysOf(player, periodOfType(type) === 'today'), page, count),
      GetBoxTodayRank: (player, { page, count }) => ({
        ...rankings.totalReply(player, 'today', page, count),
        rule: ruleUrlOf('stone-ranking'),
      }),
      GetBoxYesterdayRank: (player, { page, count }) => rankings.totalReply(player, 'yesterday', page, count),
      GetBoxLuckRank: (player, { pageIdx, pageNum, type }) =>
        rankings.luckyReply(player, periodOfType(type), pageIdx, pageNum),
    },
  };
}
