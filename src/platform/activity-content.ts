import { Component } from '#engine';
import { Popup } from '#framework';
import { notifyBadge } from '#ui';
import type { ActivityEntry } from './account/account-manager.ts';

/** The content area of the activity centre. A page is drawn around its origin. */
export const ACTIVITY_PAGE = { width: 920, height: 580 } as const;

/** Seconds for which a page is shown before its tab's badge is reset. */
const BADGE_DELAY = 0.2;

export const activityBadge = (activityId: number) => `Activity_${activityId}`;

/** The activity's fields that the activity centre sets on a page. */
export type ActivityFields = Required<Omit<ActivityEntry, 'order' | 'showType' | 'showStatus'>>;

/**
 * The script of a page of the activity centre. The centre sets the activity's fields and calls `initUI` once; the page
 * then lives, inactive while another tab is selected, until the centre closes. Pages are listed by activity type in
 * `src/features/activities/centre/pages.ts`.
 */
export abstract class ActivityContent extends Component implements ActivityFields {
  /** 0 on a page that is shown outside the centre. */
  activityId = 0;
  activityType = 0;
  activityName = '';
  bannerUrl = '';
  ruleUrl = '';
  canDrawAble = false;
  /** True keeps the tab's badge lit while there is something to claim; otherwise a visit clears it. */
  protected readonly badgeFollowsClaims: boolean = false;

  abstract initUI(): void;

  /** Runs when the player selects another tab or closes the centre. Timers and actions stop then, so end a running draw. */
  onLeave?(): void;

  override start() {
    this.after(BADGE_DELAY, () => {
      if (this.activityId)
        notifyBadge(activityBadge(this.activityId), this.badgeFollowsClaims && this.canDrawAble);
    });
  }

  /** The URL of the rule picture, or an empty string. Servers send a space for "none". */
  get rulePicture() {
    return this.ruleUrl.trim();
  }

  onBtnRule() {
    const { rulePicture } = this;
    if (rulePicture) Popup('RulePop').show((pop) => pop.showSptRule(rulePicture, () => pop.scrollToTop()));
  }
}
