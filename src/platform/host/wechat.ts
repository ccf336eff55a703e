/*
 * Declares the part of WeChat's mini-game API that the client uses, and builds the table of
 * operations and layout tweaks on top of it. One `WechatLogin` serves the whole table:
 * `getUpdateInfo` has it obtain the player's identity, and `thirdSdkAccountLogin` later logs in
 * with what it remembers. The device description combines the system info, the launch query and
 * the page settings.
 */
import type { Node } from '#engine';
import { payInWechat } from '../pay/in-mini-games.ts';
import { deviceId } from './device-id.ts';
import { type HostCallbacks, hide, hostTypeCheck, moveDown, setMargin, sharedTweaks } from './mini-game.ts';
import type { PlatformTable } from './operations.ts';
import { ownCodes, updateUserInfo } from './own-answers.ts';
import type { PageSettings } from './page-device.ts';
import { WechatLogin } from './wechat-login.ts';

/** The player's identity, encrypted for the platform server. */
export interface UserInfo {
  /**
   * `signature` lets the server check `rawData`, and `iv` is needed to decrypt `encryptedData`, so
   * the four belong together and must come from the same result.
   */
  rawData: string;
  signature: string;
  encryptedData: string;
  iv: string;
}

/** A native button that the host draws over the game. */
export interface UserInfoButton {
  /**
   * The listener also hears of a refusal. Check that `errMsg` contains 'ok' before using the other
   * fields.
   */
  onTap(listener: (result: UserInfo & { errMsg: string }) => void): void;
  destroy(): void;
}

/** The part of the host's API that the client uses. */
export interface WechatHost {
  getSystemInfoSync(): {
    brand: string;
    model: string;
    system: string;
    windowWidth: number;
    windowHeight: number;
  };
  getLaunchOptionsSync(): { query?: { scene?: string; path?: string } };
  /**
   * Optional, as is `offShow`: check that it exists before calling it.
   */
  onShow?(listener: (launch: { scene: number | string }) => void): void;
  offShow?(listener: (launch: { scene: number | string }) => void): void;
  /**
   * A permission that the player has never been asked for is missing from `authSetting`, which
   * differs from a refused one, stored as false.
   */
  getSetting(callbacks: HostCallbacks<{ authSetting: Record<string, boolean | undefined> }>): void;
  getUserInfo(callbacks: HostCallbacks<UserInfo>): void;
  createUserInfoButton(look: { type: 'text'; text: string; style: object }): UserInfoButton;
  /**
   * Success means that the session from an earlier `login` is still valid, so a stored token may
   * be used again.
   */
  checkSession(callbacks: HostCallbacks): void;
  login(callbacks: HostCallbacks<{ code: string }>): void;
  showToast(toast: { title: string }): void;
  requestMidasPayment(payment: HostCallbacks & Record<string, unknown>): void;
}

const USUAL_CHANNEL = 120001;

/** A mini game in WeChat. */
export function openWechatHost(host: WechatHost, settings: PageSettings): PlatformTable {
  // Shared by the two operations below, because it keeps the player's identity between them.
  const login = new WechatLogin(host, settings.wechatAppId);
  return {
    codes: ownCodes,
    isType: hostTypeCheck('WEIXIN', () => host.getSystemInfoSync().system),
    corner: { width: 220, height: 70 },
    tweaks: {
      ...sharedTweaks,
      quitButton: moveDown(70),
      returnBtn: moveDown(70),
      buttonBack: (button: Node) => setMargin(button, 'top', 100),
      ruleBtn: (button: Node) => setMargin(button, 'top', 100),
      activityAdapt(hidden: Node, shown: Node) {
        hide(hidden);
        shown.active = true;
      },
    },
    operations: {
      getDeviceInfo: () => describeDevice(host, settings),
      getAppChannel: () => 'normal',
      // Also starts the authorization, as a side effect. The null is an immediate answer, so the
      // caller doesn't wait for the player's permission.
      getUpdateInfo() {
        login.authorize();
        return null;
      },
      // Returns nothing: the result follows as 'RES_THIRD_SDK_ACCOUNT_LOGIN'.
      thirdSdkAccountLogin: () => login.start(),
      updateUserInfo,
      gameOpenPay: payInWechat(host),
    },
  };
}

function describeDevice(host: WechatHost, settings: PageSettings) {
  const { brand, model, system } = host.getSystemInfoSync();
  // A launch without a query gives neither value. For the channel, `path` wins over `scene`: '5'
  // and '7' give 5, a lone scene '7' gives 7, and neither gives 120001.
  const { scene, path } = host.getLaunchOptionsSync().query ?? {};
  return JSON.stringify({
    appChannel: Number(path ?? scene ?? USUAL_CHANNEL),
    city: '',
    country: '',
    appId: settings.wechatAppId,
    deviceId: settings.deviceId || deviceId().replaceAll('-', ''),
    appVersion: '1.4.3.26',
    gameId: 10000,
    ip: '',
    manufacturer: brand,
    model,
    os: system,
    province: '',
  });
}
