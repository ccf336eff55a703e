/** Newcomers earn `amount` red tickets for every `period` seconds in a room, for `allowance` seconds in all. */
export const redTickets = { amount: 20, period: 60, allowance: 1800 };
