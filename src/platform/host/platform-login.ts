import { md5 } from 'js-md5';
import { SdkLinker } from '#framework';
import { bridge } from './proxy.ts';

/** Passwords and super passwords leave the device only as this digest. */
export const passwordDigest = (phone: string, password: string) => md5(phone + password);

/** The platform's code for the device: the two apps have their own, and all other hosts share one. */
function deviceTypeOfHost() {
  if (bridge.isType('ANDROID')) return 1;
  return bridge.isType('IOS') ? 2 : 3;
}

/**
 * Exchanges a request token, from a login or from storage, for the game's access token. Only a mini-game host's own
 * login names another device type.
 */
export const exchangeToken = (requestToken: string, deviceType: number | string = deviceTypeOfHost()) =>
  SdkLinker('SdkAccessToken', { deviceType, requestToken });
