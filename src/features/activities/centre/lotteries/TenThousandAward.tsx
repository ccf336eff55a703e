/*
 * Runs a lottery page with a prize pool, ticket draws and a ranking. One load fills the figures
 * and the first ranking page, and a poll then keeps the pool current. A draw locks the page and
 * asks the server for the result, whose tickets and rank appear at once. The player's points and
 * the new ranking are held back until the show ends or is cut short. The counting figures share
 * one map of timers, so that two counts never fight over a label.
 */
import {
  type CountingText,
  Digits,
  delay,
  easings,
  fadeOut,
  Label,
  moveBy,
  type Node,
  redraw,
  scaleTo,
  screen,
  sequence,
  type Timer,
  together,
} from '#engine';
import { ActivityLinker, Linker, Popup, poll, Sound, Toast } from '#framework';
import { ACTIVITY } from '#platform';
import {
  formatAmount,
  fromReply,
  loadContent,
  MultiNumScroller,
  Panel,
  PushButton,
  type RankColumn,
  RankingList,
  type RankingView,
  type RollPlan,
  rankColumns,
  rankText,
  text,
} from '#ui';
import { Hero, Icon, PageFrame, Plate } from '../activity-page.tsx';
import type { ActivityRank, PoolInfo, PoolOpening, PoolStandings } from '../endpoints.ts';
import { ChasingLights, LotteryPage, placesInRow } from './lottery-page.tsx';
import { PoolAward } from './pool-award.tsx';

/**
 * Shared by the first load, the draw request and the list. `loadPage` compares against it to
 * recognise the page it already holds.
 */
const PAGE_SIZE = 10;
const POOL_DIGITS = 10;
const POLL_SECONDS = 5;
/** With at least this many tickets, the player may open all at once. */
const MANY_TICKETS = 10;
/**
 * At 0.1 s per tick, a count takes 2 seconds at the longest.
 */
const COUNT_TICKS = 20;

/** The seconds after the reply at which the won points appear, and at which they are added to the player's. */
const ONE_TICKET = { points: 4, end: 5 };
const ALL_TICKETS = { points: 0.5, end: 2 };

/** The digit wheels' speeds in units per second, ones digit first. Each rolls the lead-in, then one pitch per digit. */
const WHEEL_SPEEDS = [800, 600, 400, 200];
const WHEEL_LEAD_IN = 413;
const WHEEL_PITCH = 75;

/**
 * Plans one wheel's roll. Digit 9 in the ones column takes (413 + 75 * 9) / 800 = 1.36 s; in the
 * thousands column it would take 5.44 s, so it is capped at 4 s and stands still when the won
 * points appear. Columns beyond the number's length get no plan.
 */
const wheelPlan: RollPlan = (column, digit, length) => {
  if (column >= length) return undefined;
  const seconds = (WHEEL_LEAD_IN + WHEEL_PITCH * digit) / WHEEL_SPEEDS[column]!;
  return { laps: 1, seconds: Math.min(seconds, ONE_TICKET.points), easing: easings.quad.out };
};

/** "2018-11-26" becomes "2018年11月26日". */
const addyear = (date: string) => date.replace(/(\d+)-(\d+)-(\d+)/, '$1年$2月$3日');
/**
 * Keeps the width fixed both ways: 1234 at width 10 becomes "0000001234", while a longer number
 * loses its leading digits.
 */
const addZero = (value: number, width: number) => String(value).padStart(width, '0').slice(-width);

/** The prize-pool lottery: shots earn tickets, tickets win points, and the best players share the pool. */
export class TenThousandAward extends LotteryPage {
  period!: Label;
  pool!: Digits;
  wheels!: MultiNumScroller;
  wonPoints!: Label;
  ticketCount!: Label;
  stake!: Label;
  stakeRule!: Label;
  ranking!: RankingView<ActivityRank>;
  myRank!: Label;
  myPoints!: Label;
  myAward!: Node;
  private tickets = 0;
  /**
   * The first rows from the latest info or draw reply, which `loadPage` hands to the list.
   */
  private firstPage?: ActivityRank[];
  private rulesImg = '';
  /**
   * The latest count of each label, kept so that a new count can cancel it.
   */
  private readonly counts = new Map<CountingText, Timer>();

  private get query() {
    return { activityId: this.activityId, activityType: this.activityType };
  }

  /**
   * The base class decides whether there is a picture at all. The reply's image can only replace
   * it, and an empty one falls back to the base picture.
   */
  override get rulePicture() {
    return super.rulePicture && (this.rulesImg || super.rulePicture);
  }

  initUI() {
    this.showHeading();
    this.loadInfo();
    // The draw's own reply brings the new counts.
    this.reloadOnChanges(() => this.isDrawing || this.loadInfo());
    poll(this, {
      seconds: POLL_SECONDS,
      link: () => Linker('GetActivityRefreshPool', this.query),
      // A reply without a pool gives 0, which `runNumber` ignores, so the shown figure stays.
      onReply: (reply) => reply && this.runNumber(this.pool, reply.awardPool ?? 0, true),
    });
  }

  private loadInfo() {
    const link = ActivityLinker(ACTIVITY.tenThousand, { ...this.query, pageCount: PAGE_SIZE, pageNum: 1 });
    loadContent(this, link.showLoading(true), (info) => this.showInfo(info));
  }

  private showInfo(info: PoolInfo) {
    this.rulesImg = info.rulesImg ?? '';
    // A range such as "2018-11-26~2018-12-02" is split so that `addyear`, which replaces a single
    // date, reaches both ends.
    this.period.string = `活动时间:${info.date.split('~').map(addyear).join('~')}`;
    this.stakeRule.string = `(每投入${info.convertLotteryAmount}获得${info.convertLotteryNum}个奖券)`;
    this.stake.string = info.millionYuanUserAmount;
    this.myPoints.string = info.selfIntegral;
    this.runNumber(this.pool, info.millionYuanAwardPool, true);
    this.showTickets(info.millionYuanLottery);
    this.loadMyRankInfo(info);
    this.showRanking(info);
  }

  /**
   * The number is kept beside the label because `onBeginLottery` chooses by it.
   */
  private showTickets(tickets: number) {
    this.tickets = tickets;
    this.ticketCount.string = tickets;
  }

  loadMyRankInfo({ selfRank, award }: PoolStandings) {
    this.myRank.string = rankText(selfRank);
    redraw(this.myAward, <PoolAward award={award} emptyText="暂无奖励" />);
  }

  private showRanking({ rankAwardResponses }: PoolStandings) {
    // Must be set before the reload, which asks `loadPage` for these rows.
    this.firstPage = rankAwardResponses;
    this.ranking.list.reload();
  }

  /**
   * Loads a page of the ranking. The first one has already arrived with the activity's other data, unless a reload asks
   * for a longer one, with all rows that the list has shown.
   */
  loadPage(pageNum: number, pageCount: number) {
    if (pageNum === 1 && pageCount === PAGE_SIZE) return { rows: this.firstPage };
    const link = Linker('GetActivityMillionRfeshRank', { ...this.query, pageCount, pageNum });
    return fromReply(link, ({ rankAwardResponses }) => ({ rows: rankAwardResponses }));
  }

  /** Counts a label up or down to a number. */
  runNumber(label: CountingText, target: number, isPadded = false) {
    // A target of 0 leaves the label and any running count alone.
    if (!target) return;
    this.counts.get(label)?.cancel();
    // Starts from what the label shows, so an interrupted count goes on from there. Leading zeros
    // do no harm: "0000001234" reads as 1234.
    let value = Number(label.string);
    // Never more ticks than the distance, so that a step is at least 1: from 100 to 105 takes five
    // ticks of 1.
    let ticks = Math.min(COUNT_TICKS, Math.abs(target - value));
    if (!ticks) return;
    // Rounding down leaves a remainder, which the last tick makes up by jumping to the target.
    // From 0 to 1050 the step is 52; 19 ticks reach 988 and the twentieth sets 1050.
    const step = Math.floor((target - value) / ticks);
    const timer = this.every(0.1, () => {
      value += step;
      // Downward steps are rounded away from zero and can run too low. From 30 to 5 the step is
      // -2, which reaches 0 after 15 ticks; the count then ends early at 5.
      if (--ticks <= 0 || value <= 0) {
        value = target;
        timer.cancel();
      }
      label.string = isPadded ? addZero(value, POOL_DIGITS) : value;
    });
    this.counts.set(label, timer);
  }

  onBeginLottery() {
    if (this.isDrawing) Toast('正在抽奖中！').show();
    else if (this.tickets <= 0) Toast('奖券不足，打鱼可获得奖券！').show();
    else if (this.tickets < MANY_TICKETS) this.open(true);
    else {
      // Closing the popup without a choice gives no string, and nothing is opened.
      const onChoice = this.whileValid((choice?: string) => choice && this.open(choice === 'openOneLottery'));
      Popup('TenThousandLotteryPop').show(undefined, onChoice);
    }
  }

  private open(isSingle: boolean) {
    // Checked again because time passes between the press and the popup's answer.
    if (this.isDrawing) return;
    const param = isSingle ? 1 : undefined;
    Linker('GetActivityMillionLotteryDraw', { ...this.query, pageCount: PAGE_SIZE, pageNum: '', param })
      .showLoading(true)
      .finally(this.lockDraws())
      .request(
        // A ticket gives points, which the page loads whenever it opens.
        this.whileValid((opening) => {
          this.showTickets(opening.currLottery);
          this.loadMyRankInfo(opening);
          // If the player has left by now, `playOpening` is skipped but `addPoints` still runs.
          this.startShow(
            () => this.playOpening(opening, isSingle),
            () => this.addPoints(opening),
          );
        }),
      );
  }

  private playOpening({ convertIntegral }: PoolOpening, isSingle: boolean) {
    const times = isSingle ? ONE_TICKET : ALL_TICKETS;
    // Locked until `addPoints`, which runs at the end of every show, even one cut short.
    this.ranking.list.view.locked = true;
    this.wheels.show(0);
    if (isSingle) {
      Sound.playSound('sLaBa_2');
      // There are four wheels, so only the last four digits roll: 12345 shows as 2345 here and in
      // full on the card.
      this.wheels.rollTo(String(convertIntegral).slice(-WHEEL_SPEEDS.length), undefined, wheelPlan);
    }
    // Both timers go through `during`, so that ending the show early cancels them.
    this.during(times.points, () => this.showWonPoints(convertIntegral));
    this.during(times.end, () => this.endShow());
  }

  private showWonPoints(points: number) {
    // The card that holds the star and the label. It is animated as a whole.
    const burst = this.wonPoints.node.parent!;
    this.wonPoints.string = `X${points}`;
    burst.stopActions();
    // The previous burst left the card 50 higher and transparent. It lasts 1.85 s, longer than the
    // 1 s that remains of a one-ticket show, so it may even be running still; hence the stop
    // before the reset.
    Object.assign(burst, { y: 0, scale: 0, opacity: 255 });
    burst.run(
      sequence(scaleTo(0.35, 1, easings.back.out), delay(1), together(moveBy(0.5, 0, 50), fadeOut(0.5))),
    );
    Sound.playSound('sAcceptAward');
  }

  private addPoints(opening: PoolOpening) {
    this.ranking.list.view.locked = false;
    this.myPoints.node.run(sequence(scaleTo(0.5, 1.2), scaleTo(0.5, 1)));
    this.runNumber(this.myPoints, opening.selfIntegral);
    this.showRanking(opening);
  }
}

/**
 * A row without a score counts as 0. Its award cell passes no `emptyText`, so unlike the player's
 * own award it stays blank when there is none.
 */
const COLUMNS: RankColumn<ActivityRank>[] = [
  rankColumns.rank(),
  rankColumns.name('昵称', 7),
  rankColumns.figure('积分', ({ score = 0 }) => formatAmount(score, 'wanTwoDecimals')),
  { title: '奖励', share: 1.4, cell: ({ award }) => <PoolAward award={award} /> },
];

/**
 * A fixed title above a value. `ref` hands out the value's label only, for the page to fill.
 */
const Figure = ({
  title,
  ref,
  x,
  width,
}: {
  title: string;
  ref: (it: Label) => void;
  x: number;
  width: number;
}) => (
  <node x={x}>
    <Label {...text.body} string={title} size={18} y={17} />
    <Label {...text.gold} ref={ref} y={-13} fit={width} />
  </node>
);

/**
 * The refs fill the page's fields. The pool starts as zeros, which `runNumber` can read as a
 * number, and the points card starts at scale 0, hidden until a draw. The ranking does not load by
 * itself, since its first rows come with the page's info.
 */
export default screen(TenThousandAward, (page, part) => (
  <PageFrame {...{ page, part }} color={0xff8f1f} title={{ fit: 300 }}>
    <Label {...text.count} ref={part.period} size={20} anchorX={1} x={366} y={244} fit={460} />
    <node x={-264}>
      <Plate width={364} height={124} y={142}>
        <ChasingLights ref={part.lights} places={placesInRow(11, 32)} y={-61} />
        <Hero size={70} x={-92} y={30}>
          <Icon picture="activity-money" size={50} />
        </Hero>
        <Label {...text.heading} string="当前奖池" x={6} y={30} />
        <Digits ref={part.pool} font="gold" size={46} string={addZero(0, POOL_DIGITS)} y={-22} fit={336} />
      </Plate>
      <Panel picture="card-gold" width={364} height={140} y={-6}>
        <MultiNumScroller
          ref={part.wheels}
          columns={WHEEL_SPEEDS.length}
          itemWidth={80}
          itemHeight={102}
          y={2}
        />
        <Panel picture="card-epic" width={344} height={124} scale={0}>
          <Icon picture="star" size={64} x={-118} />
          <Label {...text.gold} ref={part.wonPoints} size={52} x={30} fit={220} />
        </Panel>
      </Panel>
      <PushButton
        text="开启奖券"
        look="green"
        click={() => page.onBeginLottery()}
        width={250}
        height={82}
        y={-124}
      />
      <Plate width={364} height={106} y={-223}>
        <node y={14}>
          <Figure title="我的投入" ref={part.stake} x={-86} width={170} />
          <Figure title="我的奖券" ref={part.ticketCount} x={92} width={150} />
        </node>
        <Label {...text.body} ref={part.stakeRule} size={18} y={-33} fit={340} />
      </Plate>
    </node>
    <node x={188}>
      <RankingList
        ref={part.ranking}
        autoLoad={false}
        footer={false}
        pageSize={PAGE_SIZE}
        rowHeight={68}
        columns={COLUMNS}
        load={(pageNum, count) => page.loadPage(pageNum, count)}
        width={516}
        height={396}
        y={6}
      />
      <Plate width={516} height={78} y={-237}>
        <Figure title="我的排名" ref={part.myRank} x={-176} width={130} />
        <Figure title="我的积分" ref={part.myPoints} x={-16} width={160} />
        <node name="myAward" nodeRef={part.myAward} x={164} />
      </Plate>
    </node>
  </PageFrame>
));
