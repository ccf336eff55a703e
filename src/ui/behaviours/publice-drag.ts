import {
  Component,
  clamp,
  easings,
  moveTo,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  type TouchEvent,
} from '#engine';

/** A touch that moves no further than this counts as a tap. */
const TAP_DISTANCE = 40;

/** A floating button that can be dragged within its parent. On release it slides to the nearer side. */
export class PubliceDrag extends Component {
  private isMoving = false;
  private clickEvent?: () => void;

  override onLoad() {
    this.listen(this.node, TOUCH_MOVE, this.onMove);
    this.listen(this.node, TOUCH_END, this.onEnd);
    this.listen(this.node, TOUCH_CANCEL, this.onEnd);
  }

  /** Sets the tap handler. */
  setClickEvent(callback: () => void) {
    this.clickEvent = callback;
  }

  /** The largest offset from the parent's centre that keeps it inside the parent. */
  private get reach() {
    const { width = 0, height = 0 } = this.node.parent ?? {};
    return { x: (width - this.node.width) / 2, y: (height - this.node.height) / 2 };
  }

  private onMove({ detail: { start, point } }: TouchEvent) {
    this.isMoving ||= Math.hypot(point.x - start.x, point.y - start.y) > TAP_DISTANCE;
    const { node, reach } = this;
    if (!this.isMoving || !node.parent) return;
    const { x, y } = node.parent.fromWorld(point);
    node.setPosition(clamp(x, -reach.x, reach.x), clamp(y, -reach.y, reach.y));
  }

  private onEnd({ detail: { point } }: TouchEvent) {
    const { node, reach, isMoving } = this;
    this.isMoving = false;
    if (!isMoving) {
      this.clickEvent?.();
      return;
    }
    const side = (node.parent?.fromWorld(point).x ?? 0) >= 0 ? reach.x : -reach.x;
    node.run(moveTo(0.5, side, node.y, easings.back.out));
  }
}
