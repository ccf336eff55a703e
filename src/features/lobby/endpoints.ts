import type { PotInfo } from '#src/room/pots/pots.ts';

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The text of the speech bubble that advertises the arena. */
    msg?: string;
  }
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** A picture that advertises the happy rooms. */
    FightRoomMessage: { reply: { bombMsg?: string } };

    GetReceiveSeaGodAward: { reply: { propertyChange: { propertys: { changeValue: number }[] } } };

    GetPoolInfo: { body: { roomId: number }; reply: PotInfo };
  }
}
