import { gx, isHostType, Linker, Popup, Toast } from '#framework';
import { isOn } from '../account/switch-config.ts';
import { ask } from '../ask.ts';
import type { MallProduct } from '../pay/goods.ts';
import { confirm } from '../update/dialog.ts';

/** The first-charge popup's result after a purchase. */
export const FIRST_CHARGED = 'isFirstGetSuccess';

/** Payments are unavailable on this host. */
export const isWithoutShop = () => isHostType('WEIXIN_IOS');

/** Opens the shop. On hosts without one, a tip says what is lacking: diamonds for the page "diamond", else coins. */
export function showShopPop(page?: string) {
  if (isWithoutShop()) {
    Popup('GameExitPop').show((pop) => {
      pop.init('noMoneyTips');
      pop.initNoMoneyTips(page);
    });
  } else {
    openShop();
  }
}

const openShop = () => Popup('ShopPop').show();

/**
 * Whether the player has closed an offer without wanting it, so that the next one may follow. An offer can also be
 * closed right after a tap on its buy button, and nothing may then open over the payment.
 */
export const isDeclined = (hasBought = false) => !hasBought && !gx.AccountManager?.isOpenPayCalled;

/** Opens the shop after an offer that the player has declined. */
export function openShopIfDeclined(hasBought?: boolean) {
  if (isDeclined(hasBought)) openShop();
}

/** Shows the best current offer, and the shop if the player declines it. */
export function showAllPackage() {
  if (isWithoutShop()) return;
  const { account } = gx;
  if (account.showFirstChargeBtn && isOn('firstCharge')) {
    Popup('FirstChargePop').show(undefined, (result) => openShopIfDeclined(result === FIRST_CHARGED));
  } else if (isOn('calabash')) {
    const offer = (gifts?: MallProduct[]) => {
      if (gifts?.length) {
        Popup('CalabashPop').show((pop) => pop.initData(gifts), openShopIfDeclined);
      } else {
        openShop();
      }
    };
    // The request also fails when the player logs out.
    ask(Linker('GetCalabash').showMessage(false), offer, () => account.isLoggedIn && openShop());
  } else {
    openShop();
  }
}

/** Calls back if auto fire is allowed, and otherwise offers the card that unlocks it. */
export function showVipGiftPop(allowed: () => void) {
  Linker('EnableAutoFire').request(({ mark } = {}) => {
    if (mark === 1) allowed();
    else openWeekCard();
  }, 'ignore');
}

/** Ends the auto-fire trial and offers the card that keeps it. */
export function showVipCardPopAfterTrial() {
  Linker('EnableAutoFire').request(({ mark } = {}) => {
    if (mark === 1) return;
    gx.ControlManager?.battery?.menu?.stopAutoState();
    if (!isOn('weekCard')) return;
    Toast('您的自动开炮特权已失效，是否继续开通此特权？')
      .dialogStyle()
      .show(openWeekCard, () => {});
  }, 'ignore');
  gx.GameManager.setItem('AUTO_TRIAL_TIME', -1);
}

const openWeekCard = () => Popup('VipCardPop').show((pop) => pop.init('week'));

/** Asks the player to confirm something. A scene change counts as cancelled. */
export function showDialogPop(title: string, yes?: () => void, no?: () => void) {
  const answer = (isConfirmed: boolean) => (isConfirmed ? yes : no)?.();
  confirm(title, answer, no !== undefined, Popup('ToastDialogPop'));
}
