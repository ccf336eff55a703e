import { dateOf, gx } from '#framework';

/** The day of a moment of the server's clock, given in seconds, as "20260131". */
export const dayOf = (seconds: number) => dateOf(seconds * 1000).format('yyyyMMdd');

/** Today by the device's own clock. */
export const deviceDay = () => dateOf().toDateString();

/** Returns whether this value is new for the key on this device, and records it. */
export function isFirstTime(key: string, value: string | number): boolean {
  const { GameManager: game } = gx;
  if (game?.getLocalStorage(key) === String(value)) return false;
  game?.setLocalStorage(key, value);
  return true;
}
