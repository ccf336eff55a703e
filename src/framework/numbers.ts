import { world } from '#engine';

/** A whole number from `min` to `max`, both included. */
export const rand = (min: number, max: number) => Math.floor(world.random() * (max - min + 1) + min);

/** Rounds to some decimals; gives nothing when the value is no number. */
export function decimal(value: number, digits: number): number | undefined {
  return Number.isNaN(value) ? undefined : Math.round(value * 10 ** digits) / 10 ** digits;
}

/** Writes an amount with its further decimals cut off, not rounded; gives nothing when it is no number. */
export function decimalFloor(value: number, digits = 0): string | undefined {
  if (Number.isNaN(value)) return undefined;
  const text = value.toFixed(digits + 1).slice(0, -1);
  return digits === 0 ? text.replace('.', '') : text;
}

/** Brings a list into a random order, in place, and gives it back. */
export function shuffle<T>(list: T[]): T[] {
  for (let last = list.length - 1; last > 0; last--) {
    const picked = rand(0, last);
    [list[last], list[picked]] = [list[picked] as T, list[last] as T];
  }
  return list;
}
