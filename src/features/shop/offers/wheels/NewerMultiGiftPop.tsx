import { Digits, Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { closePopup, deviceSeconds, gx, Linker, Popup, SdkLinker, Sound, Toast } from '#framework';
import { COIN, type MallProduct, type NewerMultiData, PRODUCT_TYPES } from '#platform';
import { ask } from '#src/platform/ask.ts';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { breathe, offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  CountdownLabel,
  colors,
  FeatureFrame,
  FrameWell,
  forgetContent,
  HelpButton,
  loadThrough,
  PrizeWheel,
  PushButton,
  Showpiece,
  type TextButton,
  timeUnits,
  type Wheel,
} from '#ui';

/** Preference key: when the offer ends, in seconds of the device's clock. */
const END_KEY = 'NEW_MULTI_END';
const WINDOW_SECONDS = 604_800;
/** Seconds from the wheel's stop to the result, and from that to the award list. */
const RESULT_DELAY = 0.35;
const AWARD_DELAY = 2;

interface Offer {
  product: MallProduct;
  coin: number;
  multipliers: number[];
}

type Show = (data: NewerMultiData, product?: MallProduct) => void;

/**
 * The sector that a rise of the coin total stands for, or -1 while the coins have not arrived. The nearest multiplier
 * counts, because shots and bonuses change the total too.
 */
function sectorOf(gain: number, { coin, multipliers }: Offer) {
  if (gain < (coin * Math.min(...multipliers)) / 2) return -1;
  const distances = multipliers.map((multiplier) => Math.abs(multiplier * coin - gain));
  return distances.indexOf(Math.min(...distances));
}

function timeLeftText(left: number) {
  const { allHours, minutes, seconds } = timeUnits(left);
  return `${allHours}时${minutes}分${seconds}秒`;
}

const Amounts = (props: { coinsTitle: string; coins: number; timesTitle: string; times: number }) => (
  <node>
    <Label {...offerText.line} string={props.coinsTitle} y={112} />
    <Layout gapX={10} width={380} height={64} y={60}>
      <Sprite picture="coin" width={60} height={60} />
      <Digits font="gold" string={`x${props.coins}`} size={56} fit={290} />
    </Layout>
    <Label {...offerText.line} string={props.timesTitle} y={-6} />
    <Label {...offerText.headline} string={`x${props.times}倍`} size={84} y={-72} nodeRef={breathe} />
  </node>
);

/** A coin pack that a wheel multiplies after the payment. The server decides; the wheel only reveals. */
export class NewerMultiGiftPop extends OfferPop {
  readonly outsideClose = false;
  /** `hide`: the offer is over. `buy`: something was bought in this popup. */
  declare closeResult: { hide: boolean; buy: boolean };
  wheel!: Wheel;
  view!: Node;
  timeLeft!: CountdownLabel;
  ruleButton!: Node;
  rotateButton!: TextButton;
  private offer?: Offer;
  private rule = '';
  private hasBought = false;
  /** From the payment's success until the next pack is shown. */
  private isSpinning = false;

  /** From the tap on the button until the next pack is shown. */
  private get isBusy() {
    return this.isSpinning || Boolean(gx.account.isOpenPayCalled);
  }

  override update() {
    const { rotateButton, isBusy } = this;
    if (rotateButton.disabled === isBusy) return;
    rotateButton.disabled = isBusy;
    // The pack may have been bought, also from a popup that was closed during the payment.
    if (!isBusy) this.init();
  }

  /** Without data it fetches them. */
  init(data?: NewerMultiData) {
    // A pack that has been bought is not sold again when a request fails.
    this.offer = undefined;
    this.rotateButton.node.active = false;
    forgetContent(this);
    loadThrough(
      this,
      (done: Show, failed) => this.load(data, done, failed),
      (...content) => this.show(...content),
    );
  }

  private load(given: NewerMultiData | undefined, done: Show, failed: () => void) {
    const takeProducts = (products: MallProduct[] = []) => {
      const take = (data: NewerMultiData = {}) => {
        const product = products.find(({ productCode }) => productCode === data.shopId);
        // Without a mark nothing is left to buy.
        if (data.mark && !product) failed();
        else done(data, product);
      };
      if (given) take(given);
      else ask(Linker('GetNewerMultiData').for(this), take, failed);
    };
    const query = { productType: PRODUCT_TYPES.newcomerMultiplier, sort: 0 };
    ask(SdkLinker('GetGiftInfoByType', query).for(this), takeProducts, failed);
  }

  private show({ mark, rule = '', coin = 0, timesArr = [] }: NewerMultiData, product?: MallProduct) {
    if (!mark || !product) {
      if (this.hasBought) Popup('NewerMultiSuccessPop').show();
      this.close(true);
      return;
    }
    const game = gx.GameManager;
    if (!game.getItem(END_KEY)) game.setItem(END_KEY, deviceSeconds() + WINDOW_SECONDS);
    const end = Number(game.getItem(END_KEY));
    if (end <= deviceSeconds()) {
      this.close(true);
      return;
    }
    this.timeLeft.countDown(end - deviceSeconds(), () => this.expire(), { showsZero: true });
    this.rule = rule;
    this.ruleButton.active = rule !== '';
    const maxMulti = Math.max(...timesArr);
    this.offer = {
      product: { ...product, failPopup: 'NewerMultiFailPop', maxMulti, dontShowAward: true },
      coin,
      multipliers: timesArr,
    };
    this.wheel.sectors = timesArr.map((times) => ({ text: `${times}倍` }));
    this.wheel.reset();
    this.rotateButton.text = `${product.price}元转一次`;
    this.rotateButton.node.active = true;
    redraw(this.view, <Amounts coinsTitle="基础金币" coins={coin} timesTitle="最高可翻" times={maxMulti} />);
  }

  /** Closes the expired offer, after any payment and spin in progress have finished. */
  private expire() {
    if (this.isBusy) this.after(1, () => this.expire());
    else this.close(true);
  }

  onRotateClick() {
    const { offer } = this;
    if (!offer || this.isBusy) return;
    const account = gx.account;
    const before = account.coins;
    const sector = () => sectorOf(account.coins - before, offer);
    const reveal = () => this.turn(sector(), offer);
    account.openPay(offer.product, () => {
      this.hasBought = this.isSpinning = true;
      // Some hosts report the payment before the account has been refreshed.
      if (sector() < 0) account.refreshAccount(undefined, reveal);
      else reveal();
    });
  }

  private turn(sector: number, { coin, multipliers }: Offer) {
    const times = multipliers[sector];
    if (times === undefined) {
      Toast('支付成功，翻倍金币稍后到账').show();
      this.isSpinning = false;
      return;
    }
    const coins = Math.round(coin * times);
    // Shown at once if the player has closed the popup during the payment.
    const showAward = this.inAnyCase(() =>
      gx.PopupManager.showAwardTips([{ propId: COIN, propNumAdd: coins }]).finally(() => {
        this.isSpinning = false;
      }),
    );
    if (!this.isValid) return;
    this.wheel.stopOn(sector, () =>
      this.after(RESULT_DELAY, () => {
        this.showResult(times, coins);
        this.after(AWARD_DELAY, showAward);
      }),
    );
  }

  private showResult(times: number, coins: number) {
    Sound.playSound('sCoinsBoom');
    redraw(this.view, <Amounts coinsTitle="获得金币" coins={coins} timesTitle="恭喜转到" times={times} />);
  }

  onRuleClick() {
    Popup('WideRulePop').show((pop) => pop.init(this.rule));
  }

  override onGameBack() {
    if (!this.isSpinning) this.close(false);
  }

  private close(hide: boolean) {
    this.timeLeft.stop();
    closePopup(this, { hide, buy: this.hasBought });
  }
}

export default screen(NewerMultiGiftPop, (pop, part) => (
  <FeatureFrame
    title="新手翻倍礼包"
    width={1040}
    height={600}
    look={0xf03c8c}
    onClose={() => pop.onGameBack()}
  >
    <Showpiece size={360} x={-240} y={-22} glow={colors.gold} />
    <PrizeWheel ref={part.wheel} scale={0.92} x={-240} y={-22}>
      <Sprite picture="coin" width={104} height={104} />
    </PrizeWheel>
    <node x={256}>
      <Label {...offerText.small} string="剩余时间" x={-112} y={196} />
      <CountdownLabel
        {...offerText.line}
        ref={part.timeLeft}
        write={timeLeftText}
        size={28}
        anchorX={0}
        x={-56}
        y={196}
      />
      <FrameWell width={420} height={296} y={14} />
      <node ref={part.view} y={10} />
      <PushButton
        name="rotate"
        ref={part.rotateButton}
        look="gold"
        active={false}
        width={320}
        height={92}
        y={-208}
        click={() => pop.onRotateClick()}
      />
    </node>
    <HelpButton
      name="rule"
      nodeRef={part.ruleButton}
      size={68}
      x={-458}
      y={226}
      active={false}
      click={() => pop.onRuleClick()}
    />
  </FeatureFrame>
));
