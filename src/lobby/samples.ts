/*
 * Opens lobby popups with fixed data, except that the room's introduction reads the loaded
 * configuration.
 */
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  RoomIntroducePop: (pop) => pop.init(gx.AccountManager!.roomConfig.getRoomConfigById(9)!),
  SeaGodPop: (pop) => pop.init({ awardCoin: 20_000 }),
  // The index becomes the id, so this gives tables 0 to 5, the first with 4 users.
  SelectRoom: (pop) => pop.init([4, 2, 0, 3, 1, 0].map((user, id) => ({ id, user, roomConfigId: 101 }))),
} satisfies Samples;
