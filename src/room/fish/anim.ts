import { type Action, Node, type Point, type Rect, rectsOverlap, stage } from '#engine';
import { FishPicture } from '../art/fish-picture.ts';
import { type FishKind, FishType } from './kinds.ts';
import type { KindInfo } from './tables.ts';

/** How far below an ordinary fish its shadow falls, and how much further for each type after that. */
const SHADOW_STEP = 50;

/** The sprite of one fish, and its bounds in the field. */
export class FishAnim {
  /** The node with the picture: the fish's own, except that standing kinds are mirrored and scaled on one below it. */
  readonly sprite: Node;
  /** The axis-aligned bounding box, for bullet hit tests. */
  readonly boundingBox: Rect = { x: 0, y: 0, width: 0, height: 0 };
  /** Whether all of it is on the screen. */
  boxed = false;
  /** Whether any of it is on the screen. Off-screen fish are not drawn. */
  visible = false;
  /** Updated together with the fish, in place of the main loop. */
  private readonly picture: FishPicture;
  /** The horizontal and vertical components of its length. */
  private horizontal = 1;
  private vertical = 0;

  constructor(
    fish: Node,
    private readonly info: KindInfo,
  ) {
    const sprite = info.stand ? fish.addChild(new Node('sprite')) : fish;
    this.sprite = sprite;
    this.picture = sprite.addComponent(FishPicture, { kind: info.name as FishKind, enabled: false });
    sprite.isDrawn = false;
    fish.setSize(sprite.width, sprite.height);
  }

  /** Degrees clockwise; 0 looks to the right. */
  get rotation() {
    return this.picture.turn;
  }

  set rotation(degrees: number) {
    this.picture.turn = degrees;
  }

  /** In a rotated field, upright fish face the other way. */
  set flipXY(bits: number) {
    if (this.info.stand) this.sprite.scaleX = bits === 3 ? -1 : 1;
  }

  setScale(x: number, y: number) {
    this.sprite.scaleX = x;
    this.sprite.scaleY = y;
  }

  runAction(action: Action) {
    this.sprite.run(action);
  }

  play(speed = 1) {
    this.picture.isFrozen = false;
    this.picture.play(speed);
  }

  pause() {
    this.picture.isFrozen = true;
    this.picture.pause();
  }

  resume() {
    this.picture.isFrozen = false;
    this.picture.resume();
  }

  onHit() {
    this.picture.showHit();
  }

  isInHitStatus() {
    return this.picture.isHit;
  }

  toggleShadow(on: boolean) {
    const depth = (FishType as readonly string[]).indexOf(this.info.type) + 1;
    this.picture.shadow = on && this.info.shadow ? depth * SHADOW_STEP : undefined;
  }

  /** Turns it to face a direction. */
  rotating(x: number, y: number) {
    if (this.info.stand || !(x || y)) return;
    const length = Math.sqrt(x * x + y * y);
    this.horizontal = Math.abs(x) / length;
    this.vertical = Math.abs(y) / length;
    this.picture.head(x, y);
  }

  /** Updates its bounds for a new position. */
  moving({ x, y }: Point) {
    const { sprite, boundingBox: box, horizontal, vertical } = this;
    box.width = sprite.width * horizontal + sprite.height * vertical;
    box.height = sprite.width * vertical + sprite.height * horizontal;
    box.x = x - box.width / 2;
    box.y = y - box.height / 2;
    const screen = stage.screenBoundingBox;
    this.show(rectsOverlap(screen, box));
    this.boxed =
      box.x >= screen.x &&
      box.y >= screen.y &&
      box.x + box.width <= screen.x + screen.width &&
      box.y + box.height <= screen.y + screen.height;
  }

  private show(visible: boolean) {
    if (visible !== this.visible) this.visible = this.sprite.isDrawn = visible;
  }

  updates(seconds: number) {
    if (this.visible) this.picture.update(seconds);
  }

  /** Restores its initial state. */
  reset() {
    const { sprite } = this;
    this.picture.reset();
    sprite.stopActions();
    sprite.scale = this.horizontal = 1;
    this.vertical = 0;
    this.boxed = false;
    this.show(false);
  }
}
