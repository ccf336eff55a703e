/** The values of `awardsType` that the exchange shop and the prize records tell apart. The local server reads this file too. */
export const PRIZE_TYPES = {
  diamonds: 0,
  coins: 1,
  phoneCredit: 3,
  shoppingCard: 4,
  goods: 9,
  video: 17,
  gameItem: 112,
  cash: 113,
} as const;

const VIDEO_TYPES = [PRIZE_TYPES.video, 18, 36, 37, 44];

/** Memberships of video sites. */
export const isVideoType = (type: number) => VIDEO_TYPES.includes(type);

/** Cash of 1 or 30 yuan is paid once, and without a receiver form. */
export const isSmallCash = (type: number, yuan: number) =>
  type === PRIZE_TYPES.cash && (yuan === 1 || yuan === 30);

/** How far the delivery of a prize has come. */
export const RECEIVE_STATUS = { WAIT: 1, AUDITING: 2, SEND: 3 } as const;

/** The `cornerDesc` of the gold prize that the warhead storm's guide points at. */
export const STORM_CORNER = 'warheadStorm';

/** Appears in the `remark` of a gold prize whose stock is set for each player. */
export const ALLOTMENT_FLAG = 'needFishHandle';
export const ALLOTMENT_TYPES = { synthesis: 0, gold: 2 } as const;
