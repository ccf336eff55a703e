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

/** A speech bubble beside a button. It starts hidden. */
export function TipBubble({ tip, points, ...rest }: TipBubbleProps) {
  const width = tip.length * text.hint.size + 32;
  const height = 52;
  const isAbove = points === 'down';
  return (
    <node {...rest} active={false} also={having(PopsUp)}>
      <SpeechBubble
        points={points}
        width={width}
        height={height}
        x={isAbove ? 0 : 12 + width / 2}
        y={isAbove ? 12 + height / 2 : 0}
      >
        <Label {...text.hint} name="label" string={tip} color={colors.gold} />
      </SpeechBubble>
    </node>
  );
}
