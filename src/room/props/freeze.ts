import { gx } from '#framework';
import type { Prop } from '#platform';
import PropFreezeText from './PropFreezeText.tsx';
import { PropState } from './prop-state.ts';

/** Seconds by which every other seated player lengthens the cool-down. */
const COOL_DOWN_PER_PLAYER = 5;

/** Stops all fish. The state lasts as long as the button's cool-down, which outlasts the ice at a shared table. */
export class PropFreeze extends PropState {
  override onEnable() {
    this.setTextView(PropFreezeText, true);
  }

  override init(prop: Prop, seconds: number) {
    const others = Math.max(0, (gx.CannonManager?.getPlayerCount() ?? 0) - 1);
    super.init(prop, seconds + COOL_DOWN_PER_PLAYER * others);
    gx.FishManager?.playFreeze(seconds);
  }
}
