import { Component, FINISHED, type Node, type Screen } from '#engine';
import type { Prop } from '#platform';
import type { CannonBattery } from '../seats/battery.ts';
import type { LocateLine } from './LocateLine.tsx';
import type { PropCoolDown } from './PropCoolDown.tsx';

/** How much further from a top seat its text stands: the news line runs beside the seat. */
const BELOW_NEWS = 70;

/** A prop that is running. It counts its time, shows it on its button, and removes its views when it ends. */
export class PropState extends Component {
  /** Set before it loads. The freeze that is running when the player enters a room has no seat. */
  battery: CannonBattery | undefined;
  prop!: Prop;
  /** In seconds. It doesn't run out before `init`. */
  totalTime = Number.POSITIVE_INFINITY;
  currTime = 0;
  button: PropCoolDown | undefined;
  readonly views: { text?: Node; line?: LocateLine; ring?: Node } = {};

  override onDestroy() {
    const { text, line, ring } = this.views;
    this.button?.endCool();
    for (const view of [text, line?.node, ring]) view?.destroy();
  }

  /** Shows the prop's name in front of the seat. */
  setTextView(text: Screen, removeWhenFinished = false) {
    const { battery } = this;
    if (!battery) return;
    const { x, y } = battery.getAwardAnimPosition();
    const place = { x, y: battery.rotation ? y - BELOW_NEWS : y };
    const node = battery.node.parent!.addChild(text.create().setPosition(place));
    this.views.text = node;
    if (removeWhenFinished) this.listen(node, FINISHED, () => node.destroy());
  }

  init(prop: Prop, seconds: number) {
    this.prop = prop;
    this.currTime = 0;
    this.totalTime = seconds;
    this.battery?.onPropStart(this);
  }

  bindButton(button: PropCoolDown) {
    this.button = button;
    button.startCool();
    button.updatePercent(1);
  }

  /** Ends the prop, and notifies its seat. */
  cleanButton() {
    this.button?.endCool();
    this.battery?.onPropFinish(this);
    this.destroy();
  }

  override update(seconds: number) {
    this.currTime += seconds;
    if (this.currTime > this.totalTime) this.cleanButton();
    else this.button?.updatePercent(1 - this.currTime / this.totalTime);
  }
}
