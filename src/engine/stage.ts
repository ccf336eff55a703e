import { defineEvent } from './events.ts';
import { clamp, type Rect, type Size } from './geometry.ts';
import { loop } from './loop.ts';
import { Node } from './node.ts';
import { world } from './world.ts';

/** Emitted by `stage.root` when the screen's size or its covered corner has changed. */
export const RESIZE = defineEvent('resize');

/** The size that every scene is designed for. Wider screens extend the width, narrower ones the height. */
export const DESIGN_WIDTH = 1280;
const DESIGN_HEIGHT = 720;

/** The longest time step in seconds, so that the game doesn't fast-forward after a pause. */
const LONGEST_FRAME = 0.25;
/** The seconds of a longer absence that are made up for. By then, whatever was under way has ended. */
const LONGEST_ABSENCE = 180;
/** The seconds by which the game may be ahead of the device's clock. If it is more, the clock was set back. */
const LONGEST_LEAD = 2;

/** The running tree: the current scene and the persistent layers above it. */
class Stage {
  /** The screen without the strips that a notch or a home bar may cover. Layouts keep within it. */
  readonly root = new Node('stage');
  /** The visible rectangle in world space. The origin is the centre of `root`. */
  screenBoundingBox: Rect = centred(DESIGN_WIDTH, DESIGN_HEIGHT);
  /** The size of the upper right corner that the host covers with buttons of its own. */
  private hostCorner: Size = { width: 0, height: 0 };
  /** Device pixels per design unit. */
  pixelsPerUnit = 1;
  scene: Node | undefined;
  /**
   * The time, in seconds, up to which the nodes that keep time have run. The first frame sets it. It is the device's
   * clock, since the uptime may pause while the device sleeps.
   */
  private reached = Number.POSITIVE_INFINITY;

  constructor() {
    this.root.setSize(DESIGN_WIDTH, DESIGN_HEIGHT);
    this.root.runAsRoot();
  }

  /**
   * Scales the design to fill a screen of this pixel size, without letterboxing. A notch may cover the outer `side`
   * pixels on the left and on the right, and a home bar the lowest `bottom` pixels: the scenery extends below them.
   */
  resize(width: number, height: number, side = 0, bottom = 0) {
    const safeWidth = width - 2 * side;
    const safeHeight = height - bottom;
    if (safeWidth <= 0 || safeHeight <= 0) return;
    const unit = Math.min(safeWidth / DESIGN_WIDTH, safeHeight / DESIGN_HEIGHT);
    this.pixelsPerUnit = unit;
    this.screenBoundingBox = centred(width / unit, height / unit);
    this.screenBoundingBox.y -= bottom / 2 / unit;
    this.root.setSize(safeWidth / unit, safeHeight / unit);
    const { view } = this.root;
    view.position.set(width / 2, safeHeight / 2);
    view.scale.set(unit);
    this.root.emits(RESIZE);
  }

  /** The upper right corner that the host covers with buttons of its own. It is empty where there are none. */
  get coveredCorner(): Rect {
    const { width, height } = this.hostCorner;
    return { x: -this.screenBoundingBox.x - width, y: this.root.height / 2 - height, width, height };
  }

  coverCorner(size: Size) {
    this.hostCorner = size;
    this.root.emits(RESIZE);
  }

  /** Destroys the current scene and shows the new one. */
  showScene(scene: Node) {
    this.scene?.destroy();
    this.scene = scene;
    this.root.addChild(scene, 0);
  }

  /** Adds a node above the scene that persists across scene changes. */
  keepOnTop<N extends Node>(node: N, zOrder: number): N {
    return this.root.addChild(node, zOrder);
  }

  /** The length of all frames so far, in seconds. */
  get time() {
    return loop.time;
  }

  step(seconds: number) {
    const frame = clamp(seconds, 0, LONGEST_FRAME);
    this.catchUp(frame);
    this.reached += frame;
    loop.step(frame);
  }

  /**
   * Runs the nodes that keep time for as long as no frames ran, because the page was hidden or a frame took long. Every
   * server message calls it first, so that what happens in the meantime happens in order. Returns the seconds made up
   * for. `frame` is the length of a frame that is about to run: after a long one, a message may have made up for it
   * already. The game is then ahead, and makes up for less the next time.
   */
  catchUp(frame = 0): number {
    const now = world.now() / 1000 - frame;
    const missed = now - this.reached;
    if (missed > -LONGEST_LEAD && missed < LONGEST_FRAME) return 0;
    this.reached = now;
    const total = clamp(missed, 0, LONGEST_ABSENCE);
    for (let left = total; left > 0; left -= LONGEST_FRAME) loop.catchUp(Math.min(left, LONGEST_FRAME));
    return total;
  }
}

const centred = (width: number, height: number): Rect => ({ x: -width / 2, y: -height / 2, width, height });

export const stage = new Stage();
