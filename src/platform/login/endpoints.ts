import type { LoginCheckReply } from '../host/channel-manager.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    SdkConfirmNewPwd: { body: { phone: string; password: string; superPassword: string } };
    SdkConfirmNewSupPwd: { body: { phone: string; sms: string; superPassword: string } };

    /** The login methods that the server allows for this device. */
    GetLoginCheck: {
      body: { appId?: number; deviceNum?: string; appVersion?: string };
      reply: LoginCheckReply;
    };

    SdkGetLoginSMS: { body: { phone: string } };
    /** Returns a request token, to be exchanged for an access token. */
    SdkSMSLogin: { body: { phone: string; sms: string }; reply: string };
  }
}
