/*
 * Shows a prize wheel whose draws are opened by a payment. Loading fills the sectors from the
 * reward list of the account's model, and the controls are redrawn from that model when it reports
 * a change. A tap on the draw button asks the server for a reward, the wheel stops on the matching
 * sector, and the award list follows. The isDrawing flag spans this path and holds off a second
 * draw, the way to the shop and the closing of the popup.
 */
import {
  Component,
  Digits,
  easings,
  Label,
  type Node,
  redraw,
  Shape,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup, Sound } from '#framework';
import { EVENT_REFRESH_PAYTURNTABLE, type LotteryReward } from '#platform';
import { breathe, offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  colors,
  FeatureFrame,
  FittedPicture,
  FrameWell,
  HelpButton,
  itemAmount,
  loadThrough,
  PrizeWheel,
  PushButton,
  propById,
  Showpiece,
  type Wheel,
} from '#ui';

/** Seconds for which the sector that was won blinks before the award list. */
const BLINK_SECONDS = 0.5;

/** A menu that shows the wheel's state. */
interface TurntableEntry {
  initPayTurntableView(done: () => void): void;
}

/**
 * A function, so that the account is read at the time of use and not when the module loads.
 */
const model = () => gx.account.payTurntableConfig;

const Sector = ({ reward }: { reward: LotteryReward }) => (
  <node>
    <FittedPicture picture={propById(reward.propId).icon} size={76} y={-20} />
    <Digits font="white" string={`x${itemAmount(reward)}`} size={28} y={38} fit={116} />
  </node>
);

/** The wheel that a payment opens for some days, with one draw a day. */
export class PayTurntablePop extends Component {
  readonly outsideClose = false;
  wheel!: Wheel;
  title!: Label;
  mask!: Node;
  controls!: Node;
  /** From the tap until the award list has closed. */
  private isDrawing = false;
  /**
   * Stays undefined unless initParentObject is called, and refreshState then has no opener to
   * update.
   */
  private entry?: TurntableEntry;

  override onLoad() {
    // Listening begins before the load, so a refresh that arrives during the request is not
    // missed.
    this.listen(model(), EVENT_REFRESH_PAYTURNTABLE, () => this.drawControls());
    loadThrough(
      this,
      (done, failed) => model().getPayTurntableList(done, failed),
      () => {
        // Sectors keep the order of the list, which lets onDrawClick use a reward's index as its
        // sector.
        this.wheel.sectors = (model().payTurntableList ?? []).map((reward) => <Sector reward={reward} />);
        this.drawControls();
      },
    );
  }

  /** The opener's node, whose view is updated after a draw. */
  initParentObject(node: Node) {
    this.entry = node.getScript<Component & TurntableEntry>();
  }

  private drawControls() {
    const { countDownTime, isDraw, curDay } = model();
    const button = { width: 300, height: 92 };
    // A countDownTime of 0 shows the mask together with the charge button. Any other value hides
    // the mask and shows the days left with the draw button.
    this.mask.active = countDownTime === 0;
    redraw(
      this.controls,
      countDownTime === 0 ? (
        <node nodeRef={breathe}>
          <PushButton text="1元开启" {...button} click={() => this.onChargeClick()} />
        </node>
      ) : (
        <node>
          <Label {...offerText.line} string="转盘资格剩余" x={-36} y={80} />
          <Label {...offerText.headline} string={`${curDay}天`} size={32} x={84} y={80} />
          <PushButton
            name="draw"
            text={isDraw ? '今日已抽' : '免费抽奖'}
            disabled={isDraw}
            {...button}
            click={() => this.onDrawClick()}
          />
        </node>
      ),
    );
  }

  onDrawClick() {
    if (this.isDrawing) return;
    // One reading of the list serves the whole draw, so the index found on the reply still points
    // to the same reward when the wheel stops, even if the model has received a new list.
    const rewards = model().payTurntableList ?? [];
    let index = -1;
    // The flag takes what draw returns, so a false result leaves the popup free to close or to try
    // again.
    this.isDrawing = this.wheel.draw(
      Linker('GetPayTurntableDraw'),
      ({ rewardId }) => {
        this.refreshState();
        newBuryingPoint('A_VELQUIN0114000856', { Lucky_draw: rewardId });
        // The index is also the sector to stop on: with the reward ids 4, 9 and 2, a reply of 9
        // gives 1. An id that is not in the list gives -1.
        index = rewards.findIndex((reward) => reward.rewardId === rewardId);
        return index;
      },
      (reply) => {
        // Also undefined when no reply came, because the index is then still -1. Both cases have
        // to clear the flag below, since no award list will do it.
        const reward = rewards[index];
        if (reward) {
          this.celebrate(reward);
          return;
        }
        this.isDrawing = false;
        // No sector shows this prize, but the player has received it.
        if (reply) gx.PopupManager.showAwardTipsByData(reply);
      },
    );
  }

  private refreshState() {
    // The draw is spent even if this request fails.
    model().initConfigData({ lottery: { remainingSec: model().countDownTime, isDrawed: true } });
    // There are two waits here, for the user info and for the opener's own update. The popup may
    // be gone after either, so each callback has its own guard.
    model().getPayTurntableUserInfo(
      this.whileValid(() => this.entry?.initPayTurntableView(this.whileValid(() => this.drawControls()))),
    );
  }

  private celebrate(reward: LotteryReward) {
    Sound.playSound('sGetJewel');
    this.title.node.run(sequence(scaleTo(0.2, 1.25), scaleTo(0.3, 1, easings.back.out)));
    const showAward = () =>
      gx.PopupManager.showAwardItems([reward]).finally(() => {
        // Cleared in a finally, so the popup can be closed again even if the award list fails.
        this.isDrawing = false;
      });
    // The reward has been drawn already, so the list must appear even if the popup goes away
    // during the blink.
    this.after(BLINK_SECONDS, this.inAnyCase(showAward));
  }

  onChargeClick() {
    if (this.isDrawing) return;
    newBuryingPoint('A_VELQUIN0114000855');
    closePopup(this);
    gx.PopupManager.showShopPop();
  }

  onRuleClick() {
    Popup('RulePop').show((pop) => pop.initView('PayTurntableRule'));
  }

  onGameBack() {
    if (!this.isDrawing) closePopup(this);
  }
}

/** Dims the wheel while the player has no draws. One edition words it differently. */
const Mask = ({ ref }: { ref: (it: Node) => void }) => (
  <node name="mask" ref={ref} active={false}>
    <Shape opacity={110} plan={(it) => it.circle({ x: 0, y: 0 }, 220, 0x14001e)} />
    <FittedPicture picture="icon-lock" size={96} />
    <FrameWell width={330} height={56} y={-88}>
      <Label
        {...offerText.line}
        string={gx.ChannelManager.isShenLanLieChangVersion() ? '充值即享每日抽奖' : '任意充值即可开启'}
        size={30}
      />
    </FrameWell>
  </node>
);

export default screen(PayTurntablePop, (pop, part) => (
  <FeatureFrame
    title="充值转盘"
    titleRef={part.title}
    width={1000}
    height={600}
    look={0x9a3cf0}
    onClose={() => pop.onGameBack()}
  >
    <Showpiece size={360} x={210} y={-22} glow={colors.gold} />
    <PrizeWheel ref={part.wheel} duration={3} easing={easings.quad.inOut} scale={0.92} x={210} y={-22}>
      <FittedPicture picture="star" size={88} />
      <Mask ref={part.mask} />
    </PrizeWheel>
    <node x={-256}>
      <Showpiece picture="icon-gift" size={150} y={126} glow={colors.gold} />
      <Label {...offerText.headline} string="充值一次 天天抽奖" y={6} />
      <Label {...offerText.line} string="每日一转，必得好礼" y={-46} />
      <node ref={part.controls} y={-196} />
    </node>
    <HelpButton name="rule" size={68} x={-438} y={226} click={() => pop.onRuleClick()} />
  </FeatureFrame>
));
