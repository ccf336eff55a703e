/*
 * Shows the weekly sign-in calendar and claims its daily and milestone awards. The popup draws
 * from `info`, which `init` sets, a reload replaces and claim replies update, together with the
 * account's `isTodaySigned`. An account refresh starts the reload if the popup is open. Both kinds
 * of claim go to the server first; their replies change the state, and `draw` then rebuilds the
 * cells, the progress bar, the button and the badge. Closing passes on whether a day was signed
 * here.
 */
import { Component, Label, type Node, type ProgressBar, redraw, Sprite, screen } from '#engine';
import {
  closePopup,
  dateOf,
  gx,
  isHostType,
  Linker,
  newBuryingPoint,
  Popup,
  RequestLock,
  serverClock,
} from '#framework';
import { awardRowsOf, EVENT_REFRESH_ACCOUNT, isOn, PHONE_CREDIT, type SignInInfo } from '#platform';
import {
  ClaimView,
  countText,
  FeatureFrame,
  FrameWell,
  Glory,
  ItemCell,
  Meter,
  notifyBadge,
  text,
} from '#ui';
import { showWonWord, signedDaysOf } from '../calendar.ts';
import type { SignReply } from '../endpoints.ts';
import { milestonesOf } from './milestones.ts';
import { SignItem } from './sign-item.tsx';

type Milestone = ReturnType<typeof milestonesOf>[number];

const WEEKDAY_ROW = 1;
const WEEKDAYS = [1, 2, 3, 4, 5, 6, 7];
/**
 * Weekday 4 sits at x 0, so Monday is at -450 and Sunday at 450.
 */
const DAY_PITCH = 150;
const BAR = { left: -430, width: 840 };
/** The property types that the analytics record sums up. */
const PROPERTY_TYPES = { coins: 1, diamonds: 2, phoneCredit: 3 };

/** Records a sign-in, or without a reply its failure. */
function reportSignIn(reply?: SignReply) {
  const properties = reply?.propertyChange?.propertys ?? [];
  // Adds up all changes of one property type; with no properties, as after a failure, the sum is
  // 0.
  const sumOf = (type: number) =>
    properties.reduce(
      (sum, { propertyType, changeValue }) => sum + (propertyType === type ? changeValue : 0),
      0,
    );
  newBuryingPoint('A_VELQUIN0114000859', {
    Receive_state: reply ? 1 : 0,
    Gold_numb: sumOf(PROPERTY_TYPES.coins),
    Telephone_amount: sumOf(PROPERTY_TYPES.phoneCredit),
    diamond_num: sumOf(PROPERTY_TYPES.diamonds),
    Attendance_award: properties,
    Sign_days: reply ? signedDaysOf(reply).length : 0,
  });
}

/** The weekly sign-in calendar, with awards for the total of days signed. */
export class SignInPop extends Component {
  readonly outsideClose = false;
  /** Whether today was signed while it was open. */
  declare closeResult: boolean;
  dayContainer!: Node;
  signDayNumLabel!: Label;
  reciveProgressBar!: ProgressBar;
  progressNode!: Node;
  reciveBtn!: ClaimView;
  private info: SignInInfo = { signConfigs: [] };
  private isSigned = false;
  /**
   * One lock for all milestones, kept here because each redraw rebuilds the award nodes.
   */
  private readonly milestoneLock = new RequestLock();

  override onLoad() {
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reload());
  }

  init(info: SignInInfo) {
    // A copy, because claims later assign to `info`, and the caller's object must not change with
    // it.
    this.info = { ...info };
    this.draw();
  }

  private reload() {
    // The popup cache keeps it alive while it is closed.
    if (!Popup.getScript().isPopOpen('SignInPop')) return;
    // Draws at once from the old rows, since `isTodaySigned` may already have changed; the request
    // below brings the new ones.
    this.draw();
    const account = gx.account;
    // Kept to compare with the count when the answer comes. If it was 4 and is now 5, a grant was
    // answered in between, and the calendar is asked for again instead of being overwritten.
    const { grantsAnswered } = account;
    Linker('GetSignInInfo')
      .for(this)
      .request((info) => {
        // A day that was signed meanwhile may be missing.
        if (grantsAnswered !== account.grantsAnswered) this.reload();
        else if (info) this.init(info);
      }, 'ignore');
  }

  /**
   * Serves both the button and today's cell, so both hold the button's lock. `onSigned` does not
   * draw: the `finally` step does so after success and failure alike.
   */
  onClickBtnDayLQ() {
    Linker('GetDaySignAward')
      .holding(this.reciveBtn.lock)
      .finally(() => this.draw())
      .request(
        (reply) => this.onSigned(reply),
        () => reportSignIn(),
      );
  }

  /** Claims a milestone's award. If the server refuses, shows the award's description instead. */
  onClickBtnTotalLQ({ days, awards }: Milestone) {
    Linker('GetTotalSignAward', { accumulatedTime: days })
      .showMessage(false)
      .holding(this.milestoneLock)
      .request(
        (reply) => {
          gx.PopupManager.showAwardItems(awards);
          this.info.fishAccumulatedInfo = reply.fishAccumulatedInfo;
          this.draw();
        },
        this.whileValid(() =>
          Popup('DesViewPop').show((pop) => pop.init(this.progressNode.find(`total${days}/award`))),
        ),
      );
  }

  onClosePop() {
    closePopup(this, this.isSigned);
  }

  onGameBack() {
    this.onClosePop();
  }

  private onSigned(reply: SignReply) {
    const account = gx.account;
    this.isSigned = true;
    account.isTodaySigned = true;
    const { fishAccumulatedInfo, fishDaySignInfo, propertyChange } = reply;
    const rows = awardRowsOf({ propertyChange });
    // The award rows stay as they were; the signed days and the total come from the reply.
    this.info = { ...this.info, fishAccumulatedInfo, fishDaySignInfo };
    reportSignIn(reply);
    if (isHostType('WEIXIN') && isOn('shareDouble')) {
      Popup('WxSharePop').show((pop) => pop.init(1, rows));
    } else {
      gx.PopupManager.showAwardTips(rows, () => showWonWord(reply));
    }
    account.taskConfig.refreshData();
  }

  /** Also updates the badge, even when a response arrives after the popup has closed. */
  private draw() {
    // The player may have logged out meanwhile.
    if (!gx.AccountManager) return;
    const { isTodaySigned } = gx.account;
    // Signing today is not enough to clear the badge: a milestone that can be claimed keeps it on.
    notifyBadge('signin', !isTodaySigned || milestonesOf(this.info).some(({ canClaim }) => canClaim));
    if (!this.isValid) return;
    this.drawDays();
    this.drawMilestones();
    this.reciveBtn.state = isTodaySigned ? 'claimed' : 'ready';
  }

  private drawDays() {
    // `getDay` gives 0 for Sunday, which becomes 7 to match `WEEKDAYS`.
    const today = dateOf(serverClock.now).getDay() || 7;
    const signed = signedDaysOf(this.info);
    const days = WEEKDAYS.map((weekday) => {
      // Both fields are compared as numbers, so '3' and 3 match. A weekday without a row still
      // gets a cell, with no awards.
      const row = this.info.signConfigs.find(
        ({ signType, signCondition }) =>
          Number(signType) === WEEKDAY_ROW && Number(signCondition) === weekday,
      );
      return (
        <SignItem
          {...{ weekday, today, row }}
          isSigned={signed.includes(weekday)}
          x={(weekday - 4) * DAY_PITCH}
          onSign={() => this.onClickBtnDayLQ()}
        />
      );
    });
    redraw(this.dayContainer, days);
  }

  private drawMilestones() {
    const total = this.info.fishAccumulatedInfo?.signTime ?? 0;
    const milestones = milestonesOf(this.info);
    // The floor of 1 avoids a division by 0 when there are no milestones. With the last one at 60
    // days, 18 signed days fill 0.3 of the bar, and the award for 15 days stands at x -220.
    const most = Math.max(1, ...milestones.map(({ days }) => days));
    this.signDayNumLabel.string = `累计签到${total}天`;
    this.reciveProgressBar.progress = Math.min(1, total / most);
    const awards = milestones.map((milestone) => (
      <MilestoneAward
        milestone={milestone}
        x={BAR.left + (milestone.days / most) * BAR.width}
        onClaim={() => this.onClickBtnTotalLQ(milestone)}
      />
    ));
    redraw(this.progressNode, awards);
  }
}

function MilestoneAward({ milestone, x, onClaim }: { milestone: Milestone; x: number; onClaim: () => void }) {
  // The award can be pressed in any state; the server's reply decides between paying and the
  // description. The node names must stay in step with the lookup in `onClickBtnTotalLQ`.
  const { days, awards, canClaim, isClaimed } = milestone;
  const [award] = awards;
  return (
    <node name={`total${days}`} x={x}>
      {canClaim && <Glory size={170} />}
      {award && (
        <ItemCell
          name="award"
          item={award}
          count={countText(award, 'plain') + (award.propId === PHONE_CREDIT ? '元' : '')}
          quality={canClaim ? 'legend' : 'epic'}
          size={80}
          click={onClaim}
        />
      )}
      {isClaimed && <Sprite picture="tick" width={56} height={56} y={6} />}
      <Label {...text.count} string={`${days}天`} y={-56} />
    </node>
  );
}

export default screen(SignInPop, (pop, part) => (
  <FeatureFrame
    look="jade"
    title="每日签到"
    width={1130}
    height={630}
    y={-18}
    onClose={() => pop.onClosePop()}
  >
    <node ref={part.dayContainer} y={108} />
    <FrameWell width={1044} height={166} y={-104}>
      <Label {...text.gold} ref={part.signDayNumLabel} anchorX={0} x={-500} y={58} />
      <Meter ref={part.reciveProgressBar} look="gold" width={BAR.width} x={BAR.left + BAR.width / 2} y={-4} />
      <Sprite picture="icon-signin" width={76} height={76} x={BAR.left - 24} y={-8} />
      <node ref={part.progressNode} y={-4} />
    </FrameWell>
    <ClaimView
      ref={part.reciveBtn}
      state="ready"
      texts={{ ready: '签到领取', claimed: '已签到' }}
      width={280}
      height={84}
      y={-240}
      onClaim={() => pop.onClickBtnDayLQ()}
    />
  </FeatureFrame>
));
