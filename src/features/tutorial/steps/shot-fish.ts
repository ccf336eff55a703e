/*
 * Counts the room's fire messages rather than touches. The first shot removes the hand, and the
 * fifth replaces the shooting hint with the one about rewards, which stays for five seconds before
 * the step finishes. Further shots match neither branch, so that timer starts just once.
 */
import type { Node } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { CannonFireMsg } from '#src/room/messages/index.ts';
import ShotTipsScreen from '#src/room/overlays/GuideShotTips.tsx';
import GainTipsScreen from '../screens/GuideGainCoinsTips.tsx';
import { GuideStepBase } from './step-base.ts';

const SHOTS = 5;
const SECONDS_TO_READ = 5;

/** The player fires their first shots, and learns what a catch pays. */
export class GuideStepShotFish extends GuideStepBase {
  private shots = 0;
  private hand?: Node;

  protected begin() {
    this.show(ShotTipsScreen);
    this.hand = this.own(this.manager.showTapHint({ x: 0, y: 0 }));
    this.say('sGuideStepShotFish');
    gx.WSLinkManager?.on(CannonFireMsg, () => this.onShot(), this);
    newBuryingPoint('A_VELQUIN0001000011');
  }

  private onShot() {
    this.shots++;
    if (this.shots === 1) {
      this.hand?.destroy();
      newBuryingPoint('A_VELQUIN0001000013');
    } else if (this.shots === SHOTS) {
      // This must come before the new plate is shown, because it removes all nodes that the step
      // owns.
      this.clear();
      this.show(GainTipsScreen);
      this.say('sGuideStepShotFishGainCoins');
      this.after(SECONDS_TO_READ, () => this.finishGuide());
      newBuryingPoint('A_VELQUIN0001000014');
    }
  }

  override onGuideSkip() {
    // From the fifth shot on, a skip happens while the reward hint is showing, and is reported
    // under a different id.
    newBuryingPoint(this.shots < SHOTS ? 'A_VELQUIN0001000012' : 'A_VELQUIN0001000015');
  }
}
