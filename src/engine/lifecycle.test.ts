/*
 * Checks when nodes, components, timers and actions get their calls, by building small trees under
 * a live scene and comparing a text log or a counter. Witness components add a line to the shared
 * `log` for each hook, `stage.step` runs frames by hand, and `takeLog` empties the log as it reads
 * it, so an expectation covers what happened since the previous read. Hooks wait until a tree
 * hangs below the running scene, so a tree can be set up in full before it is added.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Component, call, delay, loop, Node, sequence, stage } from '#engine';
import { TestWorld } from '../../test/world.ts';
import { defineEvent } from './events.ts';
import { CHILDREN_CHANGE } from './node.ts';

const NEWS = defineEvent('news');

let log: string[];
let scene: Node;

/** Logs the calls of its hooks. */
class Witness extends Component {
  note(what: string) {
    log.push(`${this.node.name} ${what}`);
  }
  override onLoad() {
    this.note('load');
  }
  override onEnable() {
    this.note('enable');
  }
  override start() {
    this.note('start');
  }
  override update() {
    this.note('update');
  }
  override lateUpdate() {
    this.note('late');
  }
  override onDisable() {
    this.note('disable');
  }
  override onDestroy() {
    this.note('destroy');
  }
}

function witness(name: string, ...children: Node[]) {
  const node = new Node(name);
  node.addComponent(Witness);
  for (const child of children) node.addChild(child);
  return node;
}

/** Returns and clears the log, for one hook or all. */
function takeLog(hook?: string) {
  // The leading space makes the hook match as a whole word. With `start`, the line `b start` is
  // kept and shortened to `b`, so node names must not contain spaces.
  const lines = hook ? log.filter((line) => line.endsWith(` ${hook}`)) : log;
  // Drops the lines of other hooks too, not just those returned.
  log = [];
  return lines.map((line) => (hook ? line.split(' ')[0] : line)).join(', ');
}

beforeEach(() => {
  log = [];
  scene = new Node('scene');
  stage.showScene(scene);
});
// All tests share one `loop`, so the scene's components and actions must end with the test that
// made them.
afterEach(() => scene.destroy());

test('a tree loads and starts from the top down, and is disabled before it is destroyed', () => {
  const tree = witness('a', witness('b', witness('c')), witness('d'));
  expect(takeLog()).toBe('');
  // Loading and enabling are two passes over the subtree, so every `onLoad` here precedes the
  // first `onEnable`.
  scene.addChild(tree);
  expect(takeLog()).toBe('a load, b load, c load, d load, a enable, b enable, c enable, d enable');
  stage.step(0.01);
  expect(takeLog()).toBe(
    [...'abcd'].map((n) => `${n} start`).join(', ') +
      [...'abcd'].map((n) => `, ${n} update`).join('') +
      [...'abcd'].map((n) => `, ${n} late`).join(''),
  );
  tree.destroy();
  expect(takeLog()).toBe(
    'a disable, b disable, c disable, d disable, a destroy, b destroy, c destroy, d destroy',
  );
  expect(tree.isValid).toBe(false);
});

test('an inactive node loads when it is first activated, and does not load or start again', () => {
  const off = witness('off', witness('below'));
  // Must come before `addChild`, which would otherwise load the node at once.
  off.active = false;
  scene.addChild(off);
  stage.step(0.01);
  expect(takeLog()).toBe('');
  off.active = true;
  expect(takeLog()).toBe('off load, below load, off enable, below enable');
  off.active = false;
  off.active = true;
  expect(takeLog()).toBe('off disable, below disable, off enable, below enable');
  stage.step(0.01);
  // Neither component has started yet when first enabled, so each enabling queues it again; the
  // `started` flag keeps a second entry, or a later enabling, from starting it twice.
  off.active = false;
  off.active = true;
  stage.step(0.01);
  expect(takeLog('start')).toBe('off, below');
});

test.each<[string, (sibling: Node) => void, string]>([
  ['deactivates the next one', (next) => (next.active = false), ''],
  ['destroys the next one', (next) => next.destroy(), ''],
  ['moves the next one elsewhere in the tree', (next) => scene.addChild(next), 'next load, next enable'],
])('while a tree loads, one node %s', (_, act, expected) => {
  // `parent` walks a snapshot of its children, so `next` is still visited after `first` has acted
  // on it. The checks of its parent and active flag skip it there. When moved, it loads under
  // `scene` instead, and just once.
  const next = witness('next');
  const first = new Node('first');
  const parent = new Node('parent');
  parent.addChild(first);
  parent.addChild(next);
  first.addComponent(
    class extends Component {
      override onLoad() {
        act(next);
      }
    },
  );
  scene.addChild(parent);
  expect(takeLog()).toBe(expected);
});

test('a node that deactivates itself while loading postpones loading its other components', () => {
  const node = new Node('shy');
  // Has to be added before the witness, since components load in the order they were added.
  node.addComponent(
    class extends Component {
      override onLoad() {
        this.node.active = false;
      }
    },
  );
  node.addComponent(Witness);
  scene.addChild(node);
  expect(takeLog()).toBe('');
  // The first component is already marked as loaded, so its `onLoad` does not run again and switch
  // the node off once more.
  node.active = true;
  expect(takeLog()).toBe('shy load, shy enable');
});

test('a node deactivated by another one’s start does not start', () => {
  const second = witness('second');
  // Added before `second` so that its `start` comes first in the same batch. `second` is skipped
  // there because it is no longer running, and is queued anew when it is enabled again.
  scene.addComponent(
    class extends Component {
      override start() {
        second.active = false;
      }
    },
  );
  scene.addChild(second);
  stage.step(0.01);
  second.active = true;
  stage.step(0.01);
  expect(takeLog()).toBe(
    'second load, second enable, second disable, second enable, second start, second update, second late',
  );
});

test('a frame runs updates, timers, actions and late updates in order; whatever they add begins in the next frame', () => {
  const node = witness('node');
  const component = node.getComponent(Witness) as Witness;
  component.update = () => {
    component.note('update');
    // The loop looks up `update` on every call, so this replacement takes over from the next frame
    // and the timer is scheduled only once.
    component.update = () => component.note('update');
    component.nextFrame(() => {
      component.note('timer');
      node.run(call(() => component.note('action')));
      // A node created by a timer must start before it is drawn.
      scene.addChild(witness('new'));
    });
  };
  scene.addChild(node);
  takeLog();
  stage.step(0.01);
  expect(takeLog()).toBe('node start, node update, node late');
  stage.step(0.01);
  // The frame counts its timers and actions before it begins, so the action waits. `new` has
  // missed the updates, but is started before the late updates and joins them.
  expect(takeLog()).toBe('node update, node timer, new load, new enable, new start, node late, new late');
  stage.step(0.01);
  expect(takeLog()).toBe('node update, new update, node action, node late, new late');
});

test('timers catch up after slow frames, pause with their owner and are cancelled with it', () => {
  const component = scene.addChild(witness('node')).getComponent(Witness) as Witness;
  const { node } = component;
  let ticks = 0;
  component.every(0.016, () => ticks++);
  // Thirty frames of 1/30 s make one second, and 1 / 0.016 = 62.5, so 62 calls are due. Most
  // frames owe two calls, which needs the catching up.
  for (let i = 0; i < 30; i++) stage.step(1 / 30);
  expect(ticks).toBe(62);
  node.active = false;
  // Time spent inactive is not owed later: the timer's remaining time stands still.
  stage.step(0.2);
  expect(ticks).toBe(62);
  node.active = true;
  component.after(0.1, () => ticks++);
  node.destroy();
  // The owner is already destroyed, so this timer never enters the loop's list.
  component.after(0, () => ticks++);
  stage.step(0.2);
  stage.step(0.2);
  expect(ticks).toBe(62);
});

test('an action reports its end once: finished, stopped, destroyed, or started on a destroyed node', () => {
  const ends: string[] = [];
  const run = (name: string, node: Node, seconds = 1) =>
    node.run(sequence(delay(seconds)), (finished) => ends.push(`${name} ${finished}`));
  // The node has to be in the running tree, or its actions would not advance.
  const node = scene.addChild(new Node());
  run('short', node, 0.1);
  run('stopped', node).stop();
  run('destroyed', node);
  stage.step(0.1);
  expect(node.actionCount).toBe(1);
  node.destroy();
  run('late', node);
  // `stopped` comes first because `stop` reports at once, while `short` needs the frame to finish.
  expect(ends).toEqual(['stopped false', 'short true', 'destroyed false', 'late false']);
});

test('a destroyed component receives no events, and its pending callbacks are dropped', () => {
  const component = scene.addChild(witness('node')).getComponent(Witness) as Witness;
  let heardEvents = 0;
  component.listen(scene, NEWS, () => heardEvents++);
  const answer = component.whileValid(() => heardEvents++);
  scene.emits(NEWS);
  answer();
  component.destroy();
  scene.emits(NEWS);
  answer();
  // One event and one answer from before the destruction; the second pair adds nothing.
  expect(heardEvents).toBe(2);
  expect(component.node.isValid).toBe(true);
});

test('a callback for any case runs once: when it is called, after the component is destroyed, or at once', () => {
  const world = new TestWorld();
  const component = scene.addChild(witness('node')).getComponent(Witness) as Witness;
  const ends: string[] = [];
  const wrap = (name: string) => component.inAnyCase(() => ends.push(name));
  // The second callback is wrapped but deliberately left uncalled, so that only the destruction
  // can trigger it.
  const [called] = [wrap('called'), wrap('destroyed')];
  called();
  component.node.destroy();
  // The callback set off by the destruction does not run within `destroy` itself; it has arrived
  // once the world has advanced.
  expect(ends).toEqual(['called']);
  world.advance(1);
  wrap('late')();
  called();
  expect(ends).toEqual(['called', 'destroyed', 'late']);
});

test('an error in one hook or listener is reported and does not stop the others', () => {
  const { onError } = loop;
  const errors: unknown[] = [];
  loop.onError = (error) => errors.push((error as Error).message);
  const fail = (what: string) => () => {
    throw new Error(what);
  };
  const tree = witness('broken', witness('whole'));
  const broken = tree.getComponent(Witness) as Witness;
  // Own fields hide the class's methods on this one component, so `whole` keeps its working hooks.
  // They must be set before the tree is added, as that calls `onLoad`.
  Object.assign(broken, { onLoad: fail('load'), update: fail('update'), onDestroy: fail('destroy') });
  tree.on(NEWS, fail('listener'));
  tree.on(NEWS, () => log.push('news'));
  scene.addChild(tree);
  stage.step(0.01);
  tree.emits(NEWS);
  tree.destroy();
  // Put back before the expectations, so that a failed one does not leave the shared loop with
  // this handler.
  loop.onError = onError;
  expect(errors).toEqual(['load', 'update', 'listener', 'destroy']);
  expect(takeLog()).toContain('whole load');
  expect(log).toEqual([]);
});

test('children stay sorted by z-order when it changes', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((name) => new Node(name)) as [Node, Node, Node];
  const names = () => scene.children.map((child) => child.name).join('');
  scene.addChild(a, 5);
  scene.addChild(b);
  scene.addChild(c);
  expect(names()).toBe('bca');
  // Gives `c` a negative insertion number, which puts it behind `b` at the same z-order of 0,
  // while `a` stays on top with 5.
  c.bringTo(-1);
  expect(names()).toBe('cba');
  a.zOrder = -1000;
  expect(names()).toBe('acb');
  let changes = 0;
  // Listens only from here on, so the reorderings above are not counted.
  scene.on(CHILDREN_CHANGE, () => changes++);
  b.destroy();
  a.active = false;
  c.width = 10;
  new Node().addChild(c);
  // One each for the removal, the hiding, the resizing and the move to another parent.
  expect(changes).toBe(4);
});
