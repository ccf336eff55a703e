import { gx, rand } from '#framework';
import type { Fish } from '../fish/fish.ts';
import type { FishTarget } from '../messages/records.ts';
import { RobotLevelMsg, RobotLocateMsg, RobotPropMsg } from '../messages/robots.ts';
import { PropClone } from '../props/clone.ts';
import { PropLocate } from '../props/locate.ts';
import type { PropState } from '../props/prop-state.ts';
import { findFish, targetOf } from '../props/targets.ts';
import { BULLET_SHOT_DELAY } from '../weapons/cannon.ts';
import type { RobotControl } from './robot-control.ts';

type PropActionName = 'locate' | 'crazy' | 'clone';
export type ActionName = 'fire' | 'idle' | 'level' | PropActionName;

/** Seconds that a robot rests when its target has been caught, or it can't pay for the next shot. */
const REST_AFTER_TARGET = 2;
/** Seconds until a robot changes its level, and until it requests a prop. */
const LEVEL_DELAY = 0.6;
const PROP_DELAY = 2;
/** Seconds that it waits for a requested prop, which the server may refuse. */
const PROP_TIMEOUT = 5;
/** The cannon count of a robot whose VIP level gives it no clones. */
const DEFAULT_CANNONS = 2;

/** One thing that a robot does for a while. The base class does nothing. */
export class RobotAction {
  /** In seconds. */
  duration = Number.POSITIVE_INFINITY;
  durationTimer = 0;

  constructor(
    readonly robot: RobotControl,
    readonly name: ActionName,
  ) {}

  init() {}

  update(seconds: number) {
    this.durationTimer += seconds;
    if (this.durationTimer > this.duration) this.timeout();
    this.updateLate(seconds);
  }

  /** The per-frame update, for subclasses to override. */
  updateLate(_seconds: number) {}

  timeout() {
    this.robot.switchAction();
  }

  /** Ends the action some seconds from now. */
  protected endIn(seconds: number) {
    this.duration = this.durationTimer + seconds;
  }

  /** Called when a fish that is worth locking on appears. */
  locateFish(_fish: Fish | undefined) {}
  onPropStart(_state: PropState) {}
  onPropFinish(_state: PropState) {}
}

class IdleAction extends RobotAction {
  override duration = rand(3, 5);
}

class FireAction extends RobotAction {
  override duration = rand(5, 9);
  private target: FishTarget | undefined;
  private shotTimer = BULLET_SHOT_DELAY;

  override init() {
    if (this.robot.canShoot) this.chooseTarget();
  }

  private chooseTarget() {
    const fish = this.robot.getRandomFish();
    this.target = fish && targetOf(fish);
  }

  override updateLate(seconds: number) {
    if (!this.target) return;
    this.shotTimer += seconds;
    if (this.shotTimer <= BULLET_SHOT_DELAY) return;
    this.shotTimer = 0;
    const { robot } = this;
    const fish = findFish(this.target);
    if (!fish?.anim.boxed) {
      this.chooseTarget();
    } else if (fish.caught || !robot.canShoot) {
      this.target = undefined;
      this.endIn(REST_AFTER_TARGET);
    } else if (!robot.isLinkBusy) {
      const { cannon } = robot.battery;
      cannon.fire(fish.position);
      robot.sendFireMsg(cannon);
    }
  }
}

/** Takes one step up or down; always down when the coins don't cover a shot. */
class LevelAction extends RobotAction {
  override duration = 1;
  private direction = -1;
  private hasStepped = false;

  override init() {
    if (this.robot.canShoot && rand(0, 1)) this.direction = 1;
  }

  override updateLate() {
    if (this.hasStepped || this.durationTimer <= LEVEL_DELAY) return;
    this.hasStepped = true;
    const { battery, userId } = this.robot;
    const level = gx.account.cannonConfig.getRobotLevel(battery.level, this.direction);
    gx.WSLinkManager?.send(RobotLevelMsg, { level, userId });
  }
}

/** Requests the prop that it is named after, and chooses the targets while that runs. */
class PropAction extends RobotAction {
  declare readonly name: PropActionName;
  override duration = PROP_DELAY + PROP_TIMEOUT;
  private wantsProp = false;
  /** The fish to lock on next, and the seconds until then; below 0 when nothing is pending. */
  private chosen: FishTarget | undefined;
  private lockTimer = -1;
  private shotTimer = 0;

  override init() {
    this.wantsProp = this.robot.canShoot;
  }

  override updateLate(seconds: number) {
    if (this.wantsProp && this.durationTimer > PROP_DELAY) {
      this.wantsProp = false;
      const { propId } = gx.account.propsConfig.getPropByName(this.name);
      gx.WSLinkManager?.send(RobotPropMsg, { propId, userId: this.robot.userId });
    }
    if (this.lockTimer >= 0) {
      this.lockTimer -= seconds;
      if (this.lockTimer < 0) this.lockOn();
    }
    this.shotTimer += seconds;
    if (this.shotTimer > BULLET_SHOT_DELAY) this.fire();
  }

  private lockOn() {
    const { robot } = this;
    const { locate } = robot.battery;
    const fish = findFish(this.chosen);
    if (!fish || fish.caught || !locate) return;
    locate.onFishTouch(fish);
    this.chosen = undefined;
    if (this.name === 'clone' && rand(0, 1)) this.locateFish(robot.getRandomFish());
  }

  /** Pays for a shot of each cannon that has a target. The prop draws the bullets, as on any other seat. */
  private fire() {
    const { robot } = this;
    this.shotTimer = 0;
    if (!robot.canShoot || robot.isLinkBusy) return;
    for (const aim of robot.battery.locate?.aims ?? []) {
      if (aim.getLocateFish()) robot.sendFireMsg(aim.cannon);
    }
  }

  override locateFish(fish: Fish | undefined) {
    if (!fish || this.chosen) return;
    this.chosen = targetOf(fish);
    this.lockTimer = rand(1, 3);
  }

  override onPropStart(state: PropState) {
    if (state.prop.propType !== this.name || !(state instanceof PropLocate)) return;
    const { robot } = this;
    this.duration = Number.POSITIVE_INFINITY;
    state.onLocateTargets = (targets) => {
      if (targets) gx.WSLinkManager?.send(RobotLocateMsg, { targets, userId: robot.userId });
      else this.locateFish(robot.getRandomFish());
    };
    if (state instanceof PropClone) {
      const count = gx.account.propsConfig.getPropLevel('clone', robot.battery.data!.vipLevel);
      state.addCannons(count ?? DEFAULT_CANNONS);
    }
    this.locateFish(robot.getRandomFish());
  }

  override onPropFinish({ prop }: PropState) {
    if (prop.propType === this.name) this.endIn(rand(2, 4));
  }
}

/** The robots' actions, and their relative frequencies. */
export const robotActions: Record<ActionName, { weight: number; type: typeof RobotAction }> = {
  fire: { weight: 80, type: FireAction },
  idle: { weight: 20, type: IdleAction },
  level: { weight: 40, type: LevelAction },
  locate: { weight: 10, type: PropAction },
  crazy: { weight: 2, type: PropAction },
  clone: { weight: 2, type: PropAction },
};
