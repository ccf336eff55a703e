import { defineEvent, type EventType, type GameEvent, SentEvent } from './events.ts';
import type { Point } from './geometry.ts';
import type { Node } from './node.ts';
import { stage } from './stage.ts';

export const TOUCH_START = defineEvent<Touch>('touch-start');
export const TOUCH_MOVE = defineEvent<Touch>('touch-move');
/** The finger left the screen over the node on which it had started. */
export const TOUCH_END = defineEvent<Touch>('touch-end');
/** The finger left the screen elsewhere, or another node took the touch over. */
export const TOUCH_CANCEL = defineEvent<Touch>('touch-cancel');
const TOUCHES = [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL];

/** One touch, from start to end. All points are in world space. */
export interface Touch {
  readonly id: number;
  readonly start: Point;
  readonly previous: Point;
  readonly point: Point;
  /** Takes the touch from every other node: they get a cancel, and all that follows goes to this one alone. */
  capture(node: Node): void;
}

export type TouchEvent = GameEvent<Touch>;

class Finger implements Touch {
  previous: Point;
  /** For each node that took the start, from the top down, the node and all above it, as they were then. */
  private paths: Node[][];

  constructor(
    readonly id: number,
    readonly start: Point,
    public point: Point,
    takers: Node[],
  ) {
    this.previous = start;
    this.paths = takers.map(pathOf);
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
   * Dispatches a bubbling event from each node that took the touch. A common ancestor receives it once. If a listener
   * captures the touch, dispatch stops, since the others have just received a cancel.
   */
  tell(typeFor: (taker: Node) => EventType<Touch>) {
    const { paths } = this;
    const told = new Set<Node>();
    for (const path of paths) {
      const taker = path[0] as Node;
      const event = new SentEvent(typeFor(taker), this, taker);
      for (const node of path) {
        if (event.stopped || this.paths !== paths) break;
        if (told.has(node) || !node.isRunning) continue;
        told.add(node);
        node.deliver(event);
      }
    }
  }
}

function pathOf(taker: Node): Node[] {
  const path: Node[] = [];
  for (let node: Node | undefined = taker; node; node = node.parent) path.push(node);
  return path;
}

/**
 * Brings touches to the nodes that listen for them. A touch belongs to the topmost listening node under it, from where
 * its events climb to the parents; a node that doesn't swallow touches lets the next one below have it too.
 */
class Touches {
  private readonly fingers = new Map<number, Finger>();

  start(id: number, point: Point) {
    this.cancel(id);
    const finger = new Finger(id, point, point, this.takersAt(point));
    this.fingers.set(id, finger);
    finger.tell(() => TOUCH_START);
  }

  move(id: number, point: Point) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    finger.previous = finger.point;
    finger.point = point;
    finger.tell(() => TOUCH_MOVE);
  }

  end(id: number, point: Point) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    finger.point = point;
    finger.tell((taker) => (taker.isRunning && taker.contains(point) ? TOUCH_END : TOUCH_CANCEL));
  }

  cancel(id: number) {
    const finger = this.fingers.get(id);
    this.fingers.delete(id);
    finger?.tell(() => TOUCH_CANCEL);
  }

  /** Whether a touch on the middle of a node would reach it, and nothing that lies over it. */
  reach(node: Node): boolean {
    const { x, y, width, height } = node.worldBox;
    return this.takersAt({ x: x + width / 2, y: y + height / 2 }).includes(node);
  }

  /** The nodes that a touch on this point would go to, from the top down. */
  takersAt(point: Point): Node[] {
    const takers: Node[] = [];
    findTakers(stage.root, point, takers);
    return takers;
  }

  cancelAll() {
    for (const id of [...this.fingers.keys()]) this.cancel(id);
  }
}

/** Lists the listening nodes under a point from the top down, to the first that swallows. True when one does. */
function findTakers(node: Node, point: Point, takers: Node[]): boolean {
  // What has been shrunk to nothing has no place to touch.
  if (!node.active || !node.scaleX || !node.scaleY) return false;
  if (node.clipsTouches && !node.contains(point)) return false;
  for (let i = node.children.length - 1; i >= 0; i--) {
    if (findTakers(node.children[i] as Node, point, takers)) return true;
  }
  if (!TOUCHES.some((type) => node.hasListener(type)) || !node.contains(point)) return false;
  takers.push(node);
  return node.swallowsTouches;
}

export const touches = new Touches();
