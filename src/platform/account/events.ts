import { defineEvent } from '#engine';
import type { CannonUpgrade } from './cannon-config.ts';

/** The account's events, as in `this.listen(gx.account, EVENT_COINS_CHANGE, …)`. */
export const EVENT_COINS_CHANGE = defineEvent('EVENT_COINS_CHANGE');
export const EVENT_JEWELS_CHANGE = defineEvent('EVENT_JEWELS_CHANGE');
export const EVENT_PEARLS_CHANGE = defineEvent('EVENT_PEARLS_CHANGE');
export const EVENT_PROPS_CHANGE = defineEvent('EVENT_PROPS_CHANGE');
/** The player's phone credit has increased. */
export const EVENT_PHONECHARGE_CHANGE = defineEvent('EVENT_PHONECHARGE_CHANGE');
export const EVENT_CANNONLEVEL_CHANGE = defineEvent('EVENT_CANNONLEVEL_CHANGE');
/** A cannon level was unlocked. The payload is its row. */
export const EVENT_CANNON_UPGRADE = defineEvent<CannonUpgrade>('EVENT_CANNON_UPGRADE');
export const EVENT_VIPLEVEL_CHANGE = defineEvent('EVENT_VIPLEVEL_CHANGE');
/** The name or the avatar has changed. */
export const EVENT_USERINFO_CHANGE = defineEvent('EVENT_USERINFO_CHANGE');
/** The table of cannon skins has loaded. */
export const EVENT_REFRESH_BATTERY = defineEvent('EVENT_REFRESH_BATTERY');
/** Another skin was equipped. */
export const EVENT_REFRESH_WQUIPMENT = defineEvent('EVENT_REFRESH_WQUIPMENT');
/** The whole account has been refreshed. The events above are emitted while other fields are still old. */
export const EVENT_REFRESH_ACCOUNT = defineEvent('EVENT_REFRESH_ACCOUNT');
/** The server's day has changed. The account has been refreshed since, and the activity list unless its request failed. */
export const EVENT_NEW_DAY = defineEvent('EVENT_NEW_DAY');
/** A shoal has begun, and no queen can be summoned until it ends. */
export const CANNOT_CALL_QUEEN = defineEvent('CANNOT_CALL_QUEEN');
export const CAN_CALL_QUEEN = defineEvent('CAN_CALL_QUEEN');
export { EVENT_USER_LOGOUT } from '#framework';
