/** The server's spawn types, by their wire code. Not the same list as `FishType`. */
export const spawnTypes = {
  1: 'NORMAL',
  2: 'AWARD',
  3: 'BOSS',
  4: 'SHOAL',
  5: 'GROUP',
  6: 'BOOM',
  7: 'HUAFEI',
  8: 'WARHEAD',
  9: 'WARHEAD',
  10: 'CRYSTAL',
  11: 'POKER',
  12: 'JINLI',
  13: 'PIRATE',
  14: 'PIRATEBOX',
  15: 'DRILL',
  16: 'HUAFEI',
  17: 'DICE',
  18: 'CRYSTAL',
  19: 'TORTOISE',
  20: 'MERMAID',
  22: 'BOMB',
} as const;

export type SpawnType = (typeof spawnTypes)[keyof typeof spawnTypes];
