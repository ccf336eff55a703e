import { TOUCH_END } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { FISH_BEGIN, FISH_CAUGHT, FISH_FINISH } from '#src/room/fish/events.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import { BUTTON_CLICK, BUTTON_HOLD } from '#src/room/props/events.ts';
import { GuideRefreshFish } from '../refresh-fish.ts';
import { locateButton } from '../room-rules.ts';
import ActorScreen from '../screens/GuideActor.tsx';
import LocateTipsScreen from '../screens/GuideLocateTips.tsx';
import { GuideStepBase } from './step-base.ts';

/** The shark's age in seconds when it is near the middle of the screen, and when it is too far beyond. */
const STOP_AGE = 6.2;
const LATEST_STOP_AGE = 8;
const SECONDS_TO_CELEBRATE = 2;

/** The player catches a golden shark with the lock-on prop. The shark can't be hit until they use it. */
export class GuideStepLocate extends GuideStepBase {
  private fish: Fish | undefined;

  protected begin() {
    const { node: sea } = gx.scene.FishManager;
    this.listen(sea, FISH_BEGIN, ({ detail }) => this.onFishBegin(detail));
    this.listen(sea, FISH_CAUGHT, ({ detail }) => detail === this.fish && this.onCaught());
    // The shark swims on while the game is in the background, and may be gone afterwards.
    this.listen(sea, FISH_FINISH, ({ detail }) => detail === this.fish && this.sendShark());
    this.sendShark();
    newBuryingPoint('A_VELQUIN0001000019');
  }

  private sendShark() {
    this.fish = undefined;
    this.nextFrame(() => this.node.getComponent(GuideRefreshFish)?.createAwardFish());
  }

  private onFishBegin(fish: Fish) {
    if (fish.info.type !== 'AWARD') return;
    fish.caught = true;
    this.fish = fish;
  }

  override update() {
    const { fish } = this;
    if (!fish || fish.stopped || fish.timestamp < STOP_AGE || fish.timestamp > LATEST_STOP_AGE) return;
    fish.stopped = true;
    this.showHint(fish);
  }

  private showHint(fish: Fish) {
    const button = locateButton();
    if (!button) {
      this.finishGuide();
      return;
    }
    this.show(LocateTipsScreen).pointOut(fish.position);
    const handPosition = () => this.node.pointFrom(button, { x: 0, y: 10 });
    const hand = this.own(this.manager.showTapHint(handPosition()));
    hand.rotation = -60;
    // The button moves when the window is resized.
    const following = this.every(0, () =>
      hand.isRunning ? hand.setPosition(handPosition()) : following.cancel(),
    );
    this.say('sGuideStepLocate');
    gx.ControlManager?.battery?.propButtons?.setPropButtonState(true, 'locate');
    button.off(BUTTON_CLICK, this.manager.onLocatePropClick);
    const release = () => {
      button.offOwner(this);
      fish.caught = false;
      this.clear();
    };
    // A long press uses the prop too.
    for (const press of [BUTTON_CLICK, BUTTON_HOLD]) this.listen(button, press, release);
  }

  private onCaught() {
    this.fish = undefined;
    this.after(SECONDS_TO_CELEBRATE, () => {
      const seat = gx.ControlManager?.battery;
      seat?.cleanProps();
      seat?.spendTouch();
      const actor = this.show(ActorScreen);
      actor.showLocateFinish();
      this.manager.tracker.complete();
      this.listen(actor.shadow, TOUCH_END, () => this.finishGuide());
      this.say('sGuideStepLocateFinish');
    });
  }

  override onGuideSkip() {
    newBuryingPoint('A_VELQUIN0001000020');
  }

  override onDestroy() {
    super.onDestroy();
    if (this.fish) this.fish.caught = this.fish.stopped = false;
  }
}
