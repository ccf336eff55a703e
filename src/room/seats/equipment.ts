import type { Component, ComponentClass } from '#engine';
import type { Prop } from '#platform';
import type { Fish } from '../fish/fish.ts';
import type { FishTarget } from '../messages/records.ts';
import type { Bullet } from '../weapons/bullet.ts';
import type { CannonBattery } from './battery.ts';

/** A prop at work on a seat. */
export interface SeatProp extends Component {
  /** Set before it loads. The freeze that runs when the player enters a room has no seat. */
  battery?: CannonBattery;
  readonly prop: Prop;
  init(prop: Prop, seconds: number): void;
}

/** A prop that chooses what the seat fires at. */
export interface AimingProp extends SeatProp {
  /** The server says that the seat has fired. */
  onFire(): void;
  onLocateFish(targets: FishTarget[]): void;
  /** Ends it early. */
  cleanButton(): void;
}

/**
 * Controls a robot. Its node receives `ROBOT_CONTROL` when this client takes control, and `ROBOT_RELEASE` when it
 * ends.
 */
export interface Robot extends Component {
  /** Set before it loads. */
  battery: CannonBattery;
  /** What it does now; nothing while another client plays for it. */
  readonly action: object | null | undefined;
  bulletHitFish(bullet: Bullet, fish: Fish): void;
  onPropStart(prop: SeatProp): void;
  onPropFinish(prop: SeatProp): void;
}

/** What a seat can be given, by name. Whoever builds one of these enters it here; a seat does without what is missing. */
export const equipment: {
  readonly props: ReadonlyMap<string | undefined, ComponentClass<SeatProp>>;
  readonly robot?: ComponentClass<Robot>;
} = {
  props: new Map(),
};

/** The buttons of the props, beside the player's own seat. */
export interface PropButtons {
  onPropStart(prop: SeatProp): void;
  onPropFinish(prop: SeatProp): void;
  /** The seat has run out of coins. */
  onBroken(): void;
  /** Allows or forbids the freeze, or the props that aim; both without a kind. */
  setPropButtonState(isAllowed: boolean, kind?: 'freeze' | 'locate'): void;
  /** Sets the toast that refuses a forbidden prop. "propName" in it stands for the prop's name. */
  setPropButtonsTips(text?: string): void;
}
