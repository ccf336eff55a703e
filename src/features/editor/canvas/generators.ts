import { clamp, type Point } from '#engine';
import { curveToPoints } from '#src/room/paths/polygon.ts';
import { EDGE_X, EDGE_Y, linePoints, loopPoints, wavePoints } from '#src/room/paths/shapes.ts';
import { type DraftPath, hasCurve, rounded } from '../records.ts';

/** The shape of a shoal's stream. `offset` is the y of a line, or the x at which a loop enters and leaves. */
export type StreamShape =
  | { type: 'line'; offset: number; double: boolean }
  | { type: 'sine'; offset: number; rounds: number }
  | { type: 'round'; offset: number; rounds: number; radius: number };

/** How a path's points are made. `count` is the number of free points for a path without a curve. */
export type PathShape = StreamShape | { type: 'move'; count?: number };

/** How near to an edge a first or last point must be to slide along it. */
const ON_EDGE = 4;
const FEWEST_POINTS = 3;

/** A path's control points, and how they follow the mouse. */
export abstract class PointGenerator {
  constructor(readonly points: Point[]) {}

  /** Where the shape has been dragged to, if it moves as a whole. */
  get offset(): number | undefined {
    return undefined;
  }

  canTouch(_index: number) {
    return true;
  }

  /** Called while a point is dragged: the mouse has moved by `step` and is now at `to`. */
  drag(_index: number, _to: Point, _step: Point) {}

  getPoints(): Point[] {
    return this.points.map(({ x, y }) => ({ x: rounded(x, 2), y: rounded(y, 2) }));
  }

  isBorder(index: number) {
    return index === 0 || index === this.points.length - 1;
  }
}

/** Freely movable points. The first and last stay on the field's edge, so that fish appear and vanish off screen. */
class EditPathMovePoints extends PointGenerator {
  override drag(index: number, to: Point) {
    const point = this.points[index]!;
    const isFree = !this.isBorder(index);
    if (isFree || Math.abs(Math.abs(point.x) - EDGE_X) <= ON_EDGE) point.y = clamp(to.y, -EDGE_Y, EDGE_Y);
    if (isFree || Math.abs(Math.abs(point.y) - EDGE_Y) <= ON_EDGE) point.x = clamp(to.x, -EDGE_X, EDGE_X);
  }
}

class EditPathLinePoints extends PointGenerator {
  override get offset() {
    return this.getPoints()[0]!.y;
  }

  override drag(_index: number, _to: Point, step: Point) {
    for (const point of this.points) point.y += step.y;
  }
}

class EditPathSinePoints extends PointGenerator {
  override canTouch() {
    return false;
  }
}

class EditPathRoundPoints extends PointGenerator {
  override get offset() {
    return this.getPoints()[0]!.x;
  }

  override canTouch(index: number) {
    return this.isBorder(index);
  }

  override drag(_index: number, _to: Point, step: Point) {
    for (const point of this.points) point.x += step.x;
  }
}

/** Evenly from the upper left corner to the lower right one. */
const diagonal = (count: number): Point[] =>
  Array.from({ length: count }, (_, index) => {
    const share = (2 * index) / (count - 1) - 1;
    return { x: EDGE_X * share, y: -EDGE_Y * share };
  });

export function generatorOf(shape: PathShape, path?: DraftPath): PointGenerator {
  switch (shape.type) {
    case 'move':
      return new EditPathMovePoints(
        path && hasCurve(path) ? curveToPoints(path) : diagonal(shape.count ?? FEWEST_POINTS),
      );
    case 'line':
      return new EditPathLinePoints(linePoints(shape.offset));
    case 'sine':
      return new EditPathSinePoints(wavePoints(shape.rounds));
    case 'round':
      return new EditPathRoundPoints(loopPoints({ ...shape, x: shape.offset }));
  }
}
