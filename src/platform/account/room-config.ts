import {
  CCGlobal,
  gx,
  isHostType,
  isInRoom,
  Linker,
  NORMAL_ROOMS,
  type OnFailure,
  Popup,
  ROOM,
  roomOfMark,
  Toast,
  usableRows,
} from '#framework';
import { requestOnce } from '../ask.ts';
import { readRecord } from '../read-record.ts';
import type { BaseConfig } from './configuration.ts';
import { isOn } from './switch-config.ts';

/** A room as the server describes it. */
export interface RoomRow {
  id: number;
  name: string;
  /** 2 for a room whose players choose one of several tables. */
  type: number;
  /** "MATCH" for the arena's rooms. */
  roomType?: string;
  /** The cannon level required to enter, which is also the lowest that can be set there. */
  enterBatteryLv: number;
  /** The highest cannon level that can be set there. */
  enterMaxBatteryLv: number;
  enterMinMoney: number;
  /** `extra`, as JSON text. */
  extendedParams?: string;
  roomExtraObj?: { enterVIP?: number };
  roomDescr?: string;
  awardDescr?: string;
  fishDescr?: string;
  levelCondition?: number;
}

/** Optional room settings. */
interface RoomExtra {
  /** Selects what the room offers. `roomOfMark` reads it. */
  mark?: string;
  enterVIP?: number;
  openTime?: string;
  promptMsg?: string;
  /** One picture, or two separated by a comma. */
  background?: string;
  music?: number | string;
}

export type Room = RoomRow & { extra: RoomExtra };

/** A table of a room that has several. */
export interface RoomTable {
  id: number;
  roomConfigId: number;
  /** The number of seated players, out of four. */
  user: number;
}

const HAPPY_ROOMS: number[] = [ROOM.crystal, ROOM.pirate, ROOM.dragonBall, ROOM.vipDragonBall];
/** Rooms that can be closed to players whose cannon level is too high. */
const BEGINNERS_ROOMS: number[] = [ROOM.poker, ROOM.crystal, ROOM.pirate];
const TOO_STRONG = 10_000;
/** The minimum cannon level in the arena's award match. */
const AWARD_MATCH_LEVEL = 100;

/** The rooms, and who may enter which. */
export class UserRoomConfig {
  data?: Room[];
  /** The room being entered or played. */
  enterRoomId = 0;
  /** The chosen table of a room that has several. */
  selectRoomId = 0;

  initConfigData({ room }: Pick<BaseConfig, 'room'>) {
    const rows = usableRows(room.roomConfig);
    this.data = rows?.map((row) => ({ ...row, extra: readRecord(row.extendedParams) }));
  }

  refreshData(done?: () => void, failed?: OnFailure) {
    const link = Linker('GetRoomConfig').showMessage(false);
    requestOnce(
      () => this.data,
      link,
      (room) => this.initConfigData({ room }),
      done,
      failed,
    );
  }

  /** Which `ROOM` the player has entered, by its mark. It decides what the room offers. */
  get kind() {
    return roomOfMark(this.getEnterRoomConfig()?.extra.mark);
  }

  /** Whether the player is in the room where shots are paid with pearls. */
  isPearl() {
    return this.enterRoomId === ROOM.pearl && isInRoom();
  }

  /** What shots cost and catches pay, which is also the name of its picture. */
  get currency() {
    return this.isPearl() ? 'pearl' : 'coin';
  }

  // Room lists

  getRoomConfigById(id: number) {
    return this.data?.find((room) => room.id === id);
  }

  getEnterRoomConfig() {
    return this.getRoomConfigById(this.enterRoomId);
  }

  getNormalRoomsConfig() {
    return this.offered(NORMAL_ROOMS);
  }

  getHappyRoomsConfig() {
    return this.offered(HAPPY_ROOMS);
  }

  getRoomsIntroduceConfig() {
    return this.offered([...NORMAL_ROOMS, ...HAPPY_ROOMS]);
  }

  /** In WeChat, every list is one room shorter. */
  private offered(ids: readonly number[]) {
    const shown = isHostType('WEIXIN') ? ids.slice(0, -1) : ids;
    return shown.flatMap((id) => this.getRoomConfigById(id) ?? []);
  }

  /** The normal room that follows the given one. The last room returns itself. */
  getNextNormalRoom(id = this.enterRoomId) {
    const next = NORMAL_ROOMS[NORMAL_ROOMS.indexOf(id) + 1] ?? id;
    return this.getRoomConfigById(next);
  }

  /** All rooms sorted by their highest cannon level, with the arena's rooms first and the VIP rooms last. */
  getRoomConfigByMaxLevel() {
    const group = ({ roomType, extra }: Room) => (roomType === 'MATCH' ? 0 : extra.enterVIP ? 2 : 1);
    return [...(this.data ?? [])].sort(
      (a, b) => group(a) - group(b) || a.enterMaxBatteryLv - b.enterMaxBatteryLv,
    );
  }

  // Entry requirements

  isRoomUnlcoked(id: number) {
    const room = this.getRoomConfigById(id);
    return room !== undefined && gx.account.ownCannonLevel >= room.enterBatteryLv;
  }

  /** The best room that the player can enter now. */
  get defaultRoomId() {
    return this.bestOf(this.data);
  }

  get defaultNormalRoomId() {
    return this.bestOf(this.getNormalRoomsConfig());
  }

  private bestOf(rooms: Room[] = []) {
    const { ownCannonLevel, coins } = gx.account;
    const [best] = rooms
      .filter(
        ({ id, roomType, extra, enterBatteryLv, enterMinMoney }) =>
          roomType !== 'MATCH' &&
          !extra.enterVIP &&
          // The pearl room isn't played with coins.
          id !== ROOM.pearl &&
          ownCannonLevel >= enterBatteryLv &&
          coins >= enterMinMoney &&
          !(isReservedForBeginners(id) && ownCannonLevel >= TOO_STRONG),
      )
      .sort((a, b) => b.enterBatteryLv - a.enterBatteryLv || b.enterMinMoney - a.enterMinMoney);
    return best?.id ?? ROOM.first;
  }

  /**
   * Returns whether the player may enter, and shows the reason if not. A room with several tables needs one chosen
   * first.
   */
  canEnterRoom(roomId: number, tableId?: number): boolean {
    const room = this.getRoomConfigById(roomId);
    if (!room) return false;
    const { ownCannonLevel, coins, vipLevel } = gx.account;
    const { type, enterBatteryLv, enterMinMoney, roomExtraObj } = room;
    const enterVIP = roomExtraObj?.enterVIP ?? 0;
    const isForBeginners = isReservedForBeginners(roomId);
    const lacksCoins = coins < enterMinMoney;
    const shortage = `您的金币不足${enterMinMoney}，无法进入该房间哦`;

    if (isForBeginners && lacksCoins) return refuse(shortage);
    if (ownCannonLevel < enterBatteryLv) {
      Popup('RoomIntroducePop').show((pop) => pop.init(room));
      return false;
    }
    if (isForBeginners) return ownCannonLevel < TOO_STRONG || refuse('您已经是大神啦，无法进入新手场哦');
    if (vipLevel < enterVIP) return refuse(`您的VIP等级不足${enterVIP}，无法进入该房间哦`);
    if (lacksCoins) return refuse(shortage);
    if (type !== 2 || tableId) return true;
    offerTables();
    return false;
  }

  /** The cannon level with which the player enters the room. */
  getRoomCannonLevel() {
    const { coins, cannonLevel, cannonConfig } = gx.account;
    switch (gx.SceneManager.roomData.type) {
      case 'daily':
        return 1;
      case 'award': {
        const affordable =
          cannonConfig.CANNON_LEVEL_VALUE.filter((level) => level <= coins / 100).at(-1) ?? 0;
        return Math.max(AWARD_MATCH_LEVEL, Math.min(cannonLevel, affordable));
      }
      default:
        return cannonConfig.lowestLevel;
    }
  }
}

const isReservedForBeginners = (id: number) => BEGINNERS_ROOMS.includes(id) && isOn('entryLevelLimit');

function refuse(reason: string) {
  Toast(reason).show();
  return false;
}

function offerTables() {
  Linker('GetSelectRoomConfig')
    .showLoading(true)
    .request(({ ws, room } = {}) => {
      if (!ws) {
        gx.SceneManager.onEnterRoomFail();
        return;
      }
      CCGlobal.websocketUrl = ws;
      Popup('SelectRoom').show((pop) => pop.init(room));
    }, 'ignore');
}
