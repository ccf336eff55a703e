import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import type { PropName } from '#src/ui/items.ts';
import type { Items } from '../kit/player.ts';

export interface ShopPrize {
  id: number;
  name: string;
  picture: string;
  /** One of `PRIZE_TYPES`. */
  type: number;
  /** What goes into the player's account. Any other prize is delivered, and gets a prize record. */
  items?: Items;
  /** In the list's currency: yuan of phone credit, or coins. A cash prize pays its price. */
  price: number;
  vipLevel?: number;
  cannonLevel?: number;
  /** The daily stock, shared by all players. */
  stock?: number;
  /** The daily limit per player. */
  allotment?: number;
  /** A player can have it only once; then it leaves their list. */
  once?: boolean;
  /** The number of its corner flag, or "warheadStorm" for the prize that the storm's guide points at. */
  corner?: string;
}

const { diamonds, coins, phoneCredit, shoppingCard, goods, gameItem, cash, video } = PRIZE_TYPES;

/** A phone number can receive this prize only once. */
export const TRIAL_CREDIT_ID = 101;
/** What the rooms' phone-credit panel collects towards. */
export const GOAL_CREDIT_ID = 102;

/** Prizes for phone credit. The room guide points at the first one. */
// biome-ignore format: one prize to a line
export const synthesisPrizes: ShopPrize[] = [
  { id: TRIAL_CREDIT_ID, name: '1元话费', picture: 'cardHF', type: phoneCredit, price: 1, once: true, corner: '4' },
  { id: GOAL_CREDIT_ID, name: '30元话费', picture: 'cardHF', type: phoneCredit, price: 30, vipLevel: 1, stock: 200 },
  { id: 103, name: '1元红包', picture: 'redPacket', type: cash, price: 1, cannonLevel: 50, once: true },
  { id: 104, name: '2万金币', picture: 'coins-3', type: coins, items: { coin: 20_000 }, price: 2, corner: '1' },
  { id: 105, name: '50钻石', picture: 'jewels-2', type: diamonds, items: { jewel: 50 }, price: 5 },
  { id: 106, name: '青铜弹头', picture: 'warhead1', type: gameItem, items: { warhead1: 1 }, price: 10, allotment: 3 },
  { id: 107, name: '30元红包', picture: 'redPacket', type: cash, price: 30, vipLevel: 3, once: true },
  { id: 108, name: '50元红包', picture: 'redPacket', type: cash, price: 50, vipLevel: 3, stock: 50 },
  { id: 109, name: '视频月卡', picture: 'aiqiyi', type: video, price: 20, vipLevel: 1, stock: 80, corner: '2' },
  { id: 110, name: '50元京东卡', picture: 'cardJD', type: shoppingCard, price: 50, vipLevel: 2, stock: 50 },
  { id: 111, name: '100元话费', picture: 'cardHF', type: phoneCredit, price: 100, vipLevel: 3, allotment: 1 },
  { id: 112, name: '蓝牙耳机', picture: 'prize-headphones', type: goods, price: 200, vipLevel: 4, stock: 5, corner: '3' },
  { id: 113, name: '夺宝券x30', picture: 'treasureTicket', type: gameItem, items: { treasureTicket: 30 }, price: 1 },
];

/** Prizes for coins. Apart from the guide's, no warhead costs less than it pays. */
// biome-ignore format: one prize to a line
export const goldPrizes: ShopPrize[] = [
  { id: 201, name: '青铜弹头', picture: 'warhead1', type: gameItem, items: { warhead1: 1 }, price: 50_000, once: true, corner: 'warheadStorm' },
  { id: 202, name: '锁定x20', picture: 'locate', type: gameItem, items: { locate: 20 }, price: 40_000 },
  { id: 203, name: '白银弹头', picture: 'warhead2', type: gameItem, items: { warhead2: 1 }, price: 550_000, corner: '1' },
  { id: 204, name: '黄金弹头', picture: 'warhead3', type: gameItem, items: { warhead3: 1 }, price: 1_100_000, vipLevel: 2 },
  { id: 205, name: '10元话费', picture: 'cardHF', type: phoneCredit, price: 300_000, vipLevel: 1, allotment: 2 },
  { id: 206, name: '100元京东卡', picture: 'cardJD', type: shoppingCard, price: 2_800_000, vipLevel: 3, allotment: 1 },
  { id: 207, name: '智能手表', picture: 'prize-watch', type: goods, price: 25_000_000, vipLevel: 5, allotment: 1, corner: '2' },
  { id: 208, name: '拍照手机', picture: 'huaWei', type: goods, price: 90_000_000, vipLevel: 6, allotment: 1, corner: '3' },
  // A token adds at most 700,000 coins' worth of warheads to a crystal exchange.
  { id: 209, name: '兑换令', picture: 'crystalToken', type: gameItem, items: { crystalToken: 1 }, price: 800_000 },
];

/** Items for crystals, by the offer's number. */
export const crystalPrizes: Record<number, { item: PropName; count: number; crystals: number }> = {
  1: { item: 'coin', count: 10_000, crystals: 10 },
  2: { item: 'jewel', count: 20, crystals: 20 },
  3: { item: 'locate', count: 10, crystals: 20 },
  4: { item: 'crazyFree', count: 5, crystals: 30 },
  5: { item: 'cloneFree', count: 5, crystals: 30 },
  6: { item: 'warhead1', count: 1, crystals: 110 },
  7: { item: 'cardHF', count: 50, crystals: 150 },
  8: { item: 'warhead3', count: 1, crystals: 1100 },
};

/** Every exchange uses up one exchange count. Players start with a few, and earn one per `stake` coins fired. */
export const exchangeTimes = { atFirst: 3, stake: 50_000 };

export const prizeRecords = {
  /** How many days a record is kept. */
  days: 15,
  /** Milliseconds from the claim until a prize or a withdrawal counts as sent. */
  audit: 2 * 60 * 1000,
};

/** The least that can be withdrawn, in fen. */
export const leastCash = { master: 5000, redPacket: 100 };
