/*
 * Turns a heartbeat reply into the state of the hundred mission's badge.
 */
import type { HeartBeatReply } from '#src/framework/http/endpoints.ts';
import { notifyBadge } from '#ui';

export const HUNDRED_BADGE = 'HUNDRED_MISSION';

/**
 * A missing reply counts as no bounty and passes false.
 */
export const updateBadge = (beat?: HeartBeatReply) => notifyBadge(HUNDRED_BADGE, Boolean(beat?.bounty));
