import { defineEvent } from '#engine';

/** Whoever sends this on the account logs the player out. */
export const EVENT_USER_LOGOUT = defineEvent('EVENT_USER_LOGOUT');
