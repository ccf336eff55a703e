/*
 * Offers a single timed run of auto fire and keeps its end time in a stored preference, so that a
 * reload resumes the countdown. A click leads through the confirmation to the start, which sets
 * the shared `isAutoTrialing` flag that the cannon menu reads. When the countdown ends, the flag
 * is cleared and the button removes itself.
 */
import { Button, forever, Label, type Node, rotateBy, Sprite, screen } from '#engine';
import { gx, Toast } from '#framework';
import { Countdown, clock, Panel, text } from '#ui';

const TRIAL_SECONDS = 900;

/**
 * Lets every player try auto fire once. The preference `AUTO_TRIAL_TIME` is empty before the trial, its end in server
 * seconds while it runs, and -1 afterwards.
 */
export class AutoTrialButton extends Button {
  bg!: Node;
  countdownTimeLabel!: Countdown;

  override onLoad() {
    super.onLoad();
    this.click = () => this.onTrialClick();
    const end = gx.GameManager.getItem('AUTO_TRIAL_TIME');
    if (!end) return;
    // With 600 seconds left the countdown resumes at 600. A past end and -1 both give a negative
    // number, which removes the button.
    const left = Number(end) - gx.account.serverTimestamp;
    if (left > 0) this.setupCountdown(left);
    else this.nextFrame(() => this.node.destroy());
  }

  onTrialClick() {
    Toast('是否开启自动开炮体验')
      .dialogStyle()
      .show(
        this.whileValid(() => this.startTrial()),
        () => {},
      );
  }

  private startTrial() {
    const menu = gx.ControlManager?.battery?.menu;
    // Must come before `startAutoState()`, which starts directly only if `isAutoTrialing` is
    // already set, and otherwise goes through the gift popup.
    this.setupCountdown(TRIAL_SECONDS);
    menu?.showMenu();
    menu?.startAutoState();
    gx.GameManager.setItem('AUTO_TRIAL_TIME', gx.account.serverTimestamp + TRIAL_SECONDS);
  }

  private setupCountdown(seconds: number) {
    this.disabled = true;
    this.bg.run(forever(rotateBy(2, 360)));
    if (gx.ControlManager) gx.ControlManager.isAutoTrialing = true;
    this.countdownTimeLabel.countDown(seconds, () => this.finishCallback());
  }

  /**
   * From here on, switching auto fire on goes through the gift popup again.
   */
  finishCallback() {
    if (gx.ControlManager) gx.ControlManager.isAutoTrialing = false;
    this.node.destroy();
    gx.PopupManager.showVipCardPopAfterTrial();
  }
}

export default screen(AutoTrialButton, (_, part) => (
  <node width={100} height={110}>
    <Sprite nodeRef={part.bg} picture="auto-ring" width={98} height={98} y={16} />
    <Sprite picture="round-on" width={74} height={77} y={14} />
    <Sprite picture="icon-auto" width={48} height={48} y={17} />
    <Panel picture="purse" width={96} height={28} y={-44} />
    <Label {...text.count} string="自动体验" size={20} y={-18} />
    <Countdown ref={part.countdownTimeLabel} string={clock(TRIAL_SECONDS)} size={18} y={-44} fit={82} />
  </node>
));
