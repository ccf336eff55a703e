/*
 * Answers the game's requests inside Baidu, where the client itself does the work that a native
 * app does elsewhere. Operations call the host's API or the game's server and then report through
 * `answer` or `refuse` under the response names that the game listens for. Login exchanges a
 * request token for a session in two steps, and the device description is collected from several
 * calls, of which some may fail.
 */
import { world } from '#engine';
import { Popup, SdkLinker } from '#framework';
import { payInBaidu } from '../pay/in-mini-games.ts';
import {
  type HostCallbacks,
  hostTypeCheck,
  logInWithToken,
  requestFromHost,
  sharedTweaks,
} from './mini-game.ts';
import type { PlatformTable } from './operations.ts';
import { answer, askFor, ownCodes, refuse, updateUserInfo } from './own-answers.ts';

/** The part of the host's API that the client uses. */
export interface BaiduHost {
  getSystemInfoSync(): { system: string };
  getLaunchOptionsSync(): { query?: object };
  getSwanId(callbacks: HostCallbacks<{ data: { swanid: string } }>): void;
  getNetworkType(callbacks: HostCallbacks<{ networkType: string }>): void;
  showToast(toast: { title: string }): void;
  setClipboardData(text: { data: string }): void;
  requestPolymerPayment(payment: HostCallbacks & { orderInfo: object }): void;
  getDownloadApp(callbacks: HostCallbacks): {
    onProgressChange(listener: (change: { progress: number }) => void): void;
    onStateChange(listener: (change: { state: unknown }) => void): void;
    startDownload(): void;
  };
}

/** The timeout for the host's device information, in milliseconds. */
const TIMEOUT = 3000;

/** A mini game in Baidu. */
export const openBaiduHost = (host: BaiduHost): PlatformTable => ({
  codes: ownCodes,
  isType: hostTypeCheck('BAIDU', () => host.getSystemInfoSync().system),
  corner: { width: 220, height: 50 },
  tweaks: sharedTweaks,
  operations: {
    getDeviceInfo: () => describeDevice(host),
    getAppChannel: () => 'baidugame',
    getUpdateInfo: () => null,

    thirdSdkAccountLogin() {
      // Serves both steps, the token request and the login that follows. The message appears in
      // the host's own toast and isn't passed on to `refuse`; an empty one shows nothing.
      const fail = (message: string) => {
        if (message) host.showToast({ title: message });
        refuse('RES_THIRD_SDK_ACCOUNT_LOGIN');
      };
      askFor(
        'RES_THIRD_SDK_ACCOUNT_LOGIN',
        SdkLinker('bdSwanidAuth'),
        ({ requestToken }) => logInWithToken('baidu', requestToken, fail),
        fail,
      );
    },
    updateUserInfo,

    gameOpenPay: payInBaidu(host),
    copyText: (data) => host.setClipboardData({ data }),
    openCSPage: () => Popup('CustomerServicePop').show(),

    downloadRemoteFile(listener) {
      const download = host.getDownloadApp({
        success: () => answer('DOWNLOAD_FILE', '下载完成'),
        // `||` also replaces an empty message, so the listener gets a readable text in either
        // case.
        fail: (error) => refuse('DOWNLOAD_FILE', error?.errMsg || '下载失败'),
      });
      download.onProgressChange(({ progress }) => listener.onProgressChange?.(progress));
      download.onStateChange(({ state }) => listener.onStateChange?.(state));
      // Started last, once both listeners are attached, so that no early progress or state is
      // missed.
      download.startDownload();
    },
  },
});

/** Responds with the device record, even if the host provides only part of it. */
function describeDevice(host: BaiduHost) {
  const system = host.getSystemInfoSync();
  const launchOptions = host.getLaunchOptionsSync();
  // The host's fields are spread first, so the fixed values below win over any of the same name.
  // The object is shared by the callbacks, which add `deviceId` and `net` to it as they arrive.
  const record: Record<string, unknown> = {
    ...system,
    os: system.system,
    gameId: '10002',
    appChannel: '120074',
    appVersion: '1.0.0.0',
    buildType: 'release',
    launchOptions,
    launchQuery: launchOptions.query,
  };
  const send = () => answer('UPDATE_DEVICE_INFO', record);
  // Runs after the id request whether that succeeded or failed, so a missing id doesn't cost the
  // network type. A failure here still sends the record, just without `net`.
  const requestNetwork = () =>
    requestFromHost<{ networkType: string }>(
      (callbacks) => host.getNetworkType(callbacks),
      ({ networkType }) => {
        record.net = networkType;
        send();
      },
      send,
    );
  requestFromHost<{ data: { swanid: string } }>(
    (callbacks) => host.getSwanId(callbacks),
    ({ data }) => {
      record.deviceId = data.swanid;
      requestNetwork();
    },
    requestNetwork,
  );
  // Covers a host that doesn't call back. If the id came but the network type is still pending
  // after 3000 ms, the record goes out with `deviceId` and without `net`.
  world.after(TIMEOUT, send);
}
