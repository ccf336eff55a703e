import { md5 } from 'js-md5';
import { SdkLinker } from '#framework';
import { bridge } from './proxy.ts';

/** Passwords and super passwords leave the device only as this digest. */
export const passwordDigest = (phone: string, password: string) => md5(phone + password);

/** The platform's codes for the hosts. */
const DEVICE_TYPES = { ANDROID: 1, IOS: 2, WEB: 3, WEIXIN: 4, BAIDU: '5', JD: '5' };

/** Exchanges a request token, from a login or from storage, for the game's access token. */
export function exchangeToken(requestToken: string) {
  const [, deviceType] = Object.entries(DEVICE_TYPES).find(([type]) => bridge.isType(type))!;
  return SdkLinker('SdkAccessToken', { deviceType, requestToken });
}
