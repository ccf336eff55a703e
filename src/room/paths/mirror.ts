import type { PathRecord } from './bezier.ts';

const negate = (values: number[]) => values.map((value) => -value);

/** The same path with left and right swapped. */
export const mirrorX = (path: PathRecord): PathRecord => ({ ...path, pointxs: negate(path.pointxs) });

/** The same path upside down. */
export const mirrorY = (path: PathRecord): PathRecord => ({ ...path, pointys: negate(path.pointys) });
