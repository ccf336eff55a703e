import { type Children, type NodeProps, Sprite } from '#engine';
import { Panel } from './panel.tsx';

/** By the edge that the tail is on: the direction from the centre, and the tail's rotation. */
const TAILS = {
  down: { dx: 0, dy: -1, rotation: 0 },
  up: { dx: 0, dy: 1, rotation: 180 },
  left: { dx: -1, dy: 0, rotation: 90 },
  right: { dx: 1, dy: 0, rotation: -90 },
};

/** How far the tail's centre is outside the edge. */
const TAIL_OFFSET = 5;

interface SpeechBubbleProps extends NodeProps {
  width: number;
  height: number;
  points?: keyof typeof TAILS;
  /** Moves the tail along its edge, to the right or upwards. */
  tailAt?: number;
  children?: Children;
}

/** A dark bubble with a tail that points at what it is about. */
export function SpeechBubble({ points = 'down', tailAt = 0, children, ...rest }: SpeechBubbleProps) {
  const { dx, dy, rotation } = TAILS[points];
  return (
    <Panel picture="bubble" {...rest}>
      <Sprite
        picture="bubble-tip"
        width={30}
        height={20}
        rotation={rotation}
        x={dx ? dx * (rest.width / 2 + TAIL_OFFSET) : tailAt}
        y={dy ? dy * (rest.height / 2 + TAIL_OFFSET) : tailAt}
      />
      {children}
    </Panel>
  );
}
