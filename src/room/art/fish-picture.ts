import { Component, degreesToRadians, pictures, radiansToDegrees, world } from '#engine';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import type { Species } from '../fish/species/species.ts';
import { fishMotions } from './motions.ts';

/** Seconds for which a fish stays red after a hit. */
const HIT_TIME = 0.5;
/** The seconds that rolling over takes when a fish turns back, and that icing over takes. */
const ROLL_TIME = 0.25;
const FROST_TIME = 0.35;
/** The seconds between two gleams of a golden fish, and the duration of one. */
const GLEAM_EVERY = 3.2;
const GLEAM_TIME = 0.9;

/**
 * Shows a fish that swims on the spot, to be moved by its node. Give it a kind, and the node takes the kind's size:
 *
 * ```ts
 * const picture = sprite.addComponent(FishPicture, { kind: 'fish_shayu' });
 * picture.head(-3, 1); // looks to the upper left, belly down
 * picture.showHit();
 * ```
 */
export class FishPicture extends Component {
  /** How far below the fish its shadow falls; undefined for no shadow. */
  shadow?: number | undefined;
  isFrozen = false;
  /** Pulses with light while it is a chosen target. */
  isMarked = false;
  private fishKind?: FishKind;
  private species?: Readonly<Species>;
  private speed = 1;
  private isPaused = false;
  private age = 0;
  private sinceHit = HIT_TIME;
  /** 1 with its belly down while it swims to the right, -1 while it swims to the left. */
  private side = 0;

  override onAttach() {
    this.node.view.showFigure();
  }

  private get figure() {
    return this.node.view.figure!;
  }

  get kind(): FishKind | undefined {
    return this.fishKind;
  }

  set kind(kind: FishKind | undefined) {
    this.fishKind = kind;
    if (!kind) return;
    const { width, height, motion } = fishKinds[kind];
    this.species = fishKinds[kind];
    this.figure.motion = fishMotions[motion];
    this.node.setSize(width, height);
    pictures.load(
      kind,
      this.whileValid((texture) => {
        if (!texture || this.fishKind !== kind) return;
        this.figure.texture = texture;
        this.figure.touch();
      }),
      () => this.isValid && this.fishKind === kind,
    );
  }

  /** The picture that must load before its screen is shown. */
  get picture() {
    return this.fishKind;
  }

  /** Restarts the swimming animation; 2 is double speed. */
  play(speed = 1) {
    this.speed = speed;
    this.isPaused = false;
    this.age = world.random() * GLEAM_EVERY;
  }

  pause() {
    this.isPaused = true;
  }

  resume() {
    this.isPaused = false;
  }

  /** Turns it to face a direction. When it turns back it rolls over, so that its belly stays down. */
  head(x: number, y: number) {
    const { heading } = this.figure;
    const length = Math.sqrt(x * x + y * y);
    heading.x = x / length;
    heading.y = y / length;
    const side = x > 0 ? 1 : -1;
    if (!this.side) this.figure.roll = side;
    this.side = side;
  }

  /** The direction that it faces, in degrees clockwise from the right. Its node doesn't turn. */
  get turn() {
    const { x, y } = this.figure.heading;
    return 0 - radiansToDegrees(Math.atan2(y, x));
  }

  set turn(degrees: number) {
    const { heading } = this.figure;
    heading.x = Math.cos(degreesToRadians(degrees));
    heading.y = -Math.sin(degreesToRadians(degrees));
  }

  /** Flashes red for half a second. */
  showHit() {
    this.sinceHit = 0;
  }

  get isHit() {
    return this.sinceHit < HIT_TIME;
  }

  /** Restores its initial state for reuse from the pool. */
  reset() {
    this.sinceHit = HIT_TIME;
    this.side = 0;
    this.figure.roll = 1;
    this.figure.frost = 0;
    this.isFrozen = this.isMarked = false;
    this.shadow = undefined;
    this.turn = 0;
    this.pause();
  }

  override onCloned() {
    this.kind = this.fishKind;
  }

  override update(seconds: number) {
    const { figure, species } = this;
    if (!species) return;
    this.sinceHit += seconds;
    if (!this.isPaused) this.age += seconds * this.speed;
    figure.time = this.age / species.beat;
    figure.shadow = this.shadow;
    if (this.side !== figure.roll && this.side)
      figure.roll = approach(figure.roll, this.side, (2 * seconds) / ROLL_TIME);
    if (this.isFrozen !== figure.frost > 0.8)
      figure.frost = approach(figure.frost, this.isFrozen ? 0.85 : 0, seconds / FROST_TIME);
    this.shine(species.gleam ?? 0);
    figure.touch();
  }

  private shine(gleamStrength: number) {
    const { figure, age } = this;
    const hit = Math.max(0, 1 - this.sinceHit / HIT_TIME);
    const mark = this.isMarked ? 0.2 + 0.15 * Math.sin(age * 9) : 0;
    figure.light[0] = hit * 0.45 + mark;
    figure.light[1] = hit * 0.05 + mark * 0.8;
    figure.light[2] = hit * 0.05;
    const gleam = (age % GLEAM_EVERY) / GLEAM_TIME;
    figure.gleam = gleam;
    figure.gleamStrength = gleam < 1 ? gleamStrength : 0;
  }
}

const approach = (from: number, to: number, step: number) =>
  from < to ? Math.min(to, from + step) : Math.max(to, from - step);
