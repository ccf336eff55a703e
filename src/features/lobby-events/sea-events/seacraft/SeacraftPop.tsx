/*
 * Hosts the four tabs of a season and decides which season they show. On load it syncs the clock,
 * refreshes the activity list if this day has not been noted yet, and then opens the season with
 * its overview. The overview's reply unlocks the other tabs and gives them the season id and the
 * player's zone, so they must not be refreshed before it. A press on a tab shows its content and
 * refreshes it; a zone chosen elsewhere travels to the daily ranking through `bufferedZone`.
 */
import { Component, Label, type Node, Sprite, screen } from '#engine';
import { ActivityLinker, closePopup, dateOf, gx, newBuryingPoint, Popup, serverClock } from '#framework';
import { ACTIVITY } from '#platform';
import { FeatureFrame, loadContent, notifyBadge, TabBar, text } from '#ui';
import { RuleButton } from '../../rule-button.tsx';
import { DailyRankTab, type SeacraftDailyRank } from './daily-rank.tsx';
import type { SeasonOverview } from './endpoints.ts';
import { MyRecordTab, type SeacraftMyRecord } from './my-record.tsx';
import { OverviewTab, type SeacraftOverview } from './overview.tsx';
import { type SeacraftTotalRank, TotalRankTab } from './total-rank.tsx';

const TABS = ['赛季总览', '赛季日榜', '赛季总榜', '我的战绩'];
const TAB_WIDTH = 170;
const DAILY_TAB = 1;
const EVENTS = {
  opened: 'A_VELQUIN0114000118',
  closed: 'A_VELQUIN0114000119',
  tabs: ['A_VELQUIN0114000120', 'A_VELQUIN0114000121', 'A_VELQUIN0114000122', 'A_VELQUIN0114000123'],
  rule: 'A_VELQUIN0114000124',
};
/** The servers start a new season within this many milliseconds after midnight. */
const DAY_TURNS_AFTER = 900_000;

/** The seacraft season: its overview, two rankings and the player's record. */
export class SeacraftPop extends Component {
  /** Its openers treat it like every event's popup, but it never asks them to hide their button. */
  declare closeResult: 'hide';
  toggles!: TabBar;
  masks!: Node;
  period!: Label;
  ruleButton!: Node;
  /** The tabs' contents, in the order of the toggles. They keep their state while hidden. */
  contents!: Node;
  overview!: SeacraftOverview;
  daily!: SeacraftDailyRank;
  total!: SeacraftTotalRank;
  record!: SeacraftMyRecord;
  /** The other tabs open only once the season is known to have rankings. */
  hasZones = false;
  /**
   * Undefined when the activity list holds no such season; `activityId` then falls back to the
   * season of the title award.
   */
  private seasonId?: number;
  /**
   * Set just before the daily tab is selected, and cleared by the tab change that uses it.
   */
  private bufferedZone?: number;
  private rule = '';

  override onLoad() {
    newBuryingPoint(EVENTS.opened);
    // The clock comes first, because the day that decides about the refresh is taken from it.
    serverClock.sync(this.whileValid(() => this.refreshActivities()));
  }

  /** A new season has a new id, so the activity list is fetched again once a day. */
  private refreshActivities() {
    const account = gx.account;
    // 900,000 ms are 15 minutes, so at 00:10 this still gives yesterday's date. A list fetched
    // before the servers have turned is therefore not noted under the new day.
    const day = dateOf(serverClock.now - DAY_TURNS_AFTER).format('yyyyMMdd');
    if (gx.GameManager.getLocalStorage('GET_ACTIVITY_DATE') === day) {
      this.openSeason();
      return;
    }
    // The day is stored by a callback of the list refresh and not up front. Once it is stored,
    // further openings on that day go straight to `openSeason`.
    const keepDay = () => gx.GameManager.setLocalStorage('GET_ACTIVITY_DATE', day);
    const open = this.whileValid(() => this.openSeason());
    // If a refresh fails, the season of the known list opens.
    account.refreshAccount(
      undefined,
      this.whileValid(() => account.refreshActivityList(false, keepDay, open)),
    );
  }

  private openSeason() {
    // Must be set before the overview is fetched, since the request takes its id from here.
    this.seasonId = gx.account.getActivityIdByType(ACTIVITY.seacraft);
    this.overview.init(ACTIVITY.seacraft, this);
    this.showContent(0);
    notifyBadge('SEACRAFT', false);
    // The key holds the season's id, so the mark of one season does not carry over to the next.
    if (this.seasonId) gx.GameManager.setLocalStorage(`REDPOINT_ACTIVITY_${this.seasonId}`, 1);
    this.fetchOverview((reply) => this.showSeason(reply));
  }

  /**
   * `done` is passed only when the season opens. A return to the first tab refreshes the overview
   * alone and leaves the other tabs' setup as it is.
   */
  private fetchOverview(done?: (reply: SeasonOverview) => void) {
    const link = ActivityLinker(ACTIVITY.seacraft, {
      activityId: this.activityId,
      activityType: ACTIVITY.seacraft,
    });
    loadContent(
      this,
      link,
      (reply) => {
        this.overview.refreshContent(reply);
        done?.(reply);
      },
      () => this.showMasks(),
    );
  }

  private get activityId() {
    return this.seasonId ?? gx.account.titleAwardActivityId;
  }

  private showMasks() {
    // Also runs when loading fails. If an earlier reply had rankings, `hasZones` is still true and
    // the locks stay hidden.
    this.masks.active = !this.hasZones;
  }

  private showSeason({ startTime, endTime, rule = '', userDayRank, rankList }: SeasonOverview) {
    // Tests for presence, not length: an empty list would unlock the tabs too.
    this.hasZones = Boolean(rankList);
    this.showMasks();
    const dayText = (time: number | string) => dateOf(time).format('yyyy/MM/dd');
    // The label stays blank unless both ends of the season are known.
    this.period.string = startTime && endTime ? `赛季时间：${dayText(startTime)}——${dayText(endTime)}` : '';
    this.rule = rule;
    this.ruleButton.active = Boolean(rule);
    // Both rankings need the season id for their requests. This happens in the same run that sets
    // `hasZones`, so no press can come in between.
    this.daily.init(this.activityId, userDayRank);
    this.total.init(this.activityId);
  }

  private showContent(index: number) {
    for (const [each, content] of this.contents.children.entries()) content.active = each === index;
  }

  onToggleClick(index: number) {
    newBuryingPoint(EVENTS.tabs[index]!);
    this.showContent(index);
    // The first place is undefined because the overview is fetched by this popup and does not
    // refresh itself.
    const tab = [undefined, this.daily, this.total, this.record][index];
    // After an ordinary press the zone is undefined, and the daily ranking picks the player's own.
    if (tab) tab.refreshContent(this.bufferedZone);
    else this.fetchOverview();
    // Cleared so that the next press on the daily tab does not return to this zone.
    this.bufferedZone = undefined;
  }

  showDailyRank(rankType: number) {
    // Stored before the tab is selected, because selecting it leads to `onToggleClick`, which
    // reads the zone.
    this.bufferedZone = rankType;
    this.toggles.selected = DAILY_TAB;
  }

  onRuleClick() {
    newBuryingPoint(EVENTS.rule);
    Popup('WideRulePop').show((pop) => pop.init(this.rule));
  }

  onCloseClick() {
    newBuryingPoint(EVENTS.closed);
    closePopup(this);
  }
}

export default screen(SeacraftPop, (pop, part) => (
  <FeatureFrame
    look="night"
    title="航海争霸"
    width={1200}
    height={664}
    y={-16}
    onClose={() => pop.onCloseClick()}
  >
    <Sprite picture="lobby-seacraft" width={92} height={92} x={-212} y={318} rotation={-16} zOrder={1} />
    <node x={-232} y={240}>
      <TabBar
        ref={part.toggles}
        tabs={TABS}
        badges={[['SEACRAFT_AWARD']]}
        width={TABS.length * TAB_WIDTH}
        mayChange={() => pop.hasZones}
        change={(index) => pop.onToggleClick(index)}
      />
      <node ref={part.masks} name="masks" active={false}>
        {TABS.map((_, index) => (
          <Sprite picture="icon-lock" width={34} height={34} x={(index - 1.5) * TAB_WIDTH - 66} y={20} />
        ))}
      </node>
    </node>
    <Label {...text.count} ref={part.period} anchorX={1} x={564} y={240} fit={440} />
    <node ref={part.contents} y={-50}>
      <OverviewTab ref={part.overview} active={false} />
      <DailyRankTab ref={part.daily} active={false} />
      <TotalRankTab ref={part.total} active={false} />
      <MyRecordTab ref={part.record} active={false} />
    </node>
    <RuleButton nodeRef={part.ruleButton} active={false} click={() => pop.onRuleClick()} />
  </FeatureFrame>
));
