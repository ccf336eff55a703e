import { Component, loop, type Timer } from '#engine';
import { gx, rand } from '#framework';
import { FISH_BEGIN, FISH_BOXED, FISH_FINISH } from '../fish/events.ts';
import type { Fish } from '../fish/fish.ts';
import { RobotFireMsg, RobotHitFishMsg } from '../messages/robots.ts';
import type { PropState } from '../props/prop-state.ts';
import { targetOf } from '../props/targets.ts';
import type { CannonBattery } from '../seats/battery.ts';
import { ROBOT_CONTROL, ROBOT_RELEASE } from '../seats/events.ts';
import type { Bullet } from '../weapons/bullet.ts';
import type { Cannon } from '../weapons/cannon.ts';
import { type ActionName, type RobotAction, robotActions } from './actions.ts';

/** Seconds from taking control to the first action. */
const START_DELAY = 2;
/** A robot chooses among this many of the topmost fish. */
const CHOICES = 4;
/** Robots hold their fire while more messages than this wait to be sent. */
const MAX_QUEUE_LENGTH = 6;

const TOTAL_WEIGHT = Object.values(robotActions).reduce((sum, { weight }) => sum + weight, 0);

/**
 * Controls the robot at a seat while this client is the robots' driver. It sends the robot's messages; the server
 * handles them like a player's, so every client shows the results in the usual way.
 */
export class RobotControl extends Component {
  /** Set before it loads. */
  battery!: CannonBattery;
  /** The current action; undefined while this client isn't the driver. */
  action: RobotAction | undefined;
  private pendingStart: Timer | undefined;

  override onLoad() {
    this.listen(this.node, ROBOT_CONTROL, () => this.onControl());
    this.listen(this.node, ROBOT_RELEASE, () => this.onRelease());
    const field = gx.FishManager?.node;
    if (!field) return;
    this.listen(field, FISH_BEGIN, ({ detail }) => this.onFishPassing(detail));
    this.listen(field, FISH_FINISH, ({ detail }) => this.onFishPassing(detail));
    this.listen(field, FISH_BOXED, ({ detail }) => this.onFishBoxed(detail));
  }

  // Taking and giving up control

  onControl() {
    const { data } = this.battery;
    if (!data || data.id > 0 || this.action || this.pendingStart) return;
    this.pendingStart = this.after(START_DELAY, () => {
      this.pendingStart = undefined;
      // End any prop that the previous driver started, since nobody would choose its targets.
      this.battery.cleanProps();
      this.switchAction();
    });
  }

  /**
   * On clients that aren't the driver, this runs for all seats at every seat change, and must not remove their props.
   */
  onRelease() {
    if (this.action) this.battery.cleanProps();
    this.action = this.pendingStart = undefined;
    this.cancelTimers();
  }

  // Actions

  override update(seconds: number) {
    // After an absence it goes on where it was, rather than sending all the shots of the meantime.
    if (!loop.isCatchingUp) this.action?.update(seconds);
  }

  switchAction(name = this.getRandomAction()) {
    this.action = new robotActions[name].type(this, name);
    this.action.init();
  }

  getRandomAction(): ActionName {
    let left = rand(0, TOTAL_WEIGHT);
    return (Object.keys(robotActions) as ActionName[]).find((name) => {
      left -= robotActions[name].weight;
      return left <= 0;
    })!;
  }

  /** One of the topmost fish that are wholly on screen, never a boss. With few to choose from it may find none. */
  getRandomFish(): Fish | undefined {
    const fishes: Fish[] = [];
    gx.FishManager?.forViewFish((fish) => {
      if (fish.anim.boxed && fish.info.type !== 'BOSS') fishes.push(fish);
    });
    fishes.sort((a, b) => b.node.zOrder - a.node.zOrder);
    return fishes[rand(0, Math.min(fishes.length, CHOICES - 1))];
  }

  get userId() {
    return this.battery.data!.id;
  }

  get canShoot() {
    const { data, costs, coins } = this.battery;
    return data !== undefined && costs <= coins;
  }

  /** The link sends one message per frame. On a slow device the robots' shots would delay the player's own. */
  get isLinkBusy() {
    return (gx.WSLinkManager?.sendsQueue.length ?? 0) > MAX_QUEUE_LENGTH;
  }

  sendFireMsg(cannon: Cannon) {
    const { rotation, data } = this.battery;
    gx.WSLinkManager?.send(RobotFireMsg, { rotation: cannon.rotation + rotation, place: data!.place });
  }

  // Room events

  /** A robot stops firing soon after a shoal has come or gone. */
  private onFishPassing({ info }: Fish) {
    if (!this.action || info.type !== 'SHOAL') return;
    this.after(rand(2, 5), () => {
      if (this.action?.name === 'fire') this.switchAction('idle');
    });
  }

  private onFishBoxed(fish: Fish) {
    if (this.action && fish.info.type === 'AWARD' && rand(0, 6) < 4 && !fish.caught) {
      this.action.locateFish(fish);
    }
  }

  /** Only the driver reports a robot's hits. */
  bulletHitFish({ cannonLevel: level }: Bullet, fish: Fish) {
    if (!this.action || !fish.data) return;
    const roomId = gx.account.roomConfig.enterRoomId;
    gx.WSLinkManager?.send(RobotHitFishMsg, { ...targetOf(fish), level, roomId, userId: this.userId });
  }

  onPropStart(state: PropState) {
    this.action?.onPropStart(state);
  }

  onPropFinish(state: PropState) {
    this.action?.onPropFinish(state);
  }
}
