/*
 * Shows the activities as a column of tabs and loads a tab's page when the tab is first selected.
 * The opener sets `tabData`, calls `initTab` to filter and build the tabs, then `setFirstState` to
 * select one. Selection arrives as `CLICK_START` and `CLICK_CANCEL` events on the popup's node,
 * which show and hide pages. Loaded pages stay in `centerContent`, so returning to a tab neither
 * loads its page nor runs `initUI` again.
 */
import { Button, type GameEvent, having, Layout, type Node, ScrollView, screen } from '#engine';
import { CCGlobal, CLOSE, newBuryingPoint, Prefaber, trycatch } from '#framework';
import { ACTIVITY_PAGE, type ActivityContent, type ActivityEntry, isOn } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { CLICK_CANCEL, CLICK_START, EmptyNotice, Panel, PopupFrame, RadioButton } from '#ui';
import TabScreen, { ActivityTab, TAB } from './ActivityTab.tsx';
import { ActivityType, pageOfType } from './pages.ts';
import { readSaleSettings } from './sale-settings.ts';

/**
 * What the popup needs of a page. `NoneActivityTips` has no `onLeave`, hence the optional calls.
 */
type Page = Pick<ActivityContent, 'node' | 'initUI' | 'onLeave'>;

/**
 * Used by both the layout and the scroll distance in `setFirstState`, which must agree.
 */
const TAB_GAP = 6;

/**
 * Types without an entry here report nothing when selected.
 */
const TAB_ANALYTICS: Record<number, string> = {
  [ActivityType.redeemCode]: 'A_VELQUIN0114000829',
  [ActivityType.randomGift]: 'A_VELQUIN0114000828',
  [ActivityType.weeklyReturn]: 'A_VELQUIN0114000825',
};

/** The activity centre: a tab for each running activity beside its page. Open it with `PopupManager.showActivityPop`. */
export class ActivityPop extends OfferPop {
  readonly outsideClose = false;
  scroller!: ScrollView;
  column!: Node;
  content!: Node;
  notice!: Node;
  /** Set by the opener, before `initTab`. */
  tabData: ActivityEntry[] = [];
  /**
   * The loaded pages by the node of their tab. A page that is still loading is absent.
   */
  private readonly centerContent = new Map<Node, Page>();
  /** The tabs whose page is loading. */
  private readonly loading = new Set<Node>();

  private get radio() {
    return this.node.getComponent(RadioButton)!;
  }

  override onLoad() {
    this.listen(this.node, CLICK_START, (event) => this.clickStart(event));
    this.listen(this.node, CLICK_CANCEL, (event) => this.clickCancel(event));
    // Only the visible page is told; hidden ones had their `onLeave` when their tab was
    // deselected.
    this.listen(this.node, CLOSE, () => {
      for (const page of this.centerContent.values()) if (page.node.active) page.onLeave?.();
    });
  }

  /** Builds the tabs, and returns their entries in the same order. */
  initTab(): ActivityEntry[] {
    // Sorts a copy, so the opener's array keeps its order. Entries without an `order` count as 0,
    // and equal ones stay in the given sequence.
    this.tabData = [...this.tabData].sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
    const shown = this.tabData.filter((entry) => this.hasTab(entry));
    // Positions in this array match the returned entries, not `tabData`, which also keeps the
    // entries without a tab.
    this.radio.buttonArray = shown.map((entry) => {
      const tab = this.column.addChild(TabScreen.create());
      tab.getComponent(ActivityTab)!.initView(entry);
      return tab.getComponent(Button)!;
    });
    this.notice.active = !shown.length;
    return shown;
  }

  /** Selects a tab in the next frame, and scrolls it into view. */
  setFirstState(position = 0) {
    this.radio.setState(position);
    // The extra half tab keeps part of the next one in view. Position 5 needs 6.5 × (72 + 6) = 507
    // units; only what exceeds the scroller's height is scrolled.
    const hidden = (position + 1.5) * (TAB.height + TAB_GAP) - this.scroller.node.height;
    if (hidden > 0) this.after(0.1, () => this.scroller.scrollToOffset({ x: 0, y: hidden }, 0.3));
  }

  /** 1 when the client is older than `version`, -1 when it is newer, else 0. Only the parts that both have count. */
  compareVersion(version: string) {
    const parts = version.split('.');
    const own = (CCGlobal.gameVersion ?? '').split('.');
    // The first difference that isn't 0 decides. For client 1.4.2 and version 1.5 the differences
    // are 0, 1 and NaN, so the result is 1. `find(Boolean)` also skips NaN, which a missing part
    // yields.
    return Math.sign(own.map((part, index) => Number(parts[index]) - Number(part)).find(Boolean) ?? 0);
  }

  private hasTab({ activityType, showType, ruleUrl }: ActivityEntry) {
    if (showType !== 0) return false;
    if (activityType === ActivityType.redeemCode) {
      return isOn('exchangeCode');
    }
    if (activityType !== ActivityType.limitedSale || !ruleUrl) return true;
    const { version, text } = readSaleSettings(ruleUrl);
    // A sale needs a text, and its version is the newest client that gets the tab: with 1.4,
    // client 1.5.0 compares as -1 and gets none. Without a version, any client does.
    return text !== undefined && !(version && this.compareVersion(version) < 0);
  }

  clickStart({ detail: { node } }: GameEvent<Button>) {
    const tab = node.getComponent(ActivityTab)!;
    tab.setTabState(true);
    const analytics = TAB_ANALYTICS[tab.fields.activityType];
    if (analytics) newBuryingPoint(analytics);
    const page = this.centerContent.get(node);
    if (page) page.node.active = true;
    else this.initContentView(node);
  }

  clickCancel({ detail: { node } }: GameEvent<Button>) {
    node.getComponent(ActivityTab)!.setTabState(false);
    const page = this.centerContent.get(node);
    // A page that is still loading needs no hiding here, as `initContentView` checks the selection
    // once it arrives.
    if (!page?.node.active) return;
    page.node.active = false;
    page.onLeave?.();
  }

  initContentView(tab: Node) {
    // The player may leave a tab and come back while its page loads; a second load would create
    // the page twice.
    if (this.loading.has(tab)) return;
    this.loading.add(tab);
    const { fields } = tab.getComponent(ActivityTab)!;
    this.createContentByType(fields.activityType, (page) => {
      this.loading.delete(tab);
      // The page gets the activity's fields before `initUI`, which may read them.
      this.centerContent.set(tab, Object.assign(page, fields));
      // Another tab may have been selected during loading. The page is then kept hidden until
      // `clickStart` shows it.
      page.node.active = this.radio.getCurIndexButton()?.node === tab;
      trycatch(() => page.initUI());
    });
  }

  createContentByType(type: number, done: (page: Page) => void) {
    Prefaber(pageOfType(type)).attachTo(this.content).load(done);
  }
}

export default screen(ActivityPop, (_, part) => (
  <PopupFrame title="精彩活动" width={1220} height={672} y={-20} also={having(RadioButton)}>
    <ScrollView ref={part.scroller} width={TAB.width + 16} height={ACTIVITY_PAGE.height} x={-466} y={-12}>
      <Layout
        nodeRef={part.column}
        type="column"
        gapY={TAB_GAP}
        padding={{ top: 8 }}
        width={TAB.width + 16}
        grows
      />
    </ScrollView>
    <node x={116} y={-12}>
      <Panel picture="well" {...ACTIVITY_PAGE} />
      <EmptyNotice nodeRef={part.notice} notice="暂无活动" active={false} />
      <node nodeRef={part.content} {...ACTIVITY_PAGE} />
    </node>
  </PopupFrame>
));
