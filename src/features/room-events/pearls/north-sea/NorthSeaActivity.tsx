/*
 * Shows up to three tabs about the activity and decides which of them apply. initUI asks for the
 * activity's details when the account has an id for it, and setTabs then narrows the tab list,
 * resizes the bar and opens the first tab. Tab indexes always refer to that narrowed list, which
 * the bar and onTogglesClick share. The winners load when their tab opens, while the ranking opens
 * in a popup of its own.
 */
import { Label, type Node, Sprite, screen } from '#engine';
import { ActivityLinker, gx, Linker, Popup } from '#framework';
import { ACTIVITY_PAGE, ActivityContent } from '#platform';
import {
  AwardRow,
  type Column,
  fromReply,
  HelpButton,
  loadContent,
  type PagedListView,
  PushButton,
  RecordList,
  TabBar,
  text,
} from '#ui';
import type { TurtleWinner } from '../endpoints.ts';

const BANNER = { width: 838, height: 436 };
const TITLES = { activityIntroduce: '活动介绍', winningList: '获奖名单', pearlRank: '珍珠排行' };
/**
 * These keys tie together the titles, the tab list and the conditions in initUI, so a new tab
 * needs an entry in each, and a layer in onTogglesClick.
 */
type Tab = keyof typeof TITLES;

/** "2025-06-01" becomes "06.01". */
const shortDate = (date: string) => date.slice(5, 10).replace('-', '.');

/** The pearl room's information page: an introduction, the turtle's winners and the way to the ranking. */
export class NorthSeaActivity extends ActivityContent {
  tabBar!: TabBar;
  activityIntroduceLayer!: Sprite;
  winningListLayer!: Node;
  pearlRankLayer!: Node;
  pearlBanner!: Sprite;
  winners!: PagedListView<TurtleWinner>;
  timeLabel!: Label;
  bottomNode!: Node;
  private tabs: Tab[] = ['activityIntroduce', 'winningList', 'pearlRank'];

  initUI() {
    // Stays hidden until the dates and the rule have arrived, and for good when there is no
    // activity.
    this.bottomNode.active = false;
    this.ruleUrl = '';
    const activityId = gx.account.statusData?.evilId;
    // The winners come from their own endpoint and need no activity id, so they remain available.
    if (!activityId) return this.setTabs(['winningList']);
    loadContent(
      this.activityIntroduceLayer,
      ActivityLinker(13, { activityId, activityType: 0, pageCount: 0, pageNum: 0 }).showLoading(true),
      ({ awardBanner = '', flowBanner = '', rule = '', startDate, endDate }) => {
        const isShown = { activityIntroduce: awardBanner, winningList: true, pearlRank: flowBanner };
        // Keeps a tab if its value here is truthy; the winners have a plain true and so stay
        // whatever the reply holds.
        this.setTabs(this.tabs.filter((tab) => isShown[tab]));
        this.activityIntroduceLayer.loadImage(awardBanner, BANNER.width, BANNER.height);
        this.pearlBanner.loadImage(flowBanner, BANNER.width, BANNER.height);
        this.ruleUrl = rule;
        this.timeLabel.string = `活动时间:${shortDate(startDate)}-${shortDate(endDate)}`;
        this.bottomNode.active = true;
      },
    );
  }

  onTogglesClick(index: number) {
    // With only winningList and pearlRank left, index 0 means the winners, so the name is looked
    // up and the number never compared directly.
    const tab = this.tabs[index];
    this.activityIntroduceLayer.node.active = tab === 'activityIntroduce';
    this.winningListLayer.active = tab === 'winningList';
    this.pearlRankLayer.active = tab === 'pearlRank';
    // The list has autoLoad switched off, so this call starts its loading, and coming back to the
    // tab loads it afresh.
    if (tab === 'winningList') this.winners.restart();
  }

  onLookPearlRankClick() {
    Linker('GetFishRankTabList')
      .for(this)
      .request((events = []) => {
        // Takes the first event whose name contains either title; if none does, the press has no
        // effect.
        const event = events.find(({ activityName }) => /战力榜|流水榜/.test(activityName));
        if (event) Popup('FishRankListPop').show((pop) => pop.initPopActivity('turnoveRankButton', event));
      }, 'ignore');
  }

  private setTabs(tabs: Tab[]) {
    this.tabs = tabs;
    // Two tabs make the bar 440 wide and a single one 220, so the width per tab stays the same.
    this.tabBar.node.width = tabs.length * TAB_WIDTH;
    this.tabBar.setTabs(tabs.map((tab) => TITLES[tab]));
    // Shows the first tab's layer, as the one visible before may belong to a tab that is gone.
    this.onTogglesClick(0);
  }
}

/**
 * Can stand below the class because setTabs reads it only when called, after the module has been
 * evaluated.
 */
const TAB_WIDTH = 220;

const columns: Column<TurtleWinner>[] = [
  { title: '昵称', share: 1.5, cell: ({ userName }) => userName },
  { title: '获奖时间', share: 1.3, cell: ({ awardDate }) => awardDate },
  { title: '奖励', share: 0.9, cell: ({ award }) => <AwardRow awards={award} size={80} max={2} /> },
];

/**
 * Sorts within one page; the order between pages is whatever the server delivers.
 */
const loadWinners = (pageIndex: number, pageNum: number) =>
  fromReply(Linker('NorthSeaWinningListGet', { pageIndex, pageNum }), (rows) =>
    rows.sort((a, b) => a.rank - b.rank),
  );

export default screen(NorthSeaActivity, (page, part) => (
  <node {...ACTIVITY_PAGE}>
    <TabBar
      ref={part.tabBar}
      tabs={Object.values(TITLES)}
      width={3 * TAB_WIDTH}
      y={256}
      change={(index) => page.onTogglesClick(index)}
    />
    <Sprite ref={part.activityIntroduceLayer} />
    <node ref={part.winningListLayer} active={false}>
      <RecordList<TurtleWinner>
        ref={part.winners}
        {...BANNER}
        rowHeight={92}
        pageSize={8}
        autoLoad={false}
        empty="暂无获奖记录"
        columns={columns}
        load={loadWinners}
      />
    </node>
    <node ref={part.pearlRankLayer} active={false}>
      <Sprite ref={part.pearlBanner} name="banner" />
      <PushButton text="查看榜单" width={260} x={-190} y={-125} click={() => page.onLookPearlRankClick()} />
    </node>
    <node ref={part.bottomNode} active={false} y={-254}>
      <Label {...text.count} ref={part.timeLabel} size={24} anchorX={0} x={-410} />
      <HelpButton name="rule" x={384} click={() => page.onBtnRule()} />
    </node>
  </node>
));
