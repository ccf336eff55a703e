/*
 * Puts `UserArenaRankConfig` on the shared `gx` object when the feature starts.
 */
import { type Feature, gx } from '#framework';
import { UserArenaRankConfig } from './rank-config.ts';

export default {
  start() {
    gx.UserArenaRankConfig = UserArenaRankConfig;
  },
} satisfies Feature;
