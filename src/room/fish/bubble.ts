import { Component, call, delay, easings, scaleTo, sequence } from '#engine';

/** Something that a fish shows beside itself for a while. */
export abstract class FishBubble extends Component {
  override onAttach() {
    this.hide();
  }

  /** Opens after some seconds, stays for some, and calls back when it has closed by itself. */
  protected open(wait: number, seconds: number, closed?: () => void) {
    const { node } = this;
    node.stopActions();
    node.opacity = 255;
    node.view.renderable = true;
    node.scale = 0;
    const close = () => {
      this.hide();
      closed?.();
    };
    node.run(sequence(delay(wait), scaleTo(0.3, 1, easings.back.out), delay(seconds), call(close)));
  }

  /** Takes it out of sight. Its time runs on all the same. */
  hide() {
    this.node.opacity = 0;
    // Even when transparent, it would split the fish into two draw calls.
    this.node.view.renderable = false;
  }
}
