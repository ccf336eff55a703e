import type { ScreenName } from '#framework';
/** Something that the mall sells for money. */
export interface MallProduct {
  /** By this the shop and the hosts' stores know it. */
  bizId: string;
  name: string;
  /** In yuan. */
  price: number;
  awardsList?: Award[];
  /** A bonus on top of what is sold, and the text on its corner. */
  amount?: number | string;
  cornerDesc?: number | string;
  /** 1 for a time in which everything counts twice. */
  activityType?: number;
  /** Seconds until it may be bought again. */
  nextTime?: number;
  /** 0 when this player can't buy it. */
  buyFlag?: number;

  /** The rest is added by the screen that offers it. The cannon's skin among the awards: */
  awardSkinId?: number;
  dontShowAward?: boolean;
  /** The popup for a cancelled or failed payment. */
  failPopup?: ScreenName;
}

/** One thing that a product holds. */
export interface Award {
  awardsType: number;
  awardsNum: number;
  awardsName: string;
  awardsImage: string;
  propId?: number;
  /** Its kind, "#" and its description. */
  remark?: string;
}
