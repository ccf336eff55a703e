/*
 * Shows a prize pool that keeps moving and a ranking in which each player's merit is also given as
 * a share of the total. Page 1 of the ranking fills the head, sets the first pool and stores the
 * total merit, the end time and the rule for later use. From then on a poll every five seconds
 * brings a new pool, and both sources pass it to `countTo`, which animates the counter. The stored
 * end time is handed over when the popup closes.
 */
import { Component, Label, Sprite, screen, tween } from '#engine';
import { dateOf, Linker, Popup, poll } from '#framework';
import {
  FeatureFrame,
  fromReply,
  Glory,
  LivingPicture,
  MultiNumScroller,
  type RankEntry,
  RankingList,
  rankColumns,
  rankText,
  Sparkles,
  text,
} from '#ui';
import { closeEventPopup, closeIfEnded } from '../../event-end.ts';
import { RuleButton } from '../../rule-button.tsx';
import { type Standing, StandingCard } from '../standing-card.tsx';
import type { SeaRewardInfo } from './endpoints.ts';

const PAGE_SIZE = 8;
const POOL_DIGITS = 10;
const POLL_SECONDS = 5;
const COUNT_SECONDS = 1;

/** The sea reward: a live prize pool, and the players ranked by their share of all merit. */
export class SeaRewardPop extends Component {
  readonly outsideClose = false;
  declare closeResult: 'hide';
  counter!: MultiNumScroller;
  period!: Label;
  own!: Standing;
  /**
   * The pool last received, which is the target of the count and not the figure on screen while it
   * runs.
   */
  private curPool = 0;
  /**
   * The divisor of every share. It stays 0 until page 1 arrives.
   */
  private totalFlowWater = 0;
  private endTime?: number;
  private rule?: string;

  override start() {
    // The first page includes the pool, so the polling starts one interval later.
    this.after(POLL_SECONDS, () =>
      poll(this, {
        seconds: POLL_SECONDS,
        // The loading sign is turned off for this link, as it repeats every few seconds in the
        // background.
        link: () => Linker('RefreshSeaRewardPool', {}).showLoading(false),
        onReply: ({ pool }) => this.countTo(pool),
      }),
    );
  }

  load(page: number, count: number) {
    const link = Linker('GetSeaRewardInfo', { start: page, count }).for(this);
    return fromReply(
      link,
      (reply) => {
        // The head goes first because it stores the total merit, by which the share column divides
        // when the rows are drawn.
        if (page === 1) this.showHead(reply);
        // A place that nobody holds may come without a player id.
        return { rows: reply.info.rankAwards?.map((row) => ({ userId: 0, ...row })) };
      },
      (message) => closeIfEnded(this, message),
    );
  }

  private showHead({ startDateTime, endDateTime, rule, info }: SeaRewardInfo) {
    const [start, end] = [startDateTime, endDateTime].map((time) => dateOf(time).format('MM.dd hh:mm'));
    this.endTime = endDateTime;
    this.rule = rule;
    this.totalFlowWater = info.totalFlowWater;
    this.period.string = `活动时间：${start} - ${end}`;
    // A rank of 0 or less shows a share of plain "0%", whatever the merit.
    this.own.show(
      {
        '我的排名：': rankText(info.myRank),
        '功勋值：': info.myFlowWater,
        '功勋占比：': info.myRank > 0 ? this.shareOf(info.myFlowWater) : '0%',
      },
      info.myAward ?? '',
    );
    this.countTo(info.pool);
  }

  /**
   * A merit of 250 in a total of 2000 gives "12.50%". A total of 0 gives "0.00%" instead of a
   * division by zero, and a missing merit counts as 0.
   */
  shareOf(merit = 0) {
    return `${(this.totalFlowWater ? (100 * merit) / this.totalFlowWater : 0).toFixed(2)}%`;
  }

  /** A rise is counted up; a fall shows at once. */
  private countTo(pool: number) {
    // An unchanged pool returns early, so a count still running is not cut short.
    if (pool === this.curPool) return;
    // From 100 to 160 the count starts at 100. From 160 to 100 it also starts at 100, so the
    // difference is 0 and each step shows 100.
    const from = Math.min(this.curPool, pool);
    this.curPool = pool;
    // Stops the previous count, or two of them would write to the same counter.
    this.counter.node.stopActions();
    this.counter.node.run(
      tween(COUNT_SECONDS, () => (progress) => {
        // The remainder keeps the last ten digits, one for each column: 120,000,000,042 shows as
        // 42.
        this.counter.show(Math.floor(from + (pool - from) * progress) % 10 ** POOL_DIGITS);
      }),
    );
  }

  onRuleClick() {
    const { rule } = this;
    // Without a rule picture, or before page 1 has arrived, the button does nothing.
    if (rule) Popup('RulePop').show((pop) => pop.showSptRule(rule));
  }

  onCloseClick() {
    closeEventPopup(this, this.endTime);
  }
}

export default screen(SeaRewardPop, (pop, part) => (
  <FeatureFrame
    look="jade"
    title="深海悬赏"
    width={1200}
    height={664}
    y={-16}
    onClose={() => pop.onCloseClick()}
  >
    <node x={-428} y={124}>
      <Glory size={340} opacity={170} />
      <Sprite picture="lobby-sea-reward" width={170} height={170} y={66} />
      <Sprite picture="chest-gold-open" width={200} height={200} y={-44} />
      <LivingPicture picture="fish_jinshayu" width={190} x={-40} y={-128} beat={1.4} gleam={0.6} />
      <Sparkles width={240} height={260} />
    </node>
    <StandingCard ref={part.own} height={230} x={-428} y={-184} amountStyle="wanWhole" />
    <Label {...text.gold} string="悬赏奖池" size={38} x={-184} y={226} />
    <MultiNumScroller
      ref={part.counter}
      columns={POOL_DIGITS}
      itemWidth={56}
      itemHeight={76}
      x={196}
      y={226}
    />
    <Sprite picture="coin" width={68} height={68} x={520} y={226} />
    <Label {...text.count} ref={part.period} x={146} y={166} />
    <RankingList<RankEntry>
      width={846}
      height={444}
      x={146}
      y={-78}
      footer={false}
      pageSize={PAGE_SIZE}
      load={(page, count) => pop.load(page, count)}
      columns={[
        rankColumns.rank('名次'),
        rankColumns.name('昵称', 10),
        rankColumns.score('功勋'),
        rankColumns.figure('功勋占比', ({ score }) => pop.shareOf(score)),
        { ...rankColumns.award('奖励', 'X', 'wanWhole'), share: 1.5 },
      ]}
    />
    <RuleButton click={() => pop.onRuleClick()} />
  </FeatureFrame>
));
