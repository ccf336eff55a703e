/*
 * Sells the month-end packs, one tier on the screen at a time. Opening loads the products once and
 * builds the tabs; `loadTier` then requests the state of a tier, and its reply passes through
 * `showTier` for the pack's fixed contents and `showState` for counts, prizes and VIP rows. The
 * selected tab can run ahead of `shown` while a request is pending, so the actions on the body use
 * `shown`. Purchases, claims and a new day lead back to `loadTier` when the state must be fetched
 * again.
 */
import { easings, Label, type Node, type Parts, RichText, Sprite, scaleTo, screen } from '#engine';
import { dateOf, gx, Linker, newBuryingPoint, Popup, RequestLock, SdkLinker } from '#framework';
import { EVENT_NEW_DAY, type MallProduct, PRODUCT_TYPES } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import {
  AwardRow,
  ClaimView,
  colors,
  FeatureFrame,
  FrameWell,
  forgetContent,
  Glory,
  inTenths,
  loadContent,
  PagedList,
  type PagedListView,
  PushButton,
  Sparkles,
  TabBar,
  type TextButton,
  text,
} from '#ui';
import { closeEventPopup, closeIfEnded } from '../event-end.ts';
import { RuleButton } from '../rule-button.tsx';
import type { TierState } from './endpoints.ts';
import { DrawStatus, sortVipRows, TIER_NAMES, type VipRow, vipRowsOf } from './tiers.ts';

const FIRST_BUY_EVENT = 185;
const TIME_FORMAT = 'yyyy/MM/dd hh:mm';
/** In these packs, the award types of phone credit and shopping cards. */
const MONEY_TYPES = [3, 4];
/**
 * Indexed by tier, so the order must match that of `TIER_NAMES`.
 */
const TIER_PICTURES = [
  'chest-wood',
  'chest-wood-open',
  'chest-silver',
  'chest-silver-open',
  'chest-gold',
  'chest-gold-open',
  'coins-4',
  'jewels-4',
];
/**
 * Shared by the VIP list and its rows, so that the row height in the list fits the frame.
 */
const VIP_ROW = { width: 420, height: 78 };

/**
 * Returns a copy in which only the awards of the money types pass through `inTenths`. A product
 * without awards stays without them.
 */
const readTier = (tier: MallProduct): MallProduct => ({
  ...tier,
  awardsList: tier.awardsList?.map((award) =>
    MONEY_TYPES.includes(award.awardsType) ? inTenths(award) : award,
  ),
});

/** The month-end gift: eight packs, each with a daily limit, a lucky draw and extras for VIPs. */
export class MonthEndPop extends OfferPop {
  readonly outsideClose = false;
  declare closeResult: 'hide';
  toggles!: TabBar;
  body!: Node;
  period!: Label;
  tierName!: Label;
  hero!: Sprite;
  topRow!: AwardRow;
  bottomRow!: AwardRow;
  listPrice!: Label;
  limit!: Label;
  remaining!: Label;
  buy!: TextButton;
  luckyTitle!: Label;
  luckyPrize!: AwardRow;
  winners!: TextButton;
  vipLevel!: RichText;
  vipList!: PagedListView<VipRow>;
  private tiers: MallProduct[] = [];
  /** The index of the tier on the screen. */
  private shown = 0;
  /**
   * Unknown until the first state arrives. Closing before that gives no "hide", so the opener
   * keeps its button.
   */
  private endTime?: number;
  /**
   * One lock serves all the VIP rows: the claim request holds it, and each row's button receives
   * it.
   */
  readonly drawing = new RequestLock();

  /**
   * Needs loaded products. The buttons that use it are in the body, which stays inactive until a
   * tier has been shown.
   */
  private get tier() {
    return this.tiers[this.shown]!;
  }

  override onLoad() {
    loadContent(
      this,
      SdkLinker('GetGiftInfoByType', { productType: PRODUCT_TYPES.monthEndGift, sort: 0 }),
      (goods) => {
        // Names, pictures and tabs share the tier's index, so products beyond the last name are
        // cut off.
        this.tiers = goods.slice(0, TIER_NAMES.length).map(readTier);
        this.toggles.setTabs(this.tiers.map(({ price }, index) => `${TIER_NAMES[index]}(${price}元)`));
        this.loadTier(0);
        // Registered only now because `loadTier` needs the products. Purchase counts and claims
        // are daily, so the selected tier is fetched again.
        this.listen(gx.account, EVENT_NEW_DAY, () => this.loadTier(this.toggles.selected));
      },
    );
  }

  /** Loads a tier's limit and prizes, and shows it only with them. After a failure the tier before it stays. */
  loadTier(index: number) {
    const link = Linker('GetMonthEndGiftInfo', { prodcutCode: this.tiers[index]!.productCode });
    // When a request ends without its tier being shown, the tab goes back to the tier still on the
    // screen. It is left alone if the player has chosen another tab meanwhile. Should this run
    // before a successful reply is shown, `showTier` marks the new tab afterwards.
    link.finally(() => {
      if (this.isValid && this.toggles.selected === index && this.shown !== index) this.markTier();
    });
    const show = (state: TierState) => {
      // On the first load both indexes are 0, so the inactive body is what triggers `showTier`.
      // Reloading the visible tier skips it, and the picture's animation doesn't replay.
      if (index !== this.shown || !this.body.active) this.showTier(index);
      this.showState(state);
    };
    // A failure may mean that the event is over, in which case the popup closes with "hide".
    loadContent(this, link, show, (message) => closeIfEnded(this, message));
  }

  private markTier() {
    // Sets the same tabs again, just to move the selection.
    this.toggles.setTabs(this.toggles.tabs, this.shown);
  }

  private showTier(index: number) {
    // Must come first, since `markTier` and the `tier` getter both read it.
    this.shown = index;
    this.markTier();
    this.body.active = true;
    const { price, cornerDesc = '', awardsList: contents = [] } = this.tier;
    // Up to two awards stay in the top row. More are split with the larger half on top: five give
    // three above and two below.
    const onTop = contents.length < 3 ? contents.length : Math.ceil(contents.length / 2);
    this.tierName.string = TIER_NAMES[index]!;
    this.luckyTitle.string = `${TIER_NAMES[index]}幸运奖`;
    this.buy.text = `${price}元`;
    this.listPrice.string = `合计原价:￥${cornerDesc}`;
    this.topRow.awards = contents.slice(0, onTop);
    // With a second row at -74 the top row sits at 20. Alone, it moves to about the middle between
    // them.
    this.topRow.node.y = onTop < contents.length ? 20 : -26;
    this.bottomRow.awards = contents.slice(onTop);
    this.hero.picture = TIER_PICTURES[index]!;
    // Ends a growth still running from the tab before, which would otherwise compete with the new
    // one for the scale.
    this.hero.node.stopActions();
    this.hero.node.scale = 0.5;
    this.hero.node.run(scaleTo(0.3, 1, easings.back.out));
  }

  private showState(state: TierState) {
    const { startDateTime, endDateTime, buyCount, config } = state;
    const { vipLevel } = gx.account;
    // More purchases than the limit count as none remaining: a limit of 3 with 4 bought gives 0,
    // not -1, and disables the button.
    const remaining = Math.max(0, config.giftBuyNumber - buyCount);
    this.endTime = endDateTime;
    this.period.string = [startDateTime, endDateTime]
      .map((time) => dateOf(time).format(TIME_FORMAT))
      .join(' - ');
    this.vipLevel.string = `我的VIP等级：<size=30>${vipLevel}</>`;
    this.limit.string = `限购${config.giftBuyNumber}次`;
    this.remaining.string = `(剩余${remaining}次)`;
    this.buy.disabled = !remaining;
    this.winners.text = `获奖名单(${config.drawNumber})`;
    this.luckyPrize.awards = config.drawAwardConfigs ?? '';
    this.showVipRows(vipRowsOf(state, vipLevel));
  }

  /**
   * Also used after a claim, when the order changes, so the list returns to its top.
   */
  private showVipRows(rows: VipRow[]) {
    this.vipList.show(rows);
    this.vipList.view.scrollToTop();
  }

  onBuy() {
    // Each tier reports its own number, counted from the first: the tier at index 2 gives 187.
    newBuryingPoint(`A_VELQUIN0114000${FIRST_BUY_EVENT + this.shown}`);
    gx.account.openPay(
      this.tier,
      this.whileValid(() => {
        // The limit may be used up.
        this.buy.disabled = true;
        // What was loaded before the purchase has an old count, so it is dropped before the
        // reload. The button stays disabled until `showState` finds purchases remaining.
        forgetContent(this);
        this.loadTier(this.toggles.selected);
      }),
    );
  }

  onClaim(row: VipRow) {
    Linker('DrawMonthEndVipAward', { prodcutCode: this.tier.productCode, vipLv: row.vipLv })
      .holding(this.drawing)
      .request((reply) => {
        // Comes before the validity check, so the player sees the award even if the popup has
        // closed during the request.
        gx.PopupManager.showAwardTipsByData(reply);
        if (!this.isValid) return;
        // Marks the row object itself. If the list still holds that object, sorting and showing
        // its entries again is enough, without another request.
        row.drawStatus = DrawStatus.ALREADY_DRAWED;
        const { entries } = this.vipList;
        // The rows may have been replaced meanwhile, by a state from before the claim.
        if (entries.includes(row)) this.showVipRows(sortVipRows(entries));
        else this.loadTier(this.toggles.selected);
      });
  }

  onWinners() {
    // Passes the tier on the screen rather than the selected tab, whose state may still be
    // loading.
    Popup('MonthEndAwardListPop').show((pop) => pop.init(this.tiers, this.shown));
  }

  onClose() {
    // Uses the end time of the last state received, so an event that ended while the popup was
    // open still yields "hide".
    closeEventPopup(this, this.endTime);
  }
}

/**
 * A claimed row shows a label in place of the button. Otherwise the text is the same whether the
 * row is locked or ready, and only the button's state differs.
 */
const MonthEndVipAwardItem = ({ row, pop }: { row: VipRow; pop: MonthEndPop }) => (
  <FrameWell {...VIP_ROW}>
    <AwardRow awards={row.awards} size={66} gap={8} width={230} x={-82} align="left" quality="epic" />
    {row.drawStatus === DrawStatus.ALREADY_DRAWED ? (
      <Label {...text.count} string="已领取" size={26} color={colors.good} x={124} rotation={-8} />
    ) : (
      <ClaimView
        state={row.drawStatus === DrawStatus.CANT_DRAW ? 'locked' : 'ready'}
        texts={{ locked: `V${row.vipLv}领取`, ready: `V${row.vipLv}领取` }}
        lock={pop.drawing}
        width={156}
        height={64}
        x={124}
        onClaim={() => pop.onClaim(row)}
      />
    )}
  </FrameWell>
);

/**
 * The sections call the popup's methods through `pop` and hand it their views through `part`.
 */
interface SectionProps {
  pop: MonthEndPop;
  part: Parts<MonthEndPop>;
}

/**
 * Holds the views that `showTier` and `showState` fill. The limit is anchored at its right edge
 * and the remaining count at its left, so they meet near the centre whatever their lengths.
 */
const Showcase = ({ pop, part }: SectionProps) => (
  <FrameWell width={420} height={524} x={-112} y={14}>
    <Glory size={290} x={-96} y={158} opacity={150} />
    <Sprite ref={part.hero} width={170} height={170} x={-96} y={164} />
    <Sparkles width={170} height={130} x={-96} y={164} count={4} />
    <Label {...text.gold} ref={part.tierName} size={44} x={96} y={186} />
    <Label {...text.count} ref={part.listPrice} x={96} y={134} fit={200} />
    <AwardRow ref={part.topRow} size={88} width={380} quality="legend" />
    <AwardRow ref={part.bottomRow} size={88} width={380} y={-74} quality="legend" />
    <Label {...text.count} ref={part.limit} anchorX={1} x={-8} y={-146} />
    <Label {...text.count} ref={part.remaining} color={colors.good} anchorX={0} y={-146} />
    <PushButton ref={part.buy} name="buy" width={260} height={84} y={-208} click={() => pop.onBuy()} />
  </FrameWell>
);

/**
 * The VIP list has no loader: its rows arrive through `showVipRows`. The caption of the winners
 * button is only a start, as `showState` adds the number of winners.
 */
const Extras = ({ pop, part }: SectionProps) => (
  <node x={336}>
    <FrameWell width={452} height={188} y={182}>
      <Label {...text.gold} ref={part.luckyTitle} size={28} y={62} />
      <AwardRow ref={part.luckyPrize} size={80} width={190} x={-112} y={-2} quality="legend" />
      <PushButton
        ref={part.winners}
        text="获奖名单"
        look="gold"
        width={210}
        height={66}
        x={104}
        y={-4}
        click={() => pop.onWinners()}
      />
      <Label {...text.body} string="次日0点开启抽奖（仅限购买该档礼包的玩家)" size={19} y={-68} fit={424} />
    </FrameWell>
    <FrameWell width={452} height={326} y={-85}>
      <Label {...text.gold} string="VIP额外奖励" size={28} x={-118} y={132} />
      <RichText {...text.body} ref={part.vipLevel} size={22} x={110} y={132} />
      <PagedList<VipRow>
        ref={part.vipList}
        name="vipList"
        width={VIP_ROW.width}
        height={262}
        y={-25}
        rowHeight={VIP_ROW.height}
        gap={4}
        empty="暂无奖励"
        row={(row) => <MonthEndVipAwardItem row={row} pop={pop} />}
      />
    </FrameWell>
  </node>
);

/**
 * The body starts inactive, so no empty pack is visible before the first state. The tabs, the
 * period and the rule button lie outside it.
 */
export default screen(MonthEndPop, (pop, part) => (
  <FeatureFrame look="royal" title="月末礼包" width={1200} height={664} y={-16} onClose={() => pop.onClose()}>
    <Sprite picture="lobby-month-end" width={96} height={96} x={-212} y={318} zOrder={1} />
    <TabBar
      ref={part.toggles}
      vertical
      width={240}
      height={570}
      x={-450}
      change={(index) => pop.loadTier(index)}
    />
    <node nodeRef={part.body} active={false}>
      <Showcase pop={pop} part={part} />
      <Extras pop={pop} part={part} />
    </node>
    <Label {...text.body} ref={part.period} size={22} x={120} y={-278} />
    <RuleButton click={() => Popup('MonthEndRulePop').show()} />
  </FeatureFrame>
));
