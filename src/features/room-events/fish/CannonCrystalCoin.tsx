/*
 * Grows a purse card with a crystal count out of nothing, and removes it without any input. The
 * caller must call show once the card has loaded, since nothing else sets the number or starts the
 * removal.
 */
import { Component, Digits, easings, Sprite, scaleTo, screen } from '#engine';
import { Panel, Sparkles } from '#ui';

const SECONDS_SHOWN = 6;

/** What a random crystal fish has paid, shown at the catcher's seat. */
export class CannonCrystalCoin extends Component {
  coins!: Digits;

  /**
   * The 6 seconds run from the call, so they include the 0.3 s of growth.
   */
  show(count: number) {
    this.coins.string = count;
    this.node.scale = 0;
    this.node.run(scaleTo(0.3, 1, easings.back.out));
    this.after(SECONDS_SHOWN, () => this.node.destroy());
  }
}

export default screen(CannonCrystalCoin, (_, part) => (
  <node>
    <Sprite picture="halo" width={380} height={190} color={0xc05aff} />
    <Panel name="bg" picture="purse" width={200} height={60}>
      <Sprite picture="magicCrystal" width={80} height={80} x={-80} y={6} />
      <Digits name="coins" ref={part.coins} font="gold" size={40} fit={120} x={24} />
    </Panel>
    <Sparkles width={220} height={80} count={4} />
  </node>
));
