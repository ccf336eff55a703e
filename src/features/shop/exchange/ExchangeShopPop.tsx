/*
 * Shows up to three tabs of prizes, each with its own currency, balance and paged grid of cells.
 * `type` names the current tab, and the page view, balance, arrows and side buttons all follow
 * from it. Opening a tab without pages asks the catalogue for its entries, and `showCells` turns
 * them into cells that get the shop as their host. Cells report a changed balance by an event that
 * bubbles up to the shop. A new day replaces the catalogue and reloads the lists.
 */
import {
  type Button,
  build,
  Component,
  Digits,
  Label,
  Layout,
  Node,
  PAGE_TURNING,
  PageView,
  Sprite,
  screen,
  stage,
} from '#engine';
import { closePopup, gx, isHostType, newBuryingPoint, Popup, ROOM, Sound } from '#framework';
import { EVENT_NEW_DAY, EVENT_REFRESH_ACCOUNT, isFirstToday, isOn } from '#platform';
import {
  enableArrow,
  forgetContent,
  HelpButton,
  keepLoading,
  loadThrough,
  notifyBadge,
  PageArrow,
  Panel,
  PopupFrame,
  PushButton,
  Showpiece,
  TabBar,
  TOUCH_SIZE,
  text,
} from '#ui';
import { Catalogue } from './catalogue.ts';
import { CrystalItem } from './crystal-item.ts';
import { CELL_SIZE, type CellHost, ExchangeCell, REFRESH_BALANCE } from './exchange-cell.tsx';
import { GoldExchangeItem } from './gold-exchange-item.ts';
import { SynthesisItem } from './synthesis-item.tsx';

const TABS = [
  { title: '话费', switch: 'exchange_huafei', currency: 'cardHF', hero: 'icon-gift' },
  { title: '魔晶', switch: 'exchange_crystal', currency: 'magicCrystal', hero: 'magicCrystal' },
  { title: '金币', switch: 'exchange_gold', currency: 'coin', hero: 'coins-4' },
] as const;
const HERO_SIZE = 88;
/**
 * These numbers index TABS and `pageViews`, and openers pass them to `setFirstSate`, so the three
 * orders must stay the same.
 */
const [SYNTHESIS, CRYSTAL, GOLD] = [0, 1, 2];

const CELLS_PER_PAGE = 8;
const GAP = 8;
/**
 * Room for four columns and two rows, which is CELLS_PER_PAGE: 4 × 216 + 16 = 880 wide and 2 × 246
 * + 32 = 524 high. A change to one constant needs the others to follow.
 */
const PAGE = { width: 4 * (CELL_SIZE.width + GAP) + 2 * GAP, height: 2 * CELL_SIZE.height + 4 * GAP };

/** Turns phone credit, crystals and coins into prizes. Every opener calls `setFirstSate`. */
export class ExchangeShopPop extends Component implements CellHost {
  readonly outsideClose = false;
  /** The popup has a result only after the exchange that the warhead storm guide leads to. */
  declare closeResult: 'changed';
  /** One for each tab. */
  readonly pageViews: PageView[] = [];
  tabBar!: TabBar;
  hero!: Node;
  currency!: Sprite;
  balance!: Digits;
  bottomLine!: Label;
  pageNumber!: Label;
  pageLeftBtn!: Button;
  pageRightBtn!: Button;
  phoneChargeBtn!: Node;
  getCrystalBtn!: Node;
  ruleBtn!: Node;
  /** The marker on the 30-yuan phone credit prize. Set by that prize's cell. */
  itemFlag?: Node;
  needStormGuide = false;
  /** The current tab. */
  type = SYNTHESIS;
  /**
   * Tab numbers in the order of the tab bar. With crystals switched off it is [0, 2], so index 1
   * on the bar means the gold tab.
   */
  private enabledTabs: number[] = [];
  private catalogue = new Catalogue(this);

  /** The current tab's cells in order; none until it has loaded. The node of each has a child "BuyBtn". */
  get cells(): ExchangeCell[] {
    return this.pageView.node.getComponentsBelow(ExchangeCell);
  }

  get userMark() {
    return this.catalogue.userMark;
  }

  override onLoad() {
    const account = gx.account;
    const { propsConfig } = account;
    this.enabledTabs = [SYNTHESIS, CRYSTAL, GOLD].filter((tab) => isOn(TABS[tab]!.switch));
    // Starts at -1 instead of a tab, because the opener picks the first one through
    // `setFirstSate`.
    this.tabBar.setTabs(
      this.enabledTabs.map((tab) => TABS[tab]!.title),
      -1,
    );
    // Gold comes first only when both other tabs are switched off.
    if (this.enabledTabs[0] === GOLD) newBuryingPoint('A_VELQUIN0115000009');
    if (isFirstToday('sExchangeTime', 'device')) Sound.playSound('sExchangeShop');

    this.listen(this.node, REFRESH_BALANCE, (event) => {
      // The shop is the event's destination, so it bubbles no further.
      event.stop();
      this.showBalance();
    });
    this.listen(account, EVENT_REFRESH_ACCOUNT, () => this.showBalance());
    this.listen(account, EVENT_NEW_DAY, () => this.restock());
    for (const { node } of this.pageViews) this.listen(node, PAGE_TURNING, () => this.showArrows());
    notifyBadge('exchange', false);
    propsConfig.updateUserProp();
    // The same switch decides whether cells check the exchange count, so the rules are offered
    // only when they apply.
    this.ruleBtn.active = isOn('exchangeLimit');
    this.bottomLine.string = isHostType('IOS')
      ? '所有奖品由本游戏官方提供，与苹果公司无关。'
      : '商品显示为当日库存，请留意库存数量，及时兑奖！';
  }

  /** Opens a tab, even a disabled one. Without a tab, or with 0, it opens the first enabled one. */
  setFirstSate(tab?: number) {
    this.nextFrame(() => {
      // `||` rather than `??` makes 0 count as no choice: with [1, 2] enabled, 0 opens tab 1. When
      // no tab is enabled, SYNTHESIS is opened.
      const chosen = tab || (this.enabledTabs[0] ?? SYNTHESIS);
      const index = this.enabledTabs.indexOf(chosen);
      // A disabled tab has no place on the bar, so it is shown directly and the bar's selection
      // stays as it was.
      if (index < 0) this.showTab(chosen);
      else this.tabBar.selected = index;
    });
  }

  setNeedStormGuide(on: boolean) {
    this.needStormGuide = on;
  }

  /** Shows or hides the button and the marker that advertise the free 30 yuan. */
  update30View(on: boolean) {
    // Kept in the account as well, because `showTab` reads it when the player comes back to the
    // first tab.
    gx.account.phoneConfig.isSumFirst = on;
    this.phoneChargeBtn.active = on && this.type === SYNTHESIS;
    // The flag exists only once the prize's cell has been created.
    if (this.itemFlag) this.itemFlag.active = on;
  }

  turnToCell(cell: Node) {
    // A cell's parent is its page, so the page's position in the view is the one to turn to.
    this.pageView.turnTo(this.pageView.pages.indexOf(cell.parent!), 0);
  }

  onTab(index: number) {
    this.showTab(this.enabledTabs[index]!);
  }

  onTurn(pages: number) {
    // No range check is made here; `showArrows` disables the arrow that would lead past either
    // end.
    this.pageView.turnTo(this.pageView.currentPage + pages);
  }

  onFreePhoneCharge() {
    Popup('FreeChargeInfoPop').show(
      (pop) => {
        pop.openFromExchangeShop = true;
      },
      (hasLeft) => hasLeft && closePopup(this),
    );
  }

  onGetCrystal() {
    closePopup(this);
    gx.SceneManager.enterGameRoom(ROOM.crystal);
  }

  onRecords() {
    newBuryingPoint('A_VELQUIN0114000836');
    Popup('RecordAward').show();
  }

  onRules() {
    Popup('ExchangeLimitRulePop').show();
  }

  private get pageView() {
    return this.pageViews[this.type]!;
  }

  private showTab(tab: number) {
    const { phoneConfig } = gx.account;
    // Must come first: `pageView`, `showBalance` and `showArrows` all read `type`.
    this.type = tab;
    for (const [index, { node }] of this.pageViews.entries()) node.active = index === tab;
    this.phoneChargeBtn.active = tab === SYNTHESIS && phoneConfig.isSumFirst;
    // The button leads into the crystal room, and is offered only from the home scene.
    this.getCrystalBtn.active = tab === CRYSTAL && stage.scene?.name === 'HomeScene';
    this.hero.find('picture', Sprite)!.loadPropImage(TABS[tab]!.hero, HERO_SIZE, HERO_SIZE);
    this.currency.loadPropImage(TABS[tab]!.currency, 55, 50);
    this.showBalance();
    this.showArrows();
    // A tab that already has pages keeps them. One that is still empty, for example after a failed
    // load, is asked for again on each visit.
    if (!this.pageView.pages.length) this.loadTab(tab);
    if (tab === SYNTHESIS)
      newBuryingPoint('A_VELQUIN0114000833', { Telephone_amount: phoneConfig.fragmentNum });
    if (tab === GOLD) newBuryingPoint('A_VELQUIN0114000835');
  }

  private showBalance() {
    const { coins, crystalConfig, phoneConfig } = gx.account;
    // Coins and phone credit are read straight from the account; crystals have to be refreshed
    // first.
    if (this.type !== CRYSTAL) {
      this.balance.string = String(this.type === GOLD ? coins : phoneConfig.yuan);
      return;
    }
    // Cleared while the refresh runs, so that the previous tab's number doesn't stand beside the
    // crystal icon.
    this.balance.string = '';
    keepLoading(
      this,
      (...ends) => crystalConfig.refreshCrystalInfo(...ends),
      () => {
        // The player may have changed tabs during the refresh, and the crystal amount must not
        // overwrite another currency.
        if (this.type === CRYSTAL) this.balance.string = String(crystalConfig.amount);
        newBuryingPoint('A_VELQUIN0114000834', { poker_money: crystalConfig.amount });
      },
    );
  }

  private showArrows() {
    const { currentPage, pages } = this.pageView;
    enableArrow(this.pageLeftBtn, currentPage > 0);
    enableArrow(this.pageRightBtn, currentPage < pages.length - 1);
    // `currentPage` counts from 0, so the second of three pages reads "2/3". Without pages the
    // text is blank and both arrows are disabled.
    this.pageNumber.string = pages.length ? `${currentPage + 1}/${pages.length}` : '';
  }

  /** Stocks and allotments begin anew every day. */
  private restock() {
    // The old catalogue still holds the allotments it loaded, and would apply them to the new
    // lists.
    this.catalogue = new Catalogue(this);
    for (const view of this.pageViews) {
      // The visible tab keeps its cells until new entries replace them. The others are emptied, so
      // that `showTab` loads them when they are next opened.
      if (view === this.pageView) continue;
      view.content.destroyChildren();
      forgetContent(view);
    }
    this.loadTab(this.type);
  }

  /**
   * Fills the view of the current tab, so `type` must already equal `tab`. Each tab pairs its cell
   * class with the catalogue's matching loader.
   */
  private loadTab(tab: number) {
    const { catalogue } = this;
    if (tab === SYNTHESIS) this.fill(SynthesisItem, (...ends) => catalogue.loadSynthesis(...ends));
    else if (tab === CRYSTAL) this.fill(CrystalItem, (...ends) => catalogue.loadCrystal(...ends));
    else this.fill(GoldExchangeItem, (...ends) => catalogue.loadGold(...ends));
  }

  private fill<Entry>(
    Cell: new () => ExchangeCell & { init(entry: Entry, shop: CellHost): void },
    load: (done: (entries: Entry[]) => void, failed: () => void) => void,
  ) {
    // Held in a constant, so that a late reply fills the view it was requested for even if the
    // player has moved to another tab.
    const { pageView } = this;
    // An empty list is passed on as a failure, so `showCells` isn't run with nothing to show.
    const loadSome: typeof load = (done, failed) =>
      load((entries) => (entries.length ? done(entries) : failed()), failed);
    loadThrough(pageView, loadSome, (entries) => this.showCells(pageView, Cell, entries));
  }

  private showCells<Entry>(
    view: PageView,
    Cell: new () => ExchangeCell & { init(entry: Entry, shop: CellHost): void },
    entries: Entry[],
  ) {
    // A cell holds the lock of its exchange.
    if (view.node.getComponentsBelow(ExchangeCell).some(({ isExchange }) => isExchange)) return;
    // Remembered before the old pages are destroyed, so that a reload brings the player back to
    // the same page.
    const { currentPage } = view;
    view.content.destroyChildren();
    for (const [index, entry] of entries.entries()) {
      // Begins a page at indexes 0, 8, 16 and so on: 17 entries give pages of 8, 8 and 1.
      if (index % CELLS_PER_PAGE === 0) view.addPage(build(<Page />));
      const cell = new Node(Cell.name);
      cell.setSize(CELL_SIZE.width, CELL_SIZE.height);
      view.pages.at(-1)!.addChild(cell).addComponent(Cell).init(entry, this);
    }
    view.turnTo(currentPage, 0);
    this.showArrows();
  }
}

/**
 * Aligned to the top left, so that a last page with few cells fills from its first place.
 */
const Page = () => (
  <Layout
    type="grid"
    alignX="left"
    alignY="top"
    gapX={GAP}
    gapY={GAP}
    padding={{ left: 12, top: 16 }}
    {...PAGE}
  />
);

const SIDE_WIDTH = 224;
/**
 * Shared by the phone credit and crystal buttons. They can overlap because each is shown on a
 * different tab; the records button overrides `y` to sit below them.
 */
const SIDE_BUTTON = { width: SIDE_WIDTH - 8, height: TOUCH_SIZE, y: -176 };

/**
 * One page view is made for each entry of TABS, enabled or not, and pushed in that order. This is
 * what lets `pageViews` be indexed by tab number, and lets a disabled tab still be opened. All
 * start inactive until `showTab` picks one.
 */
export default screen(ExchangeShopPop, (pop, part) => (
  <PopupFrame title="兑换商城" width={1210} height={676} y={-16}>
    <node x={-450}>
      <Sprite picture="exchange-booth" width={SIDE_WIDTH + 16} height={210} y={202} />
      <Showpiece nodeRef={part.hero} picture={TABS[0].hero} size={HERO_SIZE} y={204} />
      <Panel picture="purse" width={SIDE_WIDTH - 16} height={48} y={126}>
        <Sprite ref={part.currency} x={-82} />
        <Digits ref={part.balance} font="gold" size={28} x={20} fit={144} />
      </Panel>
      <TabBar
        ref={part.tabBar}
        vertical
        width={SIDE_WIDTH}
        height={208}
        y={-22}
        change={(index) => pop.onTab(index)}
      />
      <PushButton
        nodeRef={part.phoneChargeBtn}
        {...SIDE_BUTTON}
        text="免费领30元"
        active={false}
        click={() => pop.onFreePhoneCharge()}
      />
      <PushButton
        nodeRef={part.getCrystalBtn}
        {...SIDE_BUTTON}
        text="获取魔晶"
        active={false}
        click={() => pop.onGetCrystal()}
      />
      <PushButton {...SIDE_BUTTON} y={-252} text="兑换记录" look="gold" click={() => pop.onRecords()} />
    </node>
    <node x={126}>
      <Panel picture="exchange-shelf" width={PAGE.width + 8} height={PAGE.height + 4} y={24} />
      {TABS.map(() => (
        <PageView {...PAGE} y={26} active={false} ref={(it) => pop.pageViews.push(it)} />
      ))}
      <node y={-274}>
        <HelpButton nodeRef={part.ruleBtn} name="ruleBtn" x={-406} click={() => pop.onRules()} />
        <Label {...text.hint} ref={part.bottomLine} x={-80} fit={560} />
        <node x={330}>
          <PageArrow
            ref={part.pageLeftBtn}
            name="pageLeftBtn"
            side={-1}
            size={48}
            x={-70}
            click={() => pop.onTurn(-1)}
          />
          <Label {...text.heading} ref={part.pageNumber} />
          <PageArrow
            ref={part.pageRightBtn}
            name="pageRightBtn"
            side={1}
            size={48}
            x={70}
            click={() => pop.onTurn(1)}
          />
        </node>
      </node>
    </node>
  </PopupFrame>
));
