import { world } from '#engine';
import { type HttpLink, SdkLinker } from '#framework';
import { ask } from '../ask.ts';
import { payOnPage } from '../pay/on-page.ts';
import { answerCodes } from './codes.ts';
import { deviceId } from './device-id.ts';
import type { PlatformTable } from './operations.ts';
import { keepPageToken, pageToken } from './page-token.ts';
import { exchangeToken, passwordDigest } from './platform-login.ts';
import { Proxy as bridge } from './proxy.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Gives a token to be exchanged. */
    WebPhoneLogin: { body: { phone: string; password: string }; reply: string };
    SdkRegister: {
      body: { password: string; phone: string; sms: string; superPassword: string };
      reply: { requestToken: string };
    };
    SendRegisterSMS: { body: { phone: string } };
    SendPasswordSMS: { body: { phone: string } };
    SdkUpateUserInfo: {
      body: { receiverAddress: string; receiverName: string; receiverPhone: string };
    };
  }
}

/** What a page can't find out about its device by itself. */
export interface PageSettings {
  /** Takes the place of the number that each installation makes up. */
  deviceId?: string;
  ip: string;
}

/** A browser page. It has nobody to ask but the platform's server, and answers for it. */
export function openPageHost(settings: PageSettings): PlatformTable {
  keepPageToken();
  return {
    codes: answerCodes,
    isType: (type) => type === 'WEB',
    operations: {
      getDeviceInfo: () => describeDevice(settings),
      getAppChannel: () => 'normal',
      getUpdateInfo: () => null,

      visitorLogin() {
        const accessToken = pageToken();
        if (accessToken) answer('RES_VISITOR_LOGIN', { accessToken });
        else visit();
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
        relay('RES_SEND_REGISIT_CODE', SdkLinker('SendRegisterSMS', { phone }), () => ({}));
      },
      sendUpdatePswCode(phone) {
        relay('RES_SEND_MODIFY_PASSWORD_CODE', SdkLinker('SendPasswordSMS', { phone }), () => ({}));
      },
      updateUserInfo(receiverAddress, receiverName, receiverPhone) {
        const receiver = { receiverAddress, receiverName, receiverPhone };
        relay('RES_MODIFY_USER_RECEIVE_INFO', SdkLinker('SdkUpateUserInfo', receiver), () => ({
          msg: '修改成功',
        }));
      },
      logOut: () => answer('RES_LOG_OUT', {}),

      gameOpenPay: payOnPage,
      copyText: (text) => world.copyText(text),
    },
    tweaks: {
      // A page can't close itself.
      loginAdapt(_service, exit) {
        exit!.active = false;
      },
    },
  };
}

function describeDevice({ deviceId: set, ip }: PageSettings) {
  const { isMobile } = world.device;
  return JSON.stringify({
    appChannel: isMobile ? '400001' : '200001',
    city: '',
    country: '',
    deviceId: set || deviceId(),
    appVersion: '1.0.6',
    gameId: isMobile ? '10002' : '10000',
    ip,
    manufacturer: 'samsung',
    model: 'SM-G9350',
    os: 'android 5.1.1',
    province: '',
    lon: 0,
    lat: 0,
    net: 'wifi',
  });
}

/** Where this installation keeps its visitor's token, and what the server says when it is good for nothing any more. */
const VISITOR_KEY = 'VISITOR_TOKEN';
const NO_SUCH_PLAYER = 22;

/** Lets the player in as the visitor that he has been here before, or else as a new one. */
function visit() {
  const known = world.secrets.getItem(VISITOR_KEY) ?? '';
  ask(
    exchangeToken(known).showMessage(false),
    (login) => {
      world.secrets.setItem(VISITOR_KEY, login.refreshToken ?? '');
      answer('RES_VISITOR_LOGIN', login);
    },
    (message, code) => {
      if (known && code === NO_SUCH_PLAYER) {
        world.secrets.removeItem(VISITOR_KEY);
        visit();
      } else {
        refuse('RES_VISITOR_LOGIN', message);
      }
    },
  );
}

type Name = keyof typeof answerCodes;

const answer = (name: Name, reply: object) => bridge.onSuccess(answerCodes[name], JSON.stringify(reply));
const refuse = (name: Name, message: string) => bridge.onFailed(answerCodes[name], message);

/** Answers with what the server's answer means. Of a refusal, the player hears from whoever has asked. */
function relay<Reply>(name: Name, link: HttpLink<Reply>, read: (reply: Reply) => object) {
  ask(
    link.showMessage(false),
    (reply) => answer(name, read(reply)),
    (message) => refuse(name, message),
  );
}

/** Exchanges what a login has yielded for the token that opens the game. */
function logIn<Reply>(name: Name, link: HttpLink<Reply>, tokenOf: (reply: Reply) => string) {
  ask(
    link.showMessage(false),
    (reply) => relay(name, exchangeToken(tokenOf(reply)), (login) => login),
    (message) => refuse(name, message),
  );
}
