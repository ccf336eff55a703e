/** Seconds for which a summoned pirate boat stays. Its box starts to swim after that. */
export const BOATSTAYTIME = 13;

/** What a boat brings besides its cargo. */
export const BoatEvent = { plain: 0, wheel: 1, box: 2 } as const;

/** The names of the boat levels, from the lowest. */
export const BOAT_NAMES = ['初级', '中级', '高级'];

/** A preference: 1 after the first boat that brings cores, 2 once the treasure tab has been pointed out. */
export const PIRATE_BOX_GUIDE = 'PIRATE_BOX_GUIDE';
