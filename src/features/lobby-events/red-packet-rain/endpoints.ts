import type { ItemCount } from '#ui';

/** The next or running rain. The times are the server's, in milliseconds; without both there is no rain. */
export interface RainWindow {
  startTime?: number;
  endTime?: number;
  packetNum?: number;
  /** The address of the rule picture. */
  img?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetRedPacketConfig: { reply: { redpacket?: RainWindow } | undefined };
    /** Milliseconds from now. */
    GetRedPacketInfo: { reply: { startTime: number; endTime: number } };
    /** Only the first entry counts. */
    SnatchRedPacket: { reply: { propInfos?: ItemCount[] } | undefined };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    redpacket?: RainWindow;
  }
}
