/*
 * Runs the panel of one issue, where the player chooses a number of codes, bets, and sees the
 * draw. `init` must come first, since the other methods read the record and the ticket holder that
 * it stores. Later polls enter through `updateStatus` and bet replies through `onBet`; both pass
 * their counts to `showCounts`, which merges them into the record that the limit checks use. The
 * first poll with an ended issue hides the controls and starts the draw show, which closes the
 * panel when it is done. The second tab loads earlier winners of the same prize.
 */
import { Component, Digits, Label, type Node, type ProgressBar, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, RequestLock, Sound, sliceName, Toast } from '#framework';
import {
  Avatar,
  CountdownLabel,
  countText,
  FeatureFrame,
  FrameWell,
  fromReply,
  Glory,
  ListRow,
  Meter,
  PagedList,
  type PagedListView,
  Panel,
  PushButton,
  parseAwards,
  Sparkles,
  Stepper,
  TabBar,
  type TextButton,
  text,
} from '#ui';
import type { TreasureIssue } from './endpoints.ts';
import { countdownText, drawTimeText, issueText, parseWinner, showMyCodes, TICKET } from './issue.ts';
import { DrawShow, showProgress } from './pieces.tsx';
import { RUNNING } from './terms.ts';

/** Keeps the player's ticket count for the lottery's screens. */
export interface TicketHolder {
  /**
   * Read afresh at each check, so a change made elsewhere counts at once.
   */
  readonly tickets: number;
  setTicketNum(count: number): void;
}

/** One open issue: the player takes codes here and watches the draw, or looks at the prize's earlier winners. */
export class TreasureDetail extends Component {
  /**
   * Replaced by a copy whenever counts change, so the object that the caller passed in isn't
   * modified. Its `status` stays the one given to `init`.
   */
  record!: TreasureIssue;
  details!: Node;
  winners!: PagedListView<TreasureIssue>;
  picture!: Sprite;
  amount!: Digits;
  number!: Label;
  limits!: Label;
  held!: Label;
  codesButton!: Node;
  meter!: ProgressBar;
  countdown!: CountdownLabel;
  betPanel!: Node;
  countLabel!: Label;
  betButton!: TextButton;
  show!: DrawShow;
  private holder!: TicketHolder;
  /**
   * The number of codes that the next bet asks for, at least 1.
   */
  private betCount = 1;
  /**
   * Set once and not reset. Without it, each further poll of the ended issue would start the show
   * again.
   */
  private isFinished = false;
  /**
   * Held by the bet request, and kept for the panel's lifetime so that all its bets share it.
   */
  private readonly lock = new RequestLock();

  init(record: TreasureIssue, holder: TicketHolder) {
    this.record = record;
    this.holder = holder;
    const [award] = parseAwards(record.award);
    this.picture.loadPropImage(record.icon, 170, 170);
    this.amount.string = award ? countText(award, 'plain', 'x') : '';
    this.number.string = `${record.treasureName ?? ''} ${issueText(record)}`;
    this.limits.string = `每人最多兑换${record.userMaxNo}个夺宝号码，本期至少${record.gameMinNo}个`;
    // Needs `this.record`, because the button's text is the count times the tickets for one code.
    this.setBetCount(1);
    this.countdown.countDown(record.resstSeconds);
    this.showCounts(record.userLuckyCodeNum, record.sumluckyCodeNum);
  }

  updateStatus(record: TreasureIssue) {
    if (this.isFinished) return;
    this.showCounts(record.userLuckyCodeNum, record.sumluckyCodeNum);
    if (record.status === RUNNING) return;
    this.isFinished = true;
    this.betPanel.active = false;
    // The polled record is passed rather than `this.record`, because only it carries the final
    // status and the result.
    this.show.play(record, () => closePopup(this));
  }

  /** Counts only grow, so a poll that was overtaken by a bet can't take them back. */
  private showCounts(own: number, total: number) {
    const userLuckyCodeNum = Math.max(own, this.record.userLuckyCodeNum);
    const sumluckyCodeNum = Math.max(total, this.record.sumluckyCodeNum);
    this.record = { ...this.record, userLuckyCodeNum, sumluckyCodeNum };
    this.held.string = `x${userLuckyCodeNum}`;
    this.codesButton.active = userLuckyCodeNum > 0;
    showProgress(this.meter, this.record);
  }

  onTab(index: number) {
    this.details.active = index === 0;
    this.winners.node.active = index === 1;
    // Restarted at each visit, so the winners are loaded from the first page again. The list has
    // `autoLoad` off and requests nothing before this.
    if (index === 1) this.winners.restart();
  }

  loadWinners(page: number, count: number) {
    // Here `treasureId` names the prize, which is the same from issue to issue. The bet and the
    // code popup send the record's `id` instead, which names this one issue.
    const { treasureId } = this.record;
    return fromReply(Linker('GetTreasureWinnerUrl', { treasureId, page, count }), (winners) => winners);
  }

  onDecrease() {
    // With no tickets the step does nothing and gives no message. At 1 the count stays at 1.
    if (this.checkLimit() && this.holder.tickets > 0) this.setBetCount(Math.max(1, this.betCount - 1));
  }

  /**
   * A step of infinity, from the maximum button, leaves the choice to the two other bounds. With 5
   * tickets at 3 per code, and 10 codes left, the result is min(∞, 1, 10) = 1. The checks
   * beforehand guarantee that one code is affordable and allowed, so the count can't fall below 1.
   */
  onIncrease(step: number) {
    if (!this.checkLimit() || !this.checkTickets()) return;
    const { needTickets, userMaxNo, userLuckyCodeNum } = this.record;
    const affordable = Math.floor(this.holder.tickets / needTickets);
    this.setBetCount(Math.min(this.betCount + step, affordable, userMaxNo - userLuckyCodeNum));
  }

  onBet() {
    if (!this.checkLimit() || !this.checkTickets()) return;
    Linker('GetTreasureBetUrl', { treasureId: this.record.id, treasureNum: this.betCount })
      .holding(this.lock)
      .showLoading(true)
      .request(({ selfCount, totalCount, props }) => {
        // `propNum` is the new total and not the amount spent. If the reply lists no tickets, the
        // holder's count stays as it was.
        const tickets = props?.find(({ propId }) => propId === TICKET);
        if (tickets) this.holder.setTicketNum(tickets.propNum);
        Toast('恭喜成功参与本期夺宝，幸运之神即将降临~').show();
        Sound.playSound('sGetJewel');
        // The panel may have been closed while the bet was under way. The ticket count, toast and
        // sound above apply in either case, but the labels below belong to the panel.
        if (!this.isValid) return;
        this.setBetCount(1);
        // Updates the record too, so the next limit check knows of these codes before a poll
        // arrives.
        this.showCounts(selfCount, totalCount);
      });
  }

  private setBetCount(count: number) {
    this.betCount = count;
    this.countLabel.string = String(count);
    this.betButton.text = `x${count * this.record.needTickets}参加`;
  }

  /**
   * Shows the message itself, so callers just stop on false. It is called before the ticket check,
   * so a player who lacks both is told about the limit.
   */
  private checkLimit() {
    const { userLuckyCodeNum, userMaxNo } = this.record;
    if (userLuckyCodeNum < userMaxNo) return true;
    Toast(`每期最多只能夺宝${userMaxNo}次，您已夺宝${userMaxNo}次`).show();
    return false;
  }

  private checkTickets() {
    if (this.holder.tickets >= this.record.needTickets) return true;
    Toast('夺宝券不足哦~快去获取夺宝券吧').show();
    return false;
  }
}

/**
 * Rows won by the player are marked by user id, since a name may have changed or belong to several
 * players.
 */
function WinnerItem({ record }: { record: TreasureIssue }) {
  const { name, head, count } = parseWinner(record.resultUserInfo);
  return (
    <ListRow width={850} height={92} marked={record.resultUserId === gx.account.userId}>
      <Label {...text.gold} size={24} string={issueText(record)} x={-350} fit={120} />
      <Avatar head={head} size={74} x={-240} />
      <Label {...text.count} size={24} string={`${sliceName(name, 9)}获得`} anchorX={0} x={-190} y={16} />
      <Label {...text.body} size={20} string={`参加${count}次`} anchorX={0} x={-188} y={-18} />
      <Label {...text.gold} size={24} string={`幸运码 ${record.resultNo ?? ''}`} anchorX={0} x={120} y={16} />
      <Label
        {...text.body}
        size={20}
        string={`开奖时间：    ${drawTimeText(record)}`}
        anchorX={0}
        x={122}
        y={-18}
      />
    </ListRow>
  );
}

/**
 * The controls share one node, `betPanel`, so that hiding it clears the space for the draw show,
 * while the limits and the meter above stay visible. The sound is turned on here and not on the
 * cards, since a card may play the same draw at the same time.
 */
export const DetailPanel = screen(TreasureDetail, (panel, part) => (
  <FeatureFrame look="royal" width={940} height={590}>
    <TabBar tabs={['夺宝详情', '往期得主']} change={(index) => panel.onTab(index)} width={420} y={226} />
    <node nodeRef={part.details} y={-42}>
      <node x={-270}>
        <Glory size={340} y={66} />
        <Sprite ref={part.picture} y={66} />
        <Sparkles width={220} height={200} y={66} />
        <Label {...text.gold} ref={part.number} y={196} fit={320} />
        <Digits ref={part.amount} font="gold" size={40} y={-46} fit={280} />
        <Label {...text.body} size={22} string="已有夺宝码" anchorX={1} x={30} y={-106} />
        <Label {...text.gold} ref={part.held} anchorX={0} x={40} y={-106} />
        <PushButton
          nodeRef={part.codesButton}
          text="我的夺宝码"
          look="plain"
          width={220}
          height={68}
          y={-172}
          click={() => showMyCodes(panel.record.id)}
        />
      </node>
      <FrameWell width={530} height={436} x={166}>
        <Label {...text.body} ref={part.limits} size={22} y={180} fit={490} />
        <Meter ref={part.meter} look="gold" text="" width={460} height={36} y={130} />
        <node nodeRef={part.betPanel}>
          <CountdownLabel {...text.gold} ref={part.countdown} size={30} write={countdownText} y={70} />
          <Label {...text.body} string="参与次数" x={-60} y={8} />
          <Stepper
            gap={190}
            x={-60}
            y={-48}
            onStep={(step) => (step < 0 ? panel.onDecrease() : panel.onIncrease(1))}
          >
            <Panel picture="input" width={170} height={64}>
              <Label {...text.count} ref={part.countLabel} name="betCount" size={32} string="1" />
            </Panel>
          </Stepper>
          <PushButton
            text="最大"
            look="gold"
            width={120}
            height={68}
            x={180}
            y={-48}
            click={() => panel.onIncrease(Number.POSITIVE_INFINITY)}
          />
          <PushButton
            ref={part.betButton}
            name="bet"
            text="参加"
            icon="treasureTicket"
            width={300}
            height={88}
            y={-150}
            click={() => panel.onBet()}
          />
        </node>
        <DrawShow ref={part.show} hasSound y={-60} scale={1.7} />
      </FrameWell>
    </node>
    <PagedList
      ref={part.winners}
      active={false}
      autoLoad={false}
      width={850}
      height={440}
      y={-42}
      rowHeight={92}
      pageSize={10}
      load={(page, count) => panel.loadWinners(page, count)}
      row={(record) => <WinnerItem record={record} />}
    />
  </FeatureFrame>
));
