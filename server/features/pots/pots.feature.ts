/*
 * Connects the room pots to the server: one pot object is built per room id in each table, room
 * events are passed to them, and the players' pot requests are answered from them. A shot goes to
 * the room's shared pot if there is one, else to its single pot, while table ticks reach shared
 * pots alone. The request handlers find a pot by the room id that the client sends, and an unknown
 * room ends in a refusal.
 */
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { periodOfType } from '../../kit/leaderboard.ts';
import { itemsText } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { firepower, roomPots, sharePots } from '../../tables/pots.ts';
import { RoomPot } from './room-pots.ts';
import { SharePot } from './share-pots.ts';

const SHARE_POT = 2;
const ROOM_POT = 3;

const FIREPOWER_RULES = [
  `在本渔场每发射${firepower.coinsPerPoint}金币的炮弹，获得1点火力值。`,
  '火力榜每天24:00结算，火力值相同时，先达到的玩家排名靠前。',
  '排名奖励在结算后通过邮件发放。',
];

/**
 * A prize states just the last rank it covers, so its first rank is one past the previous prize's
 * upTo, or 1 for the first prize. Prizes with upTo 1 and 3 give "1-1&items@2-3&items".
 */
const PRIZE_TABLE = firepower.prizes
  .map(
    ({ upTo, items }, index) => `${(firepower.prizes[index - 1]?.upTo ?? 0) + 1}-${upTo}&${itemsText(items)}`,
  )
  .join('@');

/**
 * Object keys are strings, and a Map doesn't convert its keys, so the ids become numbers here to
 * match the numeric roomId of a table.
 */
const byRoom = <Pot>(table: object, create: (roomId: number) => Pot) =>
  new Map(Object.keys(table).map((id) => [Number(id), create(Number(id))]));

function potOf<Pot>(pots: Map<number, Pot>, roomId: unknown): Pot {
  const pot = pots.get(Number(roomId));
  // The client checks for exactly this text.
  if (!pot) throw new Refusal('当前房间没有奖池');
  return pot;
}

/** The rooms' pots: those that the players share, and those that one player wins from. */
export default function pots(server: GameServer): Feature {
  const shared = byRoom(sharePots, (roomId) => new SharePot(server, roomId));
  const single = byRoom(roomPots, (roomId) => new RoomPot(server, roomId));

  server.events.on('shot', ({ seat, stake }) => {
    const { roomId } = seat.table;
    (shared.get(roomId) ?? single.get(roomId))?.onShot(seat, stake);
  });
  server.events.on('tableTick', ({ table }) => shared.get(table.roomId)?.update());

  return {
    rules: { firepower: FIREPOWER_RULES },
    forPlayers: {
      GetPoolInfo(_, { roomId }) {
        const pot = shared.get(Number(roomId));
        // A room without a shared pot falls through to potOf, which refuses if there is no single
        // pot either.
        return pot
          ? { type: SHARE_POT, pool: pot.pool, rankMark: 1 }
          : { type: ROOM_POT, pool: potOf(single, roomId).pool };
      },

      GetRoomPotRecord: (_, { roomId }) => ({ record: potOf(single, roomId).record }),

      GetPoolAward: (player, { roomId, type, pageNum, pageCount }) =>
        potOf(shared, roomId).shares(player, periodOfType(type) === 'today', pageNum, pageCount),

      GetPoolRank(player, { roomId, type, pageNum, pageCount }) {
        const ranking = potOf(shared, roomId).firepower.ranking(periodOfType(type));
        const { rankAwardResponses: rank, ...own } = ranking.reply(player, pageNum, pageCount);
        return { ...own, rank, award: PRIZE_TABLE, rule: ruleUrlOf('firepower') };
      },
    },
  };
}
