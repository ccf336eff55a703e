import { dateOf, gx, serverClock } from '#framework';
import { EVENT_REFRESH_ACCOUNT } from '../account/events.ts';

/** How long the chance gift stays available, in seconds. */
const CHANCE_SECONDS = 1800;

/** Preference keys: when the day's offer began, in seconds, and the day of the last purchase. */
const startKey = (vipLevel: number) => `BROKEN_TIME_STAMP_${vipLevel}`;
const purchaseKey = (vipLevel: number) => `CHANCE_${vipLevel}_DATE`;

/** Formats a server time in seconds as a date, such as "20260131". */
const dayOf = (seconds: number) => dateOf(seconds * 1000).format('yyyyMMdd');

/** Whether the chance gift is available. The first check of a day opens it for half an hour. */
export function isChanceOpen(vipLevel: number, now: number): boolean {
  const game = gx.GameManager;
  const start = Number(game.getItem(startKey(vipLevel)));
  if (!start || dayOf(start) !== dayOf(now)) {
    game.setItem(startKey(vipLevel), now);
    return true;
  }
  return chanceSecondsLeft(now) > 0;
}

/** The seconds left of the chance gift at a given server time; 0 without an offer. */
export function chanceSecondsLeft(now: number): number {
  const game = gx.GameManager;
  const { vipLevel } = gx.account;
  const start = Number(game.getItem(startKey(vipLevel)));
  const today = dayOf(now);
  if (!start || dayOf(start) !== today || game.getItem(purchaseKey(vipLevel)) === today) return 0;
  return Math.max(0, start + CHANCE_SECONDS - now);
}

/** Notes the purchase for today, so that the gift isn't offered again. */
export function rememberChancePurchase() {
  const { AccountManager: account, GameManager: game } = gx;
  if (!account) return;
  const key = purchaseKey(account.vipLevel);
  const today = serverClock.dayStamp;
  game.setItem(key, today);
  // The refresh that follows a payment may bring preferences from before this change.
  account.once(EVENT_REFRESH_ACCOUNT, () => game.getItem(key) !== today && game.setItem(key, today));
}
