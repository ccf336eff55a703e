import { dateOf, gx, serverClock } from '#framework';

/** Returns whether this value is new for the key on this device, and records it. */
export function isFirstTime(key: string, value: string | number): boolean {
  const { GameManager: game } = gx;
  if (game.getLocalStorage(key) === String(value)) return false;
  game.setLocalStorage(key, value);
  return true;
}

/**
 * Today by the server's clock ("20260131") and by the device's own ("Sat Jan 31 2026"). Players' devices hold marks in
 * both formats, so a key keeps its clock.
 */
const today = {
  server: () => serverClock.dayStamp,
  device: () => dateOf().toDateString(),
};

type Clock = keyof typeof today;

/** Whether the key has been marked on this device since that clock's midnight. */
export const isMarkedToday = (key: string, clock: Clock) =>
  gx.GameManager.getLocalStorage(key) === today[clock]();

export const markToday = (key: string, clock: Clock) => gx.GameManager.setLocalStorage(key, today[clock]());

/** Returns whether the key has not been marked today, and marks it. */
export const isFirstToday = (key: string, clock: Clock) => isFirstTime(key, today[clock]());

/** How often something has happened on this device on the server's day. `add` counts once more for that day. */
export function timesToday(key: string) {
  const day = today.server();
  const [countedOn, count] = (gx.GameManager.getLocalStorage(key) ?? '').split(',');
  const times = countedOn === day ? Number(count) || 0 : 0;
  return { times, add: () => gx.GameManager.setLocalStorage(key, `${day},${times + 1}`) };
}
