/*
 * Draws a framed card of captions with figures, and optionally an award line. `StandingCard` lays
 * out the frame and hands its `Standing` to the caller through `ref`; the card has no lines until
 * the caller runs `show`, which replaces them on each call.
 */
import { build, Component, Label, type Node, type NodeProps } from '#engine';
import { type AmountStyle, AwardRow, colors, FrameWell, text } from '#ui';

const WIDTH = 280;
const LINE_HEIGHT = 44;
const MARGIN = 18;

/** Fills a `StandingCard`. */
export class Standing extends Component {
  amountStyle: AmountStyle = 'wan';
  maxAwards = Number.POSITIVE_INFINITY;
  /**
   * The node holding the current lines, kept so that the next `show` can remove them in one go.
   */
  private lines?: Node;

  /**
   * `figures` is keyed by caption. Without `award` there is no award line; an empty string shows that nothing is won.
   */
  show(figures: Record<string, string | number>, award?: string) {
    // Lines appear in the order in which the captions were written into the object.
    const entries = Object.entries(figures);
    // The origin is the card's centre, so the left edge is 18 - 140 = -122 and the figures end at
    // 122.
    const left = MARGIN - WIDTH / 2;
    // Counts down from the top: a card 112 high puts its first line at 56 - 34 = 22 and its second
    // at -22.
    const yOf = (line: number) => this.node.height / 2 - 34 - line * LINE_HEIGHT;
    const caption = { ...text.body, size: 22, anchorX: 0, x: left };
    this.lines?.destroy();
    this.lines = this.node.addChild(
      build(
        <node>
          {entries.map(([name, figure], line) => (
            <node y={yOf(line)}>
              <Label {...caption} string={name} />
              <Label
                {...text.count}
                string={String(figure)}
                size={26}
                color={colors.gold}
                anchorX={1}
                x={-left}
                fit={116}
              />
            </node>
          ))}
          {award !== undefined && (
            <node y={yOf(entries.length) - 16}>
              <Label {...caption} string="奖励：" />
              <AwardRow
                awards={award}
                amountStyle={this.amountStyle}
                max={this.maxAwards}
                emptyText="暂无奖励"
                size={68}
                gap={6}
                width={180}
                align="right"
                x={-left - 90}
              />
            </node>
          )}
        </node>,
      ),
    );
  }
}

/**
 * `height` is required because `show` measures its lines from the node's height.
 */
interface StandingCardProps extends NodeProps, Partial<Pick<Standing, 'amountStyle' | 'maxAwards'>> {
  height: number;
  ref: (it: Standing) => void;
}

/** The player's own rank, figures and award, beside a ranking. */
export const StandingCard = ({ children, ...rest }: StandingCardProps) => (
  <Standing name="own" width={WIDTH} {...rest}>
    <FrameWell width={WIDTH} height={rest.height} />
    {children}
  </Standing>
);
