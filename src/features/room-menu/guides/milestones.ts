/*
 * Maps a cannon level to the change that reaching it makes in the menu. Each entry gets the menu
 * layer and works on its buttons, some only after checking feature switches. Levels without an
 * entry yield undefined.
 */
import { gx, Popup } from '#framework';
import { isOn } from '#platform';
import type { MenuLayer } from '../MenuLayer.tsx';

function offerFirstCharge(menu: MenuLayer) {
  const wasShown =
    gx.ChannelManager.isShenLanLieChangVersion() && gx.GameManager.getItem('FIRST_CHARGE_SHOWED');
  // An earlier showing counts only in the version checked above; elsewhere the popup may open
  // again.
  if (!gx.account.showFirstChargeBtn || !isOn('firstCharge') || wasShown) {
    menu.initGameShopButton();
    return;
  }
  Popup('FirstChargePop').show(undefined, (hasBought) => {
    if (hasBought && menu.isValid) menu.initGameShopButton();
  });
}

/** What the menu gains when the player unlocks a cannon level. */
export const MILESTONES: Partial<Record<number, (menu: MenuLayer) => void>> = {
  20(menu) {
    const { bountyEndTime, serverTimestamp } = gx.account;
    // Negated on purpose: a missing time makes the comparison false and so ends here.
    if (!isOn('hunderdMission') || !(serverTimestamp < bountyEndTime)) return;
    menu.initHundredMissionBtn();
    Popup('HundredMissionPop').show();
  },
  35(menu) {
    menu.hideExchangeButton();
    menu.initFreeAwardsButton();
    menu.freeAwardsButton?.runJumpAction();
  },
  60: (menu) => menu.initFreeDrawButton(),
  100({ freeAwardsButton }) {
    if (freeAwardsButton && isOn('fight') && isOn('guideFightRoom'))
      freeAwardsButton.fightButton.active = true;
  },
  200: offerFirstCharge,
};
