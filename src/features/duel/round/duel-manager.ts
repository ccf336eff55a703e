import { bus, Component, GAME_SHOW, loop, type Point, type Timer } from '#engine';
import { gx } from '#framework';
import { DuelConstant, secondsFrom } from '../constants.ts';
import {
  DuelBetMsg,
  DuelEnterRoomMsg,
  type DuelInfo,
  DuelInfoMsg,
  type DuelMatchInfo,
  type DuelResult,
  DuelResultMsg,
} from '../messages.ts';
import { getNextDuelLevel } from '../seats/levels.ts';
import type { DuelButtonLayer } from '../table/DuelButtonLayer.tsx';
import type { DuelEffectLayer } from '../table/effect-layer.tsx';
import { CROWN_BROKEN } from '../table/events.ts';
import { DuelGuide } from './guide.ts';
import { DUEL_STATES, DuelState } from './states.ts';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    DuelManager: DuelManager;
  }
}

const { STATE_TIME, DUEL_STATE } = DuelConstant;
const PHASES = [DUEL_STATE.BET, DUEL_STATE.MATCH, DUEL_STATE.RESULT, DUEL_STATE.AWARD];

/** Seconds after loading before bets are shown as shots. */
const FIRST_SHOTS = 1;
/** Seconds between the requests for the next round, while the clock stands at 0. */
const RETRY_SECONDS = 2;
/** Both clocks count whole seconds, so they may differ by this much without either being wrong. */
const CLOCK_TOLERANCE = 1;
/** Seconds after its start in which the betting counts as just begun. */
const FRESH_SECONDS = 2;

/** What is known of one round. It is dropped as a whole when the round number changes. */
class Round {
  isResultRequested = false;
  result?: DuelResult;
  /** Sets the seats' coins to what they are after the payout. */
  credit?: (() => void) | undefined;
  endTimer?: Timer;
  /** The animations that have played. Repeated responses and clock corrections must not play them again. */
  readonly shown = new Set<'match' | 'result' | 'award'>();

  constructor(
    readonly number: string,
    readonly followsAnother = false,
  ) {}
}

/** Keeps the round's clock in step with the server's, and leads the table through the phases. */
export class DuelManager extends Component {
  buttonsLayer!: DuelButtonLayer;
  effectLayer!: DuelEffectLayer;
  guide!: DuelGuide;
  state!: DuelState;
  /** Past rounds, the oldest first. */
  lastMatchInfo: DuelMatchInfo[] = [];
  /** Seconds left of the round, and of its current phase. */
  remainTime = 0;
  curStateRemainTime = 0;
  private phase: number = DUEL_STATE.NONE;
  private round = new Round('');
  private clock?: Timer;
  private recoverDuelFunctions?: () => void;

  get infoPanel() {
    return gx.ControlManager?.menuLayer?.infoPanel;
  }

  get roundNum() {
    return this.round.number;
  }

  /** This round's result, once it has arrived. */
  get resultData() {
    return this.round.result;
  }

  /** Whether the player has bet in this round. */
  get hasBets() {
    return this.buttonsLayer.buttons.some(({ userBet }) => userBet > 0);
  }

  /** Whether the betting counts as just begun. */
  get isBettingFresh() {
    // After a previous round, the client learns of this one late, by as much as its clock was behind.
    const delay = this.round.followsAnother ? CLOCK_TOLERANCE + 1 : 0;
    return STATE_TIME[DUEL_STATE.BET] - this.curStateRemainTime < FRESH_SECONDS + delay;
  }

  override onLoad() {
    const link = gx.scene.WSLinkManager;
    this.node.keepsTime = true;
    this.setDuelFunctions();
    this.guide = this.node.addComponent(DuelGuide, { speakers: this.buttonsLayer });
    this.state = this.node.addComponent(DuelState).init(this);
    link.on(
      DuelEnterRoomMsg,
      (snapshot) => {
        this.onRoundInfo(snapshot);
        this.showHistory();
        this.guide.noteVisit();
      },
      this,
    );
    link.on(DuelInfoMsg, (info) => this.onRoundInfo(info), this);
    link.on(DuelResultMsg, (result) => this.onDuelResultMsg(result), this);
    this.after(FIRST_SHOTS, () => link.on(DuelBetMsg, (bet) => this.state.onDuelBetMsg(bet), this));
    this.listen(this.node, CROWN_BROKEN, () => this.onCrownBroken());
    // After an absence another round may be running.
    this.listen(bus, GAME_SHOW, () => this.roundNum && this.sendDuelInfoMsg());
  }

  override onDestroy() {
    const { AccountManager: account } = gx;
    this.recoverDuelFunctions?.();
    account?.switchConfig.refreshData();
    // Servers pay before the fight or after it, without a message to a player who has left.
    if (this.hasBets) account?.refreshUntilAnswered(this.remainTime * 1000);
  }

  private setDuelFunctions() {
    const { cannonConfig } = gx.account;
    const { getNextLevel } = cannonConfig;
    cannonConfig.getNextLevel = getNextDuelLevel;
    this.recoverDuelFunctions = () => {
      cannonConfig.getNextLevel = getNextLevel;
    };
  }

  onTouchStart(point: Point) {
    this.state.onTouchStart(point);
  }

  // The clock

  sendDuelInfoMsg() {
    gx.WSLinkManager?.send(DuelInfoMsg);
  }

  private onRoundInfo({ roundNum, remainTimeSec, lastMatchInfo }: DuelInfo) {
    this.lastMatchInfo = [...lastMatchInfo].sort((a, b) => Number(a.roundNum) - Number(b.roundNum));
    if (roundNum !== this.roundNum) this.beginRound(roundNum);
    else if (Math.abs(remainTimeSec - this.remainTime) <= CLOCK_TOLERANCE) return;
    this.remainTime = remainTimeSec;
    this.clock?.cancel();
    this.clock = this.every(1, () => this.tick());
    this.selectPhase();
  }

  private beginRound(number: string) {
    this.round.endTimer?.cancel();
    this.creditSeats();
    this.clearTable();
    this.round = new Round(number, this.roundNum !== '');
    this.setPhase(DUEL_STATE.NONE);
  }

  private tick() {
    this.remainTime--;
    this.curStateRemainTime--;
    this.state.updateRemainTime();
    this.selectPhase();
  }

  private selectPhase() {
    const { remainTime } = this;
    if (remainTime <= 0) {
      this.clock?.cancel();
      this.clock = this.every(RETRY_SECONDS, () => loop.isCatchingUp || this.sendDuelInfoMsg());
      return;
    }
    const phase = PHASES.filter((each) => remainTime <= secondsFrom(each)).at(-1);
    if (!phase) return;
    this.curStateRemainTime = remainTime - secondsFrom(phase + 1);
    if (phase !== this.phase) this.setPhase(phase);
  }

  private setPhase(phase: number) {
    this.phase = phase;
    this.holdTotal(phase > DUEL_STATE.BET && !this.round.shown.has('award'));
    this.state.destroy();
    this.state = this.node.addComponent(DUEL_STATES[phase]!);
    this.state.init(this);
  }

  // The result

  sendGetResultMsg() {
    this.round.isResultRequested = true;
    gx.WSLinkManager?.send(DuelResultMsg, { roundNum: this.roundNum });
  }

  private onDuelResultMsg(result: DuelResult) {
    const { round } = this;
    // A response that this round has not asked for belongs to an earlier one.
    if (!round.isResultRequested || round.result) return;
    round.result = result;
    const payouts = result.awardPlayers.map(({ id, place, coins, gainCoins }) => {
      const seat = gx.CannonManager?.getOccupied(place);
      const totals = seat?.purse.deferTotals({ coins, jewels: seat.jewels, gainCoins });
      return () => totals && seat?.data?.id === id && seat.onBulletHitFish(totals());
    });
    round.credit = () => {
      for (const pay of payouts) pay();
    };
    this.state.onDuelResultMsg(result);
  }

  /** Some servers pay early, so until the award a refreshed total would give the winner away. */
  private holdTotal(isHeld: boolean) {
    const seat = gx.CannonManager?.own;
    if (seat) seat.fakeShooting = isHeld;
  }

  private creditSeats() {
    this.holdTotal(false);
    this.round.credit?.();
    this.round.credit = undefined;
  }

  private isFirst(show: 'match' | 'result' | 'award') {
    const { shown } = this.round;
    return !shown.has(show) && Boolean(shown.add(show));
  }

  showMatch(result: DuelResult) {
    if (this.isFirst('match')) this.buttonsLayer.showMatch(result, this.curStateRemainTime);
  }

  /** Announces the winner with a banner, or at once when there is no time left for it. */
  showResult(result: DuelResult, hasTime = true) {
    const { buttonsLayer, round } = this;
    buttonsLayer.parseData(result);
    const type = buttonsLayer.winner?.getWinnerType();
    if (!type || !this.isFirst('result')) return;
    if (hasTime) this.effectLayer.playWinner(type, () => round === this.round && buttonsLayer.showResult());
    else buttonsLayer.showResult();
    this.infoPanel?.showWinner(type);
  }

  showAward(result: DuelResult) {
    if (!this.isFirst('award')) return;
    this.showResult(result, false);
    this.round.endTimer = this.after(STATE_TIME[DUEL_STATE.RESULT], () => this.onRoundEnd());
    if (this.buttonsLayer.worldTotalBet > 0) this.effectLayer.flyBoomCoinsToWorldOverview();
    this.creditSeats();
    this.effectLayer.playAwardPlayers(result.awardPlayers);
  }

  onRoundEnd() {
    this.showHistory();
    this.clearTable();
    this.sendDuelInfoMsg();
  }

  showHistory() {
    this.infoPanel?.updateHistoryInfo(this.lastMatchInfo);
  }

  private clearTable() {
    this.buttonsLayer.clearButtons();
    this.effectLayer.hideScreenSplit();
  }

  private onCrownBroken() {
    this.buttonsLayer.breakCrown();
    this.effectLayer.showCrownBrokenAnim();
    this.effectLayer.hideScreenSplit();
  }
}
