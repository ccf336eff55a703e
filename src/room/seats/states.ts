import { Component } from '#engine';
import type { PropState } from '../props/prop-state.ts';
import type { Bullet } from '../weapons/bullet.ts';
import type { Cannon } from '../weapons/cannon.ts';
import type { CannonBattery } from './battery.ts';

/**
 * - `HIDDEN`: nobody sits here, or all bullets of a match are spent.
 * - `ENABLE`: it can fire.
 * - `LOCKED`: the selected level is not unlocked yet.
 * - `SUBING`: the coins don't cover a shot; the level is about to be lowered.
 * - `BROKEN`: no level is low enough any more.
 */
export type StateName = 'HIDDEN' | 'ENABLE' | 'LOCKED' | 'SUBING' | 'BROKEN';

/**
 * Decides whether a seat may fire, and what happens when it can't. It is entered in `start` and left in `onDisable`,
 * which also cancels its timers and requests.
 */
export class CannonState extends Component {
  battery!: CannonBattery;
  type!: StateName;

  /** Tries to fire. Returns the bullet, if one was fired. */
  fire(_cannon: Cannon): Bullet | undefined {
    return undefined;
  }

  onLevelChange() {}
  onCoinsChange() {}
  onPropStart(_prop: PropState) {}
  onPropFinish(_prop: PropState) {}
}

class Hidden extends CannonState {
  override start() {
    this.battery.cleanProps();
  }
}

class Enabled extends CannonState {
  override fire(cannon: Cannon) {
    const { costs, coins } = this.battery;
    return costs > coins ? undefined : cannon.shoot();
  }
}

class Broken extends CannonState {
  override start() {
    this.battery.assets.showBroken(true);
  }

  override onDisable() {
    this.battery.assets.showBroken(false);
  }

  override onCoinsChange() {
    const { costs, coins } = this.battery;
    if (coins >= costs) this.battery.setState('ENABLE');
  }
}

/** The states of another player's seat. Their own client handles the rest. */
export const seatStates = {
  HIDDEN: Hidden,
  ENABLE: Enabled,
  LOCKED: CannonState,
  SUBING: CannonState,
  BROKEN: Broken,
} satisfies Record<StateName, typeof CannonState>;
