import { CountingText, type Node, type Point, rectsOverlap, stage, touches } from '#engine';
import { gx } from '#framework';
import { layoutFaults } from './layout-faults.ts';

/** The node and its descendants in draw order, without the subtrees that `enters` rejects. */
function* walk(node: Node, enters: (node: Node) => boolean = () => true): Generator<Node> {
  if (!enters(node)) return;
  yield node;
  for (const child of node.children) yield* walk(child, enters);
}

export function middleOf(node: Node): Point {
  const { x, y, width, height } = node.worldBox;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Whether the node's middle is on the screen, not clipped away, and not covered by something that swallows touches. */
function isTouchable(node: Node): boolean {
  const point = middleOf(node);
  if (!node.isRunning || !rectsOverlap({ ...point, width: 1, height: 1 }, stage.screenBoundingBox))
    return false;
  if (touches.isNew(node)) return false;
  for (let above: Node | undefined = node; above; above = above.parent) {
    if (!above.scaleX || !above.scaleY || (above.clipsTouches && !above.contains(point))) return false;
  }
  const swallower = touches.targetsAt(point).find((target) => target.swallowsTouches);
  if (!swallower || [...walk(node)].includes(swallower)) return true;
  // A caption takes no touches itself: they go to the button that is drawn before it.
  const drawOrder = [...walk(stage.root)];
  return drawOrder.indexOf(swallower) < drawOrder.indexOf(node);
}

/** `window.game`, for tests and for the browser's console. */
export const game = {
  gx,
  layoutFaults,

  /** The first node of that name in the running tree, or the one at a path that begins anywhere, as "ShopPop/plate/title". */
  find(pathOrName: string): Node | undefined {
    for (const node of walk(stage.root)) {
      const found = node.find(pathOrName);
      if (found) return found;
    }
    return undefined;
  },

  /** The first running node that shows this text. */
  findText(text: string): Node | undefined {
    const nodes = [...walk(stage.root, (node) => node.isRunning)];
    return nodes.find((node) => node.getComponent(CountingText)?.string === text);
  },

  /** The first node with this name, path or text that a touch would reach now. Copies under a popup are passed over. */
  findTouchable(target: string | Node): Node | undefined {
    if (typeof target !== 'string') return isTouchable(target) ? target : undefined;
    const nodes = [...walk(stage.root, (node) => node.isRunning)];
    return [
      ...nodes.flatMap((node) => node.find(target) ?? []),
      ...nodes.filter((node) => node.getComponent(CountingText)?.string === target),
    ].find(isTouchable);
  },

  /** The node's centre in page coordinates, for a click. */
  point(node: Node) {
    const { x, y, width, height } = node.worldBox;
    const shown = stage.screenBoundingBox;
    const frame = document.querySelector('canvas')?.parentElement as HTMLElement;
    const point = new DOMMatrix(getComputedStyle(frame).transform).transformPoint({
      x: ((x + width / 2 - shown.x) / shown.width) * frame.clientWidth,
      y: (1 - (y + height / 2 - shown.y) / shown.height) * frame.clientHeight,
    });
    return { x: frame.offsetLeft + point.x, y: frame.offsetTop + point.y };
  },

  /** Every text that can be seen now, on the whole screen or below one node. */
  texts(below: Node = stage.root): string[] {
    return [...walk(below, (node) => node.active && node.opacity > 0)]
      .filter((node) => rectsOverlap(node.worldBox, stage.screenBoundingBox))
      .map((node) => node.getComponent(CountingText)?.string)
      .filter((text) => text !== undefined && text !== '') as string[];
  },
};

declare global {
  interface Window {
    game: typeof game;
  }
}

export function exposeGame() {
  window.game = game;
}
