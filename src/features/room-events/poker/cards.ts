import type { PokerOffer } from '#platform';
import { propIds } from '#ui';

export const {
  pokerSpades: SPADES,
  pokerKing: CROWN,
  pokerScore: POKER_POINTS,
  pokerTopScore: LUCKY_SCORE,
} = propIds;
const CLUBS = propIds.pokerClubs;

/** The pictures of the five cards, in the order of their item ids. */
export const CARD_PICTURES = ['pokerSpades', 'pokerHearts', 'pokerClubs', 'pokerDiamonds', 'pokerKing'];

export const SUIT_TABLE = {
  type: 1,
  name: '花色牌桌',
  picture: 'poker-back',
  desc: '触发【花色牌桌】玩法，从牌桌中抽取3张牌，组成牌型。获得牌型越稀有，奖励约丰厚。一键兑换有几率触发玩法随机倍率',
};

export const QUEEN_GIFT = {
  type: 2,
  name: '女王赠礼',
  picture: 'poker-gift',
  desc: '触发【女王赠礼】玩法，避开炸弹，找隐藏游戏其中的皇冠。得到的皇冠越多，奖励越多。一键兑换有几率触发玩法随机倍率。',
};

export type GameKind = typeof SUIT_TABLE;

export const gameOfType = (type?: number) => [SUIT_TABLE, QUEEN_GIFT].find((game) => game.type === type);

export const gameOf = ({ event }: PokerOffer) => gameOfType(Number(event?.split('#')[1]?.split(',')[0]));

/** The device flag that is set when the game first opens. */
export const playedFlag = ({ type }: GameKind) => `POKER_FIRST_EXCHANGE_${type}`;

export const needsAllSuits = ({ pokerSuitInfos }: PokerOffer) =>
  pokerSuitInfos.length === CARD_PICTURES.length;

/** The first card of the pair that a suit belongs to: spades go with hearts, and clubs with diamonds. */
export const pairOf = (suit: number) => (suit < CLUBS ? SPADES : CLUBS);
