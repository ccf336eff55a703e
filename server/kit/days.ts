// In milliseconds.
export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** The local date of a time in milliseconds, as in "2020-11-06". */
export function dayOf(time: number): string {
  const date = new Date(time);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
}

/** The same local time some days later, also across daylight saving changes. */
export function daysLater(time: number, days: number): number {
  const date = new Date(time);
  return date.setDate(date.getDate() + days);
}

/** 1 for Monday to 7 for Sunday. */
export const weekdayOf = (time: number) => new Date(time).getDay() || 7;

/** Names a week by its Monday. */
export const weekOf = (time: number) => dayOf(daysLater(time, 1 - weekdayOf(time)));

/** Formats a time as the client parses it, as in "2020-11-06 08:30:00". */
export const timeText = (time: number) => `${dayOf(time)} ${new Date(time).toTimeString().slice(0, 8)}`;

/** Whole seconds since 1970, as heartbeats give the time. */
export const timestampOf = (time: number) => Math.floor(time / 1000);

/** A span of whole local days, in milliseconds since 1970. `end` is the start of the next round. */
export interface Round {
  start: number;
  end: number;
}

/** Rounds are counted from this Monday. */
const FIRST_ROUND = new Date(2024, 0, 1).getTime();

/** The round of `days` days that a time falls into: 1 gives the day, 7 the week from Monday. */
export function roundOf(days: number, time: number): Round {
  // Rounding absorbs the hour that daylight saving time adds or takes.
  const daysPassed = Math.round((new Date(time).setHours(0, 0, 0, 0) - FIRST_ROUND) / DAY);
  const start = daysLater(FIRST_ROUND, Math.floor(daysPassed / days) * days);
  return { start, end: daysLater(start, days) };
}
