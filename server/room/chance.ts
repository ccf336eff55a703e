import type { World } from '#src/engine/world.ts';

/** Draws one of several things, the likelier the higher its weight. */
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

/** A whole number that is on average so much. */
export const roundByChance = ({ random }: Pick<World, 'random'>, value: number) =>
  Math.floor(value + random());
