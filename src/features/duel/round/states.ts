import { Component, type Point } from '#engine';
import { Toast } from '#framework';
import type { DuelBet, DuelResult } from '../messages.ts';
import { duelSeats } from '../seats/cannon-manager.ts';
import type { DuelManager } from './duel-manager.ts';

/** When this many seconds are left, the world's bets fly in and the totals are refreshed. */
const WORLD_BETS_AT = [22, 17, 12, 7, 3];
/** Betting stops early, so that the last bets still reach the server in time. */
const STOP_AT = 2;

/** A phase of the round. The base class itself is the state before the first phase. */
export class DuelState extends Component {
  protected manager!: DuelManager;

  init(manager: DuelManager): this {
    this.manager = manager;
    this.onStateStart();
    this.updateTopPanel();
    return this;
  }

  onStateStart() {}
  updateTopPanel() {}
  /** Runs every second. */
  updateRemainTime() {}
  onDuelResultMsg(_result: DuelResult) {}
  onDuelBetMsg(_bet: DuelBet) {}

  onTouchStart(_point: Point) {
    Toast('本局资助已结束，下局再来。').show();
  }
}

class DuelStateBet extends DuelState {
  override onStateStart() {
    const { manager } = this;
    const isFresh = manager.isBettingFresh;
    manager.showHistory();
    manager.guide.onBetStart(isFresh);
    if (isFresh) manager.effectLayer.playStartBet();
  }

  override updateTopPanel() {
    this.manager.infoPanel?.showDecTimeLabel(this.manager.curStateRemainTime);
  }

  override updateRemainTime() {
    const { curStateRemainTime: left, effectLayer } = this.manager;
    if (WORLD_BETS_AT.includes(left)) {
      effectLayer.flyCoinsFromWorldOverview();
      this.manager.sendDuelInfoMsg();
    }
    if (left === STOP_AT) effectLayer.playStopBetEffect();
    this.updateTopPanel();
  }

  override onTouchStart(point: Point) {
    const button = this.manager.buttonsLayer.getTouchButton(point);
    if (!button) return;
    if (this.manager.curStateRemainTime <= STOP_AT) super.onTouchStart(point);
    else button.onButtonClick();
  }

  override onDuelBetMsg(bet: DuelBet) {
    duelSeats()?.onDuelBetMsg(bet);
  }
}

/** A phase that shows the round's result. It requests the result every second until that arrives. */
class NeedsResult extends DuelState {
  override onStateStart() {
    const { resultData } = this.manager;
    if (resultData) this.onDuelResultMsg(resultData);
    else this.manager.sendGetResultMsg();
  }

  override updateRemainTime() {
    if (!this.manager.resultData) this.manager.sendGetResultMsg();
  }
}

class DuelStateMatch extends NeedsResult {
  override onStateStart() {
    super.onStateStart();
    this.manager.guide.stopScheduleGuide();
  }

  override updateTopPanel() {
    this.manager.infoPanel?.playVSAnim();
    this.manager.effectLayer.playVS();
  }

  override onDuelResultMsg(result: DuelResult) {
    this.manager.showMatch(result);
  }
}

class DuelStateResult extends NeedsResult {
  override onDuelResultMsg(result: DuelResult) {
    this.manager.showResult(result);
  }
}

class DuelStateAward extends NeedsResult {
  override onDuelResultMsg(result: DuelResult) {
    this.manager.showAward(result);
  }
}

/** By `DUEL_STATE`. */
export const DUEL_STATES = [DuelState, DuelStateBet, DuelStateMatch, DuelStateResult, DuelStateAward];
