/*
 * Counts a prize up from zero on a small purse panel, which then removes itself.
 */
import { Component, Digits, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { Panel } from '#ui';

/** The prize of a dice game, shown at the winner's seat. */
export class CannonDiceCoin extends Component {
  coins!: Digits;

  show(gainCoins: number) {
    this.coins.updateCountText(0, gainCoins, 1.6);
    // Outlasts the 1.6-second count, so the full amount stays readable for about 3.4 seconds.
    this.after(5, () => this.node.destroy());
  }
}

export default screen(CannonDiceCoin, (_, part) => (
  <node>
    <Panel picture="purse" width={220} height={56}>
      <Sprite picture={gx.account.roomConfig.currency} width={44} height={44} x={-84} />
      <Digits ref={part.coins} font="gold" size={34} fit={150} x={20} />
    </Panel>
  </node>
));
