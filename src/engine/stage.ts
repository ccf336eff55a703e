import { defineEvent } from './events.ts';
import { clamp, type Rect } from './geometry.ts';
import { loop } from './loop.ts';
import { Node } from './node.ts';

/** Sent by `stage.root` when the screen's size has changed. */
export const RESIZE = defineEvent('resize');

/** The size that every scene is designed for. Wider screens widen it, others make it higher. */
export const DESIGN_WIDTH = 1280;
export const DESIGN_HEIGHT = 720;

/** The longest frame, in seconds: after a pause the game goes on where it was instead of rushing through it. */
const LONGEST_FRAME = 0.25;

/** The running tree: the scene, and over it the nodes that outlive every scene. */
class Stage {
  readonly root = new Node('stage');
  /** The shown part of the scene's space, its origin in the middle. */
  screenBoundingBox: Rect = fitted(DESIGN_WIDTH, DESIGN_HEIGHT);
  /** Device pixels for one unit of the design. */
  pixelsPerUnit = 1;
  scene: Node | undefined;
  /** Seconds of play so far. */
  time = 0;

  constructor() {
    this.root.setSize(DESIGN_WIDTH, DESIGN_HEIGHT);
    this.root.runAsRoot();
  }

  /** Fits the design to a screen of this many pixels: it is always filled, without borders. */
  resize(width: number, height: number) {
    if (width <= 0 || height <= 0) return;
    this.screenBoundingBox = fitted(width, height);
    this.pixelsPerUnit = width / this.screenBoundingBox.width;
    this.root.setSize(this.screenBoundingBox.width, this.screenBoundingBox.height);
    const { view } = this.root;
    view.position.set(width / 2, height / 2);
    view.scale.set(this.pixelsPerUnit);
    this.root.emits(RESIZE);
  }

  /** Puts a scene in the place of the one before, which ends first. */
  showScene(scene: Node) {
    this.scene?.destroy();
    this.scene = scene;
    this.root.addChild(scene, 0);
  }

  /** Adds a node that stays when scenes change, over all of them. */
  keepOnTop<N extends Node>(node: N, zOrder: number): N {
    return this.root.addChild(node, zOrder);
  }

  step(seconds: number) {
    const frame = clamp(seconds, 0, LONGEST_FRAME);
    this.time += frame;
    loop.step(frame);
  }
}

function fitted(width: number, height: number): Rect {
  const wide = width / height > DESIGN_WIDTH / DESIGN_HEIGHT;
  const fittedWidth = wide ? (width / height) * DESIGN_HEIGHT : DESIGN_WIDTH;
  const fittedHeight = wide ? DESIGN_HEIGHT : (height / width) * DESIGN_WIDTH;
  return { x: -fittedWidth / 2, y: -fittedHeight / 2, width: fittedWidth, height: fittedHeight };
}

export const stage = new Stage();
