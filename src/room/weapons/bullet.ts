import {
  Component,
  clamp,
  degreesToRadians,
  type Point,
  radiansToDegrees,
  type Sprite,
  stage,
} from '#engine';
import type { Fish } from '../fish/fish.ts';
import type { CannonBattery } from '../seats/battery.ts';
import type { Cannon } from './cannon.ts';
import { showWhole } from './skins.ts';

/** Units per second. */
export const BULLET_VELOCITY = 960;

/** Flies straight on, bounces off the edges of the screen, or follows a fish. */
export class Bullet extends Component {
  sprite!: Sprite;
  /** The seat that fired it; undefined while it is in the pool. */
  battery: CannonBattery | undefined;
  /** The level that it was fired with, which determines the payout. */
  cannonLevel = 0;
  readonly speed: Point = { x: 0, y: 0 };
  /** Its position. The object is mutated, so copy it to keep a value. */
  readonly position: Point = { x: 0, y: 0 };
  /** Whether it is only drawn: the server has not charged for it, and its hit doesn't count. */
  isBlank = false;
  /** The fish that it follows. */
  locateFish: Fish | undefined;
  fishnetSkin = '';

  init(cannon: Cannon): this {
    const { battery, rotation } = cannon;
    const skin = cannon.getSkin();
    showWhole(this.sprite, skin.bullet);
    this.fishnetSkin = skin.fishnet;
    this.battery = battery;
    this.cannonLevel = battery.level;
    battery.bullets.unshift(this);
    Object.assign(this.position, cannon.getFirePosition());
    this.head(rotation);
    this.node.setPosition(this.position);
    return this;
  }

  reset() {
    const { battery } = this;
    if (battery) battery.bullets.splice(battery.bullets.indexOf(this), 1);
    this.battery = undefined;
    this.isBlank = false;
    this.locateFish = undefined;
  }

  private head(degrees: number) {
    const angle = degreesToRadians(degrees);
    this.speed.x = BULLET_VELOCITY * Math.sin(angle);
    this.speed.y = BULLET_VELOCITY * Math.cos(angle);
    this.node.rotation = degrees;
  }

  /** Turns towards a point. */
  follow({ x, y }: Point) {
    this.head(90 - radiansToDegrees(Math.atan2(y - this.position.y, x - this.position.x)));
  }

  /** Advances it by some seconds. */
  updates(seconds: number, bounces: boolean) {
    const { position, speed, node } = this;
    position.x += speed.x * seconds;
    position.y += speed.y * seconds;
    if (bounces) this.bounce();
    node.setPosition(position.x, position.y);
  }

  private bounce() {
    const { position, speed, node } = this;
    const { x, y, width, height } = stage.screenBoundingBox;
    const inside = { x: clamp(position.x, x, x + width), y: clamp(position.y, y, y + height) };
    if (position.x !== inside.x) {
      speed.x = -speed.x;
      node.rotation = -node.rotation;
    }
    if (position.y !== inside.y) {
      speed.y = -speed.y;
      node.rotation = -180 - node.rotation;
    }
    Object.assign(position, inside);
  }
}
