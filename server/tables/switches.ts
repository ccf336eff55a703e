/**
 * Features that are off, by the number that the client's table gives their switch. All others are as the client has them
 * at first: nearly all of them on.
 */
export const switches: Record<number, 0 | 1> = {
  // The mode has no rooms; its closed card opens the score ranking.
  97: 0, // modelWarhead
};
