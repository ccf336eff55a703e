import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';

/** Requests that come before the login. */
export default function startUp({ options }: GameServer): Feature {
  return {
    forAnyone: {
      // The files on this server are always the newest.
      HotUpdateNew: () => ({ keFuSwitch: 0 }),
      GetLoginCheck: () => ({
        isWeChatLogin: false,
        isQQLogin: false,
        isPhoneLogin: true,
        isYKLogin: Boolean(options.allowsVisitors),
        isSDKYKLogin: false,
        isSDKAccountLogin: false,
      }),
    },
  };
}
