import { build, Component, Label, Sprite } from '#engine';
import { sliceName } from '#framework';
import { Avatar, text } from '#ui';
import type { Ranked } from './celebrity-columns.tsx';

const STEP_WIDTH = 138;
/** Two lines of six Chinese characters. */
const NAME_WIDTH = 23;

/** First place stands in the middle, and highest. The heights are those of the pictures. */
const STEPS = [
  { name: '第一名', x: 0, height: 220 },
  { name: '第二名', x: -STEP_WIDTH, height: 170 },
  { name: '第三名', x: STEP_WIDTH, height: 135 },
];

/** The best three on their steps. The origin is the middle of the floor. */
export class Podium extends Component {
  /** Runs when an avatar is tapped. */
  onWinner?: (winner: Ranked) => void;

  override onLoad() {
    this.show([]);
  }

  /** A step without a winner stays empty. */
  show(winners: readonly Ranked[]) {
    this.node.destroyChildren();
    for (const [index, { name, x, height }] of STEPS.entries()) {
      const winner = winners[index];
      const step = (
        <node x={x}>
          <Sprite picture={`podium-${index + 1}`} width={STEP_WIDTH} height={height} anchorY={0} />
          <Sprite picture={`medal-${index + 1}`} width={76} height={76} y={height - 76} />
          {winner && (
            <node
              name={name}
              width={STEP_WIDTH}
              height={150}
              y={height + 86}
              click={() => this.onWinner?.(winner)}
            >
              <Sprite picture="halo" width={190} height={190} y={22} color={0xfff3b0} />
              <Avatar head={winner.headImg} frame="unFrame" size={120} y={22} />
              {index === 0 && <Sprite picture="icon-vip" width={76} height={76} y={102} />}
              <Label
                {...text.count}
                string={sliceName(winner.nickName, NAME_WIDTH)}
                size={21}
                lineHeight={23}
                wrap={STEP_WIDTH - 4}
                y={-62}
              />
            </node>
          )}
        </node>
      );
      this.node.addChild(build(step));
    }
  }
}
