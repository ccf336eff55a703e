/** Features that are off, by switch id. All others keep the client's default, which is on for nearly all. */
export const switches: Record<number, 0 | 1> = {
  // The mode has no rooms; its closed card opens the score ranking.
  97: 0, // modelWarhead
  // The steps of the guide would keep the newbie tasks away from a player's first visit to a room.
  26: 0, // playerGuide
};
