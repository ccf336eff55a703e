/*
 * A modal panel with a total size, a bar and a percentage. The bar itself holds the progress: the
 * getter reads it back, while the setter writes both bar and label, so change it through the
 * setter to keep the two in step.
 */
import { Component, Label, type ProgressBar, screen, TOUCH_START } from '#engine';
import { Meter } from '../kit/forms.tsx';
import { PopupFrame } from '../kit/frame.tsx';
import { text } from '../theme.ts';

/** Shows the progress of a package download. */
export class DownloadProgress extends Component {
  progressBar!: ProgressBar;
  labelTotalSize!: Label;
  labelPercent!: Label;

  init(totalSize: string) {
    this.progress = 0;
    this.labelTotalSize.string = totalSize;
    this.node.on(TOUCH_START, (touch) => touch.stop());
  }

  get progress() {
    return this.progressBar.progress;
  }

  /** From 0 to 1. */
  set progress(progress: number) {
    this.progressBar.progress = progress;
    // Rounds up: 0.421 reads 43%, and anything above 0.99 already reads 100%.
    this.labelPercent.string = `${Math.ceil(100 * progress)}%`;
  }
}

export default screen(DownloadProgress, (_, part) => (
  <PopupFrame width={620} height={260} closable={false}>
    <Label {...text.heading} ref={part.labelTotalSize} y={64} />
    <Meter ref={part.progressBar} look="gold" width={500} height={36} y={4} />
    <Label {...text.gold} ref={part.labelPercent} y={-56} />
  </PopupFrame>
));
