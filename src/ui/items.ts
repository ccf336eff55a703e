/** The ids of the items that the client knows. The names are also those of their pictures. */
export const propIds = {
  jewel: 1,
  coin: 2,
  cardHF: 3,
  locate: 11,
  freeze: 12,
  crazy: 13,
  clone: 16,
  activityDay: 17,
  activityWeek: 18,
  cardJD: 19,
  aiqiyi: 20,
  iphone: 21,
  crazyFree: 23,
  cloneFree: 26,
  warhead1: 27,
  warhead2: 28,
  warhead3: 29,
  warhead4: 30,
  dragonBall: 31,
  crystalToken: 32,
  pokerScore: 34,
  pokerSpades: 35,
  pokerHearts: 36,
  pokerClubs: 37,
  pokerDiamonds: 38,
  pokerKing: 39,
  yelloStone: 42,
  purpleStone: 43,
  redStone: 44,
  stoneScore: 45,
  magicCrystal: 46,
  cannonSkinCard: 49,
  fightTicket: 50,
  redPacket: 58,
  huaWei: 59,
  pirateStone: 60,
  masterRedPacket: 62,
  pirateScore: 63,
  warhead5: 65,
  vipExperience: 66,
  wordLao: 67,
  wordDong: 68,
  wordGuang: 69,
  wordRong: 70,
  IphoneXS: 71,
  warhead6: 73,
  warhead7: 74,
  pokerTopScore: 76,
  cannonPigSkin: 77,
  redPacketTicket: 78,
  coral: 81,
  pearl: 82,
  queenCard: 88,
  beimingpao: 90,
  iphonexsmax: 95,
  treasureTicket: 98,
  warheadChuJi: 100,
  warheadHeiTie: 101,
  phoneVoucher: 119,
  warheadHeiJin: 132,
  warheadZuanShi: 133,
  exchangeTimes: 134,
  forgeFragment: 135,
} as const;

export type PropName = keyof typeof propIds;

export const propNames = Object.fromEntries(
  Object.entries(propIds).map(([name, id]) => [id, name]),
) as Record<number, PropName>;

/** A second kind of shopping card, which has no name of its own. */
export const OTHER_SHOPPING_CARD = 56;

// Ids of prizes that are not items.

/** A prize that the server picks at random when it is won. */
export const RANDOM_PRIZE = -1;
/** A share of the prize pool, in percent. */
export const POOL_SHARE = 51;
/** A multiple of the purchased coins. */
export const COIN_MULTIPLIER = 61;

export const TENTHS_PER_YUAN = 10;
export const FEN_PER_YUAN = 100;

/** How many of the servers' units make one that players see. */
const UNITS: Record<number, number> = {
  [propIds.cardHF]: TENTHS_PER_YUAN,
  [propIds.cardJD]: TENTHS_PER_YUAN,
  [OTHER_SHOPPING_CARD]: TENTHS_PER_YUAN,
  [propIds.phoneVoucher]: TENTHS_PER_YUAN,
  [propIds.redPacket]: FEN_PER_YUAN,
  [propIds.masterRedPacket]: FEN_PER_YUAN,
  [COIN_MULTIPLIER]: 100,
};

/** The same for any item. Those that the table doesn't list are told apart by the server's description. */
export function unitsOf(propId: number, { name = '', propType }: { name?: string; propType?: string } = {}) {
  if (UNITS[propId]) return UNITS[propId];
  if (propType === 'RED_PACK') return FEN_PER_YUAN;
  return /话费|京东/.test(name) ? TENTHS_PER_YUAN : 1;
}

/** Phone credit and shopping cards, whose amounts are written with "元". */
export const isInYuan = (propId: number) =>
  [propIds.cardHF, propIds.cardJD, OTHER_SHOPPING_CARD].some((id) => id === propId);
