/*
 * Greets the player and finishes on the first touch of the shadow or after eight seconds without
 * one. Both ways lead through finishGuide, which reports the end of the greeting before the
 * manager takes over.
 */
import { TOUCH_END } from '#engine';
import { newBuryingPoint } from '#framework';
import ActorScreen from '../screens/GuideActor.tsx';
import { GuideStepBase } from './step-base.ts';

const SECONDS = 8;

/** The captain greets the player. */
export class GuideStepWelcome extends GuideStepBase {
  protected begin() {
    const actor = this.show(ActorScreen);
    actor.showWelcomeGuide();
    this.say('sGuideStepWelcome');
    this.listen(actor.shadow, TOUCH_END, () => this.finishGuide());
    this.after(SECONDS, () => this.finishGuide());
    newBuryingPoint('A_VELQUIN0001000008');
  }

  override finishGuide() {
    newBuryingPoint('A_VELQUIN0001000010');
    super.finishGuide();
  }

  override onGuideSkip() {
    newBuryingPoint('A_VELQUIN0001000009');
  }
}
