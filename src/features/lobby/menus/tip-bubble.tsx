import { Component, easings, having, Label, type NodeProps, scaleTo } from '#engine';
import { colors, SpeechBubble, text } from '#ui';

class PopsUp extends Component {
  override onEnable() {
    this.node.scale = 0;
    this.node.run(scaleTo(0.25, 1, easings.back.out));
  }
}

interface TipBubbleProps extends NodeProps {
  tip: string;
  /** The side on which the button lies. The node's origin is the tip of the bubble's pointer. */
  points: 'down' | 'left';
}

/** Shrinks the bubble to fit above or below the mode cards. Its picture can't be drawn at a height below 48. */
const SCALE = 0.8;
const HEIGHT = 50;
const TAIL = 12;
const TEXT_SIZE = 23;
const MAX_WIDTH = 330;

/** A speech bubble beside a button. It starts hidden, and pops up whenever it is activated. */
export function TipBubble({ tip, points, ...rest }: TipBubbleProps) {
  const width = Math.min(tip.length * TEXT_SIZE + 32, MAX_WIDTH);
  const isAbove = points === 'down';
  return (
    <node active={false} {...rest} also={having(PopsUp)}>
      <SpeechBubble
        points={points}
        width={width}
        height={HEIGHT}
        scale={SCALE}
        x={isAbove ? 0 : (TAIL + width / 2) * SCALE}
        y={isAbove ? (TAIL + HEIGHT / 2) * SCALE : 0}
      >
        <Label
          {...text.hint}
          name="label"
          string={tip}
          color={colors.gold}
          size={TEXT_SIZE}
          y={1}
          fit={width - 28}
        />
      </SpeechBubble>
    </node>
  );
}
