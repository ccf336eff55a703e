import { world } from '#engine';

/** A random integer from `min` to `max`, inclusive. */
export const rand = (min: number, max: number) => Math.floor(world.random() * (max - min + 1) + min);

/** Picks a random item, with equal probabilities. The list must not be empty. */
export const oneOf = <T>(items: readonly T[]) => items[rand(0, items.length - 1)]!;

/** Rounds to a number of decimals. Returns `undefined` for NaN. */
export function decimal(value: number, digits: number): number | undefined {
  return Number.isNaN(value) ? undefined : Math.round(value * 10 ** digits) / 10 ** digits;
}

/** Formats a number with its decimals truncated, not rounded. Returns `undefined` for NaN. */
export function decimalFloor(value: number, digits = 0): string | undefined {
  if (Number.isNaN(value)) return undefined;
  const text = value.toFixed(digits + 1).slice(0, -1);
  return digits === 0 ? text.replace('.', '') : text;
}

/** Shuffles a list in place and returns it. */
export function shuffle<T>(list: T[]): T[] {
  for (let last = list.length - 1; last > 0; last--) {
    const picked = rand(0, last);
    [list[last], list[picked]] = [list[picked] as T, list[last] as T];
  }
  return list;
}
