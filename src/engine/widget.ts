import { Component } from './component.ts';

/**
 * The distances that make a node cover the whole screen, also below a notch or a home bar, from within a layer that
 * fills the stage.
 */
export const BLEED = { left: -150, right: -150, top: 0, bottom: -60 };

/**
 * Keeps a node at a distance from its parent's edges or centre. With two opposite edges set, it stretches. The node is
 * laid out when it is enabled and whenever it or its parent is resized; in between it may be moved freely.
 */
export class Widget extends Component {
  left: number | undefined;
  right: number | undefined;
  top: number | undefined;
  bottom: number | undefined;
  /** The offset to the right of the parent's centre. */
  centerX: number | undefined;
  /** The offset above the parent's centre. */
  centerY: number | undefined;
  /** The sizes of the parent and the node that it was last laid out for. */
  private readonly sizes = [-1, -1, -1, -1];

  override onEnable() {
    this.updateAlignment();
  }

  override lateUpdate() {
    const { node, sizes } = this;
    const { parent } = node;
    if (
      parent &&
      (parent.width !== sizes[0] ||
        parent.height !== sizes[1] ||
        node.width !== sizes[2] ||
        node.height !== sizes[3])
    ) {
      this.updateAlignment();
    }
  }

  /** Lays the node out now. Call it after changing a distance. */
  updateAlignment() {
    const { node } = this;
    const { parent } = node;
    if (!parent) return;
    const { left, right, top, bottom, centerX, centerY } = this;
    const outer = parent.box;
    const width = node.width * Math.abs(node.scaleX);
    const height = node.height * Math.abs(node.scaleY);
    if (left !== undefined && right !== undefined) {
      node.width = (outer.width - left - right) / (Math.abs(node.scaleX) || 1);
      node.x = outer.x + left + (outer.width - left - right) * node.anchorX;
    } else if (left !== undefined) {
      node.x = outer.x + left + width * node.anchorX;
    } else if (right !== undefined) {
      node.x = outer.x + outer.width - right - width * (1 - node.anchorX);
    } else if (centerX !== undefined) {
      node.x = outer.x + outer.width / 2 + centerX + width * (node.anchorX - 0.5);
    }
    if (top !== undefined && bottom !== undefined) {
      node.height = (outer.height - top - bottom) / (Math.abs(node.scaleY) || 1);
      node.y = outer.y + bottom + (outer.height - top - bottom) * node.anchorY;
    } else if (top !== undefined) {
      node.y = outer.y + outer.height - top - height * (1 - node.anchorY);
    } else if (bottom !== undefined) {
      node.y = outer.y + bottom + height * node.anchorY;
    } else if (centerY !== undefined) {
      node.y = outer.y + outer.height / 2 + centerY + height * (node.anchorY - 0.5);
    }
    this.sizes.splice(0, 4, parent.width, parent.height, node.width, node.height);
  }
}
