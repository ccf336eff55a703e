import type { Emitter } from '#engine';

/**
 * Managers that are asked for already and still to be written. Whoever writes one takes its lines from here and declares
 * the real thing beside it.
 */
declare module './gx.ts' {
  interface Registry {
    /** Absent while nobody is logged in. */
    AccountManager?: Emitter & {
      userId: number;
      userName: string;
      userHead: string;
      coins: number;
      jewels: number;
      vipLevel: number;
      playerLevel: number;
      cannonLevel: number;
      isVisitor: boolean;
      /** A payment is under way. The payment itself sets it, and takes it back as soon as the host has answered. */
      isOpenPayCalled: boolean;
      roomConfig: { enterRoomId: number };
      /** Takes a new token of the same player. */
      onGetToken(login: { accessToken?: string }): void;
      /** Calls back `done` when the account is fresh, and then `ended`, whatever became of it. */
      refreshAccount(done?: () => void, ended?: () => void): void;
      /** Takes new totals of items. */
      onPropsChange(props: { propId: number; propNum: number }[]): void;
      /** Takes new totals of coins, diamonds and levels. */
      onPropertyChange(change: { propertys: { propertyType: number; value: number }[] }): void;
    };
    SceneManager?: { loadScene(name: string): void };
  }
}
