import { Component, type Node } from '#engine';
import { gx, Sound } from '#framework';
import { CannonFireMsg, EnterRoomMsg } from '#src/room/messages/index.ts';
import ShotTipsScreen from './GuideShotTips.tsx';
import { GuideHints } from './guide-hints.tsx';

const DONE_KEY = 'GUIDE_CONTROL_CONTINUE';
/** Seconds without a shot before a hint shows: at first, and after a shot. */
const FIRST_PAUSE = 5;
const LATER_PAUSE = 15;
/** The hints stop once the player has fired more than this many shots. */
const LAST_HINTED_SHOT = 80;

/** Keeps a new player firing in their first room: a hand and a hint show whenever they pause. */
export class GuideControlContinue extends Component {
  shotCount = 0;
  private hints: Node[] = [];

  get isShowing() {
    return this.hints.length > 0;
  }

  override onLoad() {
    gx.WSLinkManager?.once(EnterRoomMsg, () => this.onEnterRoom(), this);
  }

  private onEnterRoom() {
    const { guideSwitch, guideStep = 0 } = gx.AccountManager!.statusData;
    if (gx.GameManager!.getItem(DONE_KEY) || !guideSwitch || guideStep > 0) {
      this.destroy();
      return;
    }
    gx.GameManager!.setItem(DONE_KEY, 'true');
    // The link outlasts a reconnect; the seat does not.
    gx.WSLinkManager?.on(
      CannonFireMsg,
      ({ place }) => gx.CannonManager?.getOccupied(place)?.isOwn && this.onShot(),
      this,
    );
    this.after(FIRST_PAUSE, () => {
      this.showHint();
      Sound.playMusic('sGuideStepShotFish', false);
    });
  }

  /** A weapon or a prop that takes the touches has an instruction of its own, which the hint would cover. */
  override update() {
    const isAiming = Boolean(gx.ControlManager?.battery?.toucher.length);
    for (const hint of this.hints) hint.active = !isAiming;
  }

  private onShot() {
    this.cancelTimers();
    for (const hint of this.hints.splice(0)) hint.destroy();
    if (++this.shotCount > LAST_HINTED_SHOT) this.destroy();
    else this.after(LATER_PAUSE, () => this.showHint('继续游戏可获得大量话费哦'));
  }

  private showHint(text?: string) {
    const tips = this.node.addChildByClone(ShotTipsScreen);
    if (text) tips.label.string = text;
    this.hints = [tips.node, this.node.getComponent(GuideHints)!.showTap(0, 0)];
  }
}
