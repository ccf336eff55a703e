import { defineEvent } from '#engine';

/** Sent on the round controller's node by the weapon whose last hit has ended. */
export const CROWN_BROKEN = defineEvent('crown-broken');
