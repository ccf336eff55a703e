import { ErrorCode, gx, Toast, type WebSocketLink } from '#framework';
import { EVENT_USER_LOGOUT } from '#platform';

/** Error codes that end the session. */
const FINAL = [11, 48];
const NO_NEWCOMER = 94;

/** Reacts to an error code of a room's or the duel's server. `toastCodes` are shown as a toast; unknown codes are ignored. */
export function handleErrorCode(link: WebSocketLink, code: number, toastCodes: readonly number[]) {
  const account = gx.account;
  if (toastCodes.includes(code)) Toast(ErrorCode[code]).show();
  else if (code === NO_NEWCOMER) account.isSprout = false;
  else if (FINAL.includes(code))
    link.onBreakoff({ error: ErrorCode[code]!, okCbk: () => account.emits(EVENT_USER_LOGOUT) });
}

/** Closes the link and lets the player choose between a retry and the lobby. */
export function offerRetry(link: WebSocketLink, okCbk: () => void, error?: string, code?: number) {
  link.onBreakoff({
    error,
    code,
    okBtnTxt: '再试一下',
    okCbk,
    noBtnTxt: '直接退出',
    noCbk: () => gx.SceneManager.loadScene('HomeScene'),
  });
}

/** For a server that can't be reached. */
export function offerToConnectAgain(link: WebSocketLink, retry = () => link.retryConnect()) {
  offerRetry(link, retry, '您与系统失去了联系，请稍后再试！');
}
