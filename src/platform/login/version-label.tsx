/*
 * Draws a clickable version label whose taps share one counter, cleared by a timer after a second
 * without a tap.
 */
import { Component, Label, screen, stage, type Timer } from '#engine';
import { Prefaber } from '#framework';
import { colors, text } from '#ui';

const TAPS = 5;

/** Shows the version. Five quick taps open the error log, which then stays open. */
export class VersionLabel extends Component {
  labelVersion!: Label;
  private clickTimes = 0;
  private pause?: Timer;

  show(version = '') {
    this.labelVersion.string = `V${version}`;
  }

  onVersionClick() {
    if (stage.root.find('DebugLogView')) return;
    // Otherwise an earlier tap's timer could clear the count in mid-series.
    this.pause?.cancel();
    // Runs 1, 2, 3, 4, 0, so the fifth tap opens the log.
    this.clickTimes = (this.clickTimes + 1) % TAPS;
    if (this.clickTimes === 0) {
      Prefaber('DebugLogView').attachTo(stage.root).load();
      return;
    }
    this.pause = this.after(1, () => {
      this.clickTimes = 0;
    });
  }
}

export const Version = screen(VersionLabel, (label, part) => (
  <node width={120} height={64} click={() => label.onVersionClick()}>
    <Label {...text.hint} ref={part.labelVersion} outline={{ color: colors.deep, width: 4 }} />
  </node>
));
