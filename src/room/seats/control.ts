import { bus, type ComponentClass, defineEvent, type Point, scaleTo, sequence, type Timer } from '#engine';
import { gx, newBuryingPoint, Sound } from '#framework';
import { EVENT_COINS_CHANGE, EVENT_JEWELS_CHANGE, EVENT_PEARLS_CHANGE } from '#platform';
import { FISH_CAUGHT } from '../fish/events.ts';
import type { Fish } from '../fish/fish.ts';
import type { CannonMenu } from '../menus/CannonMenu.tsx';
import { CannonFireMsg, CannonLevelMsg } from '../messages/cannons.ts';
import { BulletHitFishMsg } from '../messages/fish.ts';
import type { RoomPlayer } from '../messages/players.ts';
import type { CannonStatus } from '../overlays/CannonStatus.tsx';
import type { PropButtons } from '../props/PropButtons.tsx';
import type { PropState } from '../props/prop-state.ts';
import type { Bullet } from '../weapons/bullet.ts';
import { BULLET_SHOT_DELAY } from '../weapons/cannon.ts';
import { CannonBattery, GAIN_DELAY, type MatchTotals, type Totals, type Toucher } from './battery.ts';
import { CannonUnlock } from './cannon-unlock.ts';
import { ownStates } from './own-states.ts';
import { AccountPurse } from './purse.ts';
import type { CannonState, StateName } from './states.ts';

/** Emitted on the bus when the level of the player's cannon has changed. */
export const CANNON_LEVEL_CHANGE = defineEvent('cannon-level-change');

/** The longest time, in seconds, for which a prize's show may last: the message that ends it may be lost. */
const MAX_PRIZE_WAIT = 30;

/** How far above the coin total a gain starts to rise: clear of the diamond count. */
const GAIN_LIFT = 88;

/** The player's own seat. It fires where they touch the field, and reports its hits. */
export class CannonControl extends CannonBattery {
  override readonly purse = new AccountPurse(this);
  /** The point that it keeps firing at. */
  firePoint: Point | undefined;
  /** Seconds since the last shot of a held finger, and since the last one of a new touch. */
  fireTimer = 0;
  touchTimer = 0;
  /** Props and weapons that handle the field's touches instead of the cannon; the last has the highest priority. */
  readonly toucher: { toucher: Toucher; priority: number }[] = [];
  /** Whether a touch on the barrel may open the menu. */
  cannonMenuState = true;
  unlock!: CannonUnlock;
  /** Overlays that other features attach to the seat. */
  menu?: CannonMenu;
  status?: CannonStatus;
  propButtons?: PropButtons;
  /** A touch that opened a dialog stops firing until the finger is lifted. */
  private isTouchSpent = false;
  private showTimeout?: Timer;

  override onLoad() {
    super.onLoad();
    const account = gx.account;
    const { assets } = this;
    this.unlock = this.node.addComponent(CannonUnlock, { seat: this });
    assets.showOwn();
    this.hideLevelButtons(true);
    assets.btnAdd.click = () => this.onAddLevel();
    assets.btnSub.click = () => this.onSubLevel();
    this.coins = account.cannonCoins;
    this.jewels = account.jewels;
    this.listen(account, EVENT_COINS_CHANGE, () => this.onCoins());
    this.listen(account, EVENT_PEARLS_CHANGE, () => this.onCoins());
    this.listen(account, EVENT_JEWELS_CHANGE, () => this.onJewels());
    gx.ControlManager?.bindBattery(this);
  }

  override get isOwn() {
    return true;
  }

  override createState(type: StateName): ComponentClass<CannonState> {
    return ownStates[type];
  }

  /** A state change cancels the aiming of a warhead. */
  override onStateChange() {
    this.node.getComponent('CannonWarhead')?.destroy();
  }

  override setData(player?: RoomPlayer) {
    gx.account.cannonConfig.skinId = player?.skinId ?? 0;
    return super.setData(player);
  }

  /** Any pending prize or level change was lost with the connection. */
  override onResume(player: RoomPlayer) {
    super.onResume(player);
    this.fakeShooting = false;
    this.unlock.end();
  }

  // Touches

  override bindToucher(toucher: Toucher, priority: number) {
    this.firePoint = undefined;
    this.toucher.push({ toucher, priority });
    this.toucher.sort((a, b) => a.priority - b.priority);
  }

  override offBindToucher(toucher: Toucher) {
    const index = this.toucher.map((entry) => entry.toucher === toucher).lastIndexOf(true);
    if (index >= 0) this.toucher.splice(index, 1);
  }

  onTouchStart(point: Point) {
    this.menu?.hideMenu();
    this.isTouchSpent = false;
    const taker = this.toucher.at(-1)?.toucher;
    if (taker) {
      taker.onTouchStart(point);
    } else if (this.touchTimer >= BULLET_SHOT_DELAY) {
      this.touchTimer = 0;
      this.fireTimer = 0;
      this.firePoint = point;
      this.cannon.fire(point);
    } else {
      this.cannon.rotateAt(point);
    }
  }

  onTouchMove(point: Point) {
    const taker = this.toucher.at(-1)?.toucher;
    if (taker) {
      taker.onTouchMove(point);
    } else if (!this.isTouchSpent) {
      this.firePoint = point;
      this.cannon.rotateAt(point);
    }
  }

  onTouchEnd(point: Point) {
    const taker = this.toucher.at(-1)?.toucher;
    if (taker) taker.onTouchEnd(point);
    else if (!this.menu?.btnAuto.isAutoState()) this.firePoint = undefined;
  }

  /** Ignores the rest of the current touch, so that holding it doesn't reopen the same dialog. */
  spendTouch() {
    this.firePoint = undefined;
    this.isTouchSpent = true;
  }

  override update(seconds: number) {
    this.touchTimer = Math.min(this.touchTimer + seconds, BULLET_SHOT_DELAY);
    if (!this.firePoint) return;
    this.fireTimer += seconds;
    if (this.fireTimer <= BULLET_SHOT_DELAY) return;
    this.fireTimer = 0;
    this.cannon.fire(this.firePoint);
  }

  override onCannonClick() {
    if (gx.SceneManager.roomData.isFightRoom || !this.cannonMenuState) return;
    if (this.state.type === 'LOCKED') this.showUnlockPop();
    else this.menu?.toggleMenu();
  }

  setCannonMenuState(mayOpen: boolean) {
    this.cannonMenuState = mayOpen;
  }

  // The cannon's level

  onAddLevel() {
    newBuryingPoint('A_VELQUIN0115000947');
    if (gx.SceneManager.roomData.type === 'award') newBuryingPoint('A_VELQUIN0116001009');
    this.changeLevel(1);
  }

  onSubLevel() {
    newBuryingPoint('A_VELQUIN0115000946');
    if (gx.SceneManager.roomData.type === 'award') newBuryingPoint('A_VELQUIN0116001010');
    this.changeLevel(-1);
  }

  /** Requests the next level. A locked level is only previewed. */
  private changeLevel(direction: number) {
    const { cannonConfig, cannonLevel } = gx.account;
    const level = cannonConfig.getNextLevel(this.level, direction);
    if (level > cannonLevel) this.onLevelChange(level);
    else this.sendCannonLevelMsg(level);
  }

  override onLevelChange(level: number) {
    super.onLevelChange(level);
    this.state.onLevelChange();
    Sound.playSound('sCannonChange');
    if (gx.SceneManager.roomData.type === 'award') this.status?.playFightScoreAdd();
    bus.emits(CANNON_LEVEL_CHANGE);
  }

  /** Locks the seat while its level is not unlocked yet. */
  checkSetCannonLocked() {
    if (gx.account.cannonLevel < this.level) this.setState('LOCKED');
  }

  showUnlockPop() {
    this.unlock.ask();
  }

  /** Shows or hides the buttons for the level: despite its name, `true` shows them, except in a daily match. */
  hideLevelButtons(isShown = false) {
    const { btnAdd, btnSub } = this.assets;
    btnAdd.node.active = btnSub.node.active = isShown && gx.SceneManager.roomData.type !== 'daily';
  }

  enableLevelButtons(areEnabled: boolean) {
    const { btnAdd, btnSub } = this.assets;
    btnAdd.disabled = btnSub.disabled = !areEnabled;
  }

  // Messages to the server

  sendCannonLevelMsg(level: number) {
    gx.WSLinkManager?.send(CannonLevelMsg, { level });
  }

  sendCannonFireMsg(rotation: number) {
    gx.WSLinkManager?.send(CannonFireMsg, { rotation });
  }

  override bulletHitFish({ cannonLevel, isBlank }: Bullet, { data, order }: Fish) {
    if (gx.ControlManager) gx.ControlManager.sendPeriod = 0;
    if (!data || isBlank) return;
    gx.WSLinkManager?.send(BulletHitFishMsg, { fishId: data.id, fishOrder: order, level: cannonLevel });
  }

  /**
   * True while the show of a prize runs. Its shots are only drawn, and the coin total stands still, since hits of
   * earlier shots would give the prize away.
   *
   * Setting it to true also starts a timeout that sets it to false again, in case the show never ends.
   */
  get fakeShooting() {
    return this.showTimeout !== undefined;
  }

  set fakeShooting(isFake: boolean) {
    this.showTimeout?.cancel();
    this.showTimeout = isFake
      ? this.after(MAX_PRIZE_WAIT, () => {
          this.fakeShooting = false;
        })
      : undefined;
    this.onCoins();
  }

  override get costs() {
    return this.fakeShooting ? 0 : super.costs;
  }

  // Server messages. They update the account, whose events update the seat.

  /** The local player's bullet was already shown when they fired. */
  override onFire(_degrees: number) {}

  private onCoins() {
    if (!this.fakeShooting) this.coins = gx.account.cannonCoins;
    this.state.onCoinsChange();
  }

  private onJewels() {
    this.jewels = gx.account.jewels;
  }

  override onBulletHitFish(award: Partial<Totals>) {
    super.onBulletHitFish(award);
    const { isCaught, fish, gainCoins } = award;
    if (!isCaught) return;
    if (fish) gx.FishManager?.node.emits(FISH_CAUGHT, fish);
    if (gainCoins) this.flyGainCoins(gainCoins, GAIN_DELAY);
  }

  override onBulletHitFishInFightRoom(totals: MatchTotals) {
    super.onBulletHitFishInFightRoom(totals);
    if (totals.scoreAdd) this.stressGainScore();
  }

  /** Floats an amount up from the coin total. */
  flyGainCoins(amount: number, delay = 0) {
    this.after(delay, () => {
      const { x, y } = this.getAwardCoinPosition();
      gx.AwardManager?.textsLayer.floatLabel({ x, y: y + GAIN_LIFT }, amount);
    });
  }

  stressGainScore() {
    const { node } = this.assets.labelPoints;
    node.stopActions();
    node.run(sequence(scaleTo(0.2, 1.6), scaleTo(0.1, 1)));
  }

  // Props

  /** A status that was requested before may not know yet that the prop has been used up. */
  override onUseProp(use: { propId: number; propTime: number }) {
    gx.account.grantsAnswered++;
    super.onUseProp(use);
  }

  override onPropStart(prop: PropState) {
    super.onPropStart(prop);
    if (prop.prop.propType === 'freeze') return;
    this.propButtons?.onPropStart(prop);
    this.firePoint = undefined;
    this.menu?.stopAutoState();
    this.node.getComponent('CannonWarhead')?.destroy();
  }

  override onPropFinish(prop: PropState) {
    super.onPropFinish(prop);
    this.propButtons?.onPropFinish(prop);
  }
}
