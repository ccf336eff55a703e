import { screen } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { isOn } from '#platform';
import { IconButton } from '#ui';
import { RoomLayer, RoomList } from './room-list.tsx';

/** Whether the player's cannon is strong enough for the duel. */
function mayDuel() {
  const { ownCannonLevel, duelMinLevel } = gx.account;
  return ownCannonLevel >= duelMinLevel && isOn('abyssDuel');
}

function enterDuel() {
  newBuryingPoint('A_VELQUIN0114000108');
  gx.SceneManager.enterAbyssDuelRoom();
}

/** The normal rooms, from the shallow water to the deep. */
export default screen(RoomLayer, (layer, part) => (
  <RoomList
    layer={layer}
    part={part}
    rooms={gx.account.roomConfig.getNormalRoomsConfig()}
    looks={['window', 'window', 'window-epic', 'window-gold']}
  >
    {mayDuel() && (
      <IconButton icon="duel-crown-0" caption="决斗" round right={16} bottom={16} click={enterDuel} />
    )}
  </RoomList>
));
