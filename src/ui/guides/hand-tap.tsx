import {
  delay,
  easings,
  fadeOut,
  fadeTo,
  forever,
  moveBy,
  type NodeProps,
  Sprite,
  scaleTo,
  sequence,
  together,
} from '#engine';

/** The offset from the fingertip to the centre of the hand. */
const HAND = { x: 22, y: -40 };

const LIFTING = 0.4;
const TAPPING = 0.15;
const RESTING = 0.45;

const tap = forever(
  moveBy(LIFTING, 9, -16, easings.sine.out),
  moveBy(TAPPING, -9, 16, easings.sine.in),
  delay(RESTING),
);

/** The ring that expands from each tap. */
const spread = forever(
  together(scaleTo(0, 0.2), fadeTo(0, 0)),
  delay(LIFTING + TAPPING),
  fadeTo(0, 255),
  together(scaleTo(RESTING, 1, easings.sine.out), sequence(delay(RESTING / 2), fadeOut(RESTING / 2))),
);

/** A hand that taps on the node's origin, with a coloured ring. */
export const HandTap = ({ color, ...rest }: NodeProps & { color: number }) => (
  <node {...rest}>
    <Sprite picture="ring" width={96} height={96} color={color} ref={(it) => it.node.run(spread)} />
    <Sprite picture="finger" {...HAND} width={92} height={92} rotation={-28} ref={(it) => it.node.run(tap)} />
  </node>
);
