import { clamp, clamp01, type Point } from './geometry.ts';
import { Cutout } from './mask.ts';

/** Shows as much of its node as has been reached. */
abstract class Gauge extends Cutout {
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

  override onReshape() {
    if (!this.shape.destroyed) this.redraw();
  }

  protected abstract redraw(): void;
}

/**
 * Shows the left part of what lies on it: all of it at a progress of 1, and at any above.
 *
 * ```tsx
 * <ProgressBar width={300} height={20} progress={0.4}>
 *   <Sprite picture="bar" width={300} height={20} />
 * </ProgressBar>
 * ```
 */
export class ProgressBar extends Gauge {
  /** Makes the first child as wide as the part, instead of cutting it off there: for bars with round ends. */
  stretches = false;

  override onEnable() {
    if (!this.stretches) super.onEnable();
  }

  protected override redraw() {
    const { x, y, width, height } = this.node.box;
    // Nothing of nothing is no number.
    const length = width * (clamp01(this.progress) || 0);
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
 * The progress is the sector's share of a turn. Below 0 it grows clockwise.
 */
export class RadialProgress extends Gauge {
  /** Where the sector begins, as a share of a turn: 0 is right, 0.25 is the top. */
  from = 0;
  /** What it turns about, from (0, 0) in the node's lower left corner to (1, 1). */
  centre: Point = { x: 0.5, y: 0.5 };

  protected override redraw() {
    const { x, y, width, height } = this.node.box;
    const sector = clamp(this.progress, -1, 1) || 0;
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
