import type { PropName } from '#src/ui/items.ts';

/** The warheads that are converted in the pearl room. Each gives as many pearls as it would pay coins. */
export const convertibleWarheads: PropName[] = ['warhead1', 'warhead2', 'warhead3', 'warhead4', 'warhead5'];

/** The surcharge in pearls for converting back to a warhead, in percent. */
export const conversionFee = 5;

export const MAX_CONVERSIONS = 99;

/** The log of the turtle's prizes: how many it keeps, and how many of seeded players it starts with. */
export const turtleLog = { length: 100, seeded: 12 };
