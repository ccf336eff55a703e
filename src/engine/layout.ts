import { Component } from './component.ts';
import { CHILDREN_CHANGE, type Node } from './node.ts';
import { sum } from './sum.ts';
import { Widget } from './widget.ts';

interface Padding {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
}

/** For each alignment, the fraction of the free space that goes before the content. */
const SHARE_BEFORE = { left: 0, center: 0.5, right: 1, top: 0, bottom: 1 };

/**
 * Arranges its node's active children in a row, a column, or a grid that wraps at the node's width. It updates whenever
 * a child is added, removed, hidden or resized. Children with a `Widget`, such as a background, are skipped.
 *
 * ```tsx
 * <Layout type="row" gapX={20} grows>
 * ```
 */
export class Layout extends Component {
  type: 'row' | 'column' | 'grid' = 'row';
  alignX: 'left' | 'center' | 'right' = 'center';
  alignY: 'top' | 'center' | 'bottom' = 'center';
  /** Fits the node to its children: a row in its width, a column or a grid in its height. */
  grows = false;
  /** The child with the lowest number comes first. By default, children are arranged in z-order. */
  sortBy?: (child: Node) => number;
  private betweenX = 0;
  private betweenY = 0;
  private around: Padding = {};
  private isPlacing = false;

  get gapX() {
    return this.betweenX;
  }

  set gapX(gap: number) {
    this.betweenX = gap;
    this.updateLayout();
  }

  get gapY() {
    return this.betweenY;
  }

  set gapY(gap: number) {
    this.betweenY = gap;
    this.updateLayout();
  }

  get padding() {
    return this.around;
  }

  set padding(padding: Padding) {
    this.around = padding;
    this.updateLayout();
  }

  override onLoad() {
    this.listen(this.node, CHILDREN_CHANGE, () => this.updateLayout());
    this.updateLayout();
  }

  override onReshape() {
    this.updateLayout();
  }

  /** Arranges the children now. Call it after changing a child's sort key or scale. */
  updateLayout() {
    if (!this.loaded || this.isPlacing) return;
    this.isPlacing = true;
    this.place();
    this.isPlacing = false;
  }

  private place() {
    const { node, betweenX, betweenY, type } = this;
    const { left = 0, right = 0, top = 0, bottom = 0 } = this.around;
    const lines = this.breakLines(node.width - left - right).map((children) => ({
      children,
      width: sum(children.map(widthOf)) + betweenX * (children.length - 1),
      height: Math.max(...children.map(heightOf)),
    }));
    const width = Math.max(0, ...lines.map((line) => line.width));
    const height = sum(lines.map((line) => line.height)) + betweenY * Math.max(0, lines.length - 1);
    if (this.grows && type === 'row') node.width = width + left + right;
    else if (this.grows) node.height = height + top + bottom;

    const { box } = node;
    const roomX = box.width - left - right;
    const shareX = SHARE_BEFORE[this.alignX];
    const shareY = SHARE_BEFORE[this.alignY];
    let y = box.y + box.height - top - (box.height - top - bottom - height) * shareY;
    for (const line of lines) {
      // A short last row of a grid starts at the same x as the others.
      let x = box.x + left + (roomX - (type === 'grid' ? width : line.width)) * shareX;
      for (const child of line.children) {
        const above = (line.height - heightOf(child)) * shareY;
        child.setPosition(
          x + widthOf(child) * child.anchorX,
          y - above - heightOf(child) * (1 - child.anchorY),
        );
        x += widthOf(child) + betweenX;
      }
      y -= line.height + betweenY;
    }
  }

  private breakLines(room: number): Node[][] {
    const children = this.node.children.filter((child) => child.active && !child.getComponent(Widget));
    const { sortBy } = this;
    if (sortBy) children.sort((a, b) => sortBy(a) - sortBy(b));
    if (!children.length) return [];
    if (this.type === 'row') return [children];
    if (this.type === 'column') return children.map((child) => [child]);
    const lines: Node[][] = [];
    let left = 0;
    for (const child of children) {
      left -= widthOf(child) + this.betweenX;
      const line = lines.at(-1);
      if (line && left >= 0) line.push(child);
      else {
        lines.push([child]);
        left = room - widthOf(child);
      }
    }
    return lines;
  }
}

const widthOf = (node: Node) => node.width * Math.abs(node.scaleX);
const heightOf = (node: Node) => node.height * Math.abs(node.scaleY);
