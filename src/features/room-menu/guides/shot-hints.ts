import { Component, type Node } from '#engine';
import { gx, Sound } from '#framework';
import { CannonFireMsg, EnterRoomMsg } from '#src/room/messages/index.ts';
import ShotTipsScreen from '#src/room/overlays/GuideShotTips.tsx';
import { GuideHints } from './guide-hints.tsx';
import { PanelGuide } from './panel-guide.ts';

const DONE_KEY = 'GUIDE_CONTROL_CONTINUE';
/** Seconds without a shot before a hint shows: at first, and after a shot. */
const FIRST_PAUSE = 5;
const LATER_PAUSE = 15;
/** The hints stop once the player has fired more than this many shots. */
const LAST_HINTED_SHOT = 80;

/** Calls back for each of the player's shots. The link outlasts a reconnect; the seat does not. */
const onOwnShot = (owner: Component, callback: () => void) =>
  gx.WSLinkManager?.on(
    CannonFireMsg,
    ({ place }) => gx.CannonManager?.getOccupied(place)?.isOwn && callback(),
    owner,
  );

/** The hint to fire: a hand in the middle of the screen and a text above it, until the player's next shot. */
export class ShotHint extends Component {
  private readonly views: Node[] = [];

  get isShowing() {
    return this.views.length > 0;
  }

  override onLoad() {
    onOwnShot(this, () => {
      for (const view of this.views.splice(0)) view.destroy();
    });
  }

  show(text?: string) {
    if (this.isShowing) return;
    const tips = this.node.addChildByClone(ShotTipsScreen);
    if (text) tips.label.string = text;
    this.views.push(tips.node, this.node.getComponent(GuideHints)!.showTap(0, 0));
  }

  override update() {
    const { battery, isAutoTrialing } = gx.ControlManager ?? {};
    // Auto fire needs a first touch as its target. Without one, the free trial would run down unused.
    if (isAutoTrialing && battery?.menu?.btnAuto.isAutoState() && !battery.firePoint) this.show();
    // A weapon or a prop that takes the touches has an instruction of its own, as has the guide to a panel.
    const givesWay =
      battery?.toucher.length || gx.EffectManager?.isAnnouncing || this.node.getComponent(PanelGuide);
    for (const view of this.views) view.active = !givesWay;
  }
}

/** Keeps a new player firing in their first room: the hint shows whenever they pause. */
export class GuideControlContinue extends Component {
  shotCount = 0;

  override onLoad() {
    gx.WSLinkManager?.once(EnterRoomMsg, () => this.onEnterRoom(), this);
  }

  private onEnterRoom() {
    const { guideSwitch, guideStep = 0 } = gx.account.statusData;
    if (gx.GameManager.getItem(DONE_KEY) || !guideSwitch || guideStep > 0) {
      this.destroy();
      return;
    }
    gx.GameManager.setItem(DONE_KEY, 'true');
    onOwnShot(this, () => this.onShot());
    this.after(FIRST_PAUSE, () => {
      this.showHint();
      Sound.playMusic('sGuideStepShotFish', false);
    });
  }

  private onShot() {
    this.cancelTimers();
    if (++this.shotCount > LAST_HINTED_SHOT) this.destroy();
    else this.after(LATER_PAUSE, () => this.showHint('继续游戏可获得大量话费哦'));
  }

  private showHint(text?: string) {
    this.node.getComponent(ShotHint)!.show(text);
  }
}
