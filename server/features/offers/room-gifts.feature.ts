/*
 * Sells two daily packs for each listed room, and gifts that lift the cannon to the level a room
 * requires. All products are built once at startup and kept in maps by room id. The endpoints read
 * that id from the text appended to the request and answer with products priced and described for
 * the player.
 */
import type { Award } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../../game-server.ts';
import { raiseCannon } from '../../kit/cannons.ts';
import type { Feature } from '../../kit/feature.ts';
import { awardsOf, type Goods, ITEM_AWARD } from '../../kit/mall.ts';
import { Refusal } from '../../kit/refusal.ts';
import { GENERAL_LEVEL_GIFT, levelGifts, type Pack, roomPackRates, roomPacks } from '../../tables/offers.ts';
import { rooms } from '../../tables/rooms.ts';
import { cannonAward } from './awards.ts';

/** The shop id that the client sends for a room without a gift of its own. */
const ANY_ROOM = -1;

/**
 * Drops the first character and converts the rest: "/12" gives 12 and "/-1" gives -1. Text that
 * isn't a number gives NaN, which matches no room and ends in a refusal.
 */
const idIn = (appended: string) => Number(appended.slice(1));

/**
 * The amount is the price times the rate for its kind: a price of 6 at a rate of 1000 gives 6000,
 * with the room's extras on top.
 */
function packsOf(roomId: number): Goods[] {
  const { gold, diamond, extras } = roomPacks[roomId]!;
  const pack = (kind: 'coin' | 'jewel', title: string, price: number): Goods => ({
    id: `room-${roomId}-${kind}`,
    name: `${rooms[roomId]!.name}${title}`,
    price,
    items: { [kind]: price * roomPackRates[kind], ...extras },
    limit: { times: 1, days: 1 },
  });
  return [pack('coin', '金币礼包', gold), pack('jewel', '钻石礼包', diamond)];
}

/** In this offer a remark is the row's whole text. One that ends in "/roomtype" is shown, but is not an award. */
function levelGiftRows(level: number, { items }: Pack): Award[] {
  // Names the rooms that start at exactly this cannon level, leaving out VIP rooms.
  const opened = Object.values(rooms).filter(({ levels, vip }) => levels[0] === level && !vip);
  return [
    cannonAward(level, `立即解锁${level}倍炮`),
    {
      awardsType: ITEM_AWARD,
      awardsNum: 1,
      awardsName: '渔场',
      awardsImage: 'icon-key',
      remark: `开启${opened.map(({ name }) => name).join('、')}/roomtype`,
    },
    ...awardsOf(items).map((award) => ({ ...award, remark: `${award.awardsName}x${award.awardsNum}` })),
  ];
}

/** Each room's two daily packs, and the gifts that raise the cannon to a locked room's level. */
export default function roomGifts(server: GameServer): Feature {
  const { mall } = server;

  // The table row is spread first, so the id, name and fields set here take precedence over it.
  function levelGift(roomId: number): Goods {
    const pack = levelGifts[roomId]!;
    const [level] = rooms[roomId]!.levels;
    return {
      ...pack,
      id: `level-gift-${roomId}`,
      name: `直升${level}倍炮礼包`,
      // The gift closes itself: `onPaid` raises the cannon to this level, after which the
      // condition no longer holds.
      isAvailable: (player) => player.cannonLevel < level,
      fields: { awardsList: levelGiftRows(level, pack) },
      onPaid: (player) => raiseCannon(server, player, level),
    };
  }

  // Object keys are strings, while `idIn` returns a number and a map doesn't convert between them.
  // Without `Number` no lookup would succeed.
  const packs = new Map(Object.keys(roomPacks).map((id) => [Number(id), packsOf(Number(id))]));
  const gifts = new Map(Object.keys(levelGifts).map((id) => [Number(id), levelGift(Number(id))]));

  return {
    goods: [...[...packs.values()].flat(), ...gifts.values()],
    forPlayers: {
      GetNewRoomMail(player, _body, { appended }) {
        const goods = packs.get(idIn(appended));
        if (!goods) throw new Refusal('该渔场暂无礼包');
        return goods.map((pack) => mall.productOf(player, pack));
      },
      GetUpToThreeHundred(player, _body, { appended }) {
        const shopId = idIn(appended);
        // `ANY_ROOM` stands for the general gift. A real room id without a gift doesn't fall back
        // to it but is refused.
        const goods = gifts.get(shopId === ANY_ROOM ? GENERAL_LEVEL_GIFT : shopId);
        if (!goods) throw new Refusal('该渔场暂无礼包');
        return [mall.productOf(player, goods)];
      },
    },
  };
}
