/*
 * Checks that generated shapes survive the conversion to a curve and back, and that waves and
 * loops run in the expected direction.
 */
import { expect, test } from 'vitest';
import { curveToPoints, pointsToCurve } from './polygon.ts';
import { linePoints, loopPoints, wavePoints } from './shapes.ts';

// Each inner point becomes the control point of one segment, so a curve has two pieces fewer than
// points: the line's 3 points make 1.
test.each([
  { name: 'a line', points: linePoints(120), pieces: 1, ends: '-937,120 937,120' },
  { name: 'four arches', points: wavePoints(4), pieces: 15, ends: '-964,0 964,0' },
  { name: 'six arches', points: wavePoints(6), pieces: 23, ends: '-966,0 966,0' },
  {
    name: 'a loop',
    points: loopPoints({ x: -500, radius: 200, rounds: 1 }),
    pieces: 12,
    ends: '-500,645 -500,-645',
  },
])('$name converts to a curve and back to the same points', ({ points, pieces, ends }) => {
  const { pointxs, pointys, lengths } = pointsToCurve(points);
  expect(lengths).toHaveLength(pieces);
  expect(`${pointxs[0]},${pointys[0]} ${pointxs.at(-1)},${pointys.at(-1)}`).toBe(ends);
  expect(curveToPoints({ pointxs, pointys })).toEqual(points);
});

test('a wave arches up first, a loop goes round anticlockwise to the right of its entry', () => {
  expect(wavePoints(4).map((point) => point.y)).toContain(241);
  expect(wavePoints(4)[2]).toEqual({ x: -723, y: 241 });
  // These points lie at the bottom, right and top of the first round, and rising in that order
  // means anticlockwise.
  const [low, right, high] = [4, 6, 8].map((k) => loopPoints({ x: 0, radius: 100, rounds: 2 })[k]!);
  expect(low!.y).toBeLessThan(right!.y);
  expect(right!.y).toBeLessThan(high!.y);
  expect(right!.x).toBeGreaterThan(high!.x);
});
