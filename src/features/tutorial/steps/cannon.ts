import { delay, fadeOut, removeSelf, sequence, Widget } from '#engine';
import { CCGlobal, gx, newBuryingPoint } from '#framework';
import { EVENT_CANNON_UPGRADE } from '#platform';
import UnlockPanelScreen, { type UnlockPanel } from '#src/room/menus/UnlockPanel.tsx';
import { RESPONSE_TIMEOUT } from '../link.ts';
import { GuideCannonUpgradeMsg } from '../messages.ts';
import ActorScreen from '../screens/GuideActor.tsx';
import { GuideStepBase } from './step-base.ts';

/** Seconds that the panel stays for its animation after the press. It is then removed, since it can't be used again. */
const PANEL_STAYS = 3;

/** The player unlocks a cannon level on the room's unlock panel. */
export class GuideStepCannon extends GuideStepBase {
  /** The panel while it waits for its press. */
  private panel: UnlockPanel | undefined;

  protected begin() {
    // A finger that is still down would keep firing behind the captain.
    gx.ControlManager?.battery?.spendTouch();
    this.show(ActorScreen).showCannonGuide();
    gx.account.cannonConfig.refreshData(
      this.whileValid(() => this.showPanel()),
      this.whileValid(() => this.finishGuide()),
    );
    newBuryingPoint('A_VELQUIN0001000016');
  }

  private showPanel() {
    if (!gx.account.cannonConfig.getNextLockConfig()) {
      this.finishGuide();
      return;
    }
    const panel = this.node.addChildByClone(UnlockPanelScreen);
    this.panel = panel;
    panel.node.addComponent(Widget, { top: 180, left: 12 });
    panel.refreshBubble = panel.showTapHint = panel.hidePanel = () => {};
    panel.onPanelClick = panel.onTabClick = () => this.onPress();
    panel.showPanel();
    // The hints lie on the panel, so that they follow it when the window is resized.
    this.own(this.manager.showTapHint({ x: 150, y: -14 }, panel.node));
    this.own(this.manager.showTipsPop('点击升级炮台', { x: 120, y: -134 }, panel.node));
    this.say('sGuideStepCannon');
  }

  private onPress() {
    if (!this.panel) return;
    const account = gx.account;
    const link = gx.scene.WSLinkManager;
    const levelBefore = account.cannonLevel;
    this.panel.node.run(sequence(delay(PANEL_STAYS), fadeOut(0.4), removeSelf()));
    this.panel = undefined;
    this.clear();
    newBuryingPoint('A_VELQUIN0001000018');
    const onResponse = () => {
      if (account.cannonLevel > levelBefore) account.cannonConfig.onUnlocked({}, false);
      else this.finishGuide();
    };
    link.once(GuideCannonUpgradeMsg, onResponse, this);
    link.send(GuideCannonUpgradeMsg, { token: CCGlobal.accessToken });
    this.listen(account, EVENT_CANNON_UPGRADE, () => this.finishGuide());
    this.after(RESPONSE_TIMEOUT, () => this.finishGuide());
  }

  override onGuideSkip() {
    newBuryingPoint('A_VELQUIN0001000017');
  }

  override onDestroy() {
    super.onDestroy();
    this.panel?.node.destroy();
  }
}
