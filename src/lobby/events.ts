import { defineEvent } from '#engine';

/** Sent by the bottom menu's node when it has started the opening popups. */
export const SHOW_LOGIN_POP = defineEvent('show-login-pop');
/** Sent by the main layer's node on a tap that hits nothing: open menus fold away. */
export const CLOSE_PANEL = defineEvent('closePanel');
/** Sent on the bus when the prize for downloading the app has been drawn. */
export const GUIDE_AWARD_DRAWED = defineEvent('GUIDE_AWARD_DRAWED');
/** Sent on the main layer when the settings fold opens (true) or closes (false). */
export const SETTINGS_TOGGLE = defineEvent<boolean>('settings-toggle');
