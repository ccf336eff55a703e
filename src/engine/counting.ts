import { Component } from './component.ts';
import type { Timer } from './loop.ts';
import { stage } from './stage.ts';

/** Base of text components; can animate a number counting up. */
export abstract class CountingText extends Component {
  private text = '';
  private fitWidth = 0;
  private counting: Timer | undefined;

  get string(): string {
    return this.text;
  }

  set string(text: string | number) {
    const next = String(text ?? '');
    if (next === this.text) return;
    this.text = next;
    this.redraw();
  }

  /** Shrinks a text that is wider than this. */
  get fit() {
    return this.fitWidth;
  }

  set fit(width: number) {
    this.fitWidth = width;
    this.redraw();
  }

  /** The scale at which a text of this width fits. */
  protected scaleToFit(width: number) {
    return this.fitWidth && width > this.fitWidth ? this.fitWidth / width : 1;
  }

  protected abstract redraw(): void;

  /** Draws all texts again, when `textFont` has changed. */
  static redrawAll() {
    for (const text of stage.root.getComponentsBelow(CountingText)) text.redraw();
  }

  /** Counts up to a number in every frame, from `start` or the current value. A lower target is shown immediately. */
  updateCountText(target: number, seconds?: number): void;
  updateCountText(start: number, target: number, seconds: number): void;
  updateCountText(first: number, second = 1.6, third?: number) {
    this.count(0, first, second, third);
  }

  /** Like `updateCountText`, but updates only every 0.1 s. */
  updateCountTextSlow(target: number, seconds: number): void;
  updateCountTextSlow(start: number, target: number, seconds: number): void;
  updateCountTextSlow(first: number, second: number, third?: number) {
    this.count(0.1, first, second, third);
  }

  /** Stops counting at the number now shown. */
  cancelUpdateText() {
    this.counting?.cancel();
    this.counting = undefined;
  }

  private count(interval: number, first: number, second: number, third?: number) {
    const [start, target, seconds] =
      third === undefined ? [Number(this.string) || 0, first, second] : [first, second, third];
    this.cancelUpdateText();
    this.string = Math.floor(start);
    const startTime = stage.time;
    this.counting = this.every(interval, () => {
      const progress = seconds > 0 ? (stage.time - startTime) / seconds : 1;
      const arrived = progress >= 1 || target <= start;
      this.string = Math.floor(arrived ? target : start + (target - start) * progress);
      if (arrived) this.cancelUpdateText();
    });
  }
}
