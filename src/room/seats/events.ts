import { defineEvent } from '#engine';

/** Sent by every seat's node when this client is to play for the robots. */
export const ROBOT_CONTROL = defineEvent('robot-control');
/** Sent by a seat's node when this client does not play for its robot, or no longer. */
export const ROBOT_RELEASE = defineEvent('robot-release');
