import { gx, serverClock } from '#framework';
import { notifyBadge } from '#ui';

/** A badge that is raised each day and stays until the player opens their account privileges. */
export const PRIVILEGES_BADGE = 'ACCOUNT_RIGHT';
const SEEN_ON = 'RP_ACCOUNT_RIGHT';

export const hasSeenPrivilegesToday = () => gx.GameManager.getLocalStorage(SEEN_ON) === serverClock.dayStamp;

export function markPrivilegesSeen() {
  gx.GameManager.setLocalStorage(SEEN_ON, serverClock.dayStamp);
  notifyBadge(PRIVILEGES_BADGE, false);
}
