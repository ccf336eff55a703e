import { propNames } from '#src/ui/items.ts';
import { dayOf } from '../days.ts';
import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { type Player, playerState } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { relief } from '../tables/relief.ts';

const USED_UP = 42;

/** Items that must be used up before relief is granted. */
const HAS_WARHEADS = 1;
const HAS_PEARLS = 2;

const warheads = Object.values(propNames).filter((name) => name.startsWith('warhead'));

const reliefOf = playerState('relief', () => ({ day: '', times: 0 }));

/** Helps players who have nothing left to shoot with. */
export default function reliefFund({ world }: GameServer): Feature {
  const timesToday = (player: Player) => {
    const { day, times } = reliefOf(player);
    return day === dayOf(world.now()) ? times : 0;
  };
  const markOf = (player: Player) =>
    warheads.some((name) => player.count(name)) ? HAS_WARHEADS : player.count('pearl') ? HAS_PEARLS : 0;
  const isOpen = (player: Player) =>
    player.coins < relief.below && !markOf(player) && timesToday(player) < relief.timesPerDay;

  return {
    forPlayers: {
      CanReliveCoins: (player) => ({
        mark: markOf(player),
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
