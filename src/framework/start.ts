import { bus, defineEvent, pictures, world } from '#engine';
import { CCGlobal, type DeviceInfo, type ServerAddresses } from './global.ts';
import { type ScreenName, screens } from './screens.ts';

/** Emitted once on the bus, when the host has provided the device info. Check `CCGlobal.appInfo` before waiting. */
export const GET_DEVICE_INFO = defineEvent('GET_DEVICE_INFO');

/** Screens that must be available offline. */
const PRELOADED_SCREENS: ScreenName[] = ['WaitingSign', 'ToastDefault', 'ToastDialogPop', 'TransferLayer'];

/** What the framework needs from the app or page that the client runs in. */
export interface Host {
  /** Calls back with the device info, as an object or a JSON string, synchronously or later. */
  getDeviceInfo(answer: (record: unknown) => void): void;
  /** Whether the host is of a kind such as "WEIXIN". */
  isType(type: string): boolean;
  /** Runs an operation without waiting for a result. An unsupported operation does nothing. */
  call(operation: string, ...args: unknown[]): void;
}

let host: Host | undefined;

export const isHostType = (type: string) => host?.isType(type) ?? false;
export const callHost = (operation: string, ...args: unknown[]) => host?.call(operation, ...args);

/** Initialises the services. The entry point awaits this before it shows the first scene. */
export function startFramework(options: { host: Host; servers: ServerAddresses }): Promise<void> {
  host = options.host;
  useServers(options.servers);
  host.getDeviceInfo(storeDeviceInfo);
  return Promise.all(PRELOADED_SCREENS.map(fetchScreen)).then(() => {});
}

/** Preloads a screen's file and starts loading its pictures. */
export function fetchScreen(name: ScreenName): Promise<void> {
  return new Promise((done) => {
    screens.load(name, (screen) => {
      done();
      screen?.create().destroy();
    });
  });
}

function useServers(servers: ServerAddresses) {
  const { fileUrl, mobileFileUrl } = servers;
  const { isBrowser, isMobile } = world.device;
  const onPhonePage = isBrowser && isMobile && mobileFileUrl;
  CCGlobal.HTTPURL = onPhonePage ? { ...servers, fileUrl: mobileFileUrl } : servers;
  pictures.remoteAddress = (url, noPrefix) => {
    if (!url.includes('http')) return noPrefix ? url : CCGlobal.HTTPURL.fileUrl + url;
    if (!onPhonePage || !fileUrl) return url;
    const plainUrl = fileUrl.replace('https:', 'http:');
    return url.replace(fileUrl, mobileFileUrl).replace(plainUrl, mobileFileUrl);
  };
}

function storeDeviceInfo(answer: unknown) {
  const info = readRecord(answer);
  if (!info) {
    console.error('The host returned invalid device info:', answer);
    return;
  }
  CCGlobal.appInfo = { ...info, gameId: Number(info.gameId), appChannel: Number(info.appChannel) };
  CCGlobal.appChannel = CCGlobal.appInfo.appChannel;
  bus.emits(GET_DEVICE_INFO);
}

function readRecord(answer: unknown): DeviceInfo | undefined {
  try {
    const record = typeof answer === 'string' ? JSON.parse(answer) : answer;
    return typeof record === 'object' && record !== null ? record : undefined;
  } catch {
    return undefined;
  }
}
