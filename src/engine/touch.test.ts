/*
 * Checks which nodes receive a touch, in what order, and when it ends in a cancel instead of an
 * end. The tests build small trees of nodes that write their touch events to a shared log, send
 * touches by id and position, and compare the log. Reading the log empties it, so each expectation
 * covers just what happened since the last reading. Every test starts with an empty log and a new
 * scene.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  Button,
  loop,
  Node,
  p,
  stage,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type TouchEvent,
  touches,
} from '#engine';

let log: string[];
let scene: Node;

beforeEach(() => {
  log = [];
  scene = new Node('scene');
  stage.showScene(scene);
});

/** A 100 × 100 node that logs the touch events it receives. */
function pad(name: string, parent: Node, x = 0) {
  const node = parent.addChild(new Node(name).setSize(100, 100).setPosition(x, 0));
  for (const type of [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL]) {
    // Cuts the first six characters off the event type, which leaves the "start" or "cancel" seen
    // in the expectations.
    node.on(type, () => log.push(`${name} ${type.slice(6)}`));
  }
  return node;
}

const takeLog = () => log.splice(0).join(', ');

test('a touch goes to the topmost node under it and bubbles up from there', () => {
  const panel = pad('panel', scene);
  pad('below', panel);
  // Added after `below`, so it lies above it at the same place.
  const top = pad('top', panel);
  touches.start(1, p(10, 10));
  touches.move(1, p(20, 10));
  touches.end(1, p(30, 10));
  expect(takeLog()).toBe('top start, panel start, top move, panel move, top end, panel end');

  // This handler runs after the one that logs, so `top` still logs the start while `panel` gets
  // none. The cancel further down reaches `panel` all the same.
  top.on(TOUCH_START, (event) => event.stop());
  touches.start(1, p(10, 10));
  expect(takeLog()).toBe('top start');
  touches.end(1, p(300, 10));
  expect(takeLog()).toBe('top cancel, panel cancel');
});

test('a node that does not swallow touches passes them to the one behind, and their parent receives them once', () => {
  const panel = pad('panel', scene);
  pad('below', panel);
  pad('top', panel).swallowsTouches = false;
  touches.start(1, p(0, 0));
  expect(takeLog()).toBe('top start, panel start, below start');
});

test.each<[string, (node: Node, parent: Node) => void]>([
  ['inactive', (node) => (node.active = false)],
  ['scaled to 0', (node) => (node.scale = 0)],
  ['outside its clipping parent', (_, parent) => (parent.clipsTouches = true)],
  ['moved away', (node) => (node.x = 10_000)],
])('a node that is %s receives no touches', (_, change) => {
  const window = scene.addChild(new Node().setSize(100, 100));
  // The node spans 10 to 110 and its parent -50 to 50. The touch at 60 is thus outside the parent,
  // which matters only once the parent clips.
  const node = pad('node', window, 60);
  touches.start(1, p(60, 0));
  expect(takeLog()).toBe('node start');
  change(node, window);
  touches.start(2, p(60, 0));
  expect(takeLog()).toBe('');
});

test('a touch beside a notch reaches the node next to it, and keeps its own position', () => {
  const node = pad('node', scene, 600);
  node.on(TOUCH_END, ({ detail }: TouchEvent) => log.push(`at ${detail.point.x}`));
  // One unit stays one pixel here: the root is 1280 wide and the screen 1480, with a strip from
  // 640 to 740 on the right. The touch at 700 is in that strip and beyond the node's edge at 650.
  stage.resize(1480, 720, 100);
  touches.start(1, p(700, 0));
  touches.end(1, p(720, 0));
  // Later tests count on the usual size of the stage.
  stage.resize(1280, 720);
  expect(takeLog()).toBe('node start, node end, at 720');
});

test('hit testing works through rotated, mirrored and scaled parents', () => {
  const parent = scene.addChild(new Node());
  parent.setPosition(200, 100);
  parent.rotation = 90;
  parent.scaleX = -2;
  const node = pad('node', parent, 100);
  expect(node.toWorld().x).toBeCloseTo(200);
  expect(node.toWorld().y).toBeCloseTo(300);
  // Mirrored and doubled, the node's x of 100 becomes -200, which the clockwise turn makes 200
  // upwards from the parent's y of 100. The doubled width now runs vertically, from 200 to 400, so
  // 390 hits and 190 misses.
  touches.start(1, p(200, 390));
  expect(takeLog()).toBe('node start');
  touches.start(2, p(200, 190));
  expect(takeLog()).toBe('');
});

test('a node that captures a touch receives it exclusively, and all others receive a cancel', () => {
  const outer = pad('outer', scene);
  const list = pad('list', outer);
  pad('row', list);
  // The row has had this move before the list captures the touch. `outer` would be next, but gets
  // a cancel instead of the move.
  list.on(TOUCH_MOVE, (event: TouchEvent) => event.detail.capture(list));
  touches.start(1, p(0, 0));
  takeLog();
  touches.move(1, p(0, 20));
  expect(takeLog()).toBe('row move, list move, row cancel, outer cancel');
  touches.move(1, p(0, 40));
  // The touch ends outside the list, so even the node that captured it gets a cancel.
  touches.end(1, p(0, 400));
  expect(takeLog()).toBe('list move, list cancel');
});

test('a list keeps receiving a touch when the touched row is destroyed', () => {
  const list = pad('list', scene);
  const row = pad('row', list);
  touches.start(1, p(0, 0));
  row.destroy();
  takeLog();
  touches.move(1, p(0, 20));
  touches.end(1, p(0, 20));
  // The touch ends on the list, but the row where it began is gone, so it counts as cancelled.
  expect(takeLog()).toBe('list move, list cancel');
});

test('a button clicks when the touch ends on it, and ignores touches on a nested button', () => {
  const clicks: string[] = [];
  const button = (name: string, parent: Node, size: number) =>
    parent
      .addChild(new Node(name).setSize(size, size))
      .addComponent(Button, { click: () => clicks.push(name) });
  const card = button('card', scene, 200);
  const info = button('info', card.node, 50);
  const tap = (x: number, endX = x) => {
    touches.start(1, p(x, 0));
    touches.end(1, p(endX, 0));
  };
  tap(0);
  tap(80);
  tap(80, 300);
  info.disabled = true;
  tap(0);
  // The card spans -100 to 100 and the nested button -25 to 25. The third tap ends outside the
  // card, and the last hits the disabled button, which still keeps the touch from the card.
  expect(clicks).toEqual(['info', 'card']);
});

test('what appears between two taps of a playfield takes no touches until half a second without a tap', () => {
  const sea = pad('sea', scene).setSize(1000, 100);
  sea.isPlayfield = true;
  const tapAfter = (seconds: number) => {
    // Steps the loop directly, since `stage.step` would cut these times to 0.25 s.
    loop.step(seconds);
    touches.start(1, p(0, 0));
    touches.end(1, p(0, 0));
    return takeLog();
  };
  expect(tapAfter(1)).toBe('sea start, sea end');
  // Someone who taps on and on sees it within a second.
  const dialog = pad('dialog', scene);
  // The gaps of 0.4 s are too short for a pause. The third tap gets through because the dialog has
  // then been there for 1.2 s.
  expect([tapAfter(0.4), tapAfter(0.4), tapAfter(0.4)]).toEqual(['', '', 'dialog start, dialog end']);
  dialog.destroy();
  tapAfter(0.4);
  const row = pad('row', scene);
  row.needsPause = true;
  // With `needsPause`, the same 1.2 s of steady tapping don't open the way to the row.
  expect([tapAfter(0.4), tapAfter(0.4), tapAfter(0.4)]).toEqual(['', '', '']);
  // A finger that has kept firing may go on tapping.
  touches.start(1, p(300, 0));
  loop.step(1);
  touches.end(1, p(300, 0));
  takeLog();
  // The pause counts from the finger's release, not from its start: 0.3 s after it is too early,
  // despite the second for which it was held.
  expect([tapAfter(0.3), tapAfter(0.5)]).toEqual(['', 'row start, row end']);
  // What the player has opened answers at once.
  row.on(TOUCH_END, () => pad('offer', scene));
  expect([tapAfter(0.1), tapAfter(0.1)]).toEqual(['row start, row end', 'offer start, offer end']);
});
