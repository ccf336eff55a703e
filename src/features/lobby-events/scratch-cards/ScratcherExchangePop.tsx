/*
 * Lets the player choose a number of super cards and pay for them with coins. `choose` is the one
 * place that sets the number and redraws cost, balance and buttons; `init`, the stepper, a change
 * of coins and a finished exchange all go through it. `onExchange` sends the number and takes the
 * new balance and card count from the reply.
 */
import { type Button, Component, Label, Sprite, screen } from '#engine';
import { gx, Linker, Popup, RequestLock } from '#framework';
import { EVENT_COINS_CHANGE } from '#platform';
import { FeatureFrame, FrameWell, Glory, PushButton, Stepper, text } from '#ui';
import { CARD_LOOKS, magicText } from './looks.ts';
import type { CardCounts } from './use-cards.ts';

/** Exchanges coins for super cards. */
export class ScratcherExchangePop extends Component {
  readonly outsideClose = false;
  number!: Label;
  cost!: Label;
  balance!: Label;
  minus!: Button;
  exchange!: Button;
  private price = 0;
  private count = 1;
  private counts?: CardCounts;
  private readonly lock = new RequestLock();

  init(price: number, counts: CardCounts) {
    this.price = price;
    this.counts = counts;
    // Coins may change while the popup is open, for instance after a purchase; the chosen number
    // is kept and the rest is worked out anew.
    this.listen(gx.account, EVENT_COINS_CHANGE, () => this.choose(this.count));
    this.choose(1);
  }

  /**
   * Stops at 1 but has no upper limit; `choose` disables the exchange instead once the coins don't
   * suffice.
   */
  step(by: number) {
    this.choose(Math.max(1, this.count + by));
  }

  private choose(count: number) {
    const { coins } = gx.account;
    this.count = count;
    this.number.string = String(count);
    this.cost.string = String(this.price * count);
    this.balance.string = String(coins);
    this.minus.disabled = count <= 1;
    this.minus.node.opacity = count <= 1 ? 110 : 255;
    // At a price of 100000, three cards cost 300000, so 250000 coins disable the button while the
    // number can still be changed.
    this.exchange.disabled = coins < this.price * count;
  }

  onExchange() {
    // Kept apart from `count`, which the stepper may change before the reply arrives; the award
    // text must name the number that was sent.
    const convertNum = this.count;
    Linker('ExchangeGuaGuaKaUrl', { convertNum })
      .append(`?convertNum=${convertNum}`)
      .holding(this.lock)
      .showLoading(true)
      .request(({ userCurrCoin, userSupperScratchNum }) => {
        gx.PopupManager.showAwardTips([
          { propImg: CARD_LOOKS.super.picture, propDesc: `X${convertNum}`, name: '高级卷轴' },
        ]);
        gx.account.coins = userCurrCoin;
        this.counts?.setCount('super', userSupperScratchNum);
        // The popup may be closed by now. Balance and card count are updated all the same, but its
        // labels are left alone.
        if (this.isValid) this.choose(1);
      });
  }
}

const CoinRow = ({ caption, y, ref }: { caption: string; y: number; ref: (it: Label) => void }) => (
  <node y={y}>
    <Label {...magicText} string={caption} size={24} anchorX={0} x={-196} />
    <Sprite picture="coin" width={38} height={38} x={-50} />
    <Label {...text.gold} ref={ref} anchorX={0} x={-22} fit={220} />
  </node>
);

export default screen(ScratcherExchangePop, (pop, part) => (
  <FeatureFrame look="royal" title="兑换卷轴" width={780} height={460}>
    <Glory size={260} x={-236} y={40} />
    <Sprite picture={CARD_LOOKS.super.picture} width={180} height={180} x={-236} y={40} />
    <FrameWell width={440} height={230} x={120} y={40}>
      <Label {...magicText} string="转化数量" size={24} anchorX={0} x={-196} y={66} />
      <Stepper gap={136} x={60} y={66} minusRef={part.minus} onStep={(step) => pop.step(step)}>
        <Label {...text.gold} name="number" ref={part.number} size={36} fit={120} />
      </Stepper>
      <CoinRow caption="消耗" ref={part.cost} y={-10} />
      <CoinRow caption="余额" ref={part.balance} y={-70} />
    </FrameWell>
    <PushButton
      text="补充金币"
      look="green"
      width={230}
      x={-140}
      y={-146}
      click={() => Popup('ShopPop').show()}
    />
    <PushButton
      ref={part.exchange}
      text="立即兑换"
      width={230}
      x={140}
      y={-146}
      click={() => pop.onExchange()}
    />
  </FeatureFrame>
));
