import type { ReplyOf } from '#src/framework/http/endpoints.ts';

/** The events that run at the moment. */
export const activities: ReplyOf<'GetActivityList'> = [];
