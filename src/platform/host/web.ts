/*
 * Provides the host operations for a game in a browser page. Some return their result directly;
 * the others start work and report later under a response name, which the caller must be listening
 * for. Phone login and registration take two steps: the server grants a request token, which is
 * then exchanged for an access token. A visitor enters with the page's token if there is one,
 * otherwise through the refresh token kept from the previous visit.
 */
import { type Node, world } from '#engine';
import { CCGlobal, type HttpLink, SdkLinker } from '#framework';
import { payOnPage } from '../pay/on-page.ts';
import type { PlatformTable } from './operations.ts';
import {
  answer,
  askFor,
  type OwnAnswerName,
  ownCodes,
  refuse,
  relay,
  updateUserInfo,
} from './own-answers.ts';
import { describeDevice, type PageSettings } from './page-device.ts';
import { pageToken, storePageToken } from './page-token.ts';
import { exchangeToken, passwordDigest } from './platform-login.ts';

const PHONE = { appChannel: '400001', gameId: '10002' };
const DESKTOP = { appChannel: '200001', gameId: '10000' };

/** The host for a browser page. It implements the operations with requests to the platform server. */
export function openPageHost(settings: PageSettings): PlatformTable {
  // Must come before the operations are used, since `visitorLogin` and `autoLogin` read the page's
  // token.
  storePageToken();
  return {
    codes: ownCodes,
    isType: (type) => type === 'WEB',
    operations: {
      getDeviceInfo: () => JSON.stringify(describeDevice(settings, world.device.isMobile ? PHONE : DESKTOP)),
      getAppChannel: () => 'normal',
      // Null still counts as an answer: the request succeeds at once with a null detail. Undefined
      // would leave it waiting or end it as unanswered.
      getUpdateInfo: () => null,

      visitorLogin,
      // Confirms that visitors may log in and then logs the visitor in straight away. That second
      // result arrives separately, as 'RES_VISITOR_LOGIN'.
      canVisitorLogin() {
        world.after(100, () => {
          answer('RES_CAN_VISITOR_LOGIN', { msg: 1 });
          visitorLogin();
        });
      },
      autoLogin() {
        // The token is read when the second is over, not when the operation is called.
        world.after(1000, () => answer('RES_AUTO_LOGIN', { accessToken: pageToken() }));
      },
      // The response is named 'RES_SHARE', so a caller must listen for that name.
      thirdSdkAutoLogin() {
        world.after(1000, () => answer('RES_SHARE', { accessToken: CCGlobal.accessToken }));
      },
      phoneLogin(phone, password) {
        const login = { phone, password: passwordDigest(phone, password) };
        logIn('RES_PHONE_LOGIN', SdkLinker('WebPhoneLogin', login), (requestToken) => requestToken);
      },
      regisit(phone, password, sms, superPassword) {
        const account = {
          password: passwordDigest(phone, password),
          phone,
          sms,
          superPassword: passwordDigest(phone, superPassword),
        };
        logIn('RES_REGISIT', SdkLinker('SdkRegister', account), ({ requestToken }) => requestToken);
      },
      sendRegisitCode(phone) {
        // The server's reply is dropped; success is reported with an empty object.
        relay('RES_SEND_REGISIT_CODE', SdkLinker('SendRegisterSMS', { phone }), () => ({}));
      },
      sendUpdatePswCode(phone) {
        relay('RES_SEND_MODIFY_PASSWORD_CODE', SdkLinker('SendPasswordSMS', { phone }), () => ({}));
      },
      updateUserInfo,
      logOut: () => answer('RES_LOG_OUT', {}),

      gameOpenPay: payOnPage,
      copyText: (text) => world.copyText(text),
    },
    tweaks: {
      // A page can't close itself.
      loginAdapt(_service: Node, exit: Node) {
        exit.active = false;
      },
    },
  };
}

/**
 * The page's token already serves as an access token, so it is answered without asking the server.
 */
function visitorLogin() {
  const accessToken = pageToken();
  if (accessToken) answer('RES_VISITOR_LOGIN', { accessToken });
  else visit();
}

/** The storage key of this installation's visitor token, and the server's code for an invalid one. */
const VISITOR_KEY = 'VISITOR_TOKEN';
const NO_SUCH_PLAYER = 22;

/** Logs in as this installation's previous visitor, or as a new one. */
function visit() {
  // An empty string stands for "no previous visitor" and also rules out the retry below.
  const known = world.secrets.getItem(VISITOR_KEY) ?? '';
  askFor(
    'RES_VISITOR_LOGIN',
    exchangeToken(known),
    (login) => {
      // Each login replaces the stored token, so the next visit presents the latest one. A login
      // without a refresh token stores an empty string, and the next visit then starts as a new
      // visitor.
      world.secrets.setItem(VISITOR_KEY, login.refreshToken ?? '');
      answer('RES_VISITOR_LOGIN', login);
    },
    (message, code) => {
      // Retries at most once: the stored token is removed first, so `known` is empty in the second
      // call, and another code 22 is refused instead of looping.
      if (known && code === NO_SUCH_PLAYER) {
        world.secrets.removeItem(VISITOR_KEY);
        visit();
      } else {
        refuse('RES_VISITOR_LOGIN', message);
      }
    },
  );
}

/** Exchanges a login's request token for the game's access token. */
function logIn<Reply>(name: OwnAnswerName, link: HttpLink<Reply>, tokenOf: (reply: Reply) => string) {
  // Both steps report under the same name, so a refusal of either one reaches the caller's single
  // pending request.
  askFor(name, link, (reply) => relay(name, exchangeToken(tokenOf(reply)), (login) => login));
}
