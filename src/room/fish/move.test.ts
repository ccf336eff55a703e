/*
 * Drives `FishMove` without a room through a subclass that logs the callbacks and keeps the points
 * it receives. `swim` builds a fish of a given age and runs `readyMove()`, so a test starts with a
 * placed, waiting or finished fish. Further movement comes from `updates()`.
 */
import { expect, test } from 'vitest';
import type { Point } from '#engine';
import type { PathRecord } from '../paths/bezier.ts';
import { pointsToCurve } from '../paths/polygon.ts';
import { linePoints } from '../paths/shapes.ts';
import { FishMove } from './move.ts';
import { FishPath } from './tables.ts';

/** Logs its callbacks. */
class Swimmer extends FishMove {
  log: string[] = [];
  at?: Point;
  ahead?: Point;

  override onReady() {
    this.log.push('ready');
    this.stopped = false;
  }

  override onBegin(ahead: Point) {
    this.log.push('begin');
    this.ahead = ahead;
  }

  override moving(point: Point) {
    // Keeps the reference, not a copy. The mover reuses one point for all fish, so read `at`
    // before another fish moves.
    this.at = point;
  }

  override onFinish() {
    this.log.push('finish');
  }
}

const line: PathRecord = { velocity: 80, ...pointsToCurve(linePoints(0)) };
const winding = (FishPath.fish_zlfangyu as PathRecord[])[0]!;

function swim(path: PathRecord, age: number, state: Partial<Swimmer> = {}) {
  const fish = Object.assign(new Swimmer(), { path, timestamp: age }, state);
  fish.readyMove();
  return fish;
}

// The line is 1874 long, so at 80 units per second it takes 23.425 s, and 11.7125 s is its middle.
// The offset is added before mirroring, which turns 100 into -100.
test.each([
  { path: line, age: 11.7125, state: {}, x: 0, y: 0 },
  { path: line, age: 11.7125, state: { offset: { x: 100, y: 0 } }, x: 100, y: 0 },
  { path: line, age: 11.7125, state: { offset: { x: 100, y: 0 }, flipXY: 3 }, x: -100, y: 0 },
  { path: winding, age: 10, state: {}, x: -10.04, y: 162.54 },
  { path: winding, age: 10, state: { flipXY: 3 }, x: 10.04, y: -162.54 },
])('a fish of $age s is at $x, $y', ({ path, age, state, x, y }) => {
  const fish = swim(path, age, state);
  expect(fish.at!.x).toBeCloseTo(x, 2);
  expect(fish.at!.y).toBeCloseTo(y, 2);
});

test('a fish starts out facing along its path', () => {
  const { ahead } = swim(winding, 10);
  expect(ahead!.x).toBeCloseTo(39.49, 2);
  expect(ahead!.y).toBeCloseTo(147.75, 2);
});

test('a fish waits for its spawn time, swims to the end, and finishes once', () => {
  const fish = swim(winding, -2);
  expect(fish.log).toEqual(['ready']);
  // The limit of 25 s ends the loop even if the fish never stops.
  for (let frame = 0; frame < 25 * 60 && !fish.stopped; frame++) fish.updates(1 / 60);
  expect(fish.log).toEqual(['ready', 'begin', 'finish']);
  expect(fish.timestamp).toBeCloseTo(fish.duration, 0);
  expect(fish.at!.x).toBeCloseTo(937, 0);
});

test('a fish that has almost left is not shown', () => {
  const { duration } = swim(line, 0);
  expect(swim(line, 0.979 * duration).log).toEqual(['ready', 'begin']);
  // Beyond 98% of the path, `readyMove()` finishes without calling `onReady()`.
  expect(swim(line, 0.981 * duration).log).toEqual(['finish']);
});

test('a fish slows down at once', () => {
  const fish = swim(line, 0);
  // The duration is derived from the velocity on each read, so one second now covers 40 units.
  fish.velocity /= 2;
  fish.updates(1);
  expect(fish.at!.x).toBeCloseTo(-937 + 40, 5);
});
