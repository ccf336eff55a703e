/*
 * Starts a download through the host when the popup opens, and mirrors its progress in a bar. The
 * component hands itself to the bridge, so the host can call onProgressChange on it with
 * percentages. Success closes the popup if it is still open, and a failure is shown as a toast.
 */
import { Component, having, Label, type ProgressBar, Sprite, screen } from '#engine';
import { closePopup, Toast } from '#framework';
import { bridge } from '#platform';
import { Meter, PopupFrame, Sway, text } from '#ui';

const ALREADY_INSTALLED = 'apk has installed';

/** Asks the host to download the app, and shows the progress. */
export class GuideDownloadTipsPop extends Component {
  readonly outsideClose = false;
  bar!: ProgressBar;

  override start() {
    bridge('downloadRemoteFile', this)
      .listen('DOWNLOAD_FILE')
      .called(
        this.whileValid(() => closePopup(this)),
        ({ detail }) => {
          // An app that is already installed is reported as a failure, yet counts as finished, so
          // the bar is filled to 100%.
          if (detail === ALREADY_INSTALLED) this.onProgressChange(100);
          Toast(detail === ALREADY_INSTALLED ? '此应用已安装' : detail).show();
        },
      );
  }

  /** The host goes on reporting after the popup has closed. */
  onProgressChange(percent: number) {
    if (!this.isValid) return;
    // A percent of 40 sets the bar to 0.4 and its caption to "40%".
    this.bar.progress = percent / 100;
    this.bar.node.find('text', Label)!.string = `${percent}%`;
  }
}

export default screen(GuideDownloadTipsPop, (_, part) => (
  <PopupFrame title="下载游戏" width={660} height={420}>
    <Sprite
      picture="icon-exchange"
      width={130}
      height={130}
      y={66}
      also={having(Sway, { y: 6, seconds: 1.6 })}
    />
    <Meter ref={part.bar} progress={0} text="0%" width={500} height={40} y={-46} />
    <Label {...text.body} string="正在下载完整版游戏，请稍候" y={-110} />
  </PopupFrame>
));
