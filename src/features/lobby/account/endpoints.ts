/**
 * Adds the request bodies of three account calls to the shared interface; the empty export makes
 * this a module, so the declaration extends that interface.
 */
export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    SdkUserQQVerify: { body: { qq: string } };
    EditUserSign: { body: { sign: string; userId: number } };
    /** Both passwords are digests. */
    BindAccountPhone: { body: { phone: string; sms: string; password: string; superPassword: string } };
  }
}
