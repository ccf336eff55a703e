import type { Point } from '#src/engine/geometry.ts';
import { BaseBezier, type Curve } from './bezier.ts';

const round = (value: number) => Math.round(value * 1e4) / 1e4;

const halfway = (a: Point, b: Point): Point => ({ x: round((a.x + b.x) / 2), y: round((a.y + b.y) / 2) });

/** Reads points written as "x,y x,y ...". */
export const readPoints = (text: string): Point[] =>
  text.split(' ').map((point) => {
    const [x, y] = point.split(',').map(Number);
    return { x: x!, y: y! };
  });

/**
 * A smooth curve from the first point to the last, with those between as control points: its segments meet halfway
 * between them. Needs at least three points.
 */
export function pointsToCurve(points: readonly Point[]): Curve {
  const curve: Curve = { pointxs: [], pointys: [], lengths: [] };
  const last = points.length - 1;
  let start = points[0]!;
  for (let k = 1; k < last; k++) {
    const control = points[k]!;
    const end = k === last - 1 ? points[last]! : halfway(control, points[k + 1]!);
    curve.pointxs.push(start.x, control.x, end.x);
    curve.pointys.push(start.y, control.y, end.y);
    curve.lengths.push(new BaseBezier(start.x, start.y, control.x, control.y, end.x, end.y).getLength());
    start = end;
  }
  return curve;
}

/** The points that the curve was made from. */
export function curveToPoints({ pointxs, pointys }: Pick<Curve, 'pointxs' | 'pointys'>): Point[] {
  const last = pointxs.length - 1;
  return pointxs
    .map((x, i) => ({ x, y: pointys[i]! }))
    .filter((_, i) => i === 0 || i % 3 === 1 || i === last);
}
