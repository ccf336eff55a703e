import { stage } from '#engine';
import { BaseLinker, gx, type HeartBeatReply, Linker, Popup, ROOM } from '#framework';
import { isOn } from '../account/switch-config.ts';
import { ask } from '../ask.ts';
import { type Next, PopupChain } from './chain.ts';
import { isChanceOpen } from './chance-gift.ts';
import { FIRST_CHARGED, isDeclined, isWithoutShop } from './offers.ts';

/** Preference key: when these offers were last shown, in seconds. */
const LAST_TIME_KEY = 'LAST_BROKEN_POP_TIME';
/** The minimum time between offers, in seconds. */
const HALF_AN_HOUR = 1800;

const GIFT_ROOMS: number[] = [ROOM.poker, ROOM.crystal, ROOM.dragonBall, ROOM.stone, ROOM.pirate];

/**
 * Shows offers to a player without coins until one is bought. Calls back once: after the last offer, when the player
 * leaves, or immediately if the offers aren't due.
 * `done` is told when a scene change or a payment has interrupted the offers, so that it opens nothing further.
 */
export function showShopPopWhenBroken(skipsChanceGift: boolean, done: (isInterrupted: boolean) => void) {
  const { AccountManager: account, GameManager: game } = gx;
  const now = account!.serverTimestamp;
  const last = game!.getItem(LAST_TIME_KEY);
  if (isWithoutShop() || (last && now - Number(last) < HALF_AN_HOUR)) {
    done(false);
    return;
  }
  game!.setItem(LAST_TIME_KEY, now);
  stage.scene!.addComponent(OffersWhenBroken, { skipsChanceGift, done });
}

class OffersWhenBroken extends PopupChain {
  skipsChanceGift = false;
  done!: (isInterrupted: boolean) => void;

  override onLoad() {
    const { showFirstChargeBtn } = gx.account;
    this.run(
      [
        showFirstChargeBtn ? this.offerFirstCharge : this.offerChanceGift,
        this.offerNewcomersGift,
        this.offerRoomGifts,
        this.showShop,
      ],
      () => this.destroy(),
    );
  }

  override onDestroy() {
    this.done(this.wasCleared || !this.node.isValid || Boolean(gx.AccountManager?.isOpenPayCalled));
  }

  private offerFirstCharge(next: Next) {
    if (!isOn('firstCharge')) {
      next();
      return;
    }
    this.open(Popup('FirstChargePop'), (result) => this.proceed(result === FIRST_CHARGED, next));
  }

  /** Stop offering once the player has bought something, or is paying. */
  private proceed(hasBought: boolean, next: Next) {
    if (isDeclined(hasBought)) next();
    else this.destroy();
  }

  /** The chance gift has a button in the room's menu for a while each day, and occasionally opens by itself. */
  private offerChanceGift(next: Next) {
    const { vipLevel } = gx.account;
    const button = gx.ControlManager?.menuLayer?.superBagBtn;
    if (this.skipsChanceGift || !button || !isOn('chanceGift')) {
      next();
      return;
    }
    const offer = () => {
      button.onShowChanceGift();
      this.open(
        Popup('ChanceGiftPop'),
        (result) => {
          button.chancePop = undefined;
          this.proceed(result === 'success', next);
        },
        (pop) => {
          button.chancePop = pop;
        },
      );
    };
    ask(
      BaseLinker('HttpHeartBeat').for(this),
      (beat?: HeartBeatReply) => {
        if (isChanceOpen(vipLevel, beat?.timestamp ?? gx.account.serverTimestamp)) offer();
        else next();
      },
      next,
    );
  }

  private offerNewcomersGift(next: Next) {
    if (gx.GameManager.getItem('NEW_MULTI_END')) {
      next();
      return;
    }
    // The player didn't ask for this offer, so don't show an error.
    const link = Linker('GetNewerMultiData').showMessage(false).for(this);
    ask(
      link,
      (gift) => {
        if (!gift?.mark) {
          next();
          return;
        }
        this.open(
          Popup('NewerMultiGiftPop'),
          (result) => this.proceed(result?.buy === true, next),
          (pop) => pop.init(gift),
        );
      },
      next,
    );
  }

  private offerRoomGifts(next: Next) {
    const { enterRoomId } = gx.account.roomConfig;
    if (!GIFT_ROOMS.includes(enterRoomId)) {
      next();
      return;
    }
    this.open(
      Popup('GameChargePop'),
      (hasBought) => this.proceed(Boolean(hasBought), next),
      (pop) => pop.init(enterRoomId),
    );
  }

  private showShop(next: Next) {
    this.open(Popup('ShopPop'), next);
  }
}
