import type { Component } from '#engine';
import { ErrorCode, gx, Linker, Popup, Toast } from '#framework';

const PEARL_ROOM = 7;
/** The error's code for those who have had all the help of the day. */
const USED_UP = 42;

/** What the server says of a player without coins: whether it may help him … */
const FREE_TO_HELP = 0;
const HELPED_BEFORE = 4;
/** … or what he has left to use up before, and the way to it. */
const leftovers: Record<number, () => void> = {
  1() {
    Toast('未达救济金领取条件:有弹头未使用,请先使用弹头').show();
    gx.ControlManager?.menuLayer?.warheadPanel?.foldPanel.showPanel();
  },
  2() {
    const room = gx.AccountManager!.roomConfig.getRoomConfigById(PEARL_ROOM);
    Toast(`未达救济金领取条件:有珍珠未打完,是否前往${room?.name}使用珍珠?`)
      .dialogStyle()
      .show(
        () => gx.SceneManager?.enterGameRoom(PEARL_ROOM),
        () => {},
      );
  },
  3() {
    Popup('MailViewPop').outsideClose(false).show();
    Toast('未达救济金领取条件:有邮件未领取,请先领取邮件').show();
  },
};

/**
 * Looks for a way on for a player who has no coins left. Calls back exactly once, after the offers that he gets: with the
 * coins that he may have for nothing, or without a number when there is another way.
 */
export function requestRelief(owner: Component, done: (coins?: number) => void) {
  let offers = false;
  Linker('CanReliveCoins')
    .for(owner)
    .finally(() => {
      if (!offers) done();
    })
    .request(({ mark, canRevive }) => {
      if (mark !== FREE_TO_HELP && mark !== HELPED_BEFORE) {
        leftovers[mark]?.();
        return;
      }
      offers = true;
      const end = () => {
        if (owner.isValid) done(canRevive);
      };
      // The chance gift belongs to a button of the room's menu.
      const skipsChanceGift = mark === HELPED_BEFORE || !gx.ControlManager;
      if (gx.PopupManager) gx.PopupManager.showShopPopWhenBroken(skipsChanceGift, end);
      else end();
    });
}

/** Gives the player coins for nothing, if there are any to have. Calls back when he has taken them. */
export function offerRelief(coins: number, taken?: () => void) {
  if (!coins) {
    Toast(ErrorCode[USED_UP]).show();
    // He may have some that we haven't heard of.
    gx.AccountManager?.refreshAccount();
    return;
  }
  Popup('ReliefBagPop')
    .outsideClose(false)
    .show((pop) =>
      pop.init(coins, (total: number) => {
        const account = gx.AccountManager!;
        Toast(`成功领取${total - account.coins}金币`).show();
        account.coins = total;
        taken?.();
      }),
    );
}
