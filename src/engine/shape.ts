import { Graphics } from 'pixi.js';
import { Component } from './component.ts';
import type { Point, Rect } from './geometry.ts';

/**
 * Vector shapes in the node's own space: `shape.clear().circle({ x: 0, y: 0 }, 12, 0xffcc00)`. Use `plan` for shapes
 * that depend on the node's size.
 */
export class Shape extends Component {
  /** Draws the whole shape. Called on creation and whenever the node is resized. */
  plan?: (shape: this) => void;
  private readonly drawing = new Graphics({ scale: { x: 1, y: -1 } });

  /** Drawing calls after the node has been destroyed are ignored. */
  private get graphics() {
    return this.drawing.destroyed ? new Graphics() : this.drawing;
  }

  override onAttach() {
    this.node.draw(this.drawing);
  }

  override onFilled() {
    this.plan?.(this.clear());
  }

  override onReshape() {
    this.plan?.(this.clear());
  }

  override onCloned(original: this) {
    this.drawing.context = original.drawing.context.clone();
  }

  override onDestroy() {
    this.drawing.destroy();
  }

  clear(): this {
    this.graphics.clear();
    return this;
  }

  circle({ x, y }: Point, radius: number, color: number): this {
    this.graphics.circle(x, y, radius).fill(color);
    return this;
  }

  /** A rectangle with optional rounded corners. */
  rect({ x, y, width, height }: Rect, color: number, radius = 0): this {
    this.graphics.roundRect(x, y, width, height, radius).fill(color);
    return this;
  }

  polygon(points: readonly Point[], color: number): this {
    this.graphics.poly([...points]).fill(color);
    return this;
  }

  /** A line through all points. */
  polyline(points: readonly Point[], color: number, width = 6): this {
    this.graphics.poly([...points], false).stroke({ color, width, cap: 'round', join: 'round' });
    return this;
  }
}
