import { gx, Linker } from '#framework';
import type { SynthesisEntry } from './endpoints.ts';

/** Builds the request that exchanges phone credit. Used by both the shop's cell and the cash-out popup. */
export const synthesisRequest = ({ awardsId, fragmentId }: SynthesisEntry) =>
  Linker('GetNewSynthesis', { awardsId, fragmentId });

/** Reloads everything that a synthesis may have changed. */
export function refreshAfterSynthesis() {
  const account = gx.account;
  account.refreshAccount();
  account.phoneConfig.refreshData();
  account.propsConfig.updateUserProp();
}
