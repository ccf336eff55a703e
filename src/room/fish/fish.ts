import {
  call,
  delay,
  easings,
  fadeOut,
  type Point,
  pointInRotatedRect,
  rectContains,
  repeat,
  scaleTo,
  sequence,
  tween,
} from '#engine';
import { gx, rand, Sound } from '#framework';
import { catchSounds } from '#src/ui/sounds/catch-sounds.ts';
import type { FishSpawn } from '../messages/records.ts';
import type { PathRecord } from '../paths/bezier.ts';
import type { HitResult } from '../seats/hit-result.ts';
import { FishAnim } from './anim.ts';
import FishSpeakPop, { type FishSpeakPop as Speech } from './FishSpeakPop.tsx';
import type { FishGroup } from './groups.ts';
import { fishDrawOrder, fishKinds } from './kinds.ts';
import { FishMove } from './move.ts';
import type { KindInfo } from './tables.ts';
import { FishTeam } from './team.ts';

/** A dying fish swells, struggles and fades. These are the seconds in total, of the swelling and of the fading. */
const DEATH_TIME = 1.2;
const SWELL_TIME = 0.12;
const FADE_TIME = 0.25;
const DEATH_SCALE = 1.6;
/** How fast a fish flees from a shoal, in units per second, and the seconds until it has faded. */
const FLIGHT_VELOCITY = 600;
const FLIGHT_TIME = 1.5;

/** The fraction of its path after which it is too late to announce a fish. */
const FRESH = 0.2;

// The sound worker doesn't know the fish.
for (const [kind, { sound }] of Object.entries(fishKinds)) if (sound) catchSounds.set(kind, sound);

/** Where invisible fish are parked. */
export const OUT_OF_SIGHT: Point = { x: 10_000, y: 10_000 };

/**
 * A fish. It is pooled: the layer hands it out, `parse` starts it on its path, and `onFinish` returns it. Kinds with
 * their own behaviour override single steps.
 */
export class Fish extends FishMove {
  info!: KindInfo;
  /** Its spawn record while it swims. The record's id and the order identify the fish in every message. */
  data: FishSpawn | undefined;
  order = 0;
  /** Dying, leaving or temporarily invulnerable: bullets and searches skip it. */
  caught = false;
  /**
   * Invulnerable only because its arrival animation is still playing on this client. Other players can already catch
   * it.
   */
  isArriving = false;
  anim!: FishAnim;
  popup?: Speech;
  /** Its position, whether or not it is on screen. */
  private readonly place: Point = { x: 0, y: 0 };

  get position(): Point {
    return { x: this.place.x, y: this.place.y };
  }

  set position({ x, y }: Point) {
    this.place.x = x;
    this.place.y = y;
  }

  /** Whether it has only just appeared, rather than being in the room when the player entered. */
  get isFresh() {
    return this.percent < FRESH;
  }

  override onLoad() {
    this.position = this.node;
  }

  /** Sets its kind, which stays the same across reuse. */
  init(info: KindInfo) {
    this.info = info;
    this.node.zOrder = fishDrawOrder[info.type] ?? 0;
    this.anim = new FishAnim(this.node, info);
  }

  /** Creates another fish of the same spawn, on the same path. */
  clone(): Fish {
    const fish = gx.scene.FishManager.fishLayer.produce(this.info.name);
    fish.data = this.data;
    fish.curve = this.curve;
    fish.velocity = this.velocity;
    return fish;
  }

  /** Starts it on its path, alone or at the head of a group. `time` is the room clock. */
  parse(spawn: FishSpawn, group: FishGroup | undefined, path: PathRecord, time: number) {
    this.data = spawn;
    this.path = path;
    this.timestamp = time - spawn.time;
    if (group) this.node.addComponent(FishTeam, { carrier: this }).init(group, spawn.dead);
    else this.readyMove();
  }

  override reset() {
    super.reset();
    this.data = undefined;
    this.order = 0;
    this.caught = this.isArriving = false;
    this.anim.reset();
    this.popup?.hide();
    this.node.stopActions();
    this.node.setPosition(OUT_OF_SIGHT);
    this.node.opacity = 255;
    this.node.scale = 1;
    this.node.getComponent(FishTeam)?.destroy();
  }

  override updates(seconds: number) {
    if (!this.stopped) super.updates(seconds);
    this.anim.updates(seconds);
  }

  override moving(point: Point) {
    const { anim, place } = this;
    const { boxed, visible } = anim;
    anim.moving(point);
    if (anim.visible) {
      this.node.setPosition(point.x, point.y);
      if (visible) anim.rotating(point.x - place.x, point.y - place.y);
    } else if (visible) {
      if (this.percent > 0.5) {
        this.onFinish();
        return;
      }
      this.node.setPosition(OUT_OF_SIGHT);
    }
    this.position = point;
    if (anim.boxed && !boxed) this.onBoxed();
  }

  override onReady() {
    this.stopped = gx.scene.FishManager.fishLayer.isFreeze;
  }

  override onBegin(ahead: Point) {
    this.anim.rotating(ahead.x - this.place.x, ahead.y - this.place.y);
    if (this.stopped) this.anim.pause();
    gx.scene.FishManager.onFishBegin(this);
  }

  /** Returns it to the pool. It must not be used afterwards. */
  override onFinish() {
    gx.scene.FishManager.onFishFinish(this);
  }

  /** Called whenever it has come fully on screen. */
  onBoxed() {
    gx.scene.FishManager.onFishBoxed(this);
  }

  /** Shows a speech bubble. The callback runs when it closes, unless another one has replaced it. */
  speak(text: string, seconds?: number, done?: () => void, position?: Point) {
    this.popup ??= this.node.addChildByClone(FishSpeakPop);
    this.popup.node.setPosition(position ?? { x: 0, y: this.node.height / 2 });
    this.popup.show(text, seconds, done);
  }

  pause() {
    this.stopped = true;
    this.anim.pause();
  }

  resume() {
    this.stopped = false;
    this.anim.resume();
  }

  /** Flees from a shoal. */
  fadeout() {
    if (this.caught) return;
    this.caught = true;
    if (!this.anim.visible) {
      this.onFinish();
      return;
    }
    this.velocity = FLIGHT_VELOCITY;
    this.node.stopActions();
    this.node.run(
      sequence(
        fadeOut(FLIGHT_TIME),
        call(() => this.onFinish()),
      ),
    );
  }

  /** Whether a bullet at a point of the field hits it. */
  checkHit(point: Point) {
    const { anim } = this;
    return (
      rectContains(anim.boundingBox, point) && pointInRotatedRect(point, anim.boundingBox, anim.rotation)
    );
  }

  showHit() {
    this.anim.onHit();
  }

  /** Adds what the player's own catch brings besides coins to the account. Only special kinds have it. */
  collect?(hit: HitResult): void;

  /** Plays its death. Special kinds read more from the hit. */
  showDie(_hit?: HitResult) {
    Sound.playSound(this.info.type === 'BOSS' ? 'sBossDie' : this.info.name);
    this.playDeath();
  }

  /** Swells, struggles and fades, and then returns to the pool. */
  protected playDeath() {
    const { anim, info, node } = this;
    this.isArriving = false;
    this.popup?.hide();
    this.pause();
    this.caught = true;
    // Keeps the fish in place even when a freeze ends.
    this.velocity = 0;
    anim.play(2);
    node.run(
      sequence(
        scaleTo(SWELL_TIME, node.scale * DEATH_SCALE, easings.back.out),
        delay(DEATH_TIME - SWELL_TIME - FADE_TIME),
        fadeOut(FADE_TIME),
        call(() => this.onFinish()),
      ),
    );
    if (info.death === 'M') node.run(turnOver(anim));
    if (info.death === 'L') node.run(tumble(anim));
  }

  toggleQualityMode(on: boolean) {
    this.anim.toggleShadow(on);
  }
}

const turnOver = (anim: FishAnim) =>
  tween(DEATH_TIME, () => {
    const from = anim.rotation;
    return (progress) => {
      anim.rotation = from + 420 * progress;
    };
  });

const tumble = (anim: FishAnim) => {
  const turn = call(() => {
    anim.rotation += rand(45, 135);
  });
  return repeat(8, delay(0.16), turn);
};
