import { screen } from '#engine';
import { gx } from '#framework';
import { RoomLayer, RoomList } from './room-list.tsx';

/** The rooms that have an event of their own. */
export default screen(
  RoomLayer,
  (layer, part) => (
    <RoomList
      layer={layer}
      part={part}
      rooms={gx.account.roomConfig.getHappyRoomsConfig()}
      looks={['window-epic', 'window', 'window-gold', 'window-gold']}
    />
  ),
  { name: 'RoomHappyLayer' },
);
