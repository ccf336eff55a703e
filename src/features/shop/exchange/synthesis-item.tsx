/*
 * Shows one prize priced in phone credit and takes a tap through to its delivery. onSysthesis
 * checks the player, locks the cell with isExchange and picks a route by prize type: order at
 * once, check WeChat first, hand over to the red packet popup, or ask for the receiver. The routes
 * that order from here meet in exchange, and its success runs onExchanged. A route that is
 * abandoned has to unlock the cell, or it would ignore further taps.
 */
import { Button, bus } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup, passesChecks, Toast } from '#framework';
import { SYNTHETIC_SUCCESS } from '#platform';
import { isSmallCash, isVideoType, PRIZE_TYPES } from '#src/platform/prize-types.ts';
import { CornerTag } from '#ui';
import {
  AFTER_POPUP,
  askForReceiver,
  NO_RECEIVER,
  PHONE_USED,
  successText,
  toastLater,
  warnOfUsedPhone,
} from '../prizes/receiver.ts';
import type { SynthesisEntry } from './endpoints.ts';
import {
  type CellHost,
  cornerText,
  countRefusal,
  ExchangeCell,
  prizeRow,
  stockText,
  vipRefusal,
} from './exchange-cell.tsx';
import { refreshAfterSynthesis, synthesisRequest } from './synthesis.ts';

/** Prizes that go straight into the account. */
const INSTANT_TYPES: number[] = [PRIZE_TYPES.diamonds, PRIZE_TYPES.coins, PRIZE_TYPES.gameItem];
/** Prizes for this VIP level carry no mark. */
const UNMARKED_VIP_LEVEL = 2;
/** Values of the preference `HUAFEI_EXCHANGE_GUIDE`. */
const GUIDE = { due: 1, shown: 2 };

/** A prize that costs phone credit. */
export class SynthesisItem extends ExchangeCell {
  static readonly isVideoType = isVideoType;
  itemData!: SynthesisEntry;
  private shop!: CellHost;

  init(entry: SynthesisEntry, shop: CellHost) {
    this.itemData = entry;
    this.shop = shop;
    const { activityParam: activity, awardsType } = entry;
    // Small cash counts as a stock of one, whatever repoNum says. Activity prizes get no count
    // here and show their tips in place of the stock.
    if (!activity) this.surplusTimes = this.isSmallCash ? 1 : entry.repoNum;
    const mark = this.markText();
    this.showCard({
      look: this.is(PRIZE_TYPES.phoneCredit, 30)
        ? 'gold'
        : awardsType === PRIZE_TYPES.cash
          ? 'epic'
          : 'plain',
      title: entry.awardsName,
      picture: entry.awardsImage,
      note: activity ? activity.activityTips : stockText(this.surplusTimes),
      tag: cornerText(entry.cornerDesc),
      price: `${entry.rmbAmount}话费`,
      onBuy: () => this.onSysthesis(),
      children: mark && <CornerTag name="mark" text={mark} x={68} y={6} />,
    });
    // Must follow showCard, which builds the button.
    if (activity?.isGray) this.node.find('BuyBtn', Button)!.disabled = true;
    if (this.is(PRIZE_TYPES.phoneCredit, 30)) this.initGoalPrize();
  }

  onSysthesis() {
    // The lock is tested first, so a second tap during an exchange brings up no message.
    if (this.isExchange || !this.mayExchange()) return;
    this.isExchange = true;
    const { awardsType } = this.itemData;
    // Small cash is tested before cash in general; otherwise 1元红包 would open the red packet popup.
    if (INSTANT_TYPES.includes(awardsType)) this.exchange();
    else if (this.isSmallCash) this.exchangeSmallCash();
    else if (awardsType === PRIZE_TYPES.cash) this.openCashOut();
    else this.exchangeWithReceiver();
  }

  private is(type: number, yuan: number) {
    return this.itemData.awardsType === type && this.itemData.rmbAmount === yuan;
  }

  private get isSmallCash() {
    return isSmallCash(this.itemData.awardsType, this.itemData.rmbAmount);
  }

  private markText() {
    // Comes before the other cases, so 30 yuan of cash at this level goes without its VIP礼.
    if (this.itemData.vipLevel === UNMARKED_VIP_LEVEL) return undefined;
    if (this.is(PRIZE_TYPES.cash, 1)) return '新人礼';
    if (this.is(PRIZE_TYPES.cash, 30)) return 'VIP礼';
    return this.is(PRIZE_TYPES.phoneCredit, 30) ? '免费领' : undefined;
  }

  /** The 30 yuan of phone credit that newcomers collect towards. */
  private initGoalPrize() {
    const account = gx.account;
    const mark = this.node.find('mark');
    // Missing when markText gave no text.
    if (mark) {
      mark.active = account.phoneConfig.isSumFirst;
      this.shop.itemFlag = mark;
    }
    // The preference is read back as a string, hence Number. An unset one doesn't equal 1 either,
    // so no guide shows.
    if (Number(gx.GameManager.getItem('HUAFEI_EXCHANGE_GUIDE')) !== GUIDE.due) return;
    const onTap = () => {
      // Catches a missing VIP level before onSysthesis would, so the guide offers a popup instead
      // of a plain toast.
      if (account.vipLevel < (this.itemData.vipLevel ?? 0)) Popup('ExchangeVipLimitPop').show();
      else this.onSysthesis();
    };
    this.highlight(this.shop, onTap, () => {
      // Stored so that cells built later don't start the guide again.
      gx.GameManager.setItem('HUAFEI_EXCHANGE_GUIDE', GUIDE.shown);
      const menu = gx.ControlManager?.menuLayer;
      menu?.initGetCoinsButton?.();
      menu?.initRoomGiftButton?.();
      newBuryingPoint('A_VELQUIN0001000200');
    });
  }

  /** Tells the player about the first check that fails. */
  private mayExchange(): boolean {
    const account = gx.account;
    const { composeState, rmbAmount, cannonLevel = 0, vipLevel = 0 } = this.itemData;
    // The order decides which message is seen: a player short of both credit and stock hears about
    // the credit. An unset composeState is reported as missing credit too.
    const isAllowed = passesChecks(
      (!composeState || account.phoneConfig.yuan < rmbAmount) && '您的话费不足哦，多多打鱼能获得更多话费',
      countRefusal(),
      this.isSoldOut && '当前商品库存不足，请您明天再来兑换！',
    );
    if (!isAllowed) return false;
    // The cannon level is enforced for 1 yuan of cash only. If the popup closes with a true
    // result, the shop closes as well.
    if (this.is(PRIZE_TYPES.cash, 1) && account.ownCannonLevel < cannonLevel) {
      Popup('ExchangeUnlockPop').show(undefined, (leaves) => leaves && closePopup(this.shop));
      return false;
    }
    if (account.vipLevel >= vipLevel) return true;
    if (this.is(PRIZE_TYPES.cash, 30)) Popup('VipPrivilegeNewPop').show();
    else Toast(vipRefusal(vipLevel)).show();
    return false;
  }

  private exchangeSmallCash() {
    // Binding a phone comes first. The order isn't resumed afterwards; the player has to tap
    // again.
    if (gx.account.canBindPhone) {
      Popup('PhoneBindPop').show((pop) => pop.init(true));
      this.unlock();
      return;
    }
    // A request that ends without success unlocks in `finally`. After a success the callback
    // decides: status 1 keeps the lock for the order, and other values release it.
    Linker('GetWeChatBindStatus')
      .for(this)
      .finally((end) => end !== 'success' && this.unlock())
      .request((status) => {
        if (status === 1) return this.exchange();
        Popup('CashOutGuidePop').show();
        this.unlock();
      }, 'ignore');
  }

  /**
   * The cell stays locked until the popup ends, whatever its outcome.
   */
  private openCashOut() {
    Popup('RedPacketPop')
      .finally(this.unlock)
      .show((pop) => pop.initView(this.itemData, this));
  }

  private exchangeWithReceiver(isRetry = false) {
    askForReceiver(this.itemData.awardsType, (isSaved) => (isSaved ? this.exchange(isRetry) : this.unlock()));
  }

  private exchange(isRetry = false) {
    this.send(
      synthesisRequest(this.itemData),
      () => this.onExchanged(),
      (code) => {
        if (code === PHONE_USED) warnOfUsedPhone();
        // Retries once, and only through the receiver form: automatic retries could loop for ever.
        if (code !== NO_RECEIVER || isRetry || !this.mayExchange()) return;
        // Locks the cell again while the form is open. Passing true below makes a second
        // NO_RECEIVER end the attempt.
        this.isExchange = true;
        this.exchangeWithReceiver(true);
      },
    );
  }

  /** Also runs when the shop has closed meanwhile, since the prize is the player's all the same. */
  private onExchanged() {
    const { itemData, shop } = this;
    const { awardsName, activityParam } = itemData;
    // isFirst has to be read before the refresh below, which reloads phoneConfig and may clear it.
    if (awardsName === '30元话费' && gx.account.phoneConfig.isFirst) bus.emits(SYNTHETIC_SUCCESS);
    refreshAfterSynthesis();
    this.updateSurplusTimes();
    if (shop.isValid) shop.update30View(false);
    // The callback runs after the award: activity prizes and small cash leave the shop, while
    // other cells stay with their reduced stock.
    this.showAward(prizeRow(itemData), () => {
      toastLater(AFTER_POPUP, successText('合成成功', awardsName));
      if (activityParam || this.isSmallCash) this.node.destroy();
    });
  }
}
