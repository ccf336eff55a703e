import { md5 } from 'js-md5';
import { SdkLinker } from '#framework';
import type { TokenReply } from './operations.ts';
import { Proxy as bridge } from './proxy.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    SdkAccessToken: { body: { deviceType: number; requestToken: string }; reply: TokenReply };
  }
}

/** Passwords leave the device only as this, super passwords too. */
export const passwordDigest = (phone: string, password: string) => md5(phone + password);

/** Asks for the token that opens the game, in exchange for the one that a login has yielded or that was kept since. */
export function exchangeToken(requestToken: string) {
  const deviceType = bridge.isType('ANDROID') ? 1 : bridge.isType('IOS') ? 2 : 3;
  return SdkLinker('SdkAccessToken', { deviceType, requestToken });
}
