/*
 * Turns the lock-on into a variant with its own sound, line colour, views and cannon skin, takes
 * the skin off again when it ends, and refuses pirate boxes.
 */
import { Toast } from '#framework';
import type { Fish } from '../fish/fish.ts';
import { PropLocate } from './locate.ts';
import PropCrazyRing from './PropCrazyRing.tsx';
import PropCrazyText from './PropCrazyText.tsx';

/** Rage: a lock-on with burning bullets. The seat multiplies their cost by the prop's strength. */
export class PropCrazy extends PropLocate {
  protected override startSound = 'sPropCrazy';
  protected override lineColor = 0xff4a1a;

  override onEnable() {
    this.setTextView(PropCrazyText);
    this.setCannonView(PropCrazyRing);
    this.setLocateView();
    this.cannon.wearPropSkin('Crazy');
  }

  override onDisable() {
    // The base class unbinds the seat's touch handler here; without it the ended prop would go on
    // receiving taps.
    super.onDisable();
    this.cannon.propSkin = undefined;
    this.cannon.setSkin();
  }

  override onFishTouch(fish: Fish | undefined) {
    if (fish?.info.type !== 'PIRATEBOX') super.onFishTouch(fish);
    else if (this.isPlayer) Toast('狂暴不可于宝箱，请选择其他鱼种').show();
  }
}
