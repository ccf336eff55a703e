import { Component, call, delay, easings, scaleTo, sequence } from '#engine';

/** A temporary bubble beside a fish. */
export abstract class FishBubble extends Component {
  override onAttach() {
    this.hide();
  }

  /** Opens after `wait` seconds, stays for `seconds`, and calls back when it has closed by itself. */
  protected open(wait: number, seconds: number, closed?: () => void) {
    const { node } = this;
    node.stopActions();
    node.opacity = 255;
    node.isDrawn = true;
    node.scale = 0;
    const close = () => {
      this.hide();
      closed?.();
    };
    node.run(sequence(delay(wait), scaleTo(0.3, 1, easings.back.out), delay(seconds), call(close)));
  }

  /** Hides it. Its timer keeps running. */
  hide() {
    this.node.opacity = 0;
    // Even a transparent bubble would split the batch of fish into two draw calls.
    this.node.isDrawn = false;
  }
}
