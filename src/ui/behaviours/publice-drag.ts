import {
  Component,
  clamp,
  easings,
  moveTo,
  type RunningAction,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type TouchEvent,
} from '#engine';

/** A touch that moves no further than this counts as a tap. */
const TAP_DISTANCE = 40;

/** A floating button that can be dragged within its parent. On release it slides to the nearer side. */
export class PubliceDrag extends Component {
  private isMoving = false;
  /** The slide to a side, running or not. Until it is first dragged, the button stays in its own place. */
  private slide?: RunningAction;
  private clickEvent?: () => void;

  override onLoad() {
    // A touch catches it while it slides.
    this.listen(this.node, TOUCH_START, () => this.slide?.stop());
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

  private onEnd({ detail: { isLifted } }: TouchEvent) {
    const { node, reach, isMoving, slide } = this;
    this.isMoving = false;
    if (!isMoving && isLifted) this.clickEvent?.();
    if (isMoving || slide)
      this.slide = node.run(moveTo(0.5, node.x >= 0 ? reach.x : -reach.x, node.y, easings.back.out));
  }
}
