/*
 * Registers the payment handler class when the feature starts.
 */
import { type Feature, gx } from '#framework';
import { ChargeHandler } from './charge-handler.ts';

export default {
  start() {
    gx.ChargeHandler = ChargeHandler;
  },
} satisfies Feature;
