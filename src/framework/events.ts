import { defineEvent } from '#engine';

/** Emit this on the account to log the player out. */
export const EVENT_USER_LOGOUT = defineEvent('EVENT_USER_LOGOUT');

/** Emitted on the bus with the access token that a server has rejected. */
export const TOKEN_REFUSED = defineEvent<string>('token-refused');
