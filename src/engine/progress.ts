import { clamp, clamp01, type Point } from './geometry.ts';
import { Cutout } from './mask.ts';

/**
 * Shows the left part of what lies on it, as much as has been reached. More than 1 is drawn as 1.
 *
 * ```tsx
 * <ProgressBar width={300} height={20} progress={0.4}>
 *   <Sprite picture="bar" width={300} height={20} />
 * </ProgressBar>
 * ```
 */
export class ProgressBar extends Cutout {
  /** Makes the first child as wide as the part, instead of cutting it off there: for bars with round ends. */
  stretches = false;
  private reached = 0;

  get progress() {
    return this.reached;
  }

  set progress(progress: number) {
    this.reached = progress;
    this.onReshape();
  }

  override onLoad() {
    this.onReshape();
  }

  override onEnable() {
    if (!this.stretches) super.onEnable();
  }

  override onReshape() {
    const { x, y, width, height } = this.node.box;
    // Nothing of nothing is no number.
    const length = width * (clamp01(this.reached) || 0);
    if (!this.stretches) {
      this.shape
        .clear()
        .rect(x, -y - height, length, height)
        .fill();
      return;
    }
    const [bar] = this.node.children;
    if (!bar) return;
    bar.anchorX = 0;
    bar.x = x;
    bar.setSize(length, height);
  }
}

const TURN = Math.PI * 2;

/**
 * Shows a sector of its node, as a ring that fills or a cooling button: `also={having(RadialProgress, { from: 0.25 })}`.
 */
export class RadialProgress extends Cutout {
  /** Where the sector begins, as a share of a turn: 0 is right, 0.25 is the top. */
  from = 0;
  /** What it turns about, from (0, 0) in the node's lower left corner to (1, 1). */
  centre: Point = { x: 0.5, y: 0.5 };
  private reached = 0;

  /** The size of the sector, as a share of a turn. Below 0 it grows clockwise. */
  get progress() {
    return this.reached;
  }

  set progress(progress: number) {
    this.reached = progress;
    this.onReshape();
  }

  override onLoad() {
    this.onReshape();
  }

  override onReshape() {
    const { x, y, width, height } = this.node.box;
    const sector = clamp(this.reached, -1, 1) || 0;
    this.shape.clear();
    if (sector === 0) return;
    const from = -this.from * TURN;
    const centreX = x + width * this.centre.x;
    const centreY = -y - height * this.centre.y;
    this.shape
      .moveTo(centreX, centreY)
      .arc(centreX, centreY, width + height, from, from - sector * TURN, sector > 0)
      .closePath()
      .fill();
  }
}
