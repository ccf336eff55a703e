/*
 * Pairs a component name with a callback that initialises an instance with example data: room
 * configurations looked up by `ROOM` id, or literal values.
 */
import { gx, ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  RoomIntroducePop: (pop) => pop.init(gx.account.roomConfig.getRoomConfigById(ROOM.blueHole)!),
  RoomScrollItem: (card) => card.init(gx.account.roomConfig.getRoomConfigById(ROOM.dragonPalace)!),
  SeaGodPop: (pop) => pop.init({ awardCoin: 20_000 }),
  // The position becomes `id` and the listed number `user`, so ids stay unique although user 0
  // appears twice.
  SelectRoom: (pop) =>
    pop.init([4, 2, 0, 3, 1, 0].map((user, id) => ({ id, user, roomConfigId: ROOM.vipDragonBall }))),
  TimeRoomScrollItem(card) {
    const room = gx.account.roomConfig.getRoomConfigById(ROOM.blueHole)!;
    card.init({ ...room, extra: { ...room.extra, openTime: '04:00-05:00,20:00-22:00' } });
  },
} satisfies Samples;
