/*
 * Answers the game's requests when it runs as a web page inside JD's app. The only host function
 * it uses is the one that leaves the page; device data comes from the page settings, and login
 * goes through the game's server with a code from the URL. Results are sent with `answer` and
 * `refuse`, as in a mini game.
 */
import { getUrlParams, SdkLinker, Toast } from '#framework';
import { payInJd } from '../pay/in-mini-games.ts';
import { hide, logInWithToken } from './mini-game.ts';
import type { PlatformTable } from './operations.ts';
import { answer, askFor, ownCodes, refuse, updateUserInfo } from './own-answers.ts';
import { describeDevice, type PageSettings } from './page-device.ts';

/** The part of the host's API that the client uses. */
export interface JdHost {
  miniProgram: { navigateBack(): void };
}

/**
 * Merged into the device description, since the page has no app to ask for these values.
 */
const EDITION = { appChannel: '120075', gameId: '10002' };

/** A page in JD's app. */
export const openJdHost = (host: JdHost, settings: PageSettings): PlatformTable => ({
  codes: ownCodes,
  isType: (type) => type === 'JD',
  tweaks: { exitButton: hide },
  operations: {
    getDeviceInfo: () => answer('UPDATE_DEVICE_INFO', describeDevice(settings, EDITION)),
    getAppChannel: () => 'jdgame',
    getUpdateInfo: () => null,

    thirdSdkAccountLogin() {
      const fail = (message?: string) => refuse('RES_THIRD_SDK_ACCOUNT_LOGIN', message);
      // The app passes its authorization code in the page's URL.
      const { code } = getUrlParams();
      // Without a code there is nothing to exchange, so the login is refused at once and no
      // request is sent.
      if (!code) {
        fail();
        return;
      }
      // Two steps: the server exchanges the code for a request token, and that token logs the
      // player in. Either failure ends in the same `fail`.
      askFor(
        'RES_THIRD_SDK_ACCOUNT_LOGIN',
        SdkLinker('jdGetRequestToken', { appId: settings.jdAppId, code }),
        ({ requestToken }) => logInWithToken('jd', requestToken, fail),
        fail,
      );
    },
    // The host has no session to end, so success is reported immediately to whoever waits for it.
    logOut: () => answer('RES_LOG_OUT', {}),
    updateUserInfo,

    gameOpenPay: payInJd,
    // Copying isn't offered here, and the player is told so.
    copyText: () => Toast('暂不支持复制').show(),
    exit: () => host.miniProgram.navigateBack(),
  },
});
