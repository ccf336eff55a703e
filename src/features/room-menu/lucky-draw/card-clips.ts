import { type Clip, easings, type Key, type Point, type Tracks } from '#engine';

export const SLOT_NAMES = ['Apai', 'Apai2', 'Apai3', 'Apai4', 'Apai5', 'Apai6'];

/** Two rows of three. */
export const slotPosition = (index: number): Point => ({
  x: ((index % 3) - 1) * 190,
  y: index < 3 ? 140 : -80,
});

const STACK: Point = { x: 0, y: 30 };

/** The tracks of all slots, from those of one. */
function forEachSlot(tracksOf: (index: number, home: Point) => Record<string, Key<number>[]>): Tracks {
  const tracks = SLOT_NAMES.flatMap((name, index) =>
    Object.entries(tracksOf(index, slotPosition(index))).map(([property, keys]) => ({
      [`${name}/${property}`]: keys,
    })),
  );
  return Object.assign({}, ...tracks);
}

/** The cards fly from a stack to their places, face up. */
export const deal: Clip = {
  name: 'DongHua',
  tracks: forEachSlot((index, home) => {
    const start = 0.2 + index * 0.1;
    const move = (from: number, to: number): Key<number>[] => [
      [start, from],
      [start + 0.4, to, easings.back.out],
    ];
    return { x: move(STACK.x, home.x), y: move(STACK.y, home.y), rotation: move(-90, 0), scale: move(0, 1) };
  }),
};

/** The cards turn face down, gather, are riffled twice and return. */
export const shuffleCards: Clip = {
  name: 'DongHua2',
  events: [{ at: 0.2, call: 'hideFaces' }],
  tracks: forEachSlot((index, home) => {
    const side = (index % 2 ? 1 : -1) * (70 + index * 18);
    const via = (rest: number, stack: number, riffle: number): Key<number>[] =>
      [rest, stack, riffle, stack, -riffle + 2 * stack, stack, rest].map((value, step) => [
        0.4 + step * 0.22,
        value,
        easings.sine.inOut,
      ]);
    return {
      scaleX: [
        [0, 1],
        [0.2, 0],
        [0.4, 1],
      ],
      x: via(home.x, STACK.x, side),
      y: via(home.y, STACK.y, STACK.y),
      rotation: via(0, 0, side / 8),
    };
  }),
};
