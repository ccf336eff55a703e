/*
 * Holds the nine bet buttons and the crown, and turns link messages into totals and a fight. The
 * handlers set in onLoad write each bet's total to its button and the sum to the overview panel. A
 * result enters through showMatch, which stores the winner and the two weapons, lights them, and
 * after a pause schedules the shots; the weapons report back through onHit. Both breakCrown and
 * showResult end in decide, which poses the fighters once per round. clearButtons has to run
 * between rounds, since a stored winner blocks new bets.
 */
import { type Clip, Clips, Component, having, type Point, screen, sum } from '#engine';
import { gx } from '#framework';
import type { Side } from '../constants.ts';
import {
  type DuelBet,
  type DuelBetInfo,
  DuelBetMsg,
  DuelEnterRoomMsg,
  DuelInfoMsg,
  type DuelResult,
} from '../messages.ts';
import {
  type BaseButton,
  BEAM_SECONDS,
  DrawButton,
  sideButton,
  type WeaponButton,
  type WinnerButton,
  weaponButton,
} from './bet-buttons.tsx';
import { CrownView, type DuelCrown } from './crown.tsx';
import { planFight, type Shot } from './fight-plan.ts';

/** Seconds from the choice of the weapons to the fight, between its shots, and between the crown's cracks. */
const FIGHT_DELAY = 1;
const SHOT_INTERVAL = 0.9;
const CRACK_INTERVAL = 1;

const enemyOf = (side: Side) => (side === 'red' ? 'blue' : 'red');

/** The middle of the table: the nine bet buttons with their totals, and the fight for the crown. */
export class DuelButtonLayer extends Component {
  winnerRed!: WinnerButton;
  winnerBlue!: WinnerButton;
  winnerEven!: WinnerButton;
  /** The red side's three, then the blue side's. */
  readonly weapons: WeaponButton[] = [];
  crown!: DuelCrown;
  /** The buttons of this round's result. */
  winner: WinnerButton | undefined;
  private chosen: { [side in Side]?: WeaponButton | undefined } = {};
  /**
   * Coins of all players by bet id. A new total replaces the old entry, so the sum counts no bet
   * twice.
   */
  private readonly worldBets = new Map<number, number>();
  private isDecided = false;

  private get outcomes() {
    return [this.winnerRed, this.winnerBlue, this.winnerEven];
  }

  /** In the order of the bet ids. */
  get buttons(): BaseButton[] {
    return [...this.outcomes, ...this.weapons];
  }

  override onLoad() {
    this.node.keepsTime = true;
    const { duelConfig, userId } = gx.account;
    // Entries are matched to buttons by position: entry 0 goes to the red winner, entry 3 to the
    // first red weapon, entry 6 to the first blue one. Reordering the buttons would put names and
    // odds on the wrong ones.
    for (const [index, entry] of duelConfig.entries()) this.buttons[index]?.setBetData(entry);
    const link = gx.WSLinkManager;
    // The personal totals are taken as the user's own only when the user is the one who enters;
    // the world totals are taken either way.
    link?.on(
      DuelEnterRoomMsg,
      (table) => this.setBetsInfo(table.betInfos, table.enterUserId === userId),
      this,
    );
    link?.on(DuelInfoMsg, ({ betInfos }) => this.setBetsInfo(betInfos, true), this);
    link?.on(DuelBetMsg, (bet) => this.onDuelBetMsg(bet), this);
  }

  getBetBtnByBetId(id: number) {
    return this.buttons.find(({ betId }) => betId === id);
  }

  getTouchButton(point: Point) {
    // The point comes in the space of this node's parent, while the buttons are tested in world
    // space.
    const touch = this.node.parent!.toWorld(point);
    return this.buttons.find(({ node }) => node.contains(touch));
  }

  // Totals

  get worldTotalBet() {
    return sum([...this.worldBets.values()]);
  }

  setBetsInfo(betInfos: DuelBetInfo[], areOwn: boolean) {
    this.worldBets.clear();
    for (const { betId, userTotalBet, worldTotalBet } of betInfos) {
      if (areOwn) this.getBetBtnByBetId(betId)?.setUserBetValue(userTotalBet);
      this.updateWorldValue(betId, worldTotalBet);
    }
    this.showWorldTotal();
  }

  private onDuelBetMsg({ userId, betId, userTotalBet, worldTotalBet }: DuelBet) {
    // A bet that follows the result belongs to the next round, whose totals are requested when this one ends.
    if (this.winner) return;
    if (userId === gx.account.userId) this.getBetBtnByBetId(betId)?.setUserBet(userTotalBet);
    this.updateWorldValue(betId, worldTotalBet);
    this.showWorldTotal();
  }

  private updateWorldValue(betId: number, total: string) {
    // The total arrives as text. Text that doesn't start with a number counts as 0, which keeps
    // NaN out of the sum.
    const coins = Number.parseInt(total, 10) || 0;
    this.worldBets.set(betId, coins);
    this.getBetBtnByBetId(betId)?.setWorldBet(coins);
  }

  private showWorldTotal() {
    gx.ControlManager?.menuLayer?.worldOverview?.setTotalValue(this.worldTotalBet);
  }

  // The fight

  parseData({ result, weaponRed, weaponBlue }: DuelResult) {
    const weaponOf = (id: number) => this.weapons.find(({ betId }) => betId === id);
    this.winner = this.outcomes.find(({ betId }) => betId === result);
    this.chosen = { red: weaponOf(weaponRed), blue: weaponOf(weaponBlue) };
  }

  showMatch(result: DuelResult, secondsLeft: number) {
    this.parseData(result);
    this.lightChoosenWeapon();
    // This timer and those of the shots belong to the layer, so clearButtons can stop a fight at
    // any stage.
    this.after(FIGHT_DELAY, () => this.playMatchAnimation(secondsLeft));
  }

  private lightChoosenWeapon() {
    for (const weapon of this.weapons) if (!Object.values(this.chosen).includes(weapon)) weapon.dim();
    for (const side of ['red', 'blue'] as const) {
      const weapon = this.chosen[side];
      weapon?.onBattelBegin();
      if (weapon?.betId) this.fighterOf(side)?.arm(weapon.betId, weapon.icon.node);
    }
  }

  private playMatchAnimation(secondsLeft: number) {
    // With 10 seconds left the plan has three exchanges of two shots and a last one: seven shots,
    // fired 0.9 to 6.3 seconds from here. Without a known winner the fight is planned as a draw,
    // so it has no last hit.
    const shots = planFight(secondsLeft, this.winner?.getWinnerType() ?? 'even');
    for (const [index, shot] of shots.entries())
      this.after((index + 1) * SHOT_INTERVAL, () => this.fire(shot));
    if (shots.length) this.crown.beginBroken(CRACK_INTERVAL);
  }

  /**
   * Weapon and fighter start together and share WIND_UP and FLIGHT, so the fighter's blow lands
   * with the bullet.
   */
  private fire({ side, isLastHit }: Shot) {
    this.chosen[side]?.shot(isLastHit);
    if (isLastHit) this.fighterOf(side)?.finish(BEAM_SECONDS);
    else this.fighterOf(side)?.attack();
  }

  /** A shot of this side has reached the crown. */
  onHit(side: Side) {
    this.playShake();
    this.fighterOf(enemyOf(side))?.flinch();
  }

  breakCrown() {
    this.crown.onBroken();
    this.playShake();
    this.decide();
  }

  playShake() {
    this.node.getComponent(Clips)?.play();
  }

  showResult() {
    for (const button of [this.chosen.blue, this.chosen.red, this.winner]) button?.onItemWin();
    // A player who came too late for the fight still sees who has won.
    this.decide();
  }

  /**
   * The first call with a winning side poses the fighters; later ones return early, so showResult
   * can follow breakCrown without restarting the poses. A draw leaves both fighters as they are.
   */
  private decide() {
    const type = this.winner?.getWinnerType();
    if (this.isDecided || !type || type === 'even') return;
    this.isDecided = true;
    this.fighterOf(type)?.celebrate();
    this.fighterOf(enemyOf(type))?.collapse();
  }

  private fighterOf(side: Side) {
    return (side === 'red' ? this.winnerRed : this.winnerBlue).fighter;
  }

  /** Removes all traces of the round, and stops its fight. */
  clearButtons() {
    // Comes first, so that no pending shot fires at buttons that are already cleared.
    this.cancelTimers();
    for (const button of this.buttons) button.clear();
    this.crown.reset();
    this.winner = undefined;
    this.chosen = {};
    this.isDecided = false;
    this.setBetsInfo([], false);
  }
}

/**
 * Pairs each offset with its time, 0.04 seconds apart: the second value, -12, is reached at 0.04
 * and the sixth at 0.2. The last offset must be 0, or the table would stay displaced.
 */
const jolts = (...offsets: number[]) => offsets.map((offset, index) => [index * 0.04, offset] as const);
const shake: Clip = {
  name: 'shake',
  tracks: { x: jolts(0, -12, 10, -7, 4, 0), y: jolts(0, 7, -8, 5, -2, 0) },
};

const [RedButton, BlueButton] = [sideButton('red'), sideButton('blue')];
const [RedWeapon, BlueWeapon] = [weaponButton('red'), weaponButton('blue')];
const WEAPON_YS = [106, -26, -158];

export default screen(DuelButtonLayer, (layer, part) => (
  <node also={having(Clips, { clips: [shake] })}>
    {WEAPON_YS.map((y) => (
      <RedWeapon ref={(it) => layer.weapons.push(it)} x={-522} y={y} />
    ))}
    {WEAPON_YS.map((y) => (
      <BlueWeapon ref={(it) => layer.weapons.push(it)} x={522} y={y} />
    ))}
    <CrownView ref={part.crown} />
    <DrawButton ref={part.winnerEven} y={-167} />
    <RedButton ref={part.winnerRed} x={-270} />
    <BlueButton ref={part.winnerBlue} x={270} />
  </node>
));
