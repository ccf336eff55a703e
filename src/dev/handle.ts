import { CountingText, type Node, rectsOverlap, stage } from '#engine';
import { gx } from '#framework';

/** The node with all below it, from the top down; nothing lies below one that `enters` turns away. */
function* walk(node: Node, enters: (node: Node) => boolean = () => true): Generator<Node> {
  if (!enters(node)) return;
  yield node;
  for (const child of node.children) yield* walk(child, enters);
}

/** For tests and for a look by hand: `window.game`. */
export const game = {
  gx,

  /** The first node of that name in the running tree, or the one at a path that begins anywhere, as "ShopPop/title". */
  find(pathOrName: string): Node | undefined {
    for (const node of walk(stage.root)) {
      const found = node.find(pathOrName);
      if (found) return found;
    }
    return undefined;
  },

  /** The node that shows a text now. */
  findText(text: string): Node | undefined {
    const nodes = [...walk(stage.root, (node) => node.isRunning)];
    return nodes.find((node) => node.getComponent(CountingText)?.string === text);
  },

  /** The node's centre in the page's pixels, to be clicked at. */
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

  /** Every text that can be seen now. */
  texts(): string[] {
    return [...walk(stage.root, (node) => node.active && node.opacity > 0)]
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
