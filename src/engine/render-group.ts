import { Component } from './component.ts';

/**
 * Gives its node's subtree batches of its own. The renderer rebuilds all batches of a group whenever a node in it is
 * added, hidden or reordered, so large layers that change at different times should not share one. It costs a draw call.
 * Texts below it don't notice when the node itself is enlarged, and stay at their resolution.
 */
export class RenderGroup extends Component {
  override onEnable() {
    this.node.view.enableRenderGroup();
  }

  override onDisable() {
    this.node.view.disableRenderGroup();
  }
}
