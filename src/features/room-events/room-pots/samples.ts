/*
 * Sample data that shows the pots, their openings, the award and the record outside a real game.
 */
import { ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import type { RoomPotOpen } from './room-pot-open.tsx';

/**
 * The values agree with each other: 1688 times a level of 5000 is 8,440,000. guide is 0, so no
 * guide progress is stored.
 */
const prize = { gainCoins: 8_440_000, odds: 1688, coins: 9_000_000, guide: 0 };
const open = (opening: RoomPotOpen) => opening.init(prize, () => {});

export default {
  RoomPot_1: (pot) => pot.init({ type: 3, pool: 1_280_000 }, ROOM.blueHole),
  RoomPot_2: (pot) => pot.init({ type: 3, pool: 36_800_000 }, ROOM.shipwreck),
  RoomPot_3: (pot) => pot.init({ type: 3, pool: 88_000_000 }, ROOM.dragonPalace),
  RoomPotOpen_1: open,
  RoomPotOpen_2: open,
  RoomPotOpen_3: open,
  AnimRoomPotAward: (pop) => pop.init(prize),
  RoomPotRecordPop(pop) {
    pop.roomId = ROOM.blueHole;
  },
} satisfies Samples;
