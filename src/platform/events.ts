import { defineEvent } from '#engine';

/** Emitted on the bus when an activity's award has been claimed, or has become claimable. */
export const FRESH_ACTIVITY_RED = defineEvent('FRESH_ACTIVITY_RED');

/** The guide to a room's pot has ended. */
export const ROOM_POT_GUIDE_FINISH = defineEvent('ROOM_POT_GUIDE_FINISH');

/** The player has made their first exchange of phone credit. */
export const SYNTHETIC_SUCCESS = defineEvent('SyntheticSuccess');

/** A newcomer has cashed in their red tickets. */
export const DRAW_NEW_USER_TICKET_SUCCESS = defineEvent('DRAW_NEW_USER_TICKET_SUCCESS');

/** Emitted on the bus by the chat panel, with what somebody has said in the room's channel. */
export const ON_NEWROOM_MSG_RECEIVED = defineEvent<{ playerId?: number; msg: string }>(
  'ON_NEWROOM_MSG_RECEIVED',
);

/** Emitted by the cash-out popup's node after a withdrawal, with the master's remaining balance in fen. */
export const REFRESH_REMIND = defineEvent<number>('refreshRemind');

/** Emitted on the bus by the newbie task bar when a task is complete. */
export const ADD_TAP = defineEvent('ADD_TAP');

/** Emitted on the bus by the newbie task bar when a task's reward has been granted. */
export const NEWBIE_CLICK = defineEvent('NEWBIE_CLICK');

/** Emitted on the bus to end the guide's step that points at the newbie task bar, as `NEWBIE_CLICK` does. */
export const REMOVE_TAP = defineEvent('REMOVE_TAP');
