import { FIREABLE_WARHEADS } from '#src/features/room-menu/panels/warhead-kinds.ts';
import type { GameServer } from '../game-server.ts';
import { dayOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { warheadLevel } from '../tables/cannons.ts';
import { relief, warheadRooms } from '../tables/relief.ts';

const USED_UP = 42;

/** The marks of `CanReliveCoins`: the player has warheads that must be used up first, or may get relief. */
const HAS_WARHEADS = 1;
const ELIGIBLE = 0;

const reliefOf = playerState('relief', () => ({ day: '', times: 0 }));

/** Helps players who have nothing left to shoot with. */
export default function reliefFund({ rooms, world }: GameServer): Feature {
  const timesToday = (player: Player) => {
    const { day, times } = reliefOf(player);
    return day === dayOf(world.now()) ? times : 0;
  };
  /** Pearls never count: without coins for another room, they can't be turned into any. */
  const canFireWarhead = (player: Player) =>
    warheadRooms.includes(rooms.seatOf(player)?.table.roomId ?? 0) &&
    player.cannonLevel >= warheadLevel &&
    FIREABLE_WARHEADS.some((name) => player.count(name));
  const isOpen = (player: Player) =>
    player.coins < relief.below && !canFireWarhead(player) && timesToday(player) < relief.timesPerDay;

  return {
    forPlayers: {
      CanReliveCoins: (player) => ({
        mark: canFireWarhead(player) ? HAS_WARHEADS : ELIGIBLE,
        canRevive: isOpen(player) ? relief.coins : 0,
      }),

      /** Responds with the new coin total. */
      GetReliveCoins(player) {
        if (!isOpen(player)) throw new Refusal(USED_UP);
        Object.assign(reliefOf(player), { day: dayOf(world.now()), times: timesToday(player) + 1 });
        player.change({ coin: relief.coins });
        return player.coins;
      },
    },
  };
}
