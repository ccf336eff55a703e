export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** A rectangle by its lower left corner: y points up. */
export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const p = (x: number, y: number): Point => ({ x, y });

export const clamp = (value: number, low: number, high: number) => Math.max(low, Math.min(high, value));

export const clamp01 = (value: number) => clamp(value, 0, 1);

/** Linear interpolation: a progress of 0 returns `from`, 1 returns `to`. */
export const mix = (from: number, to: number, progress: number) => from + (to - from) * progress;

/** Interpolates two colours channel by channel. */
export const mixColors = (from: number, to: number, progress: number) =>
  [16, 8, 0].reduce(
    (color, shift) =>
      color | (clamp(Math.round(mix((from >> shift) & 255, (to >> shift) & 255, progress)), 0, 255) << shift),
    0,
  );

export const degreesToRadians = (degrees: number) => (degrees * Math.PI) / 180;

export const radiansToDegrees = (radians: number) => (radians * 180) / Math.PI;

export const rectContains = (rect: Rect, point: Point) =>
  point.x >= rect.x && point.x <= rect.x + rect.width && point.y >= rect.y && point.y <= rect.y + rect.height;

export const rectsOverlap = (a: Rect, b: Rect) =>
  a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height;

/** The intersection of segments a-b and c-d, or `undefined` if they don't cross or are parallel. */
export function lineCrossPoint(a: Point, b: Point, c: Point, d: Point): Point | undefined {
  const divisor = (b.x - a.x) * (d.y - c.y) - (b.y - a.y) * (d.x - c.x);
  if (divisor === 0) return undefined;
  const along = ((c.x - a.x) * (d.y - c.y) - (c.y - a.y) * (d.x - c.x)) / divisor;
  const across = ((c.x - a.x) * (b.y - a.y) - (c.y - a.y) * (b.x - a.x)) / divisor;
  if (along < 0 || along > 1 || across < 0 || across > 1) return undefined;
  return p(a.x + along * (b.x - a.x), a.y + along * (b.y - a.y));
}

/** Whether a point is inside a rectangle that is rotated clockwise about its centre by an angle in degrees. */
export function pointInRotatedRect(point: Point, rect: Rect, angle: number): boolean {
  if (rect.width <= 0 || rect.height <= 0) return false;
  const radians = degreesToRadians(angle);
  const dx = point.x - (rect.x + rect.width / 2);
  const dy = point.y - (rect.y + rect.height / 2);
  // Rotates the point back, so that it can be compared with an axis-aligned rectangle.
  const x = dx * Math.cos(radians) - dy * Math.sin(radians);
  const y = dx * Math.sin(radians) + dy * Math.cos(radians);
  return Math.abs(x) <= rect.width / 2 && Math.abs(y) <= rect.height / 2;
}
