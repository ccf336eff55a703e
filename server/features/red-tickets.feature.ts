import { RedPacketTaskButtonMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { countsOf, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { randomBetween } from '../room/chance.ts';
import { on } from '../room/connection.ts';
import type { Seat } from '../room/seat.ts';
import { redTickets } from '../tables/red-tickets.ts';
import { isNewcomer } from './tasks/progress.ts';

const NO_NEWCOMER = 94;
/** Seconds by which a claim may be early, since the previous one may have been delayed by the network. */
const TOLERANCE = 3;

const ringOf = playerState('redTickets', () => ({ secondsUsed: 0 }));

/** The red tickets that newcomers earn by time in the rooms. */
export default function redTicketRing({ events, world }: GameServer): Feature {
  const { least, most, period, allowance } = redTickets;
  /** When each seat's current period began. */
  const starts = new WeakMap<Seat, number>();
  events.on('seatTaken', ({ seat }) => starts.set(seat, world.now()));

  function claim(seat: Seat) {
    const { player } = seat;
    const now = world.now();
    if (!isNewcomer(player, now)) throw new Refusal(NO_NEWCOMER);
    const ring = ringOf(player);
    const waited = (now - (starts.get(seat) ?? now)) / 1000;
    if (ring.secondsUsed >= allowance || waited < period - TOLERANCE) return;
    const amount = randomBetween(world, least, most);
    player.change({ redPacketTicket: amount });
    ring.secondsUsed += period;
    starts.set(seat, now);
    const [total] = countsOf({ redPacketTicket: player.count('redPacketTicket') });
    seat.send(RedPacketTaskButtonMsg, { ...total, propNumAdd: amount, packetTime: ring.secondsUsed });
  }

  return {
    room: { handlers: [on(RedPacketTaskButtonMsg, claim)] },
    // The task button shows its ring only for versions from 1.1.1 to 1.1.3.
    status: (player) => ({ userTaskVersion: '1.1.3', userSendRedTickterSumTime: ringOf(player).secondsUsed }),
    userConfig: () => ({ autoSendRedTickterSumTime: allowance, autoSendRedTickterTime: period }),
  };
}
