import { deviceId } from './device-id.ts';

/** What the game can't find out by itself, outside an app. */
export interface PageSettings {
  /** Takes the place of the number that each installation makes up. */
  deviceId?: string;
  ip: string;
  /** The game's own numbers at the hosts of its mini games. */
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
