import { defineEvent } from '#engine';
import type { PropCoolDown } from './PropCoolDown.tsx';

/** Emitted by a prop button's node when it is tapped, also while it is cooling down or locked. */
export const BUTTON_CLICK = defineEvent('button-click');
/** Emitted by a prop button's node when it has been held for two seconds. */
export const BUTTON_HOLD = defineEvent('button-hold');
/** Emitted by the control manager's node when the player turns on a button's auto-use. */
export const AUTO_USE = defineEvent<PropCoolDown>('autouse');
