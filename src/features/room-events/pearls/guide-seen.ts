import { gx } from '#framework';

const PREFERENCE = 'showPearlGuideActor';

/** The guide to the conversion shows until the player has seen a conversion. */
export const isGuideSeen = () => gx.GameManager.getItem(PREFERENCE) === '1';

export function noteGuideSeen() {
  if (!isGuideSeen()) gx.GameManager.setItem(PREFERENCE, 1);
}
