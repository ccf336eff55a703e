/*
 * Checks how Clips plays, layers and ends animations on a small node tree. Each test gets a fresh
 * tree on the stage, and time moves only through wait, so the expected values follow from the
 * number of steps. FINISHED events are collected in ends as the clip's name and its completed
 * flag, which shows how a playback ended and that it ended once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Clip, Clips, Component, easings, FINISHED, Node, stage } from '#engine';
import { defineEvent } from './events.ts';

const STARTED = defineEvent('started');

const slide: Clip = {
  name: 'slide',
  tracks: {
    x: [
      [0, 0],
      [1, 100],
    ],
    'body/scale': [
      [0, 1],
      [0.5, 3, easings.quad.in],
    ],
    'body/color': [
      [0, 0xc80000],
      [1, 0x0000c8],
    ],
  },
  events: [
    { at: 0, send: STARTED },
    { at: 0.5, call: 'onHalfWay' },
  ],
};
/**
 * Shares x with slide but not y. Its single x keyframe holds 7 until the clip ends at 0.4 s.
 */
const sink: Clip = {
  name: 'sink',
  tracks: {
    y: [
      [0, 0],
      [0.4, -40],
    ],
    x: [[0, 7]],
  },
};

let node: Node;
let body: Node;
let clips: Clips;
let ends: string[];

beforeEach(() => {
  node = new Node('fish');
  body = node.addChild(new Node('body'));
  clips = node.addComponent(Clips, { clips: [slide, sink] });
  ends = [];
  node.on(FINISHED, ({ detail }) => ends.push(`${detail.clip} ${detail.completed}`));
  const scene = new Node();
  scene.addChild(node);
  stage.showScene(scene);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  node.destroy();
  vi.restoreAllMocks();
});

/**
 * Rounding matters because 0.07 * 100 is slightly above 7 and would otherwise give an eighth step.
 */
const wait = (seconds: number) => {
  for (let i = 0; i < Math.round(seconds * 100); i++) stage.step(0.01);
};

test('a clip animates its node and descendants by path, with easings and speed, and ends on its last keyframes', () => {
  clips.play('slide', { speed: 2 });
  wait(0.2);
  expect(node.x).toBeCloseTo(40);
  // At double speed, 0.2 s is clip time 0.4, which is 0.8 of the way to the keyframe at 0.5;
  // quad.in squares that, giving 2.28.
  expect(body.scale).toBeCloseTo(1 + 2 * 0.8 ** 2);
  wait(0.05);
  expect(body.color).toBe(0x640064);
  wait(0.3);
  expect([node.x, body.scale, body.color, ends]).toEqual([100, 3, 0x0000c8, ['slide true']]);
});

test('events fire once per repetition and call the node’s components', () => {
  let halves = 0;
  let starts = 0;
  node.addComponent(
    class extends Component {
      onHalfWay() {
        halves++;
      }
    },
  );
  node.on(STARTED, () => starts++);
  clips.play('slide', { times: 3 });
  // This is 0.6 s into the third repetition, past its event at 0.5 but before its end.
  wait(2.6);
  expect([starts, halves, ends]).toEqual([3, 3, []]);
  wait(0.5);
  expect([starts, halves, ends]).toEqual([3, 3, ['slide true']]);
});

test('a clip played over another wins on shared properties and leaves the other running', () => {
  clips.play('slide');
  wait(0.5);
  clips.playOver('sink');
  wait(0.2);
  expect([node.x, Math.round(node.y)]).toEqual([7, -20]);
  wait(0.2);
  expect(ends).toEqual(['sink true']);
  // In the step in which sink ends it still writes 7 to x, so slide shows through one step later.
  wait(0.01);
  expect(node.x).toBeCloseTo(91);
});

test('a clip can be paused and rewound', () => {
  clips.play();
  wait(0.3);
  clips.pause();
  wait(0.3);
  expect(node.x).toBeCloseTo(30);
  clips.resume();
  wait(0.1);
  expect(node.x).toBeCloseTo(40);
  clips.stop();
  clips.rewind();
  wait(0.1);
  expect([node.x, ends]).toEqual([0, ['slide false']]);
});

// The actions are closures because clips and node are assigned in beforeEach, after this table is
// built.
test.each<[string, () => void, string[]]>([
  ['replaced', () => clips.play('sink'), ['slide false']],
  ['restarted over itself', () => clips.playOver('slide'), ['slide false']],
  ['stopped', () => clips.stop(), ['slide false']],
  ['destroyed', () => node.destroy(), ['slide false']],
  ['removed', () => clips.destroy(), ['slide false']],
])('a clip that is %s reports its end once', (_, act, expected) => {
  const onEnd = vi.fn();
  clips.play('slide', { onEnd });
  wait(0.1);
  act();
  expect(ends).toEqual(expected);
  expect(onEnd.mock.calls).toEqual([[false]]);
});

test('an unknown clip ends after half a second with one warning, or immediately when its owner is destroyed', () => {
  clips.play('missing');
  wait(0.48);
  expect(ends).toEqual([]);
  wait(0.04);
  expect(ends).toEqual(['missing true']);
  expect(console.warn).toHaveBeenCalledTimes(1);
  node.destroy();
  const onEnd = vi.fn();
  // On a destroyed owner the playback is interrupted at once, so its callback still runs.
  clips.play('slide', { onEnd });
  expect(onEnd.mock.calls).toEqual([[false]]);
});

test('an end callback that always starts another clip neither undoes a stop nor loops forever', () => {
  const idle = () => clips.play('slide', { onEnd: idle });
  idle();
  wait(0.1);
  // Ending slide calls idle, whose new clips are interrupted in turn until the nesting reaches 20.
  // By then sink is already in the list, so it survives.
  clips.play('sink');
  wait(0.1);
  expect(clips.playing).toBe('sink');
  const done = vi.fn();
  clips.play('slide', { onEnd: () => clips.play('sink', { onEnd: done }) });
  clips.stop();
  expect(clips.playing).toBeUndefined();
  expect(done.mock.calls).toEqual([[false]]);
  idle();
  node.destroy();
});
