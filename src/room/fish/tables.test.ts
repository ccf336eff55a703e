/*
 * Checks the fish tables as data, without a running room. The paths of all fish, groups and shoals
 * are first flattened into one list, each with a title for failure messages and the kind that
 * swims it. The tests then compare names, geometry and shoal timing across the tables.
 */
import { expect, test } from 'vitest';
import { BaseBezier, BaseCurve, type PathRecord } from '../paths/bezier.ts';
import { fishKinds } from './kinds.ts';
import { FishInfo, FishPath, type KindInfo, type ShoalInfo } from './tables.ts';

/**
 * Half the width and height of the view, since paths have their origin in the centre.
 */
const VIEW = { x: 640, y: 360 };

/** Every path of the tables with the fish that swims it. */
const paths = Object.entries(FishPath).flatMap(([name, variants]) =>
  variants.flatMap((variant, k) => {
    const info = FishInfo[name]!;
    return Array.isArray(variant)
      ? variant.map((path, queue) => ({
          title: `${name} ${k}.${queue}`,
          path,
          kind: (info as ShoalInfo).group[queue]!.name,
        }))
      : [{ title: `${name} ${k}`, path: variant, kind: info.name }];
  }),
);

test('every spawnable name has a kind to draw and a path', () => {
  expect(Object.keys(FishPath).sort()).toEqual(Object.keys(FishInfo).sort());
  for (const { name } of Object.values(FishInfo)) expect((FishInfo[name] as KindInfo).type).toBeTruthy();
  // A name from the network such as "constructor" must not find an inherited property.
  expect(FishInfo.constructor).toBeUndefined();
});

test('every path is continuous, and begins and ends off screen', () => {
  for (const { title, path, kind } of paths) {
    const { beziers } = new BaseCurve(path);
    beziers.forEach((it, k) => {
      const measured = new BaseBezier(it.x0, it.y0, it.x1, it.y1, it.x2, it.y2).getLength();
      expect(measured, title).toBe(it.length);
      const next = beziers[k + 1];
      if (next) expect([next.x0, next.y0], title).toEqual([it.x2, it.y2]);
    });
    const { width, height } = fishKinds[kind as keyof typeof fishKinds];
    // Half the longer side, because a fish may be rotated. A path that ends at x = 937 leaves room
    // for 297, so for a fish up to 594 long.
    const reach = Math.max(width, height) / 2;
    const isHidden = (x: number, y: number) => Math.abs(x) > VIEW.x + reach || Math.abs(y) > VIEW.y + reach;
    expect(isHidden(beziers[0]!.x0, beziers[0]!.y0), title).toBe(true);
    expect(isHidden(beziers.at(-1)!.x2, beziers.at(-1)!.y2), title).toBe(true);
  }
});

const shoals = Object.entries(FishInfo).filter(
  (entry): entry is [string, ShoalInfo] => 'duration' in entry[1],
);

// The last fish of a queue starts after `count - 1` delays. For 11 golden sharks, 5 s apart, that
// is 50 s plus about 23.4 s of swimming, which is below 80 s.
test.each(shoals)('%s ends in time, and every member has a unique order', (name, { group, duration }) => {
  let next = 0;
  group.forEach(({ index: [first, count], delay }, queue) => {
    const path = (FishPath[name] as PathRecord[][])[0]![queue]!;
    expect(delay! * (count - 1) + new BaseCurve(path).longness / path.velocity).toBeLessThan(duration);
    // Orders continue from queue to queue: counts of 56, 56 and 56 start at 0, 56 and 112.
    expect(first).toBe(next);
    next += count;
  });
});

test('computed curve lengths match the stored ones', () => {
  expect((FishPath.fish_zlfangyu as PathRecord[])[0]!.lengths).toEqual([
    788.9061138721333, 366.4044812500234, 475.1917174185125, 354.20269901655007, 484.4227690500975,
  ]);
});
