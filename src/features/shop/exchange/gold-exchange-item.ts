import { CCGlobal, closePopup, gx, Linker, newBuryingPoint, passesChecks, Toast } from '#framework';
import { RefreshUserCoinsMsg } from '#src/platform/account/messages.ts';
import { PRIZE_TYPES, STORM_CORNER } from '#src/platform/prize-types.ts';
import { askForReceiver } from '../prizes/receiver.ts';
import { isAllotted } from './catalogue.ts';
import type { GoldEntry } from './endpoints.ts';
import {
  type CellHost,
  cornerText,
  countRefusal,
  ExchangeCell,
  prizeRow,
  stockText,
  vipRefusal,
} from './exchange-cell.tsx';

/** Seconds to wait for the room server's response before the cell accepts taps again. */
const ROOM_TIMEOUT = 3;
/** Seconds before the shop closes after a refused guided exchange, so that the player can read the reason. */
const REFUSAL_SECONDS = 2;

/** A prize that costs coins. */
export class GoldExchangeItem extends ExchangeCell {
  itemData!: GoldEntry;
  /** Whether the remaining count applies. */
  isLimited = false;
  private shop!: CellHost;
  /** True when the warhead storm guide has led here. The guide continues after the exchange. */
  private isGuided = false;

  init(entry: GoldEntry, shop: CellHost) {
    this.itemData = entry;
    this.shop = shop;
    this.isLimited = shop.userMark && isAllotted(entry);
    if (this.isLimited) this.surplusTimes = entry.surplus;
    this.showCard({
      look: 'gold',
      title: this.prize.awardsName,
      picture: this.prize.awardsImage,
      note: stockText(this.surplusTimes),
      tag: cornerText(entry.cornerDesc),
      price: `${entry.amount}金币`,
      onBuy: () => this.onGoldExchangeBuy(),
    });
    if (!this.isStormPrize || !shop.needStormGuide) return;
    const onTap = () => {
      this.isGuided = true;
      if (!this.onGoldExchangeBuy()) shop.after(REFUSAL_SECONDS, () => closePopup(shop));
    };
    this.highlight(shop, onTap, () => newBuryingPoint('A_VELQUIN0115000008'));
  }

  /** Returns whether an exchange has started. */
  onGoldExchangeBuy(): boolean {
    if (this.isExchange) return false;
    const { coins, isVisitor, vipLevel } = gx.account;
    const { amount, vipLimit = 0 } = this.itemData;
    const isAllowed = passesChecks(
      coins < amount && '您的金币不足，参与游戏及活动可获得大量金币',
      this.isSoldOut && '库存不足，暂时不能购买哦~',
      isVisitor && '您是游客状态，需要先绑定账号才能兑奖哦',
      vipLimit > vipLevel && vipRefusal(vipLimit),
      !this.isStormPrize && countRefusal(),
    );
    if (!isAllowed) return false;
    this.isExchange = true;
    this.settleRoomCoins(() => {
      const { awardsType } = this.prize;
      if (awardsType === PRIZE_TYPES.gameItem) this.exchange();
      else askForReceiver(awardsType, (isSaved) => (isSaved ? this.exchange() : this.unlock()));
    });
    return true;
  }

  private get prize() {
    return this.itemData.awardsList[0];
  }

  private get isStormPrize() {
    return this.itemData.cornerDesc === STORM_CORNER;
  }

  /** In a room, the room server must save the player's coins before the platform spends them. */
  private settleRoomCoins(done: () => void) {
    const link = gx.WSLinkManager;
    if (!link) return done();
    const timeout = this.after(ROOM_TIMEOUT, () => {
      link.off(RefreshUserCoinsMsg, this);
      this.unlock();
    });
    const onSettled = () => {
      timeout.cancel();
      done();
    };
    link.once(RefreshUserCoinsMsg, onSettled, this);
    link.send(RefreshUserCoinsMsg);
  }

  private exchange() {
    const order = Linker('GetExchange', { platform: CCGlobal.platform, productId: this.itemData.bizId });
    this.send(order.showLoading(true), () => {
      const account = gx.account;
      account.refreshAccount();
      account.propsConfig.updateUserProp();
      this.updateSurplusTimes();
      this.showAward(prizeRow(this.prize), () => {
        Toast('兑换成功,请到兑奖记录或背包中查看！').show();
        if (this.isStormPrize) this.node.destroy();
        if (this.isGuided) closePopup(this.shop, 'changed');
      });
    });
  }
}
