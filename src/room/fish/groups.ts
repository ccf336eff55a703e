import type { Point } from '#src/engine/geometry.ts';
import type { FishKind } from './kinds.ts';

/** Fish of one kind that spawn together, either one after another or side by side. */
export interface FishGroup {
  /** The first member's order, and how many there are. */
  index: [first: number, count: number];
  /** Seconds between consecutive members on the same path. */
  delay?: number;
  /** Each member's offset from the path. */
  offsets?: Point[];
}

export const fishGroups = {
  fish_zlfangyu: { name: 'fish_fangyu', group: { index: [0, 4], delay: 2 } },
  fish_zlcheqiyu: { name: 'fish_cheqiyu', group: { index: [0, 4], delay: 1.2 } },
  fish_ghetun: {
    name: 'fish_hetun',
    group: {
      index: [0, 5],
      offsets: [
        { x: 0, y: 0 },
        { x: 120, y: 0 },
        { x: 0, y: -120 },
        { x: -120, y: 0 },
        { x: 0, y: 120 },
      ],
    },
  },
  fish_ghxiaochouyu: {
    name: 'fish_xiaochouyu',
    group: {
      index: [0, 4],
      offsets: [
        { x: 0, y: 0 },
        { x: 100, y: 0 },
        { x: -50, y: -86.6025 },
        { x: -50, y: 86.6025 },
      ],
    },
  },
} satisfies Record<string, { name: FishKind; group: FishGroup }>;
