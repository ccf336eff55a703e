// The server decides a game's prizes in advance. The board is laid out so that the throws land on exactly those.

/** The item id that marks a bomb in an award text. */
export const BOMB_ID = -1;

/** The squares' centres, in walking order. */
export const SQUARES = (
  [
    [270, -135],
    [180, -135],
    [90, -135],
    [0, -135],
    [-90, -135],
    [-180, -135],
    [-180, -45],
    [-270, -45],
    [-270, 45],
    [-270, 135],
    [-180, 135],
    [-90, 135],
    [0, 135],
    [90, 135],
    [90, 45],
    [180, 45],
    [270, 45],
    [270, -45],
  ] as const
).map(([x, y]) => ({ x, y }));

/** Where the token waits, off the ring. */
export const START = { x: 415, y: -120 };

/** Hops from the start to the end of each throw, for games of five throws and of four. No square comes twice. */
const LANDINGS: Record<number, number[][]> = {
  4: [
    [2, 6, 12, 16],
    [2, 5, 10, 16],
    [3, 8, 12, 17],
    [3, 7, 13, 16],
    [4, 10, 14, 19],
    [4, 9, 12, 18],
    [5, 9, 14, 17],
    [5, 11, 16, 20],
    [6, 10, 15, 21],
    [6, 11, 14, 19],
  ],
  5: [
    [2, 8, 12, 16, 19],
    [2, 7, 13, 16, 21],
    [3, 7, 12, 17, 23],
    [3, 9, 12, 16, 22],
    [4, 8, 13, 19, 24],
    [4, 10, 14, 19, 23],
    [5, 10, 13, 17, 22],
    [5, 8, 12, 18, 24],
    [6, 11, 17, 21, 26],
    [6, 9, 14, 18, 23],
  ],
};

const DIE_FACES = 6;
/** Every board shows the award at this position of the list, counted from 1. */
const TEASER = 12;

export interface Board<Award> {
  squares: Award[];
  /** For each throw, the hops from the start to where it ends. */
  landings: number[];
}

/** The index of the square that is `hops` hops from the start. */
export const squareAfter = (hops: number) => (hops - 1) % SQUARES.length;

/** Lays out a board for a path such as "3+7+1". Returns `undefined` for a path that can't be walked. */
export function layOutBoard<Award>(
  awards: Award[],
  path: string,
  random: () => number,
): Board<Award> | undefined {
  const pick = <Thing>(things: Thing[]) => things[Math.floor(random() * things.length)]!;
  const landed = path.split('+').map((position) => awards[Number(position) - 1]);
  if (awards.length < 2 || landed.length > SQUARES.length || landed.includes(undefined)) return undefined;

  const rows = LANDINGS[landed.length];
  const landings = rows ? pick(rows) : throwsWithinOneLap(landed.length, random);
  const fixed = new Map(landings.map((hops, index) => [squareAfter(hops), landed[index]]));
  const free = [...SQUARES.keys()].filter((index) => !fixed.has(index));
  fixed.set(pick(free), awards[TEASER - 1] ?? awards.at(-1));
  const fillers = awards.slice(1);
  return { landings, squares: SQUARES.map((_, index) => fixed.get(index) ?? pick(fillers)) };
}

function throwsWithinOneLap(count: number, random: () => number) {
  const highestFace = Math.min(DIE_FACES, Math.floor(SQUARES.length / count));
  let hops = 0;
  return Array.from({ length: count }, () => {
    hops += 1 + Math.floor(random() * highestFace);
    return hops;
  });
}
