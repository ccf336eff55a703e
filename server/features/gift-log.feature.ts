/*
 * Keeps daily totals of the gifts a player gave and received. `logGift` adds to the newest day,
 * and the two requests read one day in one direction. Both sides use `dayOf` as the key, so a gift
 * is found under the day it was logged.
 */
import type { GameServer } from '../game-server.ts';
import { isCount } from '../kit/checks.ts';
import { dayOf, daysLater, timeText } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { countsOf, type Items, type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';

const KEPT_DAYS = 3;

type Direction = 'given' | 'received';
type DayLog = Record<Direction, Items> & { day: string };

const logOf = playerState('giftLog', () => ({ days: [] as DayLog[] }));

/** Adds a gift to today's totals of one of its two players. */
export function logGift(player: Player, direction: Direction, item: keyof Items, count: number, now: number) {
  const log = logOf(player);
  const day = dayOf(now);
  // Newest day first, and only days with gifts get an entry. After gifts on days 1, 5 and 6, one
  // on day 7 drops day 1.
  if (log.days[0]?.day !== day)
    log.days = [{ day, given: {}, received: {} }, ...log.days].slice(0, KEPT_DAYS);
  const totals = log.days[0]![direction];
  totals[item] = (totals[item] ?? 0) + count;
}

/** What a player has given and received on each of the last days. */
export default function giftLog({ world }: GameServer): Feature {
  function read(player: Player, direction: Direction, type: unknown) {
    if (!isCount(type, KEPT_DAYS)) throw new Refusal(`只保留${KEPT_DAYS}天的记录`);
    // Type 1 is today, and type 3 is two days ago. A day without an entry gives an empty list.
    const time = daysLater(world.now(), 1 - type);
    const totals = logOf(player).days.find(({ day }) => day === dayOf(time))?.[direction];
    return { date: timeText(time), resultList: countsOf(totals ?? {}) };
  }

  return {
    forPlayers: {
      WarheadGiveLog: (player, { type }) => read(player, 'given', type),
      WarheadReceiveLog: (player, { type }) => read(player, 'received', type),
    },
  };
}
