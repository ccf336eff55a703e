/*
 * Builds a paper panel with a box's title, type and prizes, then places it at the box and moves it
 * up if it would leave the parent at the bottom.
 */
import { build, Component, Label, type Node, screen } from '#engine';
import { colors, type ItemCount, Panel, text } from '#ui';
import { prizeText } from './looks.ts';

const TITLES = ['高级魔法礼包', '中级魔法礼包', '低级魔法礼包', '参与奖礼包'];
const WIDTH = 340;
const LINE = 34;
const MARGIN = 24;

/** Lists the prizes of a box, in a panel that hangs to the lower left of it. */
export class ScratcherBoxInfo extends Component {
  init(box: Node, prizes: ItemCount[], index: number) {
    const { node } = this;
    // Three heading lines come before the prizes: two prizes make 5 * 34 + 48 = 218.
    const height = (prizes.length + 3) * LINE + 2 * MARGIN;
    const line = (row: number, string: string, color: number = colors.ink, indent = 0) => (
      <Label
        {...text.paper}
        {...{ string, color }}
        size={22}
        anchorX={0}
        x={MARGIN + indent - WIDTH / 2}
        y={height / 2 - MARGIN - (row + 0.5) * LINE}
        fit={WIDTH - 2 * MARGIN - indent}
      />
    );
    // Half the size to the left and down puts the panel's upper right corner on the node's origin.
    const panel = (
      <Panel picture="paper" width={WIDTH} height={height} x={-WIDTH / 2} y={-height / 2}>
        {line(0, '名称:')}
        {line(0, TITLES[index] ?? '', colors.brown, 64)}
        {line(1, '类型:')}
        {line(1, '礼包', colors.brown, 64)}
        {line(2, '(开启必中以下奖励之一)')}
        {prizes.map((prize, row) => line(row + 3, prizeText(prize, '*'), colors.brown))}
      </Panel>
    );
    node.addChild(build(panel));
    // The node must already have a parent, whose coordinates are used from here on.
    const parent = node.parent!;
    node.setPosition(parent.pointFrom(box));
    // Raised by its own height, the panel has its lower right corner at the box.
    if (node.y - height < -parent.height / 2) node.y += height;
  }
}

export default screen(ScratcherBoxInfo, () => <node />);
