/*
 * Covers the game with a picture, a loading bar and a line of text, and stops the touches that
 * reach it. The updater calls init first, then sets progress and text as the download advances.
 * Hiding destroys the node, so a retry needs a new layer.
 */
import { Component, Label, Sprite, screen, TOUCH_START } from '#engine';
import type { TransferScreen } from '#framework';
import { type LoadingBar, LoadingBarView } from '#src/ui/services/loading-bar.tsx';
import { Logo, Panel, SeaBackdrop, text } from '#ui';

/** Covers the game while an update downloads. */
export class HotUpdateTransferLayer extends Component implements TransferScreen {
  imageContent!: Sprite;
  loadingBar!: LoadingBar;
  loadingText!: Label;

  /** Takes the URL of a picture to show meanwhile. */
  init(picture = '') {
    this.node.on(TOUCH_START, (touch) => touch.stop());
    const content = this.imageContent.node;
    // The size is set once the picture has loaded: at a layer width of 1280, a 640 by 360 picture
    // becomes 1280 by 720.
    this.imageContent.loadImage(picture, undefined, undefined, ({ width, height }) =>
      content.setSize(this.node.width, (this.node.width * height) / width),
    );
    this.setText('准备更新...');
  }

  get progress() {
    return this.loadingBar.progress;
  }

  setProgress(progress: number) {
    this.loadingBar.progress = progress;
  }

  setText(line: string) {
    this.loadingText.string = line;
    // The parent is the toast panel, which would otherwise remain as an empty box.
    this.loadingText.node.parent!.active = line !== '';
  }

  hide() {
    this.node.destroy();
  }

  show() {}
  setTips() {}
  setAnim() {}
}

export default screen(HotUpdateTransferLayer, (_, part) => (
  <node fill>
    <SeaBackdrop />
    <Logo scale={0.86} y={150} />
    <Sprite ref={part.imageContent} />
    <LoadingBarView ref={part.loadingBar} bottom={132} />
    <Panel picture="toast" width={520} height={60} bottom={56}>
      <Label {...text.body} ref={part.loadingText} y={2} fit={460} />
    </Panel>
  </node>
));
