import { clamp, clamp01, type Point } from './geometry.ts';
import { Cutout } from './mask.ts';

/** Progress is drawn in this many steps. Finer changes can't be seen, and each redraw of a mask rebuilds the batches. */
const STEPS = 500;

/** Base of components that reveal part of their node according to `progress`. */
abstract class Gauge extends Cutout {
  private reached = 0;

  get progress() {
    return this.reached;
  }

  set progress(progress: number) {
    const hasMoved = Math.ceil(progress * STEPS) !== Math.ceil(this.reached * STEPS);
    this.reached = progress;
    if (hasMoved || !this.node.view.mask) this.onReshape();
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
 * Reveals its children from the left. A progress of 1 or more shows them completely.
 *
 * ```tsx
 * <ProgressBar width={300} height={20} progress={0.4}>
 *   <Sprite picture="bar" width={300} height={20} />
 * </ProgressBar>
 * ```
 */
export class ProgressBar extends Gauge {
  /** Resizes the first child instead of clipping it. For bars with round ends. */
  stretches = false;

  override onEnable() {
    if (!this.stretches) super.onEnable();
  }

  protected override redraw() {
    const { x, y, width, height } = this.node.box;
    // The progress is NaN when the caller divides 0 by 0.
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
 * Reveals a sector of its node, e.g. for a ring or a button's cooldown: `also={having(RadialProgress, { from: 0.25
 * })}`. The progress is a fraction of a full turn; negative values grow clockwise.
 */
export class RadialProgress extends Gauge {
  /** The start angle as a fraction of a turn: 0 is right, 0.25 is the top. */
  from = 0;
  /** The sector's centre, from (0, 0) at the node's lower left to (1, 1) at its upper right. */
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
