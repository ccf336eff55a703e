/*
 * Shows one crystal offer at a time, lets the player choose a quantity, and exchanges it for
 * crystals plus either daily exchanges or tokens. `init` loads the offers and balances, and
 * `showOffer` then sets the current offer, on which the price, the maximum and both exchange
 * buttons depend. Both buttons run the same checks in the same order before they share one
 * request. After a success the balances are refreshed, the awards are shown and the popup closes
 * with true.
 */
import { type Button, Component, Digits, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup, ROOM, SdkLinker, Toast } from '#framework';
import { type CrystalOffer, PHONE_CREDIT } from '#platform';
import { awardRow } from '#src/platform/popups/awards.ts';
import {
  AwardRow,
  enableArrow,
  type ItemCount,
  keepRequesting,
  loadThrough,
  PageArrow,
  Panel,
  PushButton,
  propIds,
  Sparkles,
  Stepper,
  text,
} from '#ui';
import { Balances, balances, bulletOf, CrystalFrame, crystals, prizesOf } from './parts.tsx';

/**
 * These two are the values of `type` in the exchange request, and tell the server what to charge
 * besides crystals.
 */
const WITH_TIMES = 1;
const WITH_TOKENS = 2;
/** An item that appears in replies but is not shown. */
const HIDDEN_ITEM = propIds.crystalToken;

/** One row for each item, in the order of first appearance. */
export function mergeAwards(items: ItemCount[]) {
  // A Map keeps the order of first insertion, which gives the rows their order: items 3 x 2, 5 x
  // 1, 3 x 4 become 3 x 6, 5 x 1.
  const totals = new Map<number, number>();
  for (const { propId, propNum } of items) totals.set(propId, (totals.get(propId) ?? 0) + propNum);
  totals.delete(HIDDEN_ITEM);
  return [...totals].map(([propId, count]) => awardRow(propId, count));
}

/** Exchanges crystals for one offer, using the day's exchanges or tokens. Its result is true after an exchange. */
export class CrystalExchangePop extends Component {
  readonly outsideClose = false;
  declare closeResult: boolean;
  prizes!: AwardRow;
  price!: Digits;
  quantityControls!: Node;
  quantityLabel!: Digits;
  timesNote!: Label;
  tokenNote!: Label;
  previous!: Button;
  next!: Button;
  /**
   * The position of `offer` in `crystalConfig`. Both change together in `showOffer`.
   */
  private index = 0;
  /**
   * Undefined until loading has finished. Until then `onMax` and both exchange methods do nothing.
   */
  private offer?: CrystalOffer;
  /**
   * At least 1, which `changeQuantity` and `onMax` ensure. It may exceed what the player can pay
   * for; the exchange methods check that.
   */
  private quantity = 1;
  /** Whether one of the room's gift packs, which hold tokens, can still be bought. */
  private hasGiftOnSale = false;
  /** Stays set after a success, since the popup then closes. */
  private isExchanging = false;

  /**
   * The packs are requested independently of the offers. Until a reply comes, `hasGiftOnSale` is
   * false, and a player short of tokens gets the toast instead of the pack popup.
   */
  override onLoad() {
    newBuryingPoint('A_VELQUIN0117001026');
    keepRequesting(this, SdkLinker('GetNewRoomMail').append(`/${ROOM.crystal}`), (goods = []) => {
      this.hasGiftOnSale = goods.some(({ buyFlag }) => buyFlag === 1);
    });
  }

  /**
   * Must be called after the popup is created, since nothing else loads the offers. `index` is a
   * position in `crystalConfig`; one without an offer leaves the popup unfilled.
   */
  init(index = 0) {
    loadThrough(
      this,
      (done, failed) => {
        // The two loads run in sequence, and `done` follows the second, so an offer is not shown
        // before its balances are there. Balances that are already held are not requested again.
        const { crystalInfo } = crystals();
        const loadBalances = () => (crystalInfo ? done() : crystals().refreshCrystalInfo(done, failed));
        crystals().refreshCrystalConfig(loadBalances, failed);
      },
      () => this.showOffer(index),
    );
  }

  /**
   * Needs no range check of its own, because `showOffer` ignores an index that has no offer.
   */
  step(by: 1 | -1) {
    this.showOffer(this.index + by);
  }

  /**
   * Guards the lower limit alone. Going above the balances is allowed here and refused when the
   * player exchanges.
   */
  changeQuantity(by: 1 | -1) {
    if (this.quantity + by < 1) Toast('兑换数量不能小于一个哦!').show();
    else this.setQuantity(this.quantity + by);
  }

  /**
   * Takes the larger of exchanges and tokens, as the way of paying is not chosen yet. With 950
   * crystals, a price of 100, 3 exchanges and 5 tokens, it is min(9, 5) = 5, which the exchange
   * button then refuses and the token button accepts. With nothing affordable it stays at 1.
   */
  onMax() {
    if (!this.offer) return;
    const held = balances();
    const affordable = Math.floor(held.crystals / this.offer.crystalNum);
    this.setQuantity(Math.max(1, Math.min(affordable, Math.max(held.times, held.tokens))));
  }

  /**
   * Crystals are checked first, so a player short of both sees the crystal toast. When the day's
   * exchanges don't suffice, the VIP privileges are offered as long as a configuration for the
   * next level exists; at the top level a toast is all that is left.
   */
  exchangeWithTimes() {
    const { offer } = this;
    if (!offer || this.isExchanging) return;
    newBuryingPoint('A_VELQUIN0007000167', bulletOf(offer));
    if (this.refusesPrice(offer)) return;
    const { vipLevel, vipConfig } = gx.account;
    if (this.quantity <= balances().times) this.exchange(offer, WITH_TIMES);
    else if (vipConfig.getConfigByVipLevel(vipLevel + 1)) Popup('VipPrivilegeNewPop').show();
    else Toast('今日兑换次数已用完，明日再来哦').show();
  }

  /**
   * Follows the order of `exchangeWithTimes`, but a shortage of tokens leads to the room's gift
   * packs while one can be bought.
   */
  exchangeWithTokens() {
    const { offer } = this;
    if (!offer || this.isExchanging) return;
    newBuryingPoint('A_VELQUIN0007000168', bulletOf(offer));
    if (this.refusesPrice(offer)) return;
    if (this.quantity <= balances().tokens) this.exchange(offer, WITH_TOKENS);
    else if (this.hasGiftOnSale) Popup('GameChargePop').show((pop) => pop.init(ROOM.crystal));
    else Toast('今日兑换令已用完，明日再来哦').show();
  }

  /**
   * Leaves the present offer in place when the index is out of range or the offers are missing.
   */
  private showOffer(index: number) {
    const offers = crystals().crystalConfig ?? [];
    const offer = offers[index];
    if (!offer) return;
    this.index = index;
    this.offer = offer;
    const prizes = prizesOf(offer);
    // An offer with phone credit hides the quantity controls. Together with the reset to 1 below,
    // this limits it to one per exchange.
    const hasCredit = prizes.some(({ propId }) => propId === PHONE_CREDIT);
    const prize = hasCredit ? '话费' : '弹头';
    this.prizes.awards = prizes;
    this.quantityControls.active = !hasCredit;
    this.timesNote.string = `（有概率获得${prize}）`;
    this.tokenNote.string = `（必定获得${prize}）`;
    enableArrow(this.previous, index > 0);
    enableArrow(this.next, index < offers.length - 1);
    // Must come after `this.offer` is set, as the total price is computed from it. It also drops
    // the quantity chosen for the previous offer.
    this.setQuantity(1);
  }

  /**
   * The one place that writes the quantity, so that its label and the total price stay in step
   * with it.
   */
  private setQuantity(quantity: number) {
    this.quantity = quantity;
    this.quantityLabel.string = quantity;
    this.price.string = quantity * (this.offer?.crystalNum ?? 0);
  }

  /**
   * Returns true when the exchange must stop, and has then told the player why. The whole quantity
   * counts: 3 at 100 crystals each need 300.
   */
  private refusesPrice({ crystalNum }: CrystalOffer) {
    const isShort = this.quantity * crystalNum > balances().crystals;
    if (isShort) Toast('您的魔晶余额不足').show();
    return isShort;
  }

  /**
   * Expects that the caller has checked the price and the balance.
   */
  private exchange({ id }: CrystalOffer, type: 1 | 2) {
    newBuryingPoint(type === WITH_TIMES ? 'A_VELQUIN0117001027' : 'A_VELQUIN0117001028');
    this.isExchanging = true;
    Linker('GetCrystalExchange', { exchangeId: id, num: this.quantity, type })
      .showLoading(true)
      .finally((end) => {
        // Any end other than a success unlocks the buttons, so the player can try again.
        this.isExchanging = end === 'success';
      })
      .request(({ addInfo = [] } = {}) => {
        // The exchange has changed the balances, and `init` reuses the held ones when the popup is
        // next opened, so they are fetched anew here.
        crystals().refreshCrystalInfo();
        gx.PopupManager.showAwardTips(
          mergeAwards(addInfo),
          this.whileValid(() => closePopup(this, true)),
        );
      });
  }
}

export default screen(CrystalExchangePop, (pop, part) => (
  <CrystalFrame title="魔晶兑换" width={940} height={620}>
    <Balances y={204} />
    <Panel picture="crystal-tray" width={680} height={280} y={16} />
    <Sprite picture="halo" width={560} height={230} color={0xc08cff} y={66} />
    <AwardRow ref={part.prizes} size={136} gap={28} width={600} quality="legend" y={66} />
    <Sparkles width={420} height={140} y={66} count={4} />
    <PageArrow side={-1} ref={part.previous} x={-390} y={20} click={() => pop.step(-1)} />
    <PageArrow side={1} ref={part.next} x={390} y={20} click={() => pop.step(1)} />
    <Label {...text.body} string="消耗" x={-278} y={-66} />
    <Sprite picture="magicCrystal" width={48} height={48} x={-224} y={-66} />
    <Digits ref={part.price} font="gold" size={38} anchorX={0} fit={130} x={-196} y={-66} />
    <node ref={part.quantityControls} x={70} y={-66}>
      <Stepper gap={112} onStep={(step) => pop.changeQuantity(step)}>
        <Panel picture="purse" width={130} height={52} />
        <Digits ref={part.quantityLabel} font="white" size={34} fit={90} />
      </Stepper>
      <PushButton text="最大" look="plain" width={112} height={64} x={186} click={() => pop.onMax()} />
    </node>
    <PushButton
      text="次数兑换"
      icon="icon-vip"
      look="green"
      width={280}
      height={84}
      x={-170}
      y={-184}
      click={() => pop.exchangeWithTimes()}
    />
    <PushButton
      text="兑换令兑换"
      icon="crystalToken"
      width={280}
      height={84}
      x={170}
      y={-184}
      click={() => pop.exchangeWithTokens()}
    />
    <Label {...text.body} ref={part.timesNote} size={22} x={-170} y={-248} />
    <Label {...text.gold} ref={part.tokenNote} size={22} x={170} y={-248} />
  </CrystalFrame>
));
