/*
 * Builds the screen for the happy rooms. The shared layer and list do the work, and this code only
 * hands them the room configuration and four looks.
 */
import { screen } from '#engine';
import { gx } from '#framework';
import type { RoomLook } from './RoomItem.tsx';
import { RoomLayer, RoomList } from './room-list.tsx';

/**
 * The last two share a window and differ only in their light.
 */
const looks: RoomLook[] = [
  { look: 'window-epic', light: 0xd9a0ff },
  { look: 'window', light: 0x9fffe0 },
  { look: 'window-gold', light: 0xffb0a0 },
  { look: 'window-gold', light: 0xffd890 },
];

/** The rooms that have an event of their own. */
export default screen(
  RoomLayer,
  (layer, part) => (
    <RoomList
      layer={layer}
      part={part}
      rooms={gx.AccountManager!.roomConfig.getHappyRoomsConfig()}
      looks={looks}
    />
  ),
  { name: 'RoomHappyLayer' },
);
