/*
 * Runs the wheel from its opening to its payout. `init` lays the prizes out on the ring, the begin
 * button sends the request, and the server's answer, handed in through
 * `onPirateTurntableEventDrop`, decides where the marker stops. Once the marker has rested there,
 * `payOut` adds the wheel's coins to the boat's and goes on to `showWin`, which gets the `onClose`
 * from `init` as its `done`. An error or a missing answer leads to `onNoResult`, which gives the
 * buttons back.
 */
import {
  Button,
  build,
  Component,
  clamp,
  Digits,
  easings,
  having,
  Label,
  type Node,
  Sprite,
  scaleTo,
  screen,
  type Timer,
} from '#engine';
import { gx, type ResultOf, Sound } from '#framework';
import { COIN, PendingCredit } from '#platform';
import {
  ErrorCodeMsg,
  type PirateTurntableConfigMsg,
  PirateTurntableEventDropMsg,
} from '#src/room/messages/index.ts';
import {
  CloseButton,
  COIN_MULTIPLIER,
  Glory,
  ItemCell,
  type ItemCount,
  itemAmount,
  PrizeRing,
  RANDOM_PRIZE,
  RollingLabel,
  Sparkles,
  TitleRibbon,
  text,
} from '#ui';
import { amountOf } from './boats/outcome.ts';
import { showWin } from './boats/win.ts';
import { onWood, Plate, Shadow } from './looks.tsx';
import { BoatEvent } from './terms.ts';

const RADIUS = 174;
const ANSWER_SECONDS = 5;
const PAYOUT_DELAY = 2;
const LAPS = 5;
/** The marker rests this long on a slot for four laps, and then longer with each step. */
const STEP = { seconds: 0.04, slowing: 0.02, fastLaps: 4 };

/** The wheel that a boat may bring: the server draws, and a marker runs over the slots to the prize. */
export class PirateLuckDraw extends Component {
  stage!: Node;
  ring!: PrizeRing;
  beginBtn!: Button;
  closeBtn!: Node;
  iconNumber!: Digits;
  private coinNumber = 0;
  private onClose = () => {};
  private answerTimeout?: Timer;
  /**
   * Set by the first result and not reset, so that a repeated message can't start a second spin or
   * payout.
   */
  private hasResult = false;

  /** `onClose` runs once, after the payout or when the player gives up; it must remove the wheel. */
  init(
    { coinNumber, turntableRewardConfig }: ResultOf<typeof PirateTurntableConfigMsg>,
    onClose: () => void,
  ) {
    this.coinNumber = coinNumber;
    this.onClose = onClose;
    this.coins.setNum(coinNumber);
    // Sorts a copy, which leaves the message's own array in its order.
    const slots = [...turntableRewardConfig].sort((a, b) => a.rewardId - b.rewardId);
    for (const [index, prize] of slots.entries()) {
      // Sine for x and cosine for y put the first slot at the top and continue clockwise: of 8
      // slots, index 2 is a quarter turn on, at (174, 0).
      const angle = (index / slots.length) * Math.PI * 2;
      const place = { x: Math.sin(angle) * RADIUS, y: Math.cos(angle) * RADIUS };
      this.ring.node.addChild(build(<PirateRewardiIem prize={prize} {...place} />));
    }
    this.stage.run(scaleTo(0.4, 1, easings.back.out));
    // The handler can't tell which request failed, so an error counts only while an answer is
    // awaited.
    gx.WSLinkManager?.on(ErrorCodeMsg, () => this.answerTimeout && this.onNoResult(), this);
  }

  onBeginClick() {
    this.beginBtn.disabled = true;
    this.closeBtn.active = false;
    this.answerTimeout = this.after(ANSWER_SECONDS, () => this.onNoResult());
    gx.WSLinkManager?.send(PirateTurntableEventDropMsg);
  }

  /** Starts the spin towards the player's own result. */
  onPirateTurntableEventDrop({ rewardIndex, propInfo }: ResultOf<typeof PirateTurntableEventDropMsg>) {
    if (this.hasResult) return;
    this.hasResult = true;
    this.stopWaiting();
    // A result can still arrive after the timeout has freed the buttons, so they are locked here
    // once more.
    this.beginBtn.disabled = true;
    this.closeBtn.active = false;
    const credit = new PendingCredit();
    const { count } = this.ring;
    const restAfter = (step: number) =>
      STEP.seconds + STEP.slowing * Math.max(0, step - STEP.fastLaps * count);
    // `rewardIndex` counts from 1, and the clamp keeps the stop on a slot. With 8 slots and a
    // `rewardIndex` of 3, this gives 5 * 8 + 3 - 1 = 42 steps: five laps and two slots more.
    const steps = LAPS * count + clamp(rewardIndex, 1, count) - 1;
    // Step 0 has no delay. With 8 slots, the steps up to 32 take 0.04 seconds each, and step 41
    // takes 0.04 + 0.02 * 9 = 0.22.
    const delays = Array.from({ length: steps }, (_, step) => step && restAfter(step));
    this.ring.step(delays, () => {
      Sound.playSound('sAwardWheel');
      this.after(restAfter(steps) + PAYOUT_DELAY, () => this.payOut(propInfo, credit));
    });
  }

  onCloseClick() {
    this.onClose();
  }

  private get coins() {
    return this.iconNumber.node.getComponent(RollingLabel)!;
  }

  private stopWaiting() {
    this.answerTimeout?.cancel();
    this.answerTimeout = undefined;
  }

  /** After a refusal or a timeout the player may try again, or leave. */
  private onNoResult() {
    this.stopWaiting();
    this.beginBtn.disabled = false;
    this.closeBtn.active = true;
  }

  private payOut(items: ItemCount[], credit: PendingCredit) {
    const addedCoins = amountOf(items, COIN);
    // The boat's coins have been credited by now, so they are only shown. With 500 from the boat
    // and 200 from the wheel, the display shows 700 and credits 200.
    const shownCoins = this.coinNumber + addedCoins;
    const leave = () => {
      this.node.active = false;
      // The event is `plain` because the wheel's own event would make `PirateWinCoin` skip the big
      // display, and another event would bring a banner before `done`.
      showWin({ shownCoins, addedCoins, items, eventId: BoatEvent.plain, credit, done: this.onClose });
    };
    // Without coins the number has nothing to roll up to, so there is no roll whose end could be
    // awaited.
    if (!addedCoins) return leave();
    this.coins.setNum(shownCoins);
    this.coins.setEndCbk(leave);
  }
}

/**
 * Chooses the cell's look by `propId`. A multiplier keeps one decimal, so an amount of 2 reads "X
 * 2.0倍".
 */
function PirateRewardiIem({ prize, ...place }: { prize: ItemCount; x: number; y: number }) {
  const cell = { ...place, size: 96 };
  if (prize.propId === RANDOM_PRIZE)
    return <ItemCell {...cell} quality="epic" picture="prize-random" count="随机奖励" />;
  if (prize.propId !== COIN_MULTIPLIER)
    return <ItemCell {...cell} item={prize} count={`X ${itemAmount(prize)}`} />;
  return <ItemCell {...cell} quality="legend" picture="coin" count={`X ${itemAmount(prize).toFixed(1)}倍`} />;
}

export default screen(PirateLuckDraw, (wheel, part) => (
  <node>
    <Shadow />
    <node ref={part.stage} scale={0}>
      <Glory size={1100} color={0xffc93c} opacity={170} />
      <Sprite picture="fish_haidao3" width={250} height={362} x={-450} y={-90} />
      <Sprite picture="pirate-helm" width={660} height={660} />
      <PrizeRing ref={part.ring} />
      <Button ref={part.beginBtn} name="begin" width={156} height={156} click={() => wheel.onBeginClick()}>
        <Sprite picture="menu-round-red" width={156} height={164} />
        <Label {...text.title} string="开始" size={46} outline={{ color: 0x6b1010, width: 8 }} y={3} />
      </Button>
      <TitleRibbon width={340} x={-450} y={170} title="幸运转盘" />
      <Plate width={270} height={130} x={475} y={-90}>
        <Sprite picture="coins-4" width={170} height={170} y={125} />
        <Label {...onWood} string="本次掠夺金币" y={28} />
        <Digits ref={part.iconNumber} font="gold" size={50} fit={230} y={-22} also={having(RollingLabel)} />
      </Plate>
      <Sparkles width={640} height={640} count={8} />
      <CloseButton
        name="giveUp"
        nodeRef={part.closeBtn}
        active={false}
        x={330}
        y={280}
        click={() => wheel.onCloseClick()}
      />
    </node>
  </node>
));
