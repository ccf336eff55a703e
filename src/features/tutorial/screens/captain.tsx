/*
 * Builds the captain from separate pictures and gives the moving ones an endless action as soon as
 * their nodes exist. Rocking and breathing run on inner nodes, so they don't overwrite the
 * position and scale that a caller sets on the outer one.
 */
import {
  type Action,
  delay,
  easings,
  forever,
  type Node,
  type NodeProps,
  repeat,
  rotateTo,
  Sprite,
  scaleTo,
} from '#engine';

const { inOut } = easings.sine;

const breathe = forever(scaleTo(0.9, 0.985, 1.025, inOut), scaleTo(0.9, 1, 1, inOut));
const rock = forever(rotateTo(1.3, 2.5, inOut), rotateTo(1.3, -2.5, inOut));
/**
 * The eyes close by shrinking to a tenth of their height, once every 2.37 seconds.
 */
const blink = forever(delay(2.2), scaleTo(0.07, 1, 0.1), scaleTo(0.1, 1, 1));
const talk = forever(repeat(7, scaleTo(0.12, 1, 0.45), scaleTo(0.12, 1, 1)), delay(1.6));
/**
 * A swing ends at -104, the angle the wing is drawn with, so the loop starts and repeats without a
 * jerk.
 */
const wave = forever(repeat(3, rotateTo(0.22, -138, inOut), rotateTo(0.22, -104, inOut)), delay(0.8));
const rest = forever(rotateTo(0.9, 30, inOut), rotateTo(0.9, 20, inOut));

const running = (action: Action) => (node: Node) => node.run(action);

/**
 * The anchor near the top acts as the shoulder, about which the wing turns.
 */
const Wing = (props: NodeProps & { nodeRef: (node: Node) => void }) => (
  <Sprite picture="captain-wing" width={72} height={150} anchorY={0.88} {...props} />
);

/** The penguin captain, who waves with the wing on the right, blinks and talks. 320 x 420, standing on the origin. */
export const Captain = (props: NodeProps) => (
  <node {...props}>
    <node ref={running(rock)}>
      <node ref={running(breathe)}>
        <Wing x={-100} y={176} rotation={20} nodeRef={running(rest)} />
        <Wing x={104} y={170} rotation={-104} nodeRef={running(wave)} />
        <Sprite picture="captain-body" width={320} height={420} anchorY={0} />
        <Sprite picture="captain-eyes" width={140} height={60} y={256} nodeRef={running(blink)} />
        <Sprite picture="captain-mouth" width={60} height={38} anchorY={1} y={222} nodeRef={running(talk)} />
        <Sprite picture="captain-beak" width={76} height={40} y={226} />
      </node>
    </node>
  </node>
);
