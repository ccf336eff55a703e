/** Newcomers earn `least` to `most` red tickets for every `period` seconds in a room, for `allowance` seconds in all. */
export const redTickets = { least: 3, most: 7, period: 15, allowance: 1800 };
