import { gx } from '#framework';
import type { SignInInfo } from '#platform';
import type { SignReply } from './endpoints.ts';

export const signedDaysOf = ({ fishDaySignInfo }: Pick<SignInInfo, 'fishDaySignInfo'>) =>
  (fishDaySignInfo?.signInfo ?? '').split(',').filter(Boolean).map(Number);

/** Shows the New Year word of a sign-in, while that event runs. */
export function showWonWord({ wordTag }: SignReply) {
  if (wordTag && gx.account.initConfig.wordTagInitConfig) {
    gx.PopupManager.showSpringFestivalAwardHaveShadow(wordTag);
  }
}
