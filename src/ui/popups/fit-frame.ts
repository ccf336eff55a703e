import { Component, clamp, ScrollView, SIZE_CHANGE } from '#engine';

/** The view's minimum height. Below it, the frame would be little more than its title. */
const MIN_HEIGHT = 140;

/**
 * Shrinks a scroll view to its content, and its parent frame by as much, so that short rules leave no empty page. The
 * view's initial height is the maximum. Pin whatever else is in the frame to its edges.
 */
export class FitFrame extends Component {
  override onLoad() {
    const { node } = this;
    const frame = node.parent!;
    const { content } = node.getComponent(ScrollView)!;
    const maxHeight = node.height;
    const margins = frame.height - maxHeight;
    const resize = () => {
      // A picture has no height until it has loaded.
      if (!content.height) return;
      node.height = clamp(content.height, MIN_HEIGHT, maxHeight);
      frame.height = node.height + margins;
    };
    this.listen(content, SIZE_CHANGE, resize);
    resize();
  }
}
