/** In milliseconds. */
export const DAY = 24 * 60 * 60 * 1000;

/** Names the day on which a time in milliseconds falls here, as in "2020-11-06". */
export function dayOf(time: number): string {
  const date = new Date(time);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
}

/** The same hour so many days later, also where clocks are changed in between. */
export function daysLater(time: number, days: number): number {
  const date = new Date(time);
  return date.setDate(date.getDate() + days);
}

/** 1 for Monday to 7 for Sunday. */
export const weekdayOf = (time: number) => new Date(time).getDay() || 7;

/** Names a week by its Monday. */
export const weekOf = (time: number) => dayOf(daysLater(time, 1 - weekdayOf(time)));
