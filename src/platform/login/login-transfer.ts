import { Component, fadeOut, removeSelf, sequence, TOUCH_START } from '#engine';
import { Transfer, type TransferScreen } from '#framework';

/** Leaves the login's picture on the screen until the lobby has come up behind it. Hangs on a copy of the picture. */
export class LoginTransfer extends Component implements TransferScreen {
  progress = 0;

  show() {
    this.node.on(TOUCH_START, (touch) => touch.stop());
    Transfer.parent.addChild(this.node);
  }

  hide() {
    // Touches go through a fading cover.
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
