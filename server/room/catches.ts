import { fishKinds } from '#src/room/fish/kinds.ts';
import type { CatchEvent } from '../kit/events.ts';
import { bigWin } from '../tables/catches.ts';
import { gainExperience } from './levels.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';

export const typeOf = ({ kind }: Fish) => fishKinds[kind].type;

/** The average worth of a catch with its prizes, as a multiple of its coins. */
export const totalWorthOf = ({ kind }: Fish) => fishKinds[kind].totalWorth ?? 1;

export const isReserved = ({ kind }: Fish) => fishKinds[kind].reserved === true;

/** Removes a fish that has been paid for from the sea, grants experience and emits the events. */
export function catchFish(seat: Seat, fish: Fish, how: Pick<CatchEvent, 'by' | 'stake' | 'coins'>) {
  const { player, table } = seat;
  table.sea.remove(fish);
  const levelUp = gainExperience(player, fish.value);
  if (levelUp) seat.report(levelUp);
  if (seat.isRobot) return;
  const event = { player, seat, fish, ...how };
  table.host.events.emit('catch', event);
  const isBig = how.coins >= Math.max(bigWin.coins, bigWin.multiple * how.stake);
  if (isBig && how.by !== 'warhead') table.host.events.emit('bigWin', event);
}
