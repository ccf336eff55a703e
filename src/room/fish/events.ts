import { defineEvent } from '#engine';
import type { Fish } from './fish.ts';

/** Emitted by the fish manager's node, like the three below, when a fish starts on its path. */
export const FISH_BEGIN = defineEvent<Fish>('fish-begin');
/** A fish is wholly on screen for the first time. */
export const FISH_BOXED = defineEvent<Fish>('fish-boxed');
/** The player has caught a fish. */
export const FISH_CAUGHT = defineEvent<Fish>('fish-caught');
/** A fish has gone and returns to its pool. */
export const FISH_FINISH = defineEvent<Fish>('fish-finish');

/** Emitted on the fish manager's node by the poker panel, when the player holds a suit for the first time. */
export const POKER_ID_GET = defineEvent('POKER_ID_GET');

/** Emitted by the freeze layer's node when the ice has gone. */
export const FREEZE_FINISH = defineEvent('freeze-finish');
