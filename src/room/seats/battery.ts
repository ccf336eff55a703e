import { Component, type ComponentClass, type Node, type Point } from '#engine';
import { gx } from '#framework';
import { propById } from '#ui';
import type { Fish } from '../fish/fish.ts';
import type { RoomPlayer } from '../messages/players.ts';
import type { FishTarget } from '../messages/records.ts';
import { PropClone } from '../props/clone.ts';
import { PropCrazy } from '../props/crazy.ts';
import { PropFreeze } from '../props/freeze.ts';
import { PropLocate } from '../props/locate.ts';
import type { PropState } from '../props/prop-state.ts';
import type { RobotControl } from '../robots/robot-control.ts';
import type { Bullet } from '../weapons/bullet.ts';
import type { BulletLayer } from '../weapons/bullet-layer.ts';
import type { Cannon } from '../weapons/cannon.ts';
import type { SeatWeapon } from '../weapons/seat-weapon.ts';
import { getBaseSkin } from '../weapons/skins.ts';
import { SeatBubbles } from './bubbles.ts';
import type { CannonAssets } from './CannonAssets.tsx';
import { ROBOT_RELEASE } from './events.ts';
import { SeatPurse } from './purse.ts';
import { type CannonState, type StateName, seatStates } from './states.ts';

/** Seconds in which the displayed coins count up to a new total. */
const COUNT_SECONDS = 0.5;

/** Seconds after an award's arrival at which its amount rises from the seat. */
export const GAIN_DELAY = 1.6;

/** The state classes of the props that affect a seat, by prop type. */
const propStates: Partial<Record<string, ComponentClass<PropState>>> = {
  freeze: PropFreeze,
  locate: PropLocate,
  crazy: PropCrazy,
  clone: PropClone,
};

/** The totals in every message about a seat, and the extra fields of a catch. */
export interface Totals {
  /** A truncated frame lacks them; the seat then keeps its last totals. */
  coins: number;
  jewels: number;
  gainCoins?: number;
  isCaught?: number;
  fish?: Fish;
}

export interface Award extends Totals {
  gainCoins: number;
}

/** A match player's totals, and the points that a hit has added. */
export interface MatchTotals {
  score?: number;
  shots?: number;
  scoreAdd?: number;
}

/** A prop or a weapon that handles touches on the field. */
export interface Toucher {
  onTouchStart(point: Point): void;
  onTouchMove(point: Point): void;
  onTouchEnd(point: Point): void;
}

/** A seat of another player or a robot. The local player's seat and the duel's seats extend it. */
export class CannonBattery extends Component {
  /** The seated player. */
  data: RoomPlayer | undefined;
  assets!: CannonAssets;
  cannon!: Cannon;
  bulletLayer!: BulletLayer;
  /** The bullets in flight, the newest first. */
  readonly bullets: Bullet[] = [];
  state!: CannonState;
  readonly purse: SeatPurse = new SeatPurse(this);
  /** The running prop, if it is one that aims. A freeze runs beside it. */
  locate: PropLocate | undefined;
  /** The drill or the bomb that stands at the seat. */
  cannonDrill: SeatWeapon | undefined;
  robot?: RobotControl;
  /** An award that is being celebrated at this seat. */
  awardAnim: Node | undefined;
  private shownLevel = 0;
  private coinCount = 0;
  private jewelCount = 0;
  private fightScore = 0;
  private bulletsLeft = 0;
  /** The player who takes this seat next, and whether the current one is leaving. */
  private successor: RoomPlayer | undefined;
  private isLeaving = false;
  protected bubbles!: SeatBubbles;

  override onLoad() {
    this.assets = this.node.getScript<CannonAssets>()!;
    this.bulletLayer = gx.scene.CannonManager.bulletLayer;
    this.cannon = this.assets.cannon.init(this);
    this.assets.base.click = () => this.onCannonClick();
    this.setState('HIDDEN');
    this.bubbles = this.node.addComponent(SeatBubbles, { battery: this });
  }

  override onDestroy() {
    this.clearBullets();
  }

  /** Whether this is the local player's seat. */
  get isOwn() {
    return false;
  }

  /** The angle of the whole seat: those at the top are upside down. */
  get rotation() {
    return this.assets.nodeStage.rotation;
  }

  // Displayed values

  get level() {
    return this.shownLevel;
  }

  set level(level: number) {
    this.shownLevel = level;
    this.assets.labelLevel.string = level;
  }

  /** The factor by which the running prop raises the cost of a shot. */
  get costRate() {
    const { prop } = this.locate ?? {};
    return prop?.propType === 'crazy' ? (prop.propLevel ?? 1) : 1;
  }

  /** The cost of a shot. Shots are free in the daily match. */
  get costs() {
    return gx.SceneManager.roomData.type === 'daily' ? 0 : this.level * this.costRate;
  }

  get coins() {
    return this.coinCount;
  }

  set coins(count: number) {
    if (count === this.coinCount) return;
    this.coinCount = count;
    this.assets.labelCoins.updateCountText(count, COUNT_SECONDS);
  }

  get jewels() {
    return this.jewelCount;
  }

  set jewels(count: number) {
    this.jewelCount = count;
    this.assets.labelJewels.string = count;
  }

  /** In a match: the player's score and remaining bullets. */
  get score() {
    return this.fightScore;
  }

  set score(score: number) {
    this.fightScore = score;
    this.assets.labelPoints.string = score;
  }

  get shots() {
    return this.bulletsLeft;
  }

  set shots(count: number) {
    this.bulletsLeft = count;
    this.assets.labelBullets.string = count;
    if (count === 0) this.setState('HIDDEN');
  }

  // Joining and leaving

  /** Seats a player, or empties the seat when called without one. Returns whether the player changed. */
  setData(player?: RoomPlayer): boolean {
    const expected = this.isLeaving ? this.successor : this.data;
    this.successor = player;
    // Nobility can be bought without leaving the seat.
    if (player && player.id === this.data?.id) this.data.isNoble = player.isNoble;
    if (player?.id === expected?.id) return false;
    if (this.data) this.leave();
    else if (player && !this.isLeaving) this.sitDown(player);
    return true;
  }

  private leave() {
    this.data = undefined;
    this.isLeaving = true;
    this.setState('HIDDEN');
    this.playHide(() => {
      this.isLeaving = false;
      // Others may have come and gone meanwhile.
      if (this.successor) this.sitDown(this.successor);
    });
  }

  private sitDown(player: RoomPlayer) {
    this.data = player;
    this.onLevelChange(player.level);
    this.setState('ENABLE');
    this.onBulletHitFish(player);
    this.onSkin(player.skinId ?? 0);
    this.playShow(player.isEnterRoom);
    if (gx.SceneManager.roomData.isFightRoom) this.onBulletHitFishInFightRoom(player);
  }

  /** Called after a reconnect, since the client may have missed changes to the cannon. */
  onResume({ level, skinId = 0 }: RoomPlayer) {
    this.onLevelChange(level);
    this.onSkin(skinId);
  }

  playShow(atOnce = false) {
    const { nodeWaiting, showPosition } = this.assets;
    nodeWaiting.active = false;
    this.node.stopActions();
    if (atOnce) this.node.setPosition(showPosition);
    else this.node.run(this.assets.slide('showPosition'));
  }

  playHide(done: () => void) {
    this.node.emits(ROBOT_RELEASE);
    this.bubbles.hide();
    this.node.stopActions();
    this.node.run(
      this.assets.slide('hidePosition'),
      this.whileValid(() => {
        this.reset();
        done();
      }),
    );
  }

  /** Resets the empty seat for the next player. */
  reset() {
    this.assets.nodeWaiting.active = true;
    this.cannon.rotateAngle(0);
    this.clearBullets();
  }

  clearBullets() {
    for (const bullet of [...this.bullets]) this.bulletLayer.reclaim(bullet);
  }

  // State

  setState(type: StateName) {
    if (this.state?.type === type) return;
    this.state?.destroy();
    this.state = this.node.addComponent(this.createState(type), { type, battery: this });
    this.onStateChange();
  }

  createState(type: StateName): ComponentClass<CannonState> {
    return seatStates[type];
  }

  onStateChange() {}

  // Server messages

  /** Applies the totals that come with every hit, award and seat change. */
  onBulletHitFish(totals: Partial<Totals>) {
    this.purse.setTotals(totals);
  }

  onBulletHitFishInFightRoom({ score, shots }: MatchTotals) {
    if (score !== undefined) this.score = score;
    if (shots !== undefined) this.shots = shots;
  }

  /** The highest level that the room allows, if it has a limit. */
  protected get highestLevel(): number | undefined {
    return gx.account.roomConfig.getEnterRoomConfig()?.enterMaxBatteryLv;
  }

  /** Sets the cannon's level, capped at the room's limit. */
  onLevelChange(level: number) {
    this.level = Math.min(level, this.highestLevel ?? level);
    this.cannon.skinBase = getBaseSkin(level);
    this.cannon.setSkin();
  }

  onSkin(skinId: number) {
    this.cannon.setWearSkin(skinId);
  }

  onBroken() {
    this.setState('BROKEN');
  }

  /** Handles the server's report of a shot. If this client drives the seat's robot, the bullet is already in flight. */
  onFire(degrees: number) {
    if (this.locate) this.locate.onFire();
    else if (!this.cannonDrill && !this.robot?.action) this.cannon.fireAngle(degrees);
  }

  // Bullets

  /** One of its bullets has hit. Only the client that controls this seat reports it. */
  bulletHitFish(bullet: Bullet, fish: Fish) {
    if (this.robot?.action) this.robot.bulletHitFish(bullet, fish);
  }

  // Props and weapons

  onUseProp({ propId, propTime }: { propId: number; propTime: number }) {
    const prop = propById(propId);
    const type = propStates[prop.propType ?? ''];
    if (!type) return;
    // The next prop of an auto-use can arrive a frame before the last one has run out here.
    if (type !== PropFreeze) this.cleanProps();
    this.node.addComponent(type, { battery: this }).init(prop, propTime);
  }

  onPropStart(prop: PropState) {
    if (prop instanceof PropLocate) this.locate = prop;
    // A freeze affects every player.
    else gx.ControlManager?.battery?.propButtons?.onPropStart(prop);
    this.state.onPropStart(prop);
    this.robot?.onPropStart(prop);
  }

  onPropFinish(prop: PropState) {
    if (this.locate === prop) this.locate = undefined;
    this.state.onPropFinish(prop);
    this.robot?.onPropFinish(prop);
  }

  onLocateFish(targets: FishTarget[]) {
    this.locate?.onLocateFish(targets);
  }

  cleanProps() {
    this.locate?.destroy();
    this.locate = undefined;
  }

  cleanDrill() {
    this.cannonDrill?.destroy();
  }

  cleanAwardAnim() {
    this.awardAnim?.destroy();
    this.awardAnim = undefined;
  }

  /** Shows or hides the barrel, when something that covers it appears or disappears. */
  setCannonState(isVisible: boolean) {
    this.after(0.15, () => {
      this.cannon.node.active = isVisible;
    });
  }

  /** Routes touches on the field to a prop or a weapon. Only the local player's seat receives touches. */
  bindToucher(_taker: Toucher, _priority: number) {}
  offBindToucher(_taker: Toucher) {}

  /** Handles a tap on its base. */
  onCannonClick() {
    this.bubbles.showPlayer();
  }

  // Positions in the room, for things that fly to and from the seat

  getCannonPosition() {
    return this.assets.cannonPosition;
  }

  getAwardAnimPosition() {
    return this.assets.awardAnimPosition;
  }

  getAwardCoinPosition() {
    return this.assets.awardCoinPosition;
  }

  getAwardScorePosition() {
    return this.assets.awardScorePosition;
  }
}
