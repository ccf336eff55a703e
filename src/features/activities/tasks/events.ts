import { defineEvent } from '#engine';

/** Bubbles up from a task row to its popup when the tasks have changed. */
export const REFRESH_CONTENT = defineEvent('refreshContent');

/** Sent on the bus when a task has been claimed from its row. */
export const REFRESH_TASK = defineEvent('refreshTask');
