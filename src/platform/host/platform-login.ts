import { md5 } from 'js-md5';
import { SdkLinker } from '#framework';
import { bridge } from './proxy.ts';

/** Passwords leave the device only as this, super passwords too. */
export const passwordDigest = (phone: string, password: string) => md5(phone + password);

/** How the platform tells the hosts apart. */
const DEVICE_TYPES = { ANDROID: 1, IOS: 2, WEB: 3, WEIXIN: 4, BAIDU: '5', JD: '5' };

/** Asks for the token that opens the game, in exchange for the one that a login has yielded or that was kept since. */
export function exchangeToken(requestToken: string) {
  const [, deviceType] = Object.entries(DEVICE_TYPES).find(([type]) => bridge.isType(type))!;
  return SdkLinker('SdkAccessToken', { deviceType, requestToken });
}
