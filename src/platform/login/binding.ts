import { gx, Toast } from '#framework';
import { JEWEL } from '../account/props-config.ts';
import type { TokenReply } from '../host/operations.ts';
import { lastLogin } from './last-login.ts';

const DIAMONDS = { propId: JEWEL, propNumAdd: 20 };

/** Continues the session with the account that the visitor has just bound, and shows the gift for binding. */
export function celebrateBinding(token: TokenReply) {
  const { AccountManager: account, PopupManager: popups } = gx;
  if (!account) return;
  lastLogin.turnIntoAccount(account.userName, token.refreshToken);
  account.onGetToken(token);
  popups.showAwardTips([DIAMONDS], () => Toast('绑定成功').show());
}
