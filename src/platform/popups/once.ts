import { dateOf, gx } from '#framework';

/** Formats a server time in seconds as a date, such as "20260131". */
export const dayOf = (seconds: number) => dateOf(seconds * 1000).format('yyyyMMdd');

/** Today by the device's own clock. */
export const deviceDay = () => dateOf().toDateString();

/** Returns whether this value is new for the key on this device, and records it. */
export function isFirstTime(key: string, value: string | number): boolean {
  const { GameManager: game } = gx;
  if (game.getLocalStorage(key) === String(value)) return false;
  game.setLocalStorage(key, value);
  return true;
}
