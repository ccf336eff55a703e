/*
 * Shows a ranking event as a column of tabs beside a list with pages and days. `initPopActivity`
 * supplies the event and has to run once the popup is built; before that there are no
 * sub-rankings, and a load gives no rows. Choosing a tab restarts the list at today, and the list
 * calls back for its pages and for the dates. The layout is a separate component, so that another
 * screen can use the same class with texts of its own.
 */
import { Component, Label, type Node, type Parts, screen } from '#engine';
import { dateOf, Linker, newBuryingPoint, Popup } from '#framework';
import {
  fromReply,
  HelpButton,
  notifyBadge,
  PopupFrame,
  RankDay,
  type RankEntry,
  RankingList,
  type RankingView,
  readRankReply,
  Showpiece,
  TabBar,
  text,
  usualRankColumns,
} from '#ui';
import type { RankEvent, SubRanking } from './endpoints.ts';

const PAGE_SIZE = 8;
/** Choosing this sub-ranking is reported to analytics. */
const TRACKED_RANK_ID = 20001;

/**
 * Only a text for the player, as the scores come with the reply. By this rule a multiple of 1000
 * and a fish worth 50 give 1000 * 50 / 100 = 500.
 */
const SCORE_RULE = '积分=(击杀炮倍数*鱼分值)/100';

/** The texts for the button that opened the popup. Only these rankings show their dates. */
const LOOKS: Record<string, { title: string; tip: string; scoreTitle: string }> = {
  btnPower: { title: '战力榜', tip: '战力值=(开炮次数*使用炮倍数)/10000', scoreTitle: '战力值' },
  btnScore: { title: '积分榜', tip: SCORE_RULE, scoreTitle: '积分' },
  btnMaster: { title: '大师榜', tip: `${SCORE_RULE}，使用炮等级≥100计入`, scoreTitle: '积分' },
};

/** A ranking event: its sub-rankings as tabs on the left, each for today and yesterday. */
export class FishRankListPop extends Component {
  title!: Label;
  tabs!: TabBar;
  ranking!: RankingView<RankEntry>;
  dates!: Label;
  tip!: Label;
  ruleButton!: Node;
  private subRankings: SubRanking[] = [];
  private rule = '';
  private showsDates = false;

  /**
   * The button's name selects the texts and also names the badge to clear. A name without an entry
   * in `LOOKS`, such as "btnBoss", keeps the title and tip of the frame.
   */
  initPopActivity(buttonName: string, { rule = '', rankInfoResponseList = [] }: RankEvent) {
    const look = LOOKS[buttonName];
    if (look) {
      this.title.string = look.title;
      this.tip.string = look.tip;
      this.ranking.setHeading('积分', look.scoreTitle);
    }
    this.showsDates = Boolean(look);
    this.rule = rule;
    this.ruleButton.active = rule !== '';
    // Stored before `onSubRanking` runs below, because that looks up the selected entry here.
    this.subRankings = rankInfoResponseList;
    this.tabs.setTabs(rankInfoResponseList.map(({ rankName }) => rankName));
    notifyBadge(`FishRank_${buttonName}`, false);
    this.onSubRanking();
  }

  private get subRanking(): SubRanking | undefined {
    // Undefined if the event has no sub-rankings, so each use has to allow for that.
    return this.subRankings[this.tabs.selected];
  }

  onSubRanking() {
    if (this.subRanking?.rankId === TRACKED_RANK_ID) newBuryingPoint('A_VELQUIN0114000895');
    this.ranking.restart(RankDay.today);
  }

  loadPage(pageIdx: number, pageNum: number, type: RankDay) {
    // Without a sub-ranking there is no id to ask for, so the page is empty and no request is
    // made.
    if (!this.subRanking) return { rows: [] };
    const { rankId } = this.subRanking;
    const link = Linker('GetFishRankDetail', { pageIdx, pageNum, rankId, type });
    return fromReply(link.showLoading(pageIdx === 1), readRankReply);
  }

  /** A daily ranking needs no dates, and those of yesterday's list are not known. */
  showDates(day: RankDay) {
    const { subRanking: shown } = this;
    // For today, "战力周榜" gets its dates, such as 06.03-06.09, while "战力日榜" contains "日" and gets an
    // empty text.
    const hasDates = this.showsDates && shown && day === RankDay.today && !shown.rankName.includes('日');
    this.dates.string = hasDates
      ? `活动时间：${dateOf(shown.startTime).format('MM.dd')}-${dateOf(shown.endTime).format('MM.dd')}`
      : '';
  }

  onRule() {
    Popup('RulePop').show((pop) => pop.showSptRule(this.rule));
  }
}

interface RankFrameProps {
  pop: FishRankListPop;
  /**
   * The references that fill the popup's fields, such as `tabs` and `ranking`.
   */
  part: Parts<FishRankListPop>;
  /**
   * The first title; `initPopActivity` replaces it, like the tip, for a button that has a look.
   */
  title: string;
  tip?: string;
}

/** The popup's layout, shared with the boss ranking. */
export const RankFrame = ({ pop, part, title, tip = '' }: RankFrameProps) => (
  <PopupFrame title={title} titleRef={part.title} width={1140} height={664} y={-14}>
    <Showpiece picture="icon-rank" size={120} x={-432} y={-170} />
    <TabBar
      ref={part.tabs}
      vertical
      change={() => pop.onSubRanking()}
      width={196}
      height={456}
      x={-432}
      y={-20}
    />
    <RankingList
      ref={part.ranking}
      days
      pageSize={PAGE_SIZE}
      columns={usualRankColumns('积分')}
      load={(page, count, day) => pop.loadPage(page, count, day)}
      onDay={(day) => pop.showDates(day)}
      width={856}
      height={540}
      x={102}
      y={8}
    />
    <Label {...text.body} ref={part.dates} anchorX={1} x={440} y={246} />
    <HelpButton name="rule" nodeRef={part.ruleButton} click={() => pop.onRule()} x={490} y={246} />
    <Label {...text.hint} ref={part.tip} string={tip} fit={840} x={102} y={-282} />
  </PopupFrame>
);

export default screen(FishRankListPop, (pop, part) => <RankFrame pop={pop} part={part} title="排行榜" />);
