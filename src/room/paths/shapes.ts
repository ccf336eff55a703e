import { degreesToRadians, type Point } from '#src/engine/geometry.ts';

/** The area for a path's points: the room's view plus a wide margin, so that paths can begin and end off screen. */
export const PATH_FIELD = { width: 1934, height: 1350 };

/** The radius of the dot that shows a point. A dot must fit entirely within the field. */
export const DOT_RADIUS = 30;

export const EDGE_X = PATH_FIELD.width / 2 - DOT_RADIUS;
export const EDGE_Y = PATH_FIELD.height / 2 - DOT_RADIUS;

const round = (value: number) => Math.round(value * 100) / 100;

const at = (x: number, y: number): Point => ({ x: round(x), y: round(y) });

/** A point on a circle; the angle is clockwise from the top. */
const onCircle = (centreX: number, radius: number, angle: number) =>
  at(centreX + radius * Math.sin(degreesToRadians(angle)), radius * Math.cos(degreesToRadians(angle)));

/** Straight across the field, at a height. */
export const linePoints = (y: number): Point[] => [at(-EDGE_X, y), at(0, y), at(EDGE_X, y)];

/** Half circles side by side from left to right, the first one arching upwards. */
export function wavePoints(rounds: number): Point[] {
  const { width } = PATH_FIELD;
  const radius = Math.floor(width / rounds / 2);
  const firstCentre = (width % (2 * radius)) / 2 - width / 2 + radius;
  const points: Point[] = [];
  for (let half = 0; half < rounds; half++) {
    const side = half % 2 === 0 ? 1 : -1;
    // Where two half circles meet, the next one adds the shared point.
    const count = half === rounds - 1 ? 5 : 4;
    for (let k = 0; k < count; k++) {
      points.push(onCircle(firstCentre + 2 * radius * half, radius, -90 + 45 * k * side));
    }
  }
  return points;
}

/**
 * Down from the top edge, `rounds` times anticlockwise around a circle to the right of the entry, and out at the bottom
 * edge.
 */
export function loopPoints({ x, radius, rounds }: { x: number; radius: number; rounds: number }): Point[] {
  const first = -90 + 22.5;
  const centre = x + radius * Math.cos(degreesToRadians(22.5));
  const circle = Array.from({ length: 10 + 8 * (rounds - 1) }, (_, k) =>
    onCircle(centre, radius, first - 45 * k),
  );
  const rise = radius * Math.cos(degreesToRadians(first));
  return [
    at(x, EDGE_Y),
    at(x, (rise + PATH_FIELD.height / 2) / 2),
    ...circle,
    at(x, (-rise - PATH_FIELD.height / 2) / 2),
    at(x, -EDGE_Y),
  ];
}
