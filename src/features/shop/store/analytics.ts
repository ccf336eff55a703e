import { stage } from '#engine';
import { gx, newBuryingPoint } from '#framework';

/** Some of the shop's analytics events count only in the lobby. */
export function reportInLobby(eventId: string, content?: Record<string, unknown>) {
  if (stage.scene?.name === 'HomeScene') newBuryingPoint(eventId, content);
}

/** The balances that the gift tab's analytics events carry. */
export function balances() {
  const { propsConfig, phoneConfig, jewels } = gx.account;
  return {
    jingdong_card: propsConfig.getPropByName('cardJD').propNum,
    Telephone_amount: phoneConfig.fragmentNum,
    diamond_num: jewels,
  };
}
