/*
 * Gives two popups the fixed rooms they are shown with as samples.
 */
import { ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  UnlockNewRoomPop: (pop) => pop.init(ROOM.shipwreck),
  ChangeRoomPop(pop) {
    pop.init(ROOM.poker);
    pop.initAward();
  },
} satisfies Samples;
