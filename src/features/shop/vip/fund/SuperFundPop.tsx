/*
 * Lets the player choose a fund by tab, buy it and claim its daily awards. The products loaded in
 * `init` are joined by product code with the fund record that the opener hands in. `drawFund`
 * turns the selected pair into what is visible, and tab changes, ended countdowns, payments,
 * claims and new records all lead back to it. A payment is followed by a fresh record from the
 * server, whereas a claim patches the current record from its own reply.
 */
import { build, having, Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { gx, Linker, Popup, RequestLock, SdkLinker, serverClock, Toast } from '#framework';
import {
  awardRowsOf,
  COIN,
  EVENT_NEW_DAY,
  type FundConfig,
  hasFundAward,
  type MallProduct,
  type SuperFundInfo,
} from '#platform';
import { ask } from '#src/platform/ask.ts';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import {
  CornerTag,
  Countdown,
  CountdownLabel,
  FeatureFrame,
  formatAmount,
  Glory,
  HelpButton,
  keepLoading,
  loadContent,
  notifyBadge,
  PushButton,
  parseAwards,
  Sway,
  TabBar,
  type TextButton,
  text,
  timeUnits,
  twoDigits,
} from '#ui';
import { type FundDay, SuperFundItem } from './super-fund-item.tsx';

/** By fund id, from 1. */
const TIP_PICTURES = ['coins-3', 'coins-4', 'chest-gold-open'];
/**
 * The tab bar is as wide as its tabs need: three offers make 510.
 */
const TAB_WIDTH = 170;
/**
 * The room for the row of days; `drawFund` shrinks a longer row to fit.
 */
const DAYS_WIDTH = 1060;
const EXPIRED_OPACITY = 150;

function drawingTime(left: number) {
  const { days, hours, minutes, seconds } = timeUnits(left);
  return `（剩余领取时间：${days}天${twoDigits(hours)}时${twoDigits(minutes)}分${twoDigits(seconds)}秒）`;
}

/**
 * One tab's content: the product gives the price and the payment, the fund gives the days and
 * their awards.
 */
interface Offer {
  product: MallProduct;
  fund: FundConfig;
}

/** Funds that are bought once and return an award for every day of logging in. */
export class SuperFundPop extends OfferPop {
  readonly outsideClose = false;
  tabs!: TabBar;
  tipPicture!: Sprite;
  tip!: Label;
  days!: Layout;
  buyButton!: TextButton;
  buyingPanel!: Node;
  buyingCountdown!: Countdown;
  drawingCountdown!: CountdownLabel;
  /**
   * The opener's own object until `loadRecord` puts another in its place, which is why `onBought`
   * has to hand the new one over.
   */
  private info: SuperFundInfo = {};
  /**
   * Empty until loaded; `drawFund` then finds no offer and only stops the countdowns.
   */
  private products: MallProduct[] = [];
  private onBought?: (info: SuperFundInfo) => void;
  /**
   * Shared by the day cells and held by the claim request. It belongs to the popup because each
   * redraw builds new cells.
   */
  private readonly drawLock = new RequestLock();

  /** Claims update `info` in place; after a purchase, `onBought` receives the new record. */
  init(info: SuperFundInfo, onBought?: (info: SuperFundInfo) => void) {
    this.info = info;
    this.onBought = onBought;
    loadContent(this, SdkLinker('GetSuperFundPayInfo'), (products) => {
      // Paying grants nothing at once, so the payment must not show an award list.
      // Whether a fund can be bought is in its record.
      this.products = products.map(({ awardsList, buyFlag, ...product }) => product);
      // The tabs come first, since `drawFund` picks its offer by the selected tab.
      this.drawTabs();
      this.drawFund();
    });
    // The number of login days, which opens the awards, is part of the record.
    this.listen(gx.account, EVENT_NEW_DAY, () => this.loadRecord());
  }

  drawFund() {
    // A tab's index is also the offer's index, as `drawTabs` builds the tabs from the same list.
    const offer = this.offers[this.tabs.selected];
    // Another fund may have been drawn before. Its countdown would otherwise run on beside the new
    // one.
    this.buyingCountdown.stop();
    this.drawingCountdown.stop();
    if (!offer) return;
    const bought = this.boughtOf(offer.fund);
    // After a payment it takes a moment until the new record arrives.
    const isPaid = Boolean(bought) || offer.product.buyFlag === 0;
    // A bought fund runs to its own expiry, one that is not bought to the common end of the sale.
    // If the time is missing, 0 lies in the past and the fund counts as expired.
    const endTime = (bought ? bought.fundExpireTime : this.info.buyEndTime) ?? 0;
    const isOpen = serverClock.secondsUntil(endTime) > 0;

    // Between a payment and the new record neither countdown is visible: the fund is paid, but
    // `bought` is still undefined.
    this.buyingPanel.active = isOpen && !isPaid;
    this.drawingCountdown.node.active = isOpen && Boolean(bought);
    // The end of either countdown draws the fund again, so it changes to its expired look without
    // a click.
    if (isOpen)
      (bought ? this.drawingCountdown : this.buyingCountdown).countTo(endTime, () => this.drawFund());

    const { buyButton, days } = this;
    buyButton.node.active = true;
    buyButton.node.opacity = isOpen ? 255 : EXPIRED_OPACITY;
    // Expiry is tested before payment, so a bought fund whose time is over reads "已过期" and not
    // "已投资".
    buyButton.text = !isOpen ? '已过期' : isPaid ? '已投资' : '立即投资';
    buyButton.disabled = !isOpen || isPaid;

    this.drawTip(offer);
    // Sorting works in place, so it is done on a copy and the record keeps its order.
    const cells = [...offer.fund.fundAwardResponses]
      .sort((a, b) => a.id - b.id)
      .map((day) => {
        const onDraw = () => (bought ? this.drawAward(day) : this.offerPurchase());
        // False while a payment waits for its record. The first day is then locked and cannot ask
        // for a second purchase.
        const canStart = isOpen && (bought !== undefined || !isPaid);
        return <SuperFundItem {...{ day, bought, onDraw }} isOpen={canStart} lock={this.drawLock} />;
      });
    redraw(days.node, cells);
    // Read after the redraw, from the new cells. Each takes 144 plus a gap of 7: seven days need
    // 1057 and keep their size, eight need 1208 and are scaled to about 0.88. With no days the
    // division gives Infinity, and the scale stays 1.
    const width = days.node.children.reduce((sum, cell) => sum + cell.width + days.gapX, 0);
    days.node.scale = Math.min(1, DAYS_WIDTH / width);
  }

  /**
   * Reached from the buy button and also from the dialog that a click on the first day opens.
   */
  onBuy() {
    const offer = this.offers[this.tabs.selected];
    const account = gx.account;
    if (!offer || !account.onIsCanBuy(offer.product)) return;
    account.openPay(offer.product, () => {
      // `init` removed the server's flag, so a 0 can only come from here. `offers` wraps the
      // product without copying it, so the mark is still there at the next draw.
      offer.product.buyFlag = 0;
      Toast('恭喜您投资成功！').show();
      // The payment may end after the popup has closed; the record is loaded all the same.
      if (this.isValid) this.drawFund();
      this.loadRecord();
    });
  }

  /** Loads what the player has bought. The opener gets it even if the popup has closed. */
  private loadRecord() {
    keepLoading(this, (_done, failed, showsMessage) => {
      const take = (info?: SuperFundInfo) => {
        // An empty reply counts as a failure, and the record at hand stays in use.
        if (!info) return failed();
        this.info = info;
        if (this.isValid) this.drawFund();
        this.onBought?.(info);
      };
      ask(Linker('GetSuperFundInfo').showMessage(showsMessage), take, failed);
    });
  }

  onRules() {
    Popup('SuperFundRule').show();
  }

  /** The funds that have a product, in the products' order. */
  private get offers(): Offer[] {
    // Worked out on each read, so a new record counts at once. A product without a matching fund
    // yields an empty array, which `flatMap` drops, so it gets no tab.
    return this.products.flatMap((product) => {
      const fund = this.info.fundConfigs?.find(({ productCode }) => productCode === product.productCode);
      return fund ? { product, fund } : [];
    });
  }

  /**
   * Undefined means that the fund has not been bought, or that its record has not arrived yet.
   */
  private boughtOf({ fundId }: FundConfig) {
    return this.info.userFundInfo?.find((bought) => bought.fundId === fundId);
  }

  private drawTabs() {
    const { tabs, offers } = this;
    tabs.node.width = TAB_WIDTH * offers.length;
    tabs.setTabs(offers.map(({ product }) => `${product.price}元`));
    for (const [index, { fund }] of offers.entries()) {
      // The flag is added to the tab's own node, so the tabs must have been set before.
      if (fund.fundShowStatus === 1) tabs.node.children[index]?.addChild(build(<RecommendedFlag />));
    }
  }

  private drawTip({ product, fund }: Offer) {
    // Only coins count towards the promised return: days with 100 coins, 2 of another prop and 200
    // coins give 300.
    const coins = fund.fundAwardResponses
      .flatMap(({ fundAward }) => parseAwards(fundAward))
      .reduce((sum, { propId, propNum }) => sum + (propId === COIN ? propNum : 0), 0);
    // Fund 1 takes the first picture. An id beyond the list, such as 4, falls back to the chest.
    this.tipPicture.picture = TIP_PICTURES[fund.fundId - 1] ?? 'chest-gold-open';
    this.tip.string = `投资${product.price}元，返还${formatAmount(coins)}金币`;
  }

  private offerPurchase() {
    Popup('ToastDialogPop').show((dialog) =>
      dialog
        .setTitle('请先点击立即投资以激活基金，领取高额返利！')
        .setEnsureBtnTxt('立即投资')
        .onEnsure(() => this.onBuy())
        .onCancel(() => {}),
    );
  }

  private drawAward({ id }: FundDay) {
    Linker('DrawSuperFundAward', { drawId: id })
      .holding(this.drawLock)
      .request(({ propertyChange, props, userDrawFundAwardInfo: drawn }) => {
        // Read when the reply arrives, as a newer record may have replaced the old one since the
        // click.
        const { info } = this;
        gx.PopupManager.showAwardTips([...awardRowsOf({ propertyChange }), ...awardRowsOf({ props })]);
        // Only the entry of the claimed fund is exchanged for the one in the reply; the other
        // funds keep theirs.
        info.userFundInfo = info.userFundInfo?.map((bought) =>
          bought.fundId === drawn.fundId ? drawn : bought,
        );
        // Must follow the update, because it looks for awards still open in the record. The badge
        // lies outside the popup, so it is set even if the popup has closed.
        notifyBadge('fund', hasFundAward(info));
        if (this.isValid) this.drawFund();
      });
  }
}

const RecommendedFlag = () => <CornerTag text="推荐" width={76} height={42} x={-52} y={32} rotation={-10} />;

/**
 * The two countdowns share one corner, which works because `drawFund` shows at most one of them.
 */
export default screen(SuperFundPop, (pop, part) => (
  <FeatureFrame look="ember" title="超级基金" width={1130} height={630} y={-18}>
    <Glory size={300} x={-400} y={184} />
    <Sprite ref={part.tipPicture} width={190} height={190} x={-400} y={190} also={having(Sway, { y: 5 })} />
    <Label {...text.gold} ref={part.tip} size={46} x={70} y={212} fit={700} />
    <TabBar ref={part.tabs} x={70} y={130} change={() => pop.drawFund()} />
    <HelpButton name="rules" size={68} x={484} y={130} click={() => pop.onRules()} />
    <Layout ref={part.days} gapX={7} alignX="center" width={DAYS_WIDTH} height={270} y={-50} />
    <node ref={part.buyingPanel} active={false} x={-350} y={-238}>
      <Label {...text.heading} string="购买倒计时" anchorX={1} x={-6} />
      <Countdown ref={part.buyingCountdown} font="gold-clock" size={36} anchorX={0} x={6} />
    </node>
    <CountdownLabel
      {...text.body}
      ref={part.drawingCountdown}
      active={false}
      write={drawingTime}
      x={-340}
      y={-238}
      fit={380}
    />
    <PushButton
      ref={part.buyButton}
      active={false}
      look="gold"
      width={280}
      height={84}
      y={-240}
      click={() => pop.onBuy()}
    />
  </FeatureFrame>
));
