import { ROOM } from '#src/framework/rooms.ts';
import type { Items } from '../kit/player.ts';

/** Prices are in yuan. */
export interface Pack {
  price: number;
  items: Items;
}

interface DiscountedPack extends Pack {
  /** What its contents would cost one by one. */
  worth: number;
}

export interface FirstChargePack extends Pack {
  name: string;
  picture: string;
  /** Raises the cannon to this level. A player who has reached it gets `instead`. */
  cannon?: { level: number; instead: Items };
  skinId?: number;
}

/** A player who has never paid may buy one of these. The client's cards describe the cannon level and the skin. */
export const firstCharge: { days: number; packs: FirstChargePack[] } = {
  days: 7,
  packs: [
    {
      name: '千炮首充礼包',
      price: 6,
      picture: 'cannon-base-3',
      cannon: { level: 1000, instead: { jewel: 100 } },
      items: { coin: 80_000, locate: 5 },
    },
    {
      name: '贵宾首充礼包',
      price: 12,
      picture: 'icon-vip',
      items: { coin: 360_000, jewel: 120, crazy: 5 },
    },
    {
      name: '神器首充礼包',
      price: 30,
      picture: 'cannon-5005',
      skinId: 5005,
      // The pack's card promises ten times its price. These items and the skin cost that much in the shops.
      items: { coin: 1_500_000, jewel: 300 },
    },
  ],
};

/** Bought one after the other, each once. The coins come first. */
export const calabashes: DiscountedPack[] = [
  { price: 6, worth: 18, items: { coin: 120_000, jewel: 20, locate: 5, freeze: 5 } },
  { price: 12, worth: 36, items: { coin: 240_000, jewel: 40, locate: 10, crazyFree: 2 } },
  { price: 30, worth: 88, items: { coin: 600_000, jewel: 100, freeze: 20, cloneFree: 3 } },
  { price: 68, worth: 188, items: { coin: 1_360_000, jewel: 220, crazy: 10, cardHF: 10 } },
  { price: 128, worth: 358, items: { coin: 2_560_000, jewel: 420, clone: 15, cardHF: 20 } },
  { price: 328, worth: 888, items: { coin: 6_600_000, jewel: 1000, warhead1: 1, cardHF: 50 } },
  { price: 648, worth: 1788, items: { coin: 13_000_000, jewel: 2000, warhead2: 1, cardHF: 100 } },
];

const dailyTier = (price: number, size: number, isRecommended = false) => ({
  price,
  isRecommended,
  days: [
    { coin: 33_000 * size, jewel: 3 * size, locate: size },
    { coin: 36_000 * size, jewel: 4 * size, freeze: 2 * size },
    { coin: 39_000 * size, jewel: 5 * size, locate: 2 * size, freeze: 2 * size },
    { coin: 48_000 * size, jewel: 8 * size, crazy: size, clone: size },
  ] as Items[],
});

/** Each tier sells one of its cards a day, in their order, and then starts again. A missed day loses nothing. */
export const dailyTiers = [dailyTier(3, 1), dailyTier(12, 4, true), dailyTier(30, 10)];

/** For a player without coins, once a day, by VIP level from 0 on. */
export const chanceGifts: DiscountedPack[] = [6, 6, 12, 18, 30, 50, 68, 98, 128].map((price) => ({
  price,
  worth: price * 3,
  items: { coin: price * 20_000, jewel: price * 5, locate: price, freeze: price },
}));

/** The prices of a room's gold and diamond packs, and what both contain besides. By room id. */
export const roomPacks: Record<number, { gold: number; diamond: number; extras: Items }> = {
  [ROOM.first]: { gold: 6, diamond: 6, extras: { locate: 5, freeze: 5 } },
  [ROOM.poker]: { gold: 12, diamond: 18, extras: { queenCard: 1, locate: 10, freeze: 5 } },
  [ROOM.crystal]: { gold: 18, diamond: 30, extras: { crystalToken: 1, locate: 10, crazy: 2 } },
  [ROOM.dragonBall]: { gold: 50, diamond: 68, extras: { warhead1: 1, locate: 20, freeze: 10, crazy: 5 } },
  [ROOM.stone]: { gold: 30, diamond: 50, extras: { redStone: 1, purpleStone: 1, yelloStone: 1, locate: 10 } },
  [ROOM.pirate]: { gold: 30, diamond: 50, extras: { pirateStone: 3, locate: 10, crazy: 3 } },
  [ROOM.pearl]: { gold: 50, diamond: 68, extras: { warhead1: 1, locate: 20, freeze: 10 } },
  [ROOM.shallows]: { gold: 12, diamond: 18, extras: { locate: 10, freeze: 10 } },
  [ROOM.blueHole]: { gold: 30, diamond: 50, extras: { locate: 20, freeze: 10, crazy: 3 } },
  [ROOM.shipwreck]: { gold: 68, diamond: 98, extras: { locate: 30, crazy: 8, clone: 5 } },
  [ROOM.dragonPalace]: { gold: 128, diamond: 198, extras: { locate: 50, crazy: 15, clone: 10 } },
  [ROOM.vipDragonBall]: { gold: 98, diamond: 128, extras: { warhead1: 2, locate: 30, crazy: 10 } },
};

/** What one yuan buys in a room's packs. */
export const roomPackRates = { coin: 13_000, jewel: 13 };

/** By room id. Each raises the cannon to the room's lowest level, and includes the coins required to enter. */
export const levelGifts: Record<number, Pack> = {
  [ROOM.crystal]: { price: 6, items: { coin: 50_000, locate: 5 } },
  [ROOM.stone]: { price: 12, items: { coin: 100_000, locate: 10 } },
  [ROOM.pirate]: { price: 18, items: { coin: 120_000, locate: 10 } },
  [ROOM.blueHole]: { price: 30, items: { coin: 200_000, locate: 15 } },
  [ROOM.dragonBall]: { price: 68, items: { coin: 500_000, crazy: 5 } },
  [ROOM.shipwreck]: { price: 198, items: { coin: 2_000_000, crazy: 10 } },
  [ROOM.dragonPalace]: { price: 648, items: { coin: 10_000_000, crazy: 20 } },
};

/** The room whose gift is also sold for the rooms without one, since the client doesn't say which of them it is for. */
export const GENERAL_LEVEL_GIFT = ROOM.stone;

/** Durations by the tags that the client knows. */
export const skinDays = { limit_forever: undefined, limit_3d: 3, limit_7d: 7, limit_1m: 30, limit_3m: 90 };

export const skinGoods: { skinId: number; tag: keyof typeof skinDays; price: number }[] = [
  { skinId: 5005, tag: 'limit_forever', price: 128 },
  { skinId: 5003, tag: 'limit_forever', price: 98 },
  { skinId: 5002, tag: 'limit_forever', price: 68 },
  { skinId: 5001, tag: 'limit_forever', price: 68 },
  { skinId: 5005, tag: 'limit_3d', price: 6 },
  { skinId: 5003, tag: 'limit_1m', price: 18 },
  { skinId: 5002, tag: 'limit_3m', price: 30 },
  { skinId: 5001, tag: 'limit_7d', price: 6 },
];

export const multiplierGift = {
  /** Bought one after the other, each once. */
  packs: [
    { price: 6, coin: 60_000 },
    { price: 18, coin: 180_000 },
    { price: 30, coin: 300_000 },
  ],
  /** The wheel's ten sectors, all equally likely. */
  multipliers: [1.5, 2, 1.2, 3, 1.5, 2.5, 1.2, 2, 1.5, 5],
};
