import { Component, fadeOut, removeSelf, sequence, TOUCH_START } from '#engine';
import { Transfer, type TransferScreen } from '#framework';

/** Keeps a copy of the login picture on screen until the lobby has loaded behind it. Attached to that copy. */
export class LoginTransfer extends Component implements TransferScreen {
  progress = 0;

  show() {
    this.node.on(TOUCH_START, (touch) => touch.stop());
    Transfer.parent.addChild(this.node);
  }

  hide() {
    // Touches pass through the cover while it fades.
    this.node.off(TOUCH_START);
    this.node.run(sequence(fadeOut(0.3), removeSelf()));
  }

  setProgress(progress: number) {
    this.progress = progress;
  }

  setTips() {}
  setAnim() {}
  setText() {}
}
