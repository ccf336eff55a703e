import type { Point } from '#src/engine/geometry.ts';
import { sum } from '#src/engine/sum.ts';

/** A chain of curve segments. Each has three points (start, control, end) and starts where the previous one ended. */
export interface Curve {
  pointxs: number[];
  pointys: number[];
  lengths: number[];
}

/** A fish's path, in units of the fish field: origin in the screen's centre, x right, y up. */
export interface PathRecord extends Curve {
  /** Units per second. */
  velocity: number;
  /** The fraction of the path at which a boss stops. */
  stayRate?: number;
  /** Present when a boss stops on this path; the boss's script decides how long it stays. */
  stayTime?: number;
}

/** The sampling step for a segment's length. The lengths in the tables were measured with this step. */
const SAMPLE = 0.064;

/** One quadratic segment of a curve. */
export class BaseBezier {
  length = 0;
  /** Its share of the whole curve's length. */
  ratio = 1;

  constructor(
    readonly x0: number,
    readonly y0: number,
    readonly x1: number,
    readonly y1: number,
    readonly x2: number,
    readonly y2: number,
  ) {}

  /**
   * The point at a fraction of the whole curve, counted from this segment's start; it extrapolates beyond the end. Pass
   * `point` to avoid an allocation.
   */
  getP(t: number, point: Point = { x: 0, y: 0 }): Point {
    const u = t / this.ratio;
    const start = (1 - u) * (1 - u);
    const control = 2 * (1 - u) * u;
    const end = u * u;
    point.x = start * this.x0 + control * this.x1 + end * this.x2;
    point.y = start * this.y0 + control * this.y1 + end * this.y2;
    return point;
  }

  getLength(): number {
    let length = 0;
    let from = this.getP(0);
    for (let u = 0; u < 1; ) {
      u += SAMPLE;
      if (Math.abs(u - 1) < SAMPLE) u = 1;
      const to = this.getP(u * this.ratio);
      length += Math.sqrt((to.x - from.x) ** 2 + (to.y - from.y) ** 2);
      from = to;
    }
    return length;
  }

  toString() {
    const { x0, y0, x1, y1, x2, y2 } = this;
    return JSON.stringify({ x: { x0, x1, x2 }, y: { y0, y1, y2 } });
  }
}

/** A complete curve. Many fish may share one. */
export class BaseCurve {
  readonly beziers: readonly BaseBezier[];
  readonly longness: number;

  constructor({ pointxs: x, pointys: y, lengths }: Curve) {
    this.longness = sum(lengths);
    this.beziers = lengths.map((length, i) => {
      const k = 3 * i;
      const bezier = new BaseBezier(x[k]!, y[k]!, x[k + 1]!, y[k + 1]!, x[k + 2]!, y[k + 2]!);
      bezier.length = length;
      bezier.ratio = length / this.longness;
      return bezier;
    });
  }
}
