import type { World } from '#src/engine/world.ts';

/** A weighted random choice. */
export function draw<Thing>(
  { random }: Pick<World, 'random'>,
  things: readonly Thing[],
  weightOf: (thing: Thing) => number,
): Thing {
  let ticket = random() * things.reduce((sum, thing) => sum + weightOf(thing), 0);
  const drawn = things.find((thing) => {
    ticket -= weightOf(thing);
    return ticket < 0;
  });
  return drawn ?? things.at(-1)!;
}

/** Rounds up or down at random, so that the average is exact. */
export const roundByChance = ({ random }: Pick<World, 'random'>, value: number) =>
  Math.floor(value + random());

/** A whole number from `least` to `most`, both included. */
export const randomBetween = ({ random }: Pick<World, 'random'>, least: number, most: number) =>
  least + Math.floor(random() * (most - least + 1));

/** A uniformly random choice. */
export const oneOf = <Thing>({ random }: Pick<World, 'random'>, things: readonly Thing[]) =>
  things[Math.floor(random() * things.length)]!;
