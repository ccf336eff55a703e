import {
  type Clip,
  Component,
  degreesToRadians,
  delay,
  forever,
  Node,
  type Point,
  playing,
  rectContains,
  removeSelf,
  rotateBy,
  Sprite,
  screen,
  sequence,
  stage,
  Trail,
} from '#engine';
import { gx, Sound } from '#framework';
import type { FishTarget } from '../../messages/records.ts';
import { BULLET_VELOCITY } from '../bullet.ts';
import type { Cannon } from '../cannon.ts';

/** How far beyond the screen's edges it bounces. */
const MARGIN = 20;
/** In its last seconds it spins and loses this share of its speed per second. */
const SLOWING_SECONDS = 2.5;
const DRAG = 0.998001;
const TRAIL_SECONDS = 2.5;

export const DRILL_FRAMES = ['drill-1', 'drill-2', 'drill-3'];

const boring: Clip = {
  name: 'boring',
  seconds: 0.12,
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'bit/picture': DRILL_FRAMES.map((picture, index) => [index * 0.04, picture]),
    'jet/scaleY': [
      [0, 1],
      [0.06, 1.3],
      [0.12, 1],
    ],
  },
};

interface Flight {
  /** The flight's duration in seconds. */
  overTime: number;
  /** Called when it hits a fish. */
  onHit(target: FishTarget): void;
  onEnd(point: Point): void;
}

/** The flying drill: it bounces off the screen's edges, and slows down before its time is up. */
export class BulletDrill extends Component {
  /** Seconds flown. */
  keepTime = 0;
  readonly speed: Point = { x: 0, y: 0 };
  private flight?: Flight | undefined;
  private trail?: Node;
  private isReadyDead = false;
  /** The fish that it hit last, for as long as it overlaps that fish. The members of a group share their id. */
  private lastHit?: FishTarget | undefined;

  init(cannon: Cannon, flight: Flight) {
    const { node, speed } = this;
    const angle = degreesToRadians(cannon.rotation);
    this.flight = flight;
    node.zOrder = 100;
    node.setPosition(cannon.getFirePosition()).rotation = cannon.rotation;
    speed.x = BULLET_VELOCITY * Math.sin(angle);
    speed.y = BULLET_VELOCITY * Math.cos(angle);
    this.trail = node.parent!.addChild(new Node('trail').setPosition(node.position), 10);
    this.trail.color = 0x3ab8ff;
    this.trail.addComponent(Trail, { fade: TRAIL_SECONDS, stroke: 75 });
    Sound.playSound('sDrillFire');
  }

  override update(seconds: number) {
    const { flight, node, speed } = this;
    if (!flight) return;
    if (this.keepTime >= flight.overTime) {
      this.flight = undefined;
      flight.onEnd(node.position);
      return;
    }
    if (this.keepTime + SLOWING_SECONDS >= flight.overTime) this.slowDown(seconds);
    this.keepTime += seconds;
    node.setPosition(node.x + speed.x * seconds, node.y + speed.y * seconds);
    this.bounce();
    this.trail?.setPosition(node.position);
    this.findHit(flight);
  }

  private slowDown(seconds: number) {
    const kept = Math.max(0, 1 - DRAG * seconds);
    this.speed.x *= kept;
    this.speed.y *= kept;
    if (!this.isReadyDead) this.node.run(forever(rotateBy(0.8, 360)));
    this.isReadyDead = true;
  }

  private bounce() {
    const { node, speed } = this;
    const { y, width, height } = stage.screenBoundingBox;
    const [limitX, limitY] = [width / 2 + MARGIN, height / 2 + MARGIN];
    const middle = y + height / 2;
    const [isPastSide, isPastEnd] = [Math.abs(node.x) > limitX, Math.abs(node.y - middle) > limitY];
    if (isPastSide) {
      node.x = Math.sign(node.x) * limitX;
      node.rotation = -node.rotation;
      speed.x = -speed.x;
    }
    if (isPastEnd) {
      node.y = middle + Math.sign(node.y - middle) * limitY;
      node.rotation = -180 - node.rotation;
      speed.y = -speed.y;
    }
    if (!isPastSide && !isPastEnd) return;
    gx.FishManager?.playShake();
    Sound.playSound('sDrillBounce');
  }

  /** Only the newest fish under it is hit, and the same fish again only after the drill has left it. */
  private findHit(flight: Flight) {
    const { position } = this.node;
    if (!rectContains(stage.screenBoundingBox, position)) {
      this.lastHit = undefined;
      return;
    }
    gx.FishManager?.forViewFish((fish) => {
      const target = { fishId: fish.data!.id, fishOrder: fish.order };
      const isKnown = target.fishId === this.lastHit?.fishId && target.fishOrder === this.lastHit.fishOrder;
      if (!fish.checkHit(position)) {
        if (isKnown) this.lastHit = undefined;
        return false;
      }
      if (!isKnown) {
        this.lastHit = target;
        Sound.playSound('sDrillHit');
        gx.AwardManager?.playDrillHitAnim(fish.position);
        fish.showHit();
        flight.onHit(target);
      }
      return true;
    });
  }

  override onDestroy() {
    if (this.trail?.isValid) this.trail.run(sequence(delay(TRAIL_SECONDS), removeSelf()));
  }
}

export default screen(
  BulletDrill,
  () => (
    <node also={playing(boring)}>
      <Sprite picture="halo" width={300} height={340} y={-20} color={0x3ac8ff} />
      <node name="jet" y={-92}>
        <Sprite picture="jet-flame" width={76} height={170} anchorY={1} color={0x3ac8ff} />
        <Sprite picture="jet-flame" width={40} height={110} anchorY={1} />
      </node>
      <Sprite name="bit" picture="drill-1" width={108} height={180} y={-20} />
    </node>
  ),
  { name: 'CannonDrillButtet' },
);
