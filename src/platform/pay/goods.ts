import type { ScreenName } from '#framework';
import type { Award } from '#src/ui/amounts.ts';

export type { Award };

/** A product's promotion: none, every award counts twice, or `amount` is added to every award. */
export const ACTIVITY_TYPES = { plain: 0, double: 1, extra: 2 } as const;

/** The product categories of `GetGiftInfoByType`. */
export const PRODUCT_TYPES = {
  chanceGift: 32,
  monthEndGift: 33,
  vipGoods: 34,
  newcomerMultiplier: 37,
} as const;

/** Something that the mall sells for money. */
export interface MallProduct {
  /** The product's id in the shop and in the hosts' stores. */
  bizId: string;
  /** The product's id on the game server. */
  productCode?: string;
  name: string;
  /** In yuan. */
  price: number;
  /** A full URL, or a path on the file server. */
  icon?: string;
  awardsList?: Award[];
  /** A bonus on top of the product, and the text of the product's corner tag. */
  amount?: number | string;
  cornerDesc?: number | string;
  /** One of `ACTIVITY_TYPES`. */
  activityType?: number;
  /** Shown with "折" after it: 8 means 80% of the usual price. */
  discount?: number;
  /** Seconds until it may be bought again. */
  nextTime?: number;
  /** 0 when this player can't buy it. */
  buyFlag?: number;
  /** Cannon skins: the duration tag, where `cornerDesc` is empty. */
  useTime?: string;
  /** Calabashes: the style, from 1 to 7. */
  level?: number;

  /**
   * The remaining fields are added by the screen that offers the product. This one is the cannon skin among the awards.
   */
  awardSkinId?: number;
  /** Milliseconds left of the first-charge offer. */
  countDown?: number;
  /** The highest multiplier of the newcomer's wheel. */
  maxMulti?: number;
  dontShowAward?: boolean;
  /** The popup for a cancelled or failed payment. */
  failPopup?: ScreenName;
}

/** Whether the player can buy the product now. */
export const isBuyable = ({ nextTime = 0, buyFlag }: MallProduct) => nextTime <= 0 && buyFlag !== 0;

const BONUS_VIP_LEVEL = 8;
const BONUS_COINS_PER_YUAN = 500;

/** What a VIP gets on top of a payment. The VIP level already counts that payment. */
export function vipBonusOf(
  { name, price }: Pick<MallProduct, 'name' | 'price'>,
  vipLevel: number,
): { jewel?: number; coin?: number } {
  if (vipLevel < BONUS_VIP_LEVEL) return {};
  return name.includes('钻石赠送') ? { jewel: price } : { coin: price * BONUS_COINS_PER_YUAN };
}
