import type { TokenReply } from './operations.ts';
import type { UserInfo } from './wechat.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The host identifies the player to the server itself. */
    bdSwanidAuth: { reply: { requestToken: string } };

    jdGetRequestToken: { body: { appId?: string; code: string }; reply: { requestToken: string } };

    SdkUpateUserInfo: {
      body: { receiverAddress: string; receiverName: string; receiverPhone: string };
    };

    SdkAccessToken: { body: { deviceType: number | string; requestToken: string }; reply: TokenReply };

    /** Returns a request token, to be exchanged for an access token. */
    WebPhoneLogin: { body: { phone: string; password: string }; reply: string };
    SdkRegister: {
      body: { password: string; phone: string; sms: string; superPassword: string };
      reply: { requestToken: string };
    };
    SendRegisterSMS: { body: { phone: string } };
    SendPasswordSMS: { body: { phone: string } };

    /** Returns a reusable login token. */
    GetWXLoginToken: { body: { appId?: string; code: string }; reply: string };
    WXLogin: {
      body: UserInfo & { appId?: string; token: string };
      reply: { statusCode?: number; requestToken: string };
    };
  }
}
