import type { Point } from '#src/engine/geometry.ts';
import type { PathRecord } from '../paths/bezier.ts';
import { mirrorX, mirrorY } from '../paths/mirror.ts';
import { pointsToCurve, readPoints } from '../paths/polygon.ts';
import { linePoints, loopPoints, wavePoints } from '../paths/shapes.ts';
import type { FishKind } from './kinds.ts';

/** Fish that follow each other on one path through the whole shoal. */
export interface Stream {
  name: FishKind;
  count: number;
  /** Seconds between consecutive fish. */
  delay: number;
  path: PathRecord;
}

const stream = (name: FishKind, count: number, delay: number, velocity: number, points: Point[]): Stream => ({
  name,
  count,
  delay,
  path: { velocity, ...pointsToCurve(points) },
});

const upsideDown = (it: Stream): Stream => ({ ...it, path: mirrorY(it.path) });

const leftToRight = (it: Stream): Stream => ({ ...it, path: mirrorX(it.path) });

/** A stream and its mirror image. */
const pair = (mirror: (it: Stream) => Stream, it: Stream) => [it, mirror(it)];

/** The lids of an eye. The inner one runs from right to left. */
const UPPER_LID = readPoints('-937,-40 -625,130 0,345 625,130 937,-40');
const UPPER_RIM = readPoints('937,-20 625,70 0,205 -625,70 -937,-20');

/** Up in the middle and down on the left. */
const FOUNTAIN = readPoints(
  '-50,-645 -45,-490 -60,-195 -70,120 -300,355 -555,105 -590,-190 -610,-495 -610,-645',
);

/** From the bottom around the whole heart and back. */
const HEART = readPoints(
  '0,-645 -10,-520 0,-255 225,-125 475,5 485,255 165,325 0,145 -165,325 -485,255 -475,5 -225,-125 0,-255 10,-520 0,-645',
);
const INNER_HEART = readPoints(
  '0,-645 0,-550 5,-370 20,-165 -110,-55 -315,55 -150,220 0,90 150,220 315,55 110,-55 -20,-165 -5,-370 0,-550 0,-645',
);

const goldenSharks = stream('fish_jinshayu', 11, 5, 80, linePoints(0));

/** Seconds from a shoal's spawn until its last fish has left. */
export const SHOAL_DURATION = 80;

/** Seconds before a shoal's end at which other fish may spawn again. */
export const SHOAL_TAIL = 22;

export const fishShoals = {
  /** Two ribbons that cross again and again, with sharks between them. */
  fish_shoal_1: [
    ...pair(upsideDown, stream('fish_hudieyu', 56, 1, 120, wavePoints(4))),
    ...pair(upsideDown, stream('fish_xiaoguangyu', 56, 1, 120, wavePoints(6))),
    goldenSharks,
  ],
  /** A large eye that opens around the sharks. */
  fish_shoal_2: [
    ...pair(upsideDown, stream('fish_hudieyu', 40, 1.4, 84, UPPER_LID)),
    ...pair(upsideDown, stream('fish_fangyu', 47, 1.2, 100, UPPER_RIM)),
    goldenSharks,
  ],
  /** Rings within rings, left and right; the sharks swim through them. */
  fish_shoal_3: [
    ...pair(leftToRight, stream('fish_hudieyu', 56, 1, 120, loopPoints({ x: -560, radius: 250, rounds: 1 }))),
    ...pair(
      leftToRight,
      stream('fish_xiaoguangyu', 56, 1, 88, loopPoints({ x: -460, radius: 140, rounds: 1 })),
    ),
    goldenSharks,
  ],
  /** Two fountains under a chain of rings. */
  fish_shoal_4: [
    ...pair(leftToRight, stream('fish_xiaochouyu', 56, 1, 100, FOUNTAIN)),
    ...pair(upsideDown, stream('fish_cheqiyu', 56, 1, 120, wavePoints(5))),
    stream('fish_jinshayu', 10, 5.5, 80, linePoints(0)),
  ],
  /** A heart within a heart; golden toads hop across. */
  fish_shoal_5: [
    stream('fish_hudieyu', 59, 1, 150, HEART),
    stream('fish_hudieyu', 59, 1, 112, INNER_HEART),
    stream('fish_jinhama', 10, 6, 115, wavePoints(6)),
  ],
} satisfies Record<string, Stream[]>;
