import {
  CCGlobal,
  gx,
  Linker,
  packages,
  roomPackage,
  SceneFlow,
  type SceneName,
  Toast,
  Transfer,
  usableRows,
} from '#framework';
import type { FishValue } from './endpoints.ts';

/** The fields of an arena match that are needed to enter it. */
interface Match {
  roomId: number;
  /** 1 for the daily match. */
  matchType: number;
}

/** The room that the player is in. The code that enters a room adds its own fields. */
export interface RoomData extends Partial<Match> {
  /** Whether it is an arena match, and of which type. */
  isFightRoom?: boolean;
  type?: 'daily' | 'award';
}

declare module '#src/framework/gx.ts' {
  interface Registry {
    SceneManager: SceneManager;
  }
}

/** Changes scenes, and enters the rooms, the arena's matches and the duel. */
export class SceneManager extends SceneFlow {
  /** Reset when the player is back in the lobby, or has logged out. */
  roomData: RoomData = {};
  /** The layer that the next room opens once it has loaded. */
  autoOpenLayer?: 'PokerTotalScore' | 'PokerLuckScore';
  /** Loaded before the first room. Scenes with fish copy them into the fish table. */
  fishValues?: FishValue[];
  /** From the tap until the room's scene has launched, or can't be. Further taps are ignored. */
  private isEntering = false;

  /** `failed` runs when the player may not enter or a request fails. The reason has already been shown. */
  enterGameRoom(roomId: number, tableId = 0, failed?: () => void) {
    if (this.isEntering) return;
    const fail = () => {
      this.endEntry();
      this.forgetOpenings();
      failed?.();
    };
    const roomConfig = gx.AccountManager?.roomConfig;
    if (!roomConfig?.canEnterRoom(roomId, tableId || undefined)) {
      fail();
      return;
    }
    this.isEntering = true;
    const enter = () =>
      this.changeScene('GameScene', () => {
        roomConfig.enterRoomId = roomId;
        roomConfig.selectRoomId = tableId;
        if (this.roomData.isFightRoom) this.roomData = {};
      });
    // If a table was chosen, the URL came with the list of tables.
    this.prepareRoom(roomId, () => (tableId ? enter() : this.loadWSUrl(enter, fail)), fail);
  }

  /** Signs up for a match of the arena and enters its room. */
  enterFightRoom(matchId: number, match: Match) {
    if (this.isEntering) return;
    this.isEntering = true;
    const enter = () =>
      this.changeScene('GameScene', () => {
        if (gx.AccountManager) gx.AccountManager.roomConfig.enterRoomId = match.roomId;
        const type = match.matchType === 1 ? 'daily' : 'award';
        this.roomData = Object.assign(match, { isFightRoom: true, type } as const);
      });
    // The sign-up costs a fee, so it comes last: then nothing can fail or be tapped between it and the scene change.
    const signUp = () => {
      let address: string | undefined;
      Linker('GetArenaSingUp', { matchId })
        .showLoading(true)
        .finally(() => (address ? enter() : this.endEntry()))
        .request((reply) => {
          address = reply?.ws;
          if (address) CCGlobal.websocketUrl = address;
          else this.onEnterRoomFail();
        });
    };
    this.prepareRoom(match.roomId, signUp, () => this.endEntry());
  }

  enterAbyssDuelRoom() {
    if (this.isEntering) return;
    this.isEntering = true;
    this.loadAbyssWSUrl(
      () => this.loadScene('AbyssDuelScene'),
      () => this.endEntry(),
    );
  }

  private endEntry() {
    this.isEntering = false;
  }

  /**
   * Requests the room server's address. Calls exactly one of the callbacks; a failure has already been shown to the
   * player.
   */
  loadWSUrl(done: () => void, failed?: () => void) {
    this.requestAddress('GetWebSocketUrl', done, failed);
  }

  loadAbyssWSUrl(done: () => void, failed?: () => void) {
    this.requestAddress('GetAbyssWebSocketUrl', done, failed);
  }

  private requestAddress(
    key: 'GetWebSocketUrl' | 'GetAbyssWebSocketUrl',
    done: () => void,
    failed?: () => void,
  ) {
    let address: string | undefined;
    Linker(key, { gameType: CCGlobal.appInfo?.gameId })
      .showLoading(true)
      .finally(() => {
        if (address) done();
        else failed?.();
      })
      .request(({ ws } = {}) => {
        address = ws;
        if (ws) CCGlobal.websocketUrl = ws;
        else this.onEnterRoomFail();
      }, 'ignore');
  }

  onEnterRoomFail() {
    Toast('获取房间入口失败').show();
  }

  /** Downloads the room's package and data. Calls exactly one of the callbacks; a failure changes no state. */
  private prepareRoom(roomId: number, done: () => void, failed?: () => void) {
    const loadValues = () => {
      if (this.fishValues) done();
      else
        this.loadFishValues(done, () => {
          Transfer.hide();
          failed?.();
        });
    };
    packages.checkRemotePackage(roomPackage(roomId), loadValues, () => failed?.());
  }

  /** Calls exactly one of the callbacks. */
  loadFishValues(done: () => void, failed: () => void) {
    // Without values the room would show no fish.
    Linker('GetFishConfig')
      .finally(() => (this.fishValues ? done() : failed()))
      .request((reply) => {
        this.fishValues = usableRows(reply?.fish);
        if (!this.fishValues) this.onEnterRoomFail();
      }, 'ignore');
  }

  /** Forgets what the next room was to open. */
  private forgetOpenings() {
    delete this.autoOpenLayer;
    if (gx.AccountManager) gx.AccountManager.taskConfig.openGameRoom = false;
  }

  protected override onChangeEnd(launched?: SceneName) {
    this.endEntry();
    if (launched !== 'LoginScene' && launched !== 'HomeScene') return;
    this.roomData = {};
    this.forgetOpenings();
  }
}
