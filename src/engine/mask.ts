import { Graphics } from 'pixi.js';
import { Component } from './component.ts';
import type { Point } from './geometry.ts';
import type { Touch } from './touch.ts';

/** Clips its node and the node's descendants to a shape while enabled. A node can have only one. */
export abstract class Cutout extends Component {
  protected shape!: Graphics;

  override onAttach() {
    this.shape = new Graphics();
    this.shape.visible = false;
    this.node.draw(this.shape);
  }

  override onEnable() {
    this.shape.visible = true;
    this.node.view.mask = this.shape;
  }

  override onDisable() {
    this.node.view.mask = null;
    this.shape.visible = false;
  }
}

/** Clips drawing and touches to the node's box. */
export class Mask extends Cutout {
  override onEnable() {
    super.onEnable();
    this.node.clipsTouches = true;
    this.onReshape();
  }

  override onDisable() {
    super.onDisable();
    this.node.clipsTouches = false;
  }

  override onReshape() {
    const { width, height, anchorX, anchorY } = this.node;
    this.shape
      .clear()
      .rect(-width * anchorX, -height * (1 - anchorY), width, height)
      .fill();
  }
}

/** The radius of the area that a finger uncovers. */
const RUB_RADIUS = 20;

/** Hides its node until the player uncovers it by scratching, like the prize on a scratch card. */
export class ScratchMask extends Cutout {
  private points: Point[] = [];

  /** Uncovers the finger's latest stroke. Call it on touch start and on every move. */
  rub(touch: Touch) {
    const from = this.node.fromWorld(touch.previous);
    const to = this.node.fromWorld(touch.point);
    this.points.push(to);
    this.shape
      .moveTo(from.x, -from.y)
      .lineTo(to.x, -to.y)
      .stroke({ width: RUB_RADIUS * 2 })
      .circle(to.x, -to.y, RUB_RADIUS)
      .fill();
  }

  /** The extent of the scratched area as fractions of the node's width and height. */
  get rubbed(): Point {
    const span = (places: number[]) => (places.length ? Math.max(...places) - Math.min(...places) : 0);
    return {
      x: span(this.points.map((point) => point.x)) / this.node.width,
      y: span(this.points.map((point) => point.y)) / this.node.height,
    };
  }

  /** Shows everything. */
  reveal() {
    const { x, y, width, height } = this.node.box;
    this.points = [];
    this.shape.rect(x, -y - height, width, height).fill();
  }

  /** Hides everything again. */
  cover() {
    this.points = [];
    this.shape.clear();
  }
}
