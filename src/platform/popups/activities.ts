import { gx, Popup, type ScriptOf } from '#framework';
import { loadThrough } from '#ui';
import type { ActivityEntry } from '../account/account-manager.ts';

/** Requests the activity list for an open centre, and selects the first tab of a type, or else the first of all. */
export function fillActivityPop(pop: ScriptOf<'ActivityPop'>, type?: number) {
  loadThrough(
    pop,
    // `failed` also runs after `done`, and then changes nothing.
    (done, failed) => gx.account.refreshActivityList(true, done, failed),
    (list: ActivityEntry[]) => {
      pop.tabData = list;
      const position = pop.initTab().findIndex(({ activityType }) => activityType === type);
      pop.setFirstState(Math.max(position, 0));
    },
  );
}

/** Opens the activity centre, at the tab of an activity type if one is given. */
export function showActivityPop(type?: number, onClose?: () => void) {
  Popup('ActivityPop').show((pop) => fillActivityPop(pop, type), onClose);
}
