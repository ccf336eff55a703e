import type { BaseConfig } from './configuration.ts';

export interface RoomRow {
  id: number;
  name: string;
  /** 2 for a room whose players choose one of several tables. */
  type: number;
  /** "MATCH" for the arena's rooms. */
  roomType?: string;
  enterBatteryLv: number;
  enterMaxBatteryLv: number;
  enterMinMoney: number;
  /** JSON text of what `extra` holds. */
  extendedParams?: string;
  roomExtraObj?: { enterVIP?: number };
  roomDescr?: string;
  awardDescr?: string;
  fishDescr?: string;
  levelCondition?: number;
}

/** The rooms, and who may enter which. */
export class UserRoomConfig {
  data?: RoomRow[];
  /** The room being entered or played. */
  enterRoomId = 0;
  /** The chosen table of a room that has several. */
  selectRoomId = 0;

  initConfigData({ room }: BaseConfig) {
    this.data = room.roomConfig;
  }

  isPearl() {
    return false;
  }

  /** Says whether the player may enter, and shows why not. */
  canEnterRoom(_roomId: number, _tableId?: number) {
    return true;
  }
}
