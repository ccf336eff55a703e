/** The account's events, as in `this.listen(gx.AccountManager!, EVENT_COINS_CHANGE, …)`. */
export const EVENT_COINS_CHANGE = 'EVENT_COINS_CHANGE';
export const EVENT_JEWELS_CHANGE = 'EVENT_JEWELS_CHANGE';
export const EVENT_PEARLS_CHANGE = 'EVENT_PEARLS_CHANGE';
export const EVENT_PROPS_CHANGE = 'EVENT_PROPS_CHANGE';
/** The player's pieces of phone credit have grown. */
export const EVENT_PHONECHARGE_CHANGE = 'EVENT_PHONECHARGE_CHANGE';
export const EVENT_CANNONLEVEL_CHANGE = 'EVENT_CANNONLEVEL_CHANGE';
/** A cannon level was unlocked. The payload is its row. */
export const EVENT_CANNON_UPGRADE = 'EVENT_CANNON_UPGRADE';
export const EVENT_VIPLEVEL_CHANGE = 'EVENT_VIPLEVEL_CHANGE';
/** A new name or head. */
export const EVENT_USERINFO_CHANGE = 'EVENT_USERINFO_CHANGE';
/** The table of cannon skins has come. */
export const EVENT_REFRESH_BATTERY = 'EVENT_REFRESH_BATTERY';
/** Another skin was put on. */
export const EVENT_REFRESH_WQUIPMENT = 'EVENT_REFRESH_WQUIPMENT';
/** The whole account has been refreshed. The events above are emitted while other fields are still old. */
export const EVENT_REFRESH_ACCOUNT = 'EVENT_REFRESH_ACCOUNT';
/** Emitting this logs the player out. */
export const EVENT_USER_LOGOUT = 'EVENT_USER_LOGOUT';
