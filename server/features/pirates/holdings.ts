import { ROOM } from '#src/framework/rooms.ts';
import type { GameServer } from '../../game-server.ts';
import { dayOf } from '../../kit/days.ts';
import { paymentsOf } from '../../kit/mall.ts';
import { type Player, playerState } from '../../kit/player.ts';

const coreDayOf = playerState('pirateCores', (): { day?: string } => ({}));

/** Clears the cores of earlier days. Call it before cores are read or granted. */
export function expireCores({ world, rooms }: GameServer, player: Player) {
  const state = coreDayOf(player);
  const today = dayOf(world.now());
  const cores = player.count('pirateScore');
  if (cores && state.day && state.day !== today) rooms.report(player, player.change({ pirateScore: -cores }));
  state.day = today;
}

/** How many of the pirate room's gift packs the player has bought today. */
export const packsToday = ({ world }: GameServer, player: Player) =>
  paymentsOf(player).filter(
    ({ goods, paidAt }) =>
      goods.id.startsWith(`room-${ROOM.pirate}-`) && dayOf(paidAt) === dayOf(world.now()),
  ).length;
