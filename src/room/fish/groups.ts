import type { Point } from '#src/engine/geometry.ts';
import type { FishKind } from './kinds.ts';
import type { Species } from './species/species.ts';

/** Fish of one kind that spawn together, either one after another or side by side. */
export interface FishGroup {
  /** The first member's order, and how many there are. */
  index: [first: number, count: number];
  /** Seconds between consecutive members on the same path. */
  delay?: number;
  /** Each member's offset from the path. */
  offsets?: Point[];
}

/** Groups spawn in all rooms, in place of a fish. Their members are worth what their kind is. */
interface GroupRecord extends Pick<Species, 'weight' | 'velocity' | 'paths'> {
  name: FishKind;
  group: FishGroup;
}

export const fishGroups = {
  fish_zlcheqiyu: {
    name: 'fish_cheqiyu',
    group: { index: [0, 4], delay: 1.2 },
    weight: 3,
    velocity: 120,
    paths: [
      '-937,-60 -675,215 20,255 610,-175 937,-270',
      '937,-250 625,-275 105,-20 -390,335 -420,645',
      '-420,-645 -475,-300 0,210 680,85 937,-110',
    ],
  },
  fish_zlfangyu: {
    name: 'fish_fangyu',
    group: { index: [0, 4], delay: 2 },
    weight: 3,
    velocity: 110,
    paths: [
      '60.5,-644.61 -314.5,-113.98 -187,234.77 308,45.39 744.88,156.02 937,-143.98 937,-462.73',
      '937,-230 770,-50 400,-30 35,-235 -305,130 -550,395 -520,645',
    ],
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
    weight: 2,
    velocity: 85,
    paths: [
      '937,240 645,-10 10,190 -630,5 -937,210',
      '-937,-180 -790,-45 -390,230 10,110 365,-220 800,-80 937,100',
      '-560,645 -550,290 -20,-200 665,15 937,190',
    ],
  },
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
    weight: 2,
    velocity: 80,
    paths: [
      '-937,200 -655,25 0,-195 630,100 937,210',
      '937,-190 670,15 5,180 -610,-150 -937,-200',
      '560,645 560,285 20,-165 -670,-25 -937,170',
    ],
  },
} satisfies Record<string, GroupRecord>;
