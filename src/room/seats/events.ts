import { defineEvent } from '#engine';

/** Emitted by every seat's node when this client becomes the robots' driver. */
export const ROBOT_CONTROL = defineEvent('robot-control');
/** Emitted by a seat's node when this client is not, or is no longer, its robot's driver. */
export const ROBOT_RELEASE = defineEvent('robot-release');
