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

/** Where the servers are. An empty address is the one that the game itself came from. */
export interface ServerAddresses {
  gameUrl: string;
  /** Accounts, mall, orders and payment. */
  platformUrl: string;
  /** Pictures. */
  fileUrl: string;
  /** Takes the place of `fileUrl` in a browser on a phone. */
  mobileFileUrl?: string;
  /** Takes error reports; without it none are sent. */
  dataUrl?: string;
}

/** What the client knows of its host, its servers and its login. */
class GlobalData {
  /** Absent until the host has answered. */
  appInfo: DeviceInfo | undefined;
  appChannel: number | undefined;
  /** Empty while nobody is logged in. */
  accessToken = '';
  /** The room server's address for the next room. */
  websocketUrl = '';
  /** The version of the client's own files. */
  gameVersion: string | undefined;
  /** Where the lists of remote packages lie. */
  subpackageVersionAddress: string | undefined;
  /** Where players reach the customer service: a number in a chat network. */
  customerService = '';
  HTTPURL: ServerAddresses = { gameUrl: '', platformUrl: '', fileUrl: '' };

  /** The system's name as the order and exchange servers know it. */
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
