/*
 * Sells daily packs, arranged as price tabs that each hold a run of day cards. A load fills the
 * tabs and picks one; showing a tier draws its cards and focuses today's, and the focus decides
 * the look of the cards, the arrows and the buy button. The shared state is the chosen tier and
 * the focused day, and the tier must be set before the focus moves. After a purchase only the
 * canBuy values are refreshed, so the tabs and the focus stay where the player left them.
 */
import { type Button, Label, type Node, redraw, ScrollView, Sprite, scaleTo, screen } from '#engine';
import { gx, Linker, newBuryingPoint } from '#framework';
import { EVENT_NEW_DAY, type MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  CornerTag,
  enableArrow,
  FeatureFrame,
  GoldPlate,
  loadContent,
  PageArrow,
  PriceButton,
  TabBar,
  type TextButton,
} from '#ui';
import { ProductCell, TwoRows } from '../award-cells.tsx';
import type { DailyGiftTier } from '../endpoints.ts';

/**
 * The pitch is the card's width plus a gap of 12. It sets the cards' places, the content's width,
 * the scroll steps and the three-card window, so these stay in line.
 */
const CARD = { width: 280, height: 350, pitch: 292 };
const TABS_WIDTH = 720;
const SCROLL_SECONDS = 0.5;
const UNFOCUSED = { scale: 0.88, opacity: 190 };
const CHESTS = ['chest-wood', 'chest-silver', 'chest-gold', 'chest-gold-open'];

/** By day: the analytics ids of a tap on the buy button, and of the purchase. */
const EVENTS = [
  ['A_VELQUIN0114000908', 'A_VELQUIN0114000909'],
  ['A_VELQUIN0114000910', 'A_VELQUIN0114000911'],
  ['A_VELQUIN0114000912', 'A_VELQUIN0114000913'],
  ['A_VELQUIN0114000914', 'A_VELQUIN0114000915'],
];

type Tier = DailyGiftTier & { productList: MallProduct[] };

const hasProducts = (tier: DailyGiftTier): tier is Tier => Boolean(tier.productList?.length);
/**
 * The id of the first product stands for the whole tier. It lets a tier be recognised in a later
 * reply, where the objects and their order may differ.
 */
const idOf = ({ productList }: DailyGiftTier) => productList?.[0]?.bizId;

/**
 * Day counts from 0, so the title adds one. The middle of day 0 is at x = 146 and that of day 1 at
 * 438. The awards are split into halves, with the odd one in the upper row: five give three and
 * two.
 */
function ProduceItem({ product, day, isToday }: { product: MallProduct; day: number; isToday: boolean }) {
  const { awardsList = [] } = product;
  return (
    <GoldPlate
      name={`day-${day}`}
      {...CARD}
      look={isToday ? 0xffa030 : 0x2f9ce8}
      x={(day + 0.5) * CARD.pitch}
    >
      <Sprite picture="halo" width={240} height={150} y={104} opacity={150} />
      <Sprite picture={CHESTS[day] ?? CHESTS.at(-1)} width={104} height={91} x={-62} y={108} />
      <Label {...offerText.headline} string={`第${day + 1}天`} size={34} x={54} y={106} />
      <TwoRows
        cells={awardsList.map((award) => (
          <ProductCell award={award} size={awardsList.length > 4 ? 72 : 92} quality="epic" />
        ))}
        upper={Math.ceil(awardsList.length / 2)}
        pitch={100}
        width={CARD.width}
        y={-48}
      />
      {isToday && <CornerTag text="今日" x={104} y={158} rotation={10} />}
    </GoldPlate>
  );
}

/** Daily gift bags: each price has a run of day cards, of which today's can be bought. */
export class DailyGiftbagPop extends OfferPop {
  tabBar!: TabBar;
  tabMarks!: Node;
  scroller!: ScrollView;
  leftArrow!: Button;
  rightArrow!: Button;
  buyButton!: TextButton;
  private tiers: Tier[] = [];
  private tier?: Tier;
  private cards: readonly Node[] = [];
  private focus = 0;

  override onLoad() {
    this.load();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.load());
  }

  /**
   * Tiers without products are dropped here, which lets the code after it rely on a first product
   * in each tier.
   */
  private load() {
    loadContent(this, Linker('GetDailyGift').showMessage(false), (tiers) =>
      this.showTabs(tiers.filter(hasProducts).sort((a, b) => a.showIndex - b.showIndex)),
    );
  }

  private showTabs(tiers: Tier[]) {
    // The player's choice stays when the new day's tiers come.
    const { tier: chosen } = this;
    // If the chosen tier is gone, or none is marked as default, the search gives -1 and the first
    // tab is taken. Among several defaults the last wins: marks of 0, 1, 1 give index 2.
    const first = Math.max(
      0,
      chosen
        ? tiers.findIndex((tier) => idOf(tier) === idOf(chosen))
        : tiers.map(({ defaultShow }) => Boolean(defaultShow)).lastIndexOf(true),
    );
    const products = tiers.map(({ productList }) => productList[0]!);
    // The tabs are centred on 0. With four of them the right edges are at -180, 0, 180 and 360.
    const rightEdge = (index: number) => ((index + 1) / tiers.length - 0.5) * TABS_WIDTH;
    // Stored before showTier runs, since that looks its tier up here by index.
    this.tiers = tiers;
    this.tabBar.setTabs(
      products.map(({ price }) => `${price}元礼包`),
      first,
    );
    redraw(
      this.tabMarks,
      <node>
        {products.map(
          ({ cornerDesc }, index) =>
            cornerDesc === '推荐' && <CornerTag text="推荐" x={rightEdge(index) - 26} y={28} rotation={10} />,
        )}
      </node>,
    );
    this.showTier(first);
  }

  showTier(index: number) {
    const tier = this.tiers[index];
    // Also covers an empty list, where index 0 has no tier.
    if (!tier) return;
    const { productList, showIndex } = tier;
    const { content } = this.scroller;
    this.tier = tier;
    content.width = productList.length * CARD.pitch;
    // The redrawn node's children are the day cards in order, so an index in cards is a day.
    this.cards = redraw(
      content,
      <node>
        {productList.map((product, day) => (
          <ProduceItem product={product} day={day} isToday={day === showIndex} />
        ))}
      </node>,
    ).children;
    // Zero seconds, so a new tab starts at today's card without scrolling there.
    this.focusOn(showIndex, 0);
  }

  /**
   * A tap during a scroll, or past the first or last card, does nothing.
   */
  step(by: number) {
    if (!this.scroller.isScrolling && this.cards[this.focus + by])
      this.focusOn(this.focus + by, SCROLL_SECONDS);
  }

  private focusOn(day: number, seconds: number) {
    this.focus = day;
    this.scroller.scrollToOffset({ x: day * CARD.pitch }, seconds);
    for (const [index, card] of this.cards.entries()) {
      // Ends a scaling that may still run from the last focus, so that two don't pull the card to
      // different sizes.
      card.stopActions();
      card.run(scaleTo(0.2, index === day ? 1 : UNFOCUSED.scale));
      card.opacity = index === day ? 255 : UNFOCUSED.opacity;
    }
    enableArrow(this.leftArrow, day > 0);
    enableArrow(this.rightArrow, day < this.cards.length - 1);
    this.updateBuyButton();
  }

  /**
   * With showIndex 1 and canBuy 1, day 0 reads as bought, day 1 shows its price and can be tapped,
   * and day 2 shows its price but is disabled. Past days read as bought whether or not they were.
   * Needs a chosen tier.
   */
  private updateBuyButton() {
    const { focus, buyButton } = this;
    const { showIndex, canBuy, productList } = this.tier!;
    const isBought = focus < showIndex || (focus === showIndex && canBuy !== 1);
    buyButton.node.active = focus < productList.length;
    buyButton.text = isBought ? '已购买' : `￥${productList[focus]?.price}`;
    buyButton.disabled = isBought || focus > showIndex;
  }

  onBuyClick() {
    // Both are captured at the tap, so the callback deals with the pack that was paid for even if
    // the player has since moved to another tab or day.
    const { tier, focus } = this;
    const product = tier?.productList[focus];
    if (!tier || !product) return;
    // Days beyond the table have no ids and are simply not logged.
    const [tapped, bought] = EVENTS[focus] ?? [];
    if (tapped) newBuryingPoint(tapped);
    gx.account.openPay(product, () => {
      if (bought) newBuryingPoint(bought, { Recharge_Award: product.awardsList });
      if (!this.isValid) return;
      // Marked at once, so that a failed refresh can't leave it on sale.
      this.setCanBuy([{ ...tier, canBuy: 0 }]);
      this.refreshTiers();
    });
  }

  /** Shows what can still be bought, without changing the tabs. A bag paid before midnight isn't the new day's. */
  private refreshTiers() {
    // An undefined reply becomes an empty list, which changes nothing.
    Linker('GetDailyGift')
      .for(this)
      .request((fresh = []) => this.setCanBuy(fresh), 'ignore');
  }

  /** Tiers are matched by their goods, since a new day may have replaced the list. */
  private setCanBuy(fresh: DailyGiftTier[]) {
    // A tier that isn't in the fresh list keeps its value. The tiers are changed in place, and the
    // chosen one is among them, so the button below sees the new value.
    for (const tier of this.tiers) {
      const current = fresh.find((other) => idOf(other) === idOf(tier));
      if (current) tier.canBuy = current.canBuy;
    }
    this.updateBuyButton();
  }
}

/**
 * The buy button starts inactive and without a price, and updateBuyButton turns it on once a tier
 * is shown. The marks are a layer of their own at the tabs' height, placed by TABS_WIDTH.
 */
export default screen(DailyGiftbagPop, (pop, part) => (
  <FeatureFrame title="每日礼包" width={1060} height={620} look={0x18c0b0}>
    <TabBar ref={part.tabBar} width={TABS_WIDTH} y={212} change={(index) => pop.showTier(index)} />
    <node ref={part.tabMarks} y={212} />
    <ScrollView
      ref={part.scroller}
      horizontal
      vertical={false}
      locked
      width={3 * CARD.pitch}
      height={376}
      y={-10}
    >
      <node height={376} />
    </ScrollView>
    <PageArrow side={-1} ref={part.leftArrow} x={-474} y={-10} click={() => pop.step(-1)} />
    <PageArrow side={1} ref={part.rightArrow} x={474} y={-10} click={() => pop.step(1)} />
    <Label {...offerText.small} string="每档每日限购一次" x={-310} y={-244} />
    <Label {...offerText.small} string="越往后，奖励越丰厚" x={310} y={-244} />
    <PriceButton
      name="BuyBtn"
      ref={part.buyButton}
      price=""
      active={false}
      width={280}
      height={84}
      y={-244}
      click={() => pop.onBuyClick()}
    />
  </FeatureFrame>
));
