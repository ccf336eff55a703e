import { isMarkedToday, markToday } from '#platform';
import { notifyBadge } from '#ui';

/** A badge that is raised each day and stays until the player opens their account privileges. */
export const PRIVILEGES_BADGE = 'ACCOUNT_RIGHT';
const SEEN_ON = 'RP_ACCOUNT_RIGHT';

export const hasSeenPrivilegesToday = () => isMarkedToday(SEEN_ON, 'server');

export function markPrivilegesSeen() {
  markToday(SEEN_ON, 'server');
  notifyBadge(PRIVILEGES_BADGE, false);
}
