import { gx, serverClock } from '#framework';
import { notifyBadge } from '#ui';

/** Comes back every day, until the player has looked at their account privileges. */
export const PRIVILEGES_BADGE = 'ACCOUNT_RIGHT';
const SEEN_ON = 'RP_ACCOUNT_RIGHT';

export const hasSeenPrivilegesToday = () => gx.GameManager?.getLocalStorage(SEEN_ON) === serverClock.dayStamp;

export function markPrivilegesSeen() {
  gx.GameManager?.setLocalStorage(SEEN_ON, serverClock.dayStamp);
  notifyBadge(PRIVILEGES_BADGE, false);
}
