/*
 * Sells one of two cards, or shows its owner the days left, from the single product record that
 * the card's endpoint returns. `init` picks the card and starts the first load, and `draw` turns
 * the reply into either a buy button or a panel with the days left. A payment and a new day both
 * go through `reload`, which hides the buy button, asks for the record again and ends in `draw`
 * too. The product kept by `draw` is what the two click handlers work on, so both do nothing
 * before the first reply.
 */
import { Button, having, Label, type Node, redraw, Sprite, screen } from '#engine';
import { gx, Linker, Popup, serverClock } from '#framework';
import { EVENT_NEW_DAY, type MallProduct, SKIN_IDS } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import {
  AwardRow,
  awardAmount,
  bareClock,
  CannonSkinsAssets,
  CountdownLabel,
  FeatureFrame,
  FrameWell,
  Glory,
  keepRequesting,
  loadContent,
  Panel,
  PushButton,
  Sparkles,
  Sway,
  type TextButton,
  text,
} from '#ui';

/**
 * The keys are the values that `init` accepts. `days` and `discount` are only printed on the
 * card's face and are not compared with the product; a discount of 4 reads "4折", that is, 40% of
 * the full price.
 */
const CARDS = {
  week: { endpoint: 'GetWeekCardAward', title: '贵族周卡', days: 7, discount: 4, ground: 'card' },
  month: { endpoint: 'GetMonthCardAward', title: '贵族月卡', days: 30, discount: 5, ground: 'card-epic' },
} as const;

type Card = (typeof CARDS)[keyof typeof CARDS];

const nextGrantText = (left: number) => `( 下次发放时间 ${bareClock(left)} )`;

/** Sells the week card or the month card, or tells its owner how many daily awards are left. */
export class VipCardPop extends OfferPop {
  title!: Label;
  showcase!: Node;
  specialAward!: Node;
  specialPicture!: Sprite;
  specialTitle!: Label;
  awards!: AwardRow;
  buyButton!: TextButton;
  ownedPanel!: Node;
  daysLeft!: Label;
  countdown!: CountdownLabel;
  /**
   * Undefined until the first reply has been drawn.
   */
  private product?: MallProduct;
  private card: Card = CARDS.week;

  init(kind: keyof typeof CARDS) {
    this.card = CARDS[kind];
    this.title.string = this.card.title;
    // The face depends on the chosen card, so it is built here and not in the screen below.
    redraw(this.showcase, <CardFace card={this.card} />);
    // An empty reply draws nothing: the buy button and the owned panel then both stay hidden, as
    // the screen starts them.
    loadContent(this, Linker(this.card.endpoint), ([product]) => product && this.draw(product));
    // The days left and the countdown to midnight are both out of date once the day changes.
    this.listen(gx.account, EVENT_NEW_DAY, () => this.reload());
  }

  onBuy() {
    if (!this.product) return;
    // The days left come from the server, so after a payment the record is requested again and not
    // adjusted here.
    gx.account.openPay(
      this.product,
      this.whileValid(() => this.reload()),
    );
  }

  onSpecialAward() {
    const award = this.product?.awardsList?.[0];
    // The empty remark stands before the spread, so a remark of the award's own replaces it.
    if (award) Popup('DesViewPop').show((pop) => pop.initSDK(this.specialAward, { remark: '', ...award }));
  }

  private reload() {
    // A card that has just been bought is not sold again before its new state has arrived.
    this.buyButton.node.active = false;
    keepRequesting(this, Linker(this.card.endpoint), ([product]) => this.draw(product!));
  }

  private draw(product: MallProduct) {
    // The first award gets the large place and the others share the row: of three awards, one is
    // large and two stand in the row. A missing list counts as empty.
    const { price, vipLeftDays, awardsList: [special, ...others] = [] } = product;
    this.product = product;
    // Both 0 and an absent value mean "not owned", so after a draw exactly one of the buy button
    // and the owned panel is active.
    this.buyButton.node.active = !vipLeftDays;
    this.buyButton.text = `${price}元`;
    this.ownedPanel.active = Boolean(vipLeftDays);
    if (vipLeftDays) {
      this.daysLeft.string = `x${vipLeftDays}`;
      // Hour 24 rolls over to the next day's midnight in the device's time zone: 15:00 on 31
      // January gives 00:00 on 1 February.
      this.countdown.countTo(new Date(serverClock.now).setHours(24, 0, 0, 0));
    }
    this.awards.awards = others;
    // Without a first award its area is left as it is, which is hidden on the first draw.
    if (!special) return;
    this.specialAward.active = true;
    this.specialTitle.string = `${special.awardsName}X${awardAmount(special)}`;
    this.specialPicture.loadPropImage(special.awardsImage, 110, 110);
  }
}

/**
 * The tilted card varies with the product, while the cannon privilege below it is the same for
 * both cards.
 */
const CardFace = ({ card: { ground, title, days, discount } }: { card: Card }) => (
  <node>
    <Glory size={480} y={40} />
    <Panel
      picture={ground}
      width={380}
      height={250}
      y={44}
      rotation={-6}
      also={having(Sway, { y: 7, turn: 1.5 })}
    >
      <Sprite picture="icon-vip" width={130} height={130} x={-100} y={26} />
      <Label {...text.gold} string={`${days}天`} size={76} x={70} y={26} fit={180} />
      <Label {...text.title} string={title} y={-72} />
      <Sprite picture="badge" width={104} height={104} x={180} y={106} rotation={16}>
        <Label {...text.gold} string={`${discount}折`} size={36} />
      </Sprite>
      <Sparkles width={380} height={250} />
    </Panel>
    <FrameWell width={400} height={120} y={-180}>
      <Sprite picture={CannonSkinsAssets.getCannonSkin(SKIN_IDS.noble)} width={110} height={110} x={-130} />
      <Label {...text.gold} string="自动开炮特权" anchorX={0} x={-56} y={22} />
      <Label {...text.body} string="专属炮台“贵族礼炮”" anchorX={0} x={-56} y={-22} fit={240} />
    </FrameWell>
  </node>
);

/**
 * The special award, the buy button and the owned panel start inactive, so that no empty price or
 * count shows before `draw` has run.
 */
export default screen(VipCardPop, (pop, part) => (
  <FeatureFrame look="night" titleRef={part.title} width={1000} height={570} y={-16}>
    <node ref={part.showcase} x={-252} />
    <FrameWell width={470} height={340} x={222} y={52}>
      <Label {...text.heading} string="每天可在邮箱中领取以下奖励" y={136} />
      <Button
        nodeRef={part.specialAward}
        active={false}
        width={420}
        height={120}
        y={48}
        click={() => pop.onSpecialAward()}
      >
        <Glory size={170} x={-140} />
        <Sprite ref={part.specialPicture} x={-140} />
        <Label {...text.gold} ref={part.specialTitle} size={46} x={68} fit={280} />
      </Button>
      <AwardRow
        ref={part.awards}
        size={104}
        gap={20}
        width={430}
        y={-94}
        quality="epic"
        amountStyle="plain"
      />
    </FrameWell>
    <PushButton
      ref={part.buyButton}
      active={false}
      width={300}
      height={92}
      x={222}
      y={-186}
      click={() => pop.onBuy()}
    />
    <node ref={part.ownedPanel} active={false} x={222} y={-184}>
      <Label {...text.heading} string="剩余发放天数" size={30} anchorX={1} x={46} y={22} />
      <Label {...text.gold} ref={part.daysLeft} size={46} anchorX={0} x={58} y={22} />
      <CountdownLabel {...text.body} ref={part.countdown} write={nextGrantText} y={-30} />
    </node>
  </FeatureFrame>
));
