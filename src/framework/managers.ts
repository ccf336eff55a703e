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
      cannonLevel: number;
      roomConfig: { enterRoomId: number };
      refreshAccount(done?: () => void): void;
      /** Takes new totals of items. */
      onPropsChange(props: { propId: number; propNum: number }[]): void;
      /** Takes new totals of coins, diamonds and levels. */
      onPropertyChange(change: { propertys: { propertyType: number; value: number }[] }): void;
    };
    SceneManager?: { loadScene(name: string): void };
  }
}
