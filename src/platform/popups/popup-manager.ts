/*
 * Gathers popup functions from several modules on one object, so that screens can reach them
 * through `gx.PopupManager`. The logic stays in those modules. The one piece of state held here is
 * `showStormWeakGuide`, which the storm guide's check reads when the greetings start, to put the
 * pointing hand on the arena's button.
 */
import { showChargeCancelOrFail, showChargeTips } from '../pay/charge-tips.ts';
import { showActivityPop } from './activities.ts';
import {
  showAwardItems,
  showAwardTips,
  showAwardTipsByData,
  showAwardTipsToNode,
  showAwardTipsWithNoTitle,
  showScraptCardAward,
  showSpringFestivalAward,
  showSpringFestivalAwardHaveShadow,
} from './awards.ts';
import { showShopPopWhenBroken } from './broken-offers.ts';
import {
  showAllPackage,
  showDialogPop,
  showShopPop,
  showVipCardPopAfterTrial,
  showVipGiftPop,
} from './offers.ts';
import { initLoginPopups, loginSeaGod, showNewPlayerSailPackagePop, signPop } from './opening.ts';
import { showWarheadStormGuide } from './storm-guide.ts';

/**
 * Gives `gx.PopupManager` its type by merging into the registry's interface. It creates no
 * instance.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    PopupManager: PopupManager;
  }
}

/** Opens the popups that many screens share: greetings, offers, guides and awards. */
export class PopupManager {
  /** A new player has skipped the guide to the warhead storm. From then on a hand points at the arena. */
  showStormWeakGuide = false;

  /**
   * These fields hold the imported functions themselves. Code that calls one directly, as the
   * greetings do with `showNewPlayerSailPackagePop`, bypasses the field, so replacing it on the
   * manager doesn't affect that code.
   */
  initLoginPopups = initLoginPopups;
  showNewPlayerSailPackagePop = showNewPlayerSailPackagePop;
  loginSeaGod = loginSeaGod;
  signPop = signPop;
  showActivityPop = showActivityPop;
  showWarheadStormGuide = showWarheadStormGuide;

  showShopPop = showShopPop;
  showAllPackage = showAllPackage;
  showShopPopWhenBroken = showShopPopWhenBroken;
  showVipGiftPop = showVipGiftPop;
  showVipCardPopAfterTrial = showVipCardPopAfterTrial;
  showDialogPop = showDialogPop;

  showChargeTips = showChargeTips;
  showChargeCancelOrFail = showChargeCancelOrFail;

  showAwardTips = showAwardTips;
  showAwardTipsToNode = showAwardTipsToNode;
  showAwardTipsWithNoTitle = showAwardTipsWithNoTitle;
  showAwardItems = showAwardItems;
  showAwardTipsByData = showAwardTipsByData;
  showScraptCardAward = showScraptCardAward;
  showSpringFestivalAward = showSpringFestivalAward;
  showSpringFestivalAwardHaveShadow = showSpringFestivalAwardHaveShadow;
}
