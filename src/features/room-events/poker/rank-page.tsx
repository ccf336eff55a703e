/*
 * Shows one ranking list for two kinds of score and two days. A tab sets `kind` and goes back to
 * today, the day button switches the day, and both restart the list, which then asks `load` for
 * its pages. `load` picks the request by kind and day and brings the differing replies into one
 * form of rows and own entry. The replies also fill in the date and the link to the rules.
 */
import { CLICK, Component, Label, type Node, screen } from '#engine';
import { Linker, newBuryingPoint, Popup } from '#framework';
import RoomGiftButton from '#src/room/menus/RoomGiftButton.tsx';
import { type BonusEntry, readBonusRow } from '#src/room/rankings/rows.ts';
import {
  fromReply,
  HelpButton,
  PushButton,
  RankDay,
  RankingList,
  type RankingView,
  rankColumns,
  TabBar,
  type TextButton,
  text,
} from '#ui';

/**
 * The numbers match the order of the tabs. The type of the same name is the union of these values,
 * 0 or 1.
 */
export const RankKind = { total: 0, lucky: 1 } as const;
export type RankKind = (typeof RankKind)[keyof typeof RankKind];

/** The daily rankings of poker points and of lucky scores. */
export class PokerRankContent extends Component {
  ranking!: RankingView<BonusEntry>;
  kinds!: TabBar;
  dayButton!: TextButton;
  date!: Label;
  ruleButton!: Node;
  giftButton!: Node;
  kind: RankKind = RankKind.total;
  /**
   * Stays empty until a reply for today's total ranking brings a link.
   */
  private ruleUrl = '';

  override start() {
    newBuryingPoint('A_VELQUIN0118001040');
    this.kinds.setTabs(['积分总榜', '幸运积分榜'], this.kind);
    // The tab is read at the time of the click, so the event names the ranking that is then on
    // show.
    this.listen(this.giftButton, CLICK, () =>
      newBuryingPoint('A_VELQUIN0115000169', { tab: this.kind === RankKind.total ? '积分总榜' : '幸运分榜' }),
    );
  }

  /**
   * `kind` must be set first, because the restart makes the list call `load`, which reads it.
   */
  onToggleClick(kind: RankKind) {
    this.kind = kind;
    this.onButtonClick(RankDay.today);
  }

  onButtonClick(day: RankDay) {
    const isToday = day === RankDay.today;
    if (this.kind === RankKind.total)
      newBuryingPoint(isToday ? 'A_VELQUIN0118001041' : 'A_VELQUIN0118001042');
    // The button names the day it leads to, not the one on show.
    this.dayButton.text = isToday ? '昨日排行' : '今日排行';
    this.ranking.restart(day);
  }

  showRules() {
    Popup('WideRulePop').show((pop) => pop.init(this.ruleUrl));
  }

  /**
   * Lucky scores have one request that takes the day as its type, while the totals have a request
   * for each day. Just the first page shows the loading sign, so scrolling on is not interrupted.
   */
  load(page: number, count: number, day: RankDay) {
    if (this.kind === RankKind.lucky) {
      const link = Linker('GetLuckyScoreRankList', { pageIdx: page, pageNum: count, type: day });
      return fromReply(link.showMessage(false).showLoading(page === 1), (reply) => {
        this.showDate(reply.date);
        const own = { rank: reply.selfRank, score: reply.selfScore, award: reply.selfAward };
        return { rows: reply.rankAwardResponses?.map(readBonusRow), own };
      });
    }
    const link = Linker(day === RankDay.today ? 'GetTodayRankList' : 'GetYesterdayRankList', { page, count });
    return fromReply(
      link.showMessage(false).showLoading(page === 1),
      ({ rank, idx, points, award, date, rule = '' }) => {
        this.showDate(date);
        // Only this reply updates the rules. Yesterday's and the lucky ranking leave the link and
        // the button as they are, and an empty link hides the button.
        if (day === RankDay.today) {
          this.ruleUrl = rule;
          this.ruleButton.active = rule !== '';
        }
        return { rows: rank?.map(readBonusRow), own: { rank: idx, score: points, award } };
      },
    );
  }

  /**
   * A reply without a date keeps the former text.
   */
  private showDate(date?: string) {
    if (date) this.date.string = `排行时间：${date.replaceAll('-', '.')}`;
  }
}

export const RankPage = screen(PokerRankContent, (page, part) => (
  <node>
    <TabBar
      ref={part.kinds}
      width={380}
      x={-248}
      y={265}
      change={(index) => page.onToggleClick(index ? RankKind.lucky : RankKind.total)}
    />
    <PushButton
      ref={part.dayButton}
      text="昨日排行"
      look="gold"
      width={176}
      height={64}
      x={130}
      y={263}
      click={() => page.onButtonClick(page.ranking.day === RankDay.today ? RankDay.yesterday : RankDay.today)}
    />
    <RoomGiftButton nodeRef={part.giftButton} ref={(it) => it.initForPop()} scale={0.85} x={276} y={266} />
    <HelpButton
      name="rules"
      nodeRef={part.ruleButton}
      active={false}
      size={68}
      x={358}
      y={265}
      click={() => page.showRules()}
    />
    <RankingList<BonusEntry>
      ref={part.ranking}
      width={876}
      height={484}
      y={-19}
      rowHeight={68}
      pageSize={10}
      jump
      load={(index, count, day) => page.load(index, count, day)}
      columns={[
        rankColumns.rank(),
        rankColumns.name('昵称', 12),
        rankColumns.score(),
        rankColumns.figure('积分加成', ({ bonus }) => bonus),
        rankColumns.award(),
      ]}
    />
    <Label {...text.body} ref={part.date} size={20} y={-281} />
  </node>
));
