import { Component, RESIZE, SIZE_CHANGE, stage, Widget } from '#engine';
import { CCGlobal } from '#framework';

const NOTCHED = /iPhone (X|11|12)/;
/** The notch's width as a fraction of the screen's. */
const NOTCH = 26 / 812;

/** Adapts its node to the device: scales a background to fill the screen, or moves a left panel clear of the notch. */
export class WidgetFix extends Component {
  fixType: 'BACKGROUND_FILL' | 'IPHONE_X_FIX' = 'BACKGROUND_FILL';

  override onLoad() {
    if (this.fixType === 'IPHONE_X_FIX') {
      this.applyIphoneFix();
      return;
    }
    this.applyBackgroundFill();
    this.listen(stage.root, RESIZE, () => this.applyBackgroundFill());
    this.listen(this.node, SIZE_CHANGE, () => this.applyBackgroundFill());
  }

  /** Scales the node until it covers the screen. */
  applyBackgroundFill() {
    const { node } = this;
    // Where a phone has a home bar, the lower edge is farther from the centre than the upper one.
    const { width, y } = stage.screenBoundingBox;
    if (node.width && node.height) node.scale = Math.max(width / node.width, (-2 * y) / node.height);
  }

  applyIphoneFix() {
    const widget = this.node.getComponent(Widget);
    // A page that knows where the notch is keeps everything clear of it.
    if (stage.root.width < stage.screenBoundingBox.width) return;
    if (!widget || !NOTCHED.test(CCGlobal.appInfo?.model ?? '')) return;
    widget.left = (widget.left ?? 0) + stage.screenBoundingBox.width * NOTCH;
    widget.updateAlignment();
  }
}
