import { deviceId } from './device-id.ts';

/** Settings for a browser page, which has no app to provide them. */
export interface PageSettings {
  /** Overrides the generated installation id. */
  deviceId?: string;
  ip: string;
  /** The game's app ids at the mini-game hosts. */
  wechatAppId?: string;
  jdAppId?: string;
}

/** The default device record, for hosts that provide none. */
export const describeDevice = (
  { deviceId: set, ip }: PageSettings,
  { appChannel, gameId }: { appChannel: string; gameId: string },
) => ({
  appChannel,
  city: '',
  country: '',
  deviceId: set || deviceId(),
  appVersion: '1.0.6',
  gameId,
  ip,
  manufacturer: 'samsung',
  model: 'SM-G9350',
  os: 'android 5.1.1',
  province: '',
  lon: 0,
  lat: 0,
  net: 'wifi',
});
