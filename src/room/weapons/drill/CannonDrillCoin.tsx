import { Component, Digits, easings, Sprite, scaleTo, screen } from '#engine';
import { Panel } from '#ui';

/** Seconds in which it would count from 0 to its total. */
const COUNT_SECONDS = 1.6;

/** What a weapon has won so far, at its seat. */
export class CannonDrillCoin extends Component {
  coins!: Digits;

  countTo(total: number) {
    const { coins, node } = this;
    const missing = total - Number(coins.string);
    coins.updateCountText(total, missing > 0 ? (COUNT_SECONDS * missing) / total : 0);
    node.stopActions();
    node.scale = 1.15;
    node.run(scaleTo(0.2, 1, easings.quad.out));
  }
}

export default screen(CannonDrillCoin, (_, part) => (
  <node>
    <Sprite picture="halo" width={420} height={170} color={0x3ac8ff} />
    <Panel name="bg" picture="plate-steel" width={270} height={68}>
      <Sprite picture="drill-1" width={60} height={100} rotation={25} x={-122} y={6} />
      <Digits name="coins" ref={part.coins} font="gold" size={42} string="0" fit={190} x={18} />
    </Panel>
  </node>
));
