import { defineEvent } from '#engine';

/** Sent on the bus when an activity's award has been claimed, or has become claimable. */
export const FRESH_ACTIVITY_RED = defineEvent('FRESH_ACTIVITY_RED');
