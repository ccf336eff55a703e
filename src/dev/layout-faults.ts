import { Button, CountingText, EditBox, type Node, type Rect, rectsOverlap, Slider, stage } from '#engine';
import { TOUCH_SIZE } from '#ui';

/** Units of rounding and of empty margin around letters that don't count. */
const TOLERANCE = 1;
const TEXT_TOLERANCE = 4;

interface Visible {
  node: Node;
  /** Inside a mask, such as a scrolling list, a node may lie anywhere. */
  isClipped: boolean;
}

function* visibleNodes(node: Node, isClipped = false): Generator<Visible> {
  if (!node.active || !node.isDrawn || !node.opacity || !node.scaleX || !node.scaleY) return;
  yield { node, isClipped };
  for (const child of node.children) yield* visibleNodes(child, isClipped || node.clipsTouches);
}

const isControl = (node: Node) =>
  Boolean(node.getComponent(Button) ?? node.getComponent(EditBox) ?? node.getComponent(Slider));

const textOf = (node: Node) => node.getComponent(CountingText)?.string;

/** How far a phone's home bar reaches to the left and right of the screen's middle. */
const HOME_BAR_REACH = 210;

/** How far a box reaches beyond the screen's edges, or under a notch or a home bar. */
function overhang({ x, y, width, height }: Rect) {
  const screen = stage.root.box;
  const isBesideBar = x > HOME_BAR_REACH || x + width < -HOME_BAR_REACH;
  return Math.max(
    screen.x - x,
    (isBesideBar ? stage.screenBoundingBox.y : screen.y) - y,
    x + width - (screen.x + screen.width),
    y + height - (screen.y + screen.height),
  );
}

/** Nodes that lie wholly outside the screen are parked there on purpose, like a closed drawer. */
const isParked = ({ x, y, width, height }: Rect) =>
  !rectsOverlap(
    { x: x + TOLERANCE, y: y + TOLERANCE, width: width - 2 * TOLERANCE, height: height - 2 * TOLERANCE },
    stage.screenBoundingBox,
  );

/** Whether the host's own buttons leave too little of a box to touch. */
function isUnderHost({ x, y, width, height }: Rect) {
  const corner = stage.coveredCorner;
  const [covered, risen] = [x + width - corner.x, y + height - corner.y];
  return (
    corner.height > 0 &&
    covered > 0 &&
    risen > 0 &&
    Math.max(width - covered, height - risen) < TOUCH_SIZE - TOLERANCE
  );
}

function describe(node: Node) {
  const names: string[] = [];
  for (let above: Node | undefined = node; above?.parent; above = above.parent) {
    if (above.name) names.unshift(above.name);
  }
  const caption = [...visibleNodes(node)].map((each) => textOf(each.node)).find(Boolean);
  return names.slice(-3).join('/') + (caption ? ` "${caption}"` : '');
}

function faultOf({ node, isClipped }: Visible): string | undefined {
  const box = node.worldBox;
  if (isParked(box)) return undefined;
  if (isControl(node)) {
    if (Math.min(box.width, box.height) < TOUCH_SIZE - TOLERANCE) {
      return `is too small to touch (${Math.round(box.width)} x ${Math.round(box.height)})`;
    }
    const hidden = overhang(box);
    if (!isClipped && hidden > TOLERANCE && Math.min(box.width, box.height) - hidden < TOUCH_SIZE / 2) {
      return 'is mostly outside the screen';
    }
    if (!isClipped && isUnderHost(box)) return "is under the host's own buttons";
  }
  if (textOf(node) && !isClipped && overhang(box) > TEXT_TOLERANCE) return 'is cut off by the screen';
  return undefined;
}

/** The controls that are too small to touch, and the controls and texts that the screen's edge cuts off. */
export function faultyNodes(root: Node): Map<Node, string> {
  const faults = new Map<Node, string>();
  for (const visible of visibleNodes(root)) {
    const fault = faultOf(visible);
    if (fault) faults.set(visible.node, `${describe(visible.node)} ${fault}`);
  }
  return faults;
}

/** Lists what `faultyNodes` finds. Call it when animations have come to rest. */
export const layoutFaults = (root: Node = stage.root) => [...new Set(faultyNodes(root).values())];
