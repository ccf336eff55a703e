import { defineEvent } from '#engine';

/** Whoever sends this on the account logs the player out. */
export const EVENT_USER_LOGOUT = defineEvent('EVENT_USER_LOGOUT');

/** Sent on the bus with the access token that a server has refused. */
export const TOKEN_REFUSED = defineEvent<string>('token-refused');
