import type { Component } from '#engine';
import { ErrorCode, gx, Linker, Popup, ROOM, Toast } from '#framework';

/** The error code for having reached the daily limit. */
const USED_UP = 42;

/** The server's mark for a player without coins: eligible for relief … */
const ELIGIBLE = 0;
const ELIGIBLE_AGAIN = 4;
/** … or items that must be used up first, with the screen that converts them. */
const leftovers: Record<number, () => void> = {
  1() {
    const reason = '未达救济金领取条件:有弹头未使用,请先使用弹头';
    const panel = gx.ControlManager?.menuLayer?.warheadPanel;
    if (!panel) return Toast(reason).show();
    panel.foldPanel.showPanel();
    panel.say(reason);
  },
  2() {
    const room = gx.account.roomConfig.getRoomConfigById(ROOM.pearl);
    Toast(`未达救济金领取条件:有珍珠未打完,是否前往${room?.name}使用珍珠?`)
      .dialogStyle()
      .show(
        () => gx.SceneManager.enterGameRoom(ROOM.pearl),
        () => {},
      );
  },
  3() {
    Popup('MailViewPop').show();
    Toast('未达救济金领取条件:有邮件未领取,请先领取邮件').show();
  },
};

/**
 * Requests relief for a player who has run out of coins. Calls back exactly once, after any offers: with the free coins
 * available, or with undefined if the player has other means.
 */
export function requestRelief(owner: Component, done: (coins?: number) => void) {
  let offers = false;
  Linker('CanReliveCoins')
    .for(owner)
    .finally(() => {
      if (!offers) done();
    })
    .request(({ mark, canRevive }) => {
      if (mark !== ELIGIBLE && mark !== ELIGIBLE_AGAIN) {
        leftovers[mark]?.();
        return;
      }
      offers = true;
      const end = (isInterrupted = false) => {
        if (owner.isValid) done(isInterrupted ? undefined : canRevive);
      };
      // The chance gift belongs to a button of the room's menu.
      const skipsChanceGift = mark === ELIGIBLE_AGAIN || !gx.ControlManager;
      gx.PopupManager.showShopPopWhenBroken(skipsChanceGift, end);
    }, 'ignore');
}

/** Offers the free relief coins, if there are any. Calls back when they have been claimed. */
export function offerRelief(coins: number, taken?: () => void) {
  if (!coins) {
    Toast(ErrorCode[USED_UP]).show();
    // The server may have credited coins whose response was lost.
    gx.account.refreshAccount();
    return;
  }
  Popup('ReliefBagPop').show((pop) =>
    pop.init(coins, (total = gx.account.coins + coins) => {
      const account = gx.account;
      Toast(`成功领取${total - account.coins}金币`).show();
      account.coins = total;
      taken?.();
    }),
  );
}
