import { Component } from './component.ts';

/**
 * Gives its node's subtree batches of its own. The renderer rebuilds all batches of a group whenever a node in it is
 * added, hidden or reordered, so large layers that change at different times should not share one. It costs a draw call.
 * Texts below it don't notice when the node itself is enlarged, and stay at their resolution.
 */
export class RenderGroup extends Component {
  override onLoad() {
    this.node.view.enableRenderGroup();
  }

  override onDestroy() {
    const { view } = this.node;
    const { instructionSet } = view.renderGroup;
    view.disableRenderGroup();
    // The renderer pools the group, and would keep its buffers on the graphics card.
    instructionSet.destroy();
  }
}
