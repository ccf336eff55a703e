import { defineEvent, type EventType, type GameEvent, SentEvent } from './events.ts';
import { clamp, type Point } from './geometry.ts';
import { loop } from './loop.ts';
import type { Node } from './node.ts';
import { stage } from './stage.ts';

export const TOUCH_START = defineEvent<Touch>('touch-start');
export const TOUCH_MOVE = defineEvent<Touch>('touch-move');
/** The finger left the screen over the node on which it had started. */
export const TOUCH_END = defineEvent<Touch>('touch-end');
/** The finger left the screen elsewhere, the touch was interrupted, as by a call, or another node captured it. */
export const TOUCH_CANCEL = defineEvent<Touch>('touch-cancel');
const TOUCHES = [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL];

/** Seconds without a tap in which a player who was tapping a playfield sees what has appeared. */
const PAUSE = 0.5;
/** Seconds in which they see it even if they go on tapping. */
const SEEN_WITHIN = 1;

/** One touch, from start to end. All points are in world space. */
export interface Touch {
  readonly id: number;
  readonly start: Point;
  readonly previous: Point;
  readonly point: Point;
  /** Whether the finger has left the screen. In a cancel it may still be there. */
  readonly isLifted: boolean;
  /** Sends all further events of this touch to one node only. Every other node receives a cancel. */
  capture(node: Node): void;
}

export type TouchEvent = GameEvent<Touch>;

class Finger implements Touch {
  previous: Point;
  isLifted = false;
  /** The bubbling path of each target, topmost first, as it was when the touch started. */
  private paths: Node[][];

  constructor(
    readonly id: number,
    readonly start: Point,
    public point: Point,
    readonly targets: Node[],
  ) {
    this.previous = start;
    this.paths = targets.map(pathOf);
  }

  /** Whether it plays, rather than pressing something. */
  get isOnPlayfield() {
    return this.targets.some(({ isPlayfield }) => isPlayfield);
  }

  capture(node: Node) {
    const others = new Set(this.paths.flat());
    others.delete(node);
    this.paths = [[node]];
    for (const other of others) {
      if (other.isRunning) other.deliver(new SentEvent(TOUCH_CANCEL, this, other));
    }
  }

  /**
   * Dispatches a bubbling event from each target. A common ancestor receives it once. If a listener captures the touch,
   * dispatch stops, since the others have just received a cancel.
   */
  dispatch(typeFor: (target: Node) => EventType<Touch>) {
    const { paths } = this;
    const visited = new Set<Node>();
    for (const path of paths) {
      const target = path[0] as Node;
      const event = new SentEvent(typeFor(target), this, target);
      for (const node of path) {
        if (event.stopped || this.paths !== paths) break;
        if (visited.has(node) || !node.isRunning) continue;
        visited.add(node);
        node.deliver(event);
      }
    }
  }
}

function pathOf(target: Node): Node[] {
  const path: Node[] = [];
  for (let node: Node | undefined = target; node; node = node.parent) path.push(node);
  return path;
}

/**
 * Dispatches touch events. The target is the topmost node under the touch that has a listener, and events bubble up
 * from it. If the target doesn't swallow touches, the next node behind it is a target too.
 *
 * Players tap a playfield several times a second, and would press whatever appears under the finger. So what appears
 * between two such taps takes no touches until half a second has passed without a tap, or a second since it appeared.
 * What the player has opened by pressing something else answers at once.
 */
class Touches {
  private readonly fingers = new Map<number, Finger>();
  /** When the player began to tap a playfield without a pause. Infinite if the last touch pressed something. */
  private playsSince = Number.POSITIVE_INFINITY;
  /** When a finger was last put down or lifted. */
  private lastTap = 0;
  /** Whether the game is handling a touch, so that what it does now is the player's wish. */
  isHandling = false;

  start(id: number, point: Point) {
    this.cancel(id);
    const finger = new Finger(id, point, point, this.targetsAt(point));
    this.playsSince = finger.isOnPlayfield ? Math.min(this.newSince, loop.time) : this.newSince;
    this.lastTap = loop.time;
    this.fingers.set(id, finger);
    this.dispatch(finger, () => TOUCH_START);
  }

  move(id: number, point: Point) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    finger.previous = finger.point;
    finger.point = point;
    this.dispatch(finger, () => TOUCH_MOVE);
  }

  end(id: number, point: Point) {
    const finger = this.lift(id);
    if (!finger) return;
    finger.point = point;
    finger.isLifted = true;
    const place = withinStage(point);
    this.dispatch(finger, (target) =>
      target.isRunning && target.contains(place) ? TOUCH_END : TOUCH_CANCEL,
    );
  }

  cancel(id: number) {
    const finger = this.lift(id);
    if (finger) this.dispatch(finger, () => TOUCH_CANCEL);
  }

  private dispatch(finger: Finger, typeFor: (target: Node) => EventType<Touch>) {
    const outer = this.isHandling;
    this.isHandling = true;
    try {
      finger.dispatch(typeFor);
    } finally {
      this.isHandling = outer;
    }
  }

  private lift(id: number) {
    const finger = this.fingers.get(id);
    if (!finger) return undefined;
    this.fingers.delete(id);
    this.lastTap = loop.time;
    if (finger.targets.length && !finger.isOnPlayfield) this.playsSince = Number.POSITIVE_INFINITY;
    return finger;
  }

  /** What has appeared since this time is new. */
  private get newSince() {
    const isPausing = loop.time - this.lastTap >= PAUSE;
    return isPausing ? Math.max(this.playsSince, loop.time - PAUSE) : this.playsSince;
  }

  /** Whether a node takes no touches yet, since it has appeared while the player was tapping a playfield. */
  isNew(node: Node): boolean {
    const { newSince } = this;
    const unseenSince = Math.max(newSince, loop.time - SEEN_WITHIN);
    return pathOf(node).some(
      ({ appearedAt, needsPause }) => appearedAt >= (needsPause ? newSince : unseenSince),
    );
  }

  /** Whether a touch on a node's centre would reach it, i.e. no other node blocks it. */
  reach(node: Node): boolean {
    const { x, y, width, height } = node.worldBox;
    return this.targetsAt({ x: x + width / 2, y: y + height / 2 }).includes(node);
  }

  /** The targets of a touch at this point, topmost first. */
  targetsAt(point: Point): Node[] {
    const targets: Node[] = [];
    findTargets(stage.root, withinStage(point), targets);
    return targets.filter((target) => target.isPlayfield || !this.isNew(target));
  }

  cancelAll() {
    for (const id of [...this.fingers.keys()]) this.cancel(id);
    this.playsSince = Number.POSITIVE_INFINITY;
  }
}

/** Below a notch or a home bar there are no nodes, and a finger touches what is next to it. */
function withinStage({ x, y }: Point): Point {
  const edge = stage.root.width / 2 - 1;
  return { x: clamp(x, -edge, edge), y: Math.max(y, 1 - stage.root.height / 2) };
}

/** Collects the listening nodes under a point, topmost first. Stops and returns true at one that swallows touches. */
function findTargets(node: Node, point: Point, targets: Node[]): boolean {
  // A node with scale 0 has no area to hit.
  if (!node.active || !node.scaleX || !node.scaleY) return false;
  if (node.clipsTouches && !node.contains(point)) return false;
  for (let i = node.children.length - 1; i >= 0; i--) {
    if (findTargets(node.children[i] as Node, point, targets)) return true;
  }
  if (!TOUCHES.some((type) => node.hasListener(type)) || !node.contains(point)) return false;
  targets.push(node);
  return node.swallowsTouches;
}

export const touches = new Touches();
