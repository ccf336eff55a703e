/*
 * Draws one pack as a card and reports a tap on its buy button to its owner. The owner calls init
 * once with the product and its position, then passes in countdown texts and marks the card when
 * it is bought. The button and the countdown are worked out from the product in a full redraw.
 */
import { Component, Label, Layout, redraw } from '#engine';
import type { MallProduct } from '#platform';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { CornerTag, FrameWell, GoldPlate, PriceButton, PushButton, Showpiece } from '#ui';
import { ProductCell } from '../award-cells.tsx';

/**
 * Values of the product's buyFlag. Only an exact 0 counts as bought; a missing flag doesn't.
 */
const BUY_STATE = { BUYED: 0, CAN_BUY: 1 };
/** The card that carries the countdown. */
const TIMED_CARD = 1;
/**
 * The same size as the node that FirstChargePop builds for the card.
 */
const WIDTH = 340;
const HEIGHT = 520;

/**
 * Matched to the products by position, starting over after the third: index 3 looks like index 0.
 */
const CARDS = [
  {
    title: '直升千炮',
    tag: '入门',
    tint: 0x2fa8ff,
    glow: 0xc8f4ff,
    tip: '除礼包内容外，如炮等级≥1000倍炮，则获赠钻石*100',
  },
  {
    title: '尊享VIP',
    tag: '人气',
    tint: 0xb850ff,
    glow: 0xffd0ff,
    tip: '解锁VIP1，除VIP1本身权益外，还可解锁更多兑换商品',
  },
  {
    title: '捕鱼神器',
    tag: '超值',
    tint: 0xff5a30,
    glow: 0xffe27a,
    tip: '1000%奖励！捕鱼神器攻速加成20%，限时赠送',
  },
];

/** One of the three first-charge packs. */
export class FirstChargeItem extends Component {
  product!: MallProduct;
  index = 0;
  onBuy?: (card: FirstChargeItem) => void;
  private countdown?: Label;

  /**
   * Returns the card itself, so that the owner can collect it in the same expression.
   */
  init(product: MallProduct, index: number) {
    this.product = product;
    this.index = index;
    this.draw();
    return this;
  }

  updateCountdown(time: string) {
    // The owner sends the time to all cards, and those without a countdown ignore it.
    if (this.countdown) this.countdown.string = time;
  }

  markBought() {
    // The owner made this product as a copy, so the flag doesn't reach the server's reply.
    this.product.buyFlag = BUY_STATE.BUYED;
    this.draw();
  }

  private draw() {
    const { index, product } = this;
    const { icon, price, awardsList = [], buyFlag, countDown = 0 } = product;
    const { title, tag, tint, glow, tip } = CARDS[index % CARDS.length]!;
    const isBought = buyFlag === BUY_STATE.BUYED;
    // The first card can be bought without a countdown, while the others need time left. With a
    // countDown of 0 they read as expired.
    const isBuyable = !isBought && (countDown > 0 || index === 0);
    // Only awards with a "#" in their remark get a cell. Four of them are scaled to 0.8; up to
    // three keep full size.
    const extras = awardsList.filter(({ remark }) => remark?.includes('#'));
    const button = { width: 230, height: 78, y: -198 };
    const card = redraw(
      this.node,
      <GoldPlate width={WIDTH} height={HEIGHT} look={tint}>
        <Showpiece picture={icon} size={160} glow={glow} y={102} />
        <Label {...offerText.headline} string={title} size={36} y={212} />
        <Label {...offerText.line} name="countdown" size={22} y={18} fit={290} />
        <Layout gapX={8} width={WIDTH} y={-46} scale={Math.min(1, 3.2 / extras.length)}>
          {extras.map((award) => (
            <ProductCell award={award} size={88} />
          ))}
        </Layout>
        <FrameWell width={300} height={58} y={-125} />
        <Label {...offerText.small} string={tip} size={18} wrap={280} lineHeight={23} y={-125} />
        {isBuyable ? (
          <PriceButton name="BuyBtn" price={`${price}元`} {...button} click={() => this.onBuy?.(this)} />
        ) : (
          <PushButton text={isBought ? '已购买' : '已到期'} disabled {...button} />
        )}
        <CornerTag text={tag} x={40 - WIDTH / 2} y={HEIGHT / 2 - 20} />
      </GoldPlate>,
    );
    // Looked up again after each redraw, so that it points at the label now on the card. Once the
    // pack is bought it is undefined, and later ticks write nothing.
    this.countdown = isBuyable && index === TIMED_CARD ? card.find('countdown', Label) : undefined;
  }
}
