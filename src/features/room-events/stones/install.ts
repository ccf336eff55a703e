/*
 * Publishes the `UserStoneConfig` class on `gx` when the feature starts.
 */
import { type Feature, gx } from '#framework';
import { UserStoneConfig } from './stone-config.ts';

export default {
  start() {
    gx.UserStoneConfig = UserStoneConfig;
  },
} satisfies Feature;
