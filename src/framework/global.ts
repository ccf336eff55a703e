import { world } from '#engine';

/** The host's description of itself and the device. Hosts may add their own fields. */
export interface DeviceInfo {
  /** The edition: 10000, 10001 or 10002. */
  gameId: number;
  /** The distribution channel. */
  appChannel: number;
  deviceId?: string;
  appVersion?: string;
  model?: string;
  os?: string;
  ip?: string;
  net?: string;
  lon?: number;
  lat?: number;
  appId?: string;
  [more: string]: unknown;
}

/** The servers' base URLs. An empty one means the page's own origin. */
export interface ServerAddresses {
  gameUrl: string;
  /** Accounts, mall, orders and payment. */
  platformUrl: string;
  /** Pictures. */
  fileUrl: string;
  /** Replaces `fileUrl` in mobile browsers. */
  mobileFileUrl?: string;
  /** Receives error reports; without it none are sent. */
  dataUrl?: string;
}

/** Global state: the host, the server addresses and the login. */
class GlobalData {
  /** `undefined` until the host has responded. */
  appInfo: DeviceInfo | undefined;
  appChannel: number | undefined;
  /** Empty while nobody is logged in. */
  accessToken = '';
  /** The room server's address for the next room. */
  websocketUrl = '';
  /** The version of the client's own files. */
  gameVersion: string | undefined;
  /** The URL of the remote packages' manifests. */
  subpackageVersionAddress: string | undefined;
  /** The customer service's account number in a chat network. */
  customerService = '';
  HTTPURL: ServerAddresses = { gameUrl: '', platformUrl: '', fileUrl: '' };

  /** The platform name that the order and exchange servers expect. */
  get platform() {
    return { ios: 'IOS', android: 'ANDROID', other: 'WAP' }[world.device.system];
  }
}

export const CCGlobal = new GlobalData();

/** True on developers' machines: no hot update, no cached configuration. */
export function isDebugMode() {
  const { system, isBrowser, isMobile } = world.device;
  return system === 'other' || (isBrowser && !isMobile);
}
