import type { LoginCheckReply } from '../host/channel-manager.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    SdkConfirmNewPwd: { body: { phone: string; password: string; superPassword: string } };
    SdkConfirmNewSupPwd: { body: { phone: string; sms: string; superPassword: string } };

    /** The ways to log in that the server allows to this device. */
    GetLoginCheck: {
      body: { appId?: number; deviceNum?: string; appVersion?: string };
      reply: LoginCheckReply;
    };

    SdkGetLoginSMS: { body: { phone: string } };
    /** Gives a token to be exchanged. */
    SdkSMSLogin: { body: { phone: string; sms: string }; reply: string };
  }
}
