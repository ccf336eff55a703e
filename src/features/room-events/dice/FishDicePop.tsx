/*
 * Runs a dice game of up to eight turns in which the player bets on small or big and may collect
 * or go on after each win. A phase field guards every input: a turn goes from choosing through
 * calling and rolling to won, and changing leads back to choosing. The server's answer starts the
 * roll, and its clip and timers then drive the outcome, the prize and the next offer. A loss or
 * the eighth win closes the popup from within the roll.
 */
import {
  Button,
  Clips,
  Component,
  Digits,
  easings,
  forever,
  Label,
  moveTo,
  type Node,
  type PropsOf,
  Sprite,
  scaleTo,
  screen,
  type Timer,
  world,
} from '#engine';
import { closePopup, gx, Sound } from '#framework';
import { Burst } from '#src/room/awards/burst.ts';
import { DiceGuessMsg } from '#src/room/messages/bonuses.ts';
import { CloseButton, HelpButton, Panel, PushButton, Sparkles, text } from '#ui';
import {
  diceClips,
  flashClip,
  raysClips,
  stampClip,
  startClips,
  TUMBLE_SECONDS,
  tumbleFace,
  turnClips,
} from './clips.ts';
import { DiceNote, DiceTitle } from './dice-note.tsx';

/**
 * The bets double as indices into betButtons, and 1 - bet gives the opposite one. They are also
 * the values sent to the server.
 */
const SMALL = 0;
const BIG = 1;
const NO_BET = -1;
const MAX_ROUND = 8;
/** Seconds after which an unanswered guess may be sent again. */
const ANSWER_TIMEOUT = 5;
/**
 * Seconds between two faces while the dice tumbles.
 */
const TUMBLE_STEP = 0.1;
const DICE_Y = -36;
/** The start button, and the result that takes its place. */
const ACTION_Y = -204;
const PRIZE_Y = { rest: 50, raised: 70 };
const DARKENED = 0x505050;

/** `calling` waits for the server, `rolling` shows its answer, and `changing` sets the next turn up. */
type Phase = 'choosing' | 'calling' | 'rolling' | 'won' | 'changing';

/** Double or nothing over a dice fish's prize. The server decides every guess; a true result collects the prize. */
export class FishDicePop extends Component {
  readonly outsideClose = false;
  declare closeResult: boolean;
  dice!: Clips;
  face!: Sprite;
  /** By the bet that they stand for. */
  readonly betButtons: Button[] = [];
  startButton!: Clips;
  disabledStart!: Node;
  turnChange!: Clips;
  choice!: Node;
  win!: Clips;
  lose!: Clips;
  prizeBox!: Node;
  prize!: Digits;
  coinBg!: Node;
  coinBurst!: Burst;
  turnLabel!: Digits;
  tip!: Node;
  ruleBox!: Node;
  /** The table grows brighter from turn to turn. */
  glow!: Node;
  rays!: Clips;
  sparkles!: Node;
  coinShower!: Burst;
  flash!: Clips;

  /**
   * What quitting now would collect. It is zero after a loss.
   */
  curAwardCoins = 0;
  curRound = 1;
  bet = NO_BET;
  /**
   * Change this with care: taps, the back key and server answers are all accepted or refused by
   * it.
   */
  private phase: Phase = 'choosing';
  private answerTimeout?: Timer;
  /** Responses to repeated guesses. The server has played these turns too, so they are shown next. */
  private readonly lateAnswers: { coins: number }[] = [];

  /**
   * The tip opens by itself until the stored DICE_TIP item exists, which is written as soon as the
   * tip is first shown.
   */
  override start() {
    this.float();
    if (gx.GameManager.getItem('DICE_TIP')) return;
    this.tip.active = true;
    gx.GameManager.setItem('DICE_TIP', 1);
  }

  init(gainCoins: number) {
    this.curAwardCoins = gainCoins;
    this.prize.string = gainCoins;
    this.showTurn();
  }

  /**
   * Can be called again to change the bet as long as no guess is under way. The chosen button is
   * disabled, so a second tap on it does nothing.
   */
  onBet(bet: number) {
    if (this.phase !== 'choosing') return;
    this.bet = bet;
    for (const [index, button] of this.betButtons.entries()) {
      button.disabled = index === bet;
      // Undoes the darkening from an earlier guess that got no answer in time.
      button.node.color = 0xffffff;
      button.node.find('chosen')!.active = index === bet;
    }
    const { startButton } = this;
    this.disabledStart.active = false;
    startButton.node.active = true;
    // Once the button has appeared, its endless pulse takes over.
    startButton.play(undefined, { onEnd: () => startButton.play('KaiShi_AnNiu_TZ') });
  }

  onStart() {
    if (this.phase !== 'choosing' || this.bet === NO_BET) return;
    this.phase = 'calling';
    // The bet is kept, so pressing start again repeats the same guess. An answer that arrives
    // after this moment is still accepted, because choosing lets it through.
    this.answerTimeout = this.after(ANSWER_TIMEOUT, () => {
      this.phase = 'choosing';
    });
    this.betButtons[1 - this.bet]!.node.color = DARKENED;
    if (gx.ControlManager) gx.ControlManager.sendPeriod = 0;
    gx.WSLinkManager?.send(DiceGuessMsg, { bet: this.bet });
  }

  /**
   * Takes the player's new total, or zero for a loss. An answer that comes in the middle of a turn
   * is queued, since it belongs to a later one.
   */
  onDiceGuessMsg(answer: { coins: number }) {
    if (this.phase !== 'choosing' && this.phase !== 'calling') {
      this.lateAnswers.push(answer);
      return;
    }
    // Otherwise the timer could set the phase back to choosing in the middle of the roll.
    this.answerTimeout?.cancel();
    this.phase = 'rolling';
    // Both start buttons make room for the result stamp, which sits at the same height.
    this.startButton.node.active = this.disabledStart.active = false;
    const isWon = answer.coins > 0;
    // The face is invented here to fit the server's verdict: a won small bet or a lost big one
    // shows 1 to 3, the other two cases 4 to 6.
    const lowestFace = isWon === (this.bet === SMALL) ? 1 : 4;
    // With a random value from 0 to 1, rounding gives three faces: from 4, a value of 0.1 gives 4,
    // 0.5 gives 5 and 0.9 gives 6. The callback waits for the end of the roll clip at 2.4 s.
    this.roll(Math.round(2 * world.random() + lowestFace), () =>
      isWon ? this.onWon(answer.coins) : this.onLost(),
    );
    // Comes 0.4 s before the roll clip ends, so the stamp and flash precede the handling of the
    // prize.
    this.after(2, () => this.showOutcome(isWon));
  }

  /**
   * Reached from the button, and also from offerNextTurn when a late answer is waiting.
   */
  onAgain() {
    if (this.phase !== 'won') return;
    this.phase = 'changing';
    this.curRound++;
    this.showTurn();
    this.turnChange.play('transfer_to_play');
    // The phase must be choosing before the late answer is passed on, or onDiceGuessMsg would put
    // it back in the queue. Floating is restarted because the roll stopped it.
    const ready = () => {
      this.phase = 'choosing';
      this.choice.active = false;
      this.float();
      const late = this.lateAnswers.shift();
      if (late) this.onDiceGuessMsg(late);
    };
    // The phase stays at changing until the dice is back, so no bet is accepted during the
    // transition.
    this.after(0.2, () => this.dice.play('dice_show', { onEnd: (completed) => completed && ready() }));
  }

  /**
   * Refused while a guess is open or being shown, since the prize is undecided then. In the other
   * phases a prize above zero is collected.
   */
  onQuit() {
    if (this.phase === 'calling' || this.phase === 'rolling') return;
    if (this.curAwardCoins > 0) closePopup(this, true);
    else closePopup(this);
  }

  /** The back key must collect too. */
  onGameBack() {
    // With a note open, the back key closes the note and leaves the game running.
    if (this.tip.active || this.ruleBox.active) this.hideNotes();
    else this.onQuit();
  }

  showRules() {
    this.ruleBox.active = true;
  }

  hideNotes() {
    this.tip.active = this.ruleBox.active = false;
  }

  /**
   * Resets the table for the current turn, both at the opening and after each win. No bet is
   * chosen, so the disabled start button stands in for the real one.
   */
  private showTurn() {
    this.bet = NO_BET;
    this.startButton.node.active = false;
    this.disabledStart.active = true;
    for (const button of this.betButtons) {
      button.disabled = false;
      button.node.color = 0xffffff;
      button.node.find('chosen')!.active = false;
    }
    this.prizeBox.y = PRIZE_Y.rest;
    this.turnLabel.string = `${this.curRound}=${MAX_ROUND}`;
    // The glow and rays join from the second turn, the sparkles from the third.
    this.glow.active = this.rays.node.active = this.curRound >= 2;
    this.sparkles.active = this.curRound >= 3;
  }

  private float() {
    const { inOut } = easings.sine;
    // Swings the dice between -16 and -56, one second each way, until its actions are stopped.
    this.dice.node.run(forever(moveTo(1, 0, DICE_Y + 20, inOut), moveTo(1, 0, DICE_Y - 20, inOut)));
  }

  private roll(face: number, done: () => void) {
    const { dice } = this;
    // The endless floating has to stop first, or it would keep moving the dice against the move to
    // its resting height.
    dice.node.stopActions();
    dice.node.run(moveTo(0.2, 0, DICE_Y));
    Sound.playSound('sDiceRoll');
    dice.play('roll', { onEnd: (completed) => completed && done() });
    let step = 0;
    // 1.6 s in steps of 0.1 s makes 16, less 2 is 14. Ticks 1 to 13 show tumbling faces and the
    // 14th shows the thrown one, so it is already in place when the tumble ends.
    const steps = Math.round(TUMBLE_SECONDS / TUMBLE_STEP) - 2;
    const turnOver = () => {
      this.face.picture = `dice-${++step < steps ? tumbleFace(step) : face}`;
    };
    this.every(TUMBLE_STEP, turnOver, steps);
  }

  /**
   * Plays the same effects for a win and a loss apart from the stamp. The prize box stays raised
   * until showTurn lowers it.
   */
  private showOutcome(isWon: boolean) {
    this.prizeBox.run(moveTo(0.1, 0, PRIZE_Y.raised));
    const stamp = isWon ? this.win : this.lose;
    stamp.node.active = true;
    stamp.play();
    this.coinBg.active = false;
    // The glow behind the prize returns once the flash is over.
    const onEnd = () => {
      this.coinBg.active = true;
    };
    this.flash.play(undefined, { onEnd });
    if (this.rays.node.active) this.rays.playOver('UI_effect_01');
    Sound.playSound('sDiceCoinBoom');
  }

  /**
   * The phase is still rolling here, so quitting stays blocked until the raised prize has been
   * stored and the choice is offered.
   */
  private onWon(coins: number) {
    this.after(1, () => this.raisePrize(coins));
    // After the last turn there is nothing to choose: the popup closes itself with the prize, 3 s
    // after raisePrize has run.
    if (this.curRound === MAX_ROUND) {
      this.after(4, () => closePopup(this, true));
      return;
    }
    const offerNextTurn = () => {
      this.phase = 'won';
      // The server has already played another turn, so the player is not asked and the game moves
      // on to show it.
      if (this.lateAnswers.length) this.onAgain();
    };
    this.after(1.6, () => this.dice.play('dice_hide'));
    this.after(2, () => {
      this.choice.active = true;
      // Waiting for the transition keeps the phase from becoming won while the choice is still
      // fading in.
      this.turnChange.play(undefined, { onEnd: (completed) => completed && this.nextFrame(offerNextTurn) });
    });
  }

  private raisePrize(coins: number) {
    this.win.node.active = false;
    Sound.playSound('sGetCoins');
    this.coinBurst.play({ x: 0, y: 0 });
    if (this.curRound >= 3) this.after(0.15, () => this.coinShower.play({ x: 0, y: 160 }));
    this.prize.updateCountText(this.curAwardCoins, coins, 1.6);
    // Must follow the count-up above, which starts from the old amount.
    this.curAwardCoins = coins;
  }

  private onLost() {
    this.curAwardCoins = 0;
    this.prize.string = 0;
    Sound.playSound('sDiceLose');
    this.prizeBox.run(scaleTo(0.3, 0.85));
    // Closes without a true result, so nothing is collected. The delay leaves the stamp on view.
    this.after(1, () => closePopup(this));
  }
}

/**
 * The 256 in the texts is eight doublings, 2 to the power of MAX_ROUND. Change them together.
 */
const TIP = ['猜大小，最多可玩8轮。', '猜对奖金翻倍，最高可达初始奖金的256倍！', '猜错则奖金清零。'];

const RULES = [
  '1. 游戏最多8轮，最高可获得初始奖金的256倍。',
  '2. 猜对奖金翻倍并可进入下一轮；猜错奖金清零，游戏结束。',
  '3. 开始时可以退出，获得骰子鱼的初始奖金；每次猜对后也可以退出，获得翻倍后的奖金。',
];

/**
 * A title style with a thick outline in the given colour. Callers add the size and, where needed,
 * the fill.
 */
const heading = (color: number) => ({ ...text.title, outline: { color, width: 10 } });

interface ChipProps extends PropsOf<Button> {
  picture: string;
  title: string;
  faces: number[];
}

/**
 * A round bet button with its three winning faces in a row below, at -60, 0 and 60. The node named
 * chosen is looked up by that name when a bet is set or cleared.
 */
const BetChip = ({ picture, title, faces, ...rest }: ChipProps) => (
  <Button width={210} height={250} y={-48} {...rest}>
    <node name="chosen" active={false} y={20}>
      <Sprite picture="halo" width={400} height={400} color={0xffe27a} />
      <Sprite picture="ring" width={246} height={246} color={0xffe04a} />
    </node>
    <Sprite picture={picture} width={200} height={200} y={20} />
    <Label {...heading(0x22104f)} size={88} string={title} y={24} />
    {faces.map((face, index) => (
      <Sprite picture={`dice-${face}`} width={52} height={52} x={(index - 1) * 60} y={-126} />
    ))}
  </Button>
);

/**
 * Builds the table and hands its nodes to the popup's fields. The names bets, choice and face are
 * addressed by the tracks in clips.ts, so renaming one here would cut it off from its animation.
 */
export default screen(FishDicePop, (pop, part) => {
  const { currency } = gx.account.roomConfig;
  const coins = { pictures: [currency], light: 0xffe27a };
  const betButton = (bet: number) => ({
    ref: (button: Button) => {
      // Stores each button under its bet, which lets onBet compare an index with the bet.
      pop.betButtons[bet] = button;
    },
    click: () => pop.onBet(bet),
  });
  return (
    <node width={960} height={620}>
      <Sprite nodeRef={part.glow} picture="halo" width={1500} height={1000} color={0xffb02e} />
      <Sprite picture="dice-table" width={960} height={620} />
      <DiceTitle title="骰子翻倍" />
      <Clips ref={part.rays} clips={raysClips} playsOnLoad y={DICE_Y}>
        <Sprite picture="rays" width={460} height={460} color={0xffd86a} opacity={150} />
      </Clips>
      <Sparkles nodeRef={part.sparkles} width={840} height={460} y={-20} count={10} />

      <Label {...text.body} string="当前轮数" x={-315} y={170} />
      <Digits ref={part.turnLabel} font="gold-ratio" size={52} x={-315} y={125} />
      <HelpButton name="rules" size={72} x={345} y={150} click={() => pop.showRules()} />

      <node y={85}>
        <node ref={part.prizeBox}>
          <Sprite nodeRef={part.coinBg} picture="halo" width={560} height={200} color={0xffc21f} />
          <Panel picture="purse" width={380} height={84} />
          <Sprite
            picture={currency}
            width={96}
            height={96}
            scale={currency === 'pearl' ? 0.9 : 0.7}
            x={-150}
          />
          <Digits ref={part.prize} font="gold" size={56} fit={270} x={32} />
          <Burst ref={part.coinBurst} look={{ ...coins, count: 16, size: 48, reach: 260 }} />
        </node>
      </node>

      <Clips ref={part.turnChange} clips={turnClips}>
        <node name="bets">
          <Sprite picture="halo" width={300} height={70} y={DICE_Y - 102} color={0x0c0420} />
          <BetChip {...betButton(SMALL)} picture="dice-chip-small" title="小" faces={[1, 2, 3]} x={-280} />
          <BetChip {...betButton(BIG)} picture="dice-chip-big" title="大" faces={[4, 5, 6]} x={280} />
        </node>
        <node name="choice" ref={part.choice} active={false} opacity={0} y={-80}>
          <Label {...text.gold} size={34} string="再猜对一轮，奖金再翻倍！" y={85} />
          <PushButton
            text="收下奖金"
            look="green"
            width={260}
            height={92}
            x={-150}
            y={-20}
            click={() => pop.onQuit()}
          />
          <PushButton text="再来一轮" width={260} height={92} x={150} y={-20} click={() => pop.onAgain()} />
        </node>
      </Clips>
      <Clips ref={part.dice} clips={diceClips} y={DICE_Y}>
        <Sprite name="face" ref={part.face} picture="dice-5" width={170} height={170} />
      </Clips>
      <PushButton
        nodeRef={part.disabledStart}
        text="请选大小"
        disabled
        width={240}
        height={84}
        y={ACTION_Y}
      />
      <Clips ref={part.startButton} clips={startClips} active={false} y={ACTION_Y}>
        <PushButton text="开始" width={240} height={84} click={() => pop.onStart()} />
      </Clips>

      <Clips ref={part.flash} clips={[flashClip]} opacity={0} y={DICE_Y}>
        <Sprite picture="ring" width={420} height={420} color={0xfff3a8} />
      </Clips>
      <Clips ref={part.win} clips={[stampClip]} active={false} y={ACTION_Y}>
        <Label {...heading(0x8a1410)} color={0xffe04a} size={58} string="猜对了！翻倍" />
      </Clips>
      <Clips ref={part.lose} clips={[stampClip]} active={false} y={ACTION_Y}>
        <Label {...heading(0x1a2440)} color={0xb4c4dc} size={58} string="猜错了" />
      </Clips>
      <Burst ref={part.coinShower} look={{ ...coins, count: 44, size: 60, reach: 620 }} />
      <CloseButton x={430} y={230} click={() => pop.onQuit()} />

      <DiceNote ref={part.tip} title="玩法提示" lines={TIP} align="center" onClose={() => pop.hideNotes()}>
        <Sprite picture="fish_shaiziyu" width={110} height={110} y={132} />
        <PushButton text="我知道了" width={220} y={-172} click={() => pop.hideNotes()} />
      </DiceNote>
      <DiceNote
        ref={part.ruleBox}
        title="游戏规则"
        lines={RULES}
        align="left"
        onClose={() => pop.hideNotes()}
      >
        <Label {...text.hint} string="注：如有疑问，请联系客服人员" y={-225} />
      </DiceNote>
    </node>
  );
});
