import { NORMAL_ROOMS } from '#src/framework/rooms.ts';

/** For players who have run out of coins: the threshold, the amount granted, and the daily limit. */
export const relief = { below: 1000, coins: 5000, timesPerDay: 3 };

/** The rooms whose menu has warheads. They all ask for more coins than a player who needs relief has. */
export const warheadRooms = NORMAL_ROOMS;
