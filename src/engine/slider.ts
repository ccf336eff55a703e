import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import { clamp01, type Point } from './geometry.ts';
import { TOUCH_MOVE, TOUCH_START } from './touch.ts';

const SLIDE = defineEvent<Slider>('slide');

/**
 * Lets the player choose a value from 0 to 1 by dragging its first child, the handle. Emits `SLIDE` during the drag.
 */
export class Slider extends Component {
  /** Called with the new value while the player moves it. */
  slide?: (progress: number) => void;
  private chosen = 0;

  get progress() {
    return this.chosen;
  }

  set progress(progress: number) {
    this.chosen = clamp01(progress) || 0;
    this.onReshape();
  }

  override onLoad() {
    this.listen(this.node, TOUCH_START, ({ detail }) => this.follow(detail.point));
    this.listen(this.node, TOUCH_MOVE, ({ detail }) => {
      // Keeps an enclosing list from scrolling during the drag.
      detail.capture(this.node);
      this.follow(detail.point);
    });
    this.onReshape();
  }

  override onReshape() {
    const { node, handle } = this;
    if (handle) handle.x = node.box.x + handle.width / 2 + this.travel * this.chosen;
  }

  private get handle() {
    return this.node.children[0];
  }

  /** How far the handle can move inside the box. */
  private get travel() {
    return this.node.width - (this.handle?.width ?? 0);
  }

  private follow(finger: Point) {
    const { node } = this;
    const before = this.chosen;
    const x = node.fromWorld(finger).x - node.box.x;
    this.progress = (x - (node.width - this.travel) / 2) / this.travel;
    if (this.chosen === before) return;
    this.slide?.(this.chosen);
    node.emits(SLIDE, this);
  }
}
