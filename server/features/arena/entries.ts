import type { Sent } from '#src/framework/wire/message.ts';
import type { FightResultMsg } from '#src/room/messages/index.ts';
import { dayOf } from '../../kit/days.ts';
import { type Player, periodicState } from '../../kit/player.ts';
import type { Seat } from '../../room/seat.ts';
import type { Match } from '../../tables/arena.ts';
import type { Hunt } from './hunts.ts';

/** A play that has been paid for and not finished. It survives leaving the room, until the match closes. */
interface Play {
  shots: number;
  score: number;
  /** The points that the cannon's level has added so far. */
  levelBonus: number;
  /** The bonus for a repeated play, in percent. */
  repeatRate: number;
  lastShotAt: number;
  hunt?: Hunt;
}

/** A player's day in one match. */
interface Entry {
  joinCount: number;
  ticketsUsed: number;
  play?: Play;
  /** The result of the last finished play, until the player has seen it and left, or begins another play. */
  result?: Sent<typeof FightResultMsg.receive>;
  finishedAt?: number;
  /** Whether the match's card has offered to return to the play or its result. */
  isReturnOffered?: boolean;
}

const entriesOf = periodicState('arena', 1, (): Record<number, Entry> => ({}));

export function entryOf(player: Player, match: Match, now: number): Entry {
  const entries = entriesOf(player, now);
  entries[match.id] ??= { joinCount: 0, ticketsUsed: 0 };
  const entry = entries[match.id]!;
  if (hasPassed(match.end, now)) delete entry.play;
  return entry;
}

/** Whether the player at this seat was still connected when the result was sent. */
export const hasSeenResult = ({ connection, lastHeardAt }: Seat, { finishedAt = 0 }: Entry) =>
  connection !== undefined || lastHeardAt > finishedAt;

/** Whether a time of day, such as "23:55", has been reached. */
export const hasPassed = (time: string, now: number) => now >= new Date(`${dayOf(now)}T${time}`).getTime();

/** The bonus of the next play, in percent. */
export const repeatRateOf = ({ repeatBonus }: Match, { joinCount }: Entry) =>
  Math.min(joinCount * repeatBonus.step, repeatBonus.most);
