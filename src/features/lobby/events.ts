import { defineEvent } from '#engine';

/** Emitted by the bottom menu's node when it has started the greeting popups. */
export const SHOW_LOGIN_POP = defineEvent('show-login-pop');
/** Emitted by the main layer's node on a tap on the background. Open menus then close. */
export const CLOSE_PANEL = defineEvent('closePanel');
/** Emitted on the bus when the prize for downloading the app has been drawn. */
export const GUIDE_AWARD_DRAWED = defineEvent('GUIDE_AWARD_DRAWED');
/** Emitted on the main layer when the settings panel opens (true) or closes (false). */
export const SETTINGS_TOGGLE = defineEvent<boolean>('settings-toggle');
