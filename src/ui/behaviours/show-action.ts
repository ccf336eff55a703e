/*
 * Starts the node away from its laid-out place and, after a delay, slides it back there.
 */
import { Component, delay, easings, moveTo, sequence, Widget } from '#engine';

/**
 * Directions name the movement, so `LEFT` starts on the right.
 */
const OFFSETS = { LEFT: [1, 0], RIGHT: [-1, 0], UP: [0, -1], DOWN: [0, 1] } as const;

/** Slides its node into position when it loads. */
export class ShowAction extends Component {
  direction: keyof typeof OFFSETS = 'LEFT';
  duration = 0.3;
  distance = 200;
  delay = 0.2;

  override onLoad() {
    const { node, distance } = this;
    const widget = node.getComponent(Widget);
    if (widget) {
      // Alignment must come first, to give the final place. Left enabled, the widget could pull
      // the node back during the slide.
      widget.updateAlignment();
      widget.enabled = false;
    }
    const { x, y } = node;
    const [right, up] = OFFSETS[this.direction];
    node.setPosition(x + right * distance, y + up * distance);
    node.run(sequence(delay(this.delay), moveTo(this.duration, x, y, easings.back.out)));
  }
}
