/*
 * Checks actions by their visible effect on a node. Each case gets a new scene, starts one action,
 * steps the stage by hand instead of in real time, and compares what it reads at three moments
 * with fixed numbers.
 */
import { expect, test } from 'vitest';
import {
  type Action,
  bezierTo,
  call,
  delay,
  easings,
  fadeOut,
  forever,
  jumpTo,
  moveBy,
  moveTo,
  Node,
  p,
  repeat,
  rotateBy,
  scaleTo,
  sequence,
  stage,
  tintTo,
  together,
} from '#engine';

/**
 * Steps of 0.1 seconds end inside a frame: after two frames 0.04 seconds are left over, which the
 * next step must receive.
 */
const FRAME = 0.07;

/**
 * The state of a node that starts at (10, 20) after 0.35, 0.7 and 1.4 seconds. No action lasts a whole number of
 * frames.
 */
test.each<[string, Action, (node: Node) => unknown, unknown[]]>([
  ['moves to a position', moveTo(1, 110, 20), ({ x }) => x, [45, 80, 110]],
  [
    'combines two simultaneous moves',
    together(moveBy(1, 100, 0), moveBy(0.7, 0, 70)),
    ({ x, y }) => [x, y],
    [
      [45, 55],
      [80, 90],
      [110, 90],
    ],
  ],
  ['follows its easing', moveTo(0.7, 110, 20, easings.quad.in), ({ x }) => x, [35, 110, 110]],
  ['jumps and lands', jumpTo(1.4, 10, 20, 40, 2), ({ y }) => y, [60, 20, 20]],
  ['follows a Bézier curve', bezierTo(1.4, p(10, 100), p(10, 100), p(10, 20)), ({ y }) => y, [65, 80, 20]],
  [
    'scales each axis',
    scaleTo(0.7, 3, -3),
    ({ scaleX, scaleY }) => [scaleX, scaleY],
    [
      [2, -1],
      [3, -3],
      [3, -3],
    ],
  ],
  ['is tinted', tintTo(0.7, 0x010101), ({ color }) => color, [0x808080, 0x010101, 0x010101]],
  ['loses no time between steps', repeat(10, moveBy(0.1, 10, 0)), ({ x }) => x, [45, 80, 110]],
  ['repeats forever', forever(rotateBy(0.1, 10), delay(0.1)), ({ rotation }) => rotation, [20, 40, 70]],
  [
    'waits for the longest of several parallel actions',
    sequence(
      together(delay(0.5), fadeOut(0.2)),
      call((node) => (node.x = 0)),
    ),
    ({ x, opacity }) => [x, opacity],
    [
      [10, 0],
      [0, 0],
      [0, 0],
    ],
  ],
])('a node %s', (_, action, look, expected) => {
  const scene = new Node();
  stage.showScene(scene);
  // The position is set before the action runs, because movements start from where the node is.
  const node = scene.addChild(new Node().setPosition(10, 20));
  node.run(action);
  // The frame counts add up on the same running action. A one-second move by 100 from 10 thus
  // shows 45, then 80, and rests at 110.
  const seen = [5, 5, 10].map((frames) => {
    for (let i = 0; i < frames; i++) stage.step(FRAME);
    const now = look(node);
    // Rounding hides the floating-point error of adding up frames.
    return Array.isArray(now) ? now.map(Math.round) : Math.round(now as number);
  });
  expect(seen).toEqual(expected);
});
