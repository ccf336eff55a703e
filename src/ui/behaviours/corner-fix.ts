import { Component, type Node, type Point, RESIZE, rectsOverlap, stage, Widget } from '#engine';

/** Moves its node out of the way if the host's own buttons would cover it in the screen's upper right corner. */
export class CornerFix extends Component {
  /** By default the node moves down. A close button goes to the other side of its parent instead. */
  mirrors = false;
  private undo?: () => void;
  private isMoving = false;
  /** Where it was in the last frame. */
  private last: Point = { x: 0, y: 0 };

  override onLoad() {
    this.listen(stage.root, RESIZE, () => this.place());
  }

  override onEnable() {
    this.place();
  }

  /** A popup that is still opening may carry it to the corner, or away from it. */
  override lateUpdate() {
    if (!stage.coveredCorner.height) return;
    const { x, y } = this.node.worldBox;
    const isMoving = x !== this.last.x || y !== this.last.y;
    if (this.isMoving && !isMoving) this.place();
    this.isMoving = isMoving;
    this.last = { x, y };
  }

  /** A copy keeps the place of the original, whose `undo` would move the original. */
  override onCloned() {
    this.undo = undefined;
  }

  private place() {
    if (!this.isRunning) return;
    this.undo?.();
    this.undo = undefined;
    layOut(this.node);
    const { height } = stage.coveredCorner;
    if (!height || !rectsOverlap(this.node.worldBox, stage.coveredCorner)) return;
    const move = this.mirrors ? () => this.mirror() : (distance: number) => this.lower(distance);
    move(height);
    this.undo = () => move(-height);
  }

  private mirror() {
    this.node.x *= -1;
  }

  private lower(distance: number) {
    const widget = this.node.getComponent(Widget);
    if (widget?.top === undefined) {
      this.node.y -= distance;
    } else {
      widget.top += distance;
      widget.updateAlignment();
    }
  }
}

/** Widgets lay their nodes out only later, if the screen has been resized or their tree has just been added. */
function layOut(node: Node) {
  if (node.parent) layOut(node.parent);
  node.getComponent(Widget)?.updateAlignment();
}
