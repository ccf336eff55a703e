import { type Node, stage, world } from '#engine';
import { CCGlobal } from './global.ts';
import { gx } from './gx.ts';
import type { FishValue } from './http/endpoints.ts';
import { Linker } from './http/linker.ts';
import { usableRows } from './http/lists.ts';
import { packages } from './packages.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { Popup } from './popup.ts';
import { Prefaber } from './prefaber.ts';
import { ROOM } from './rooms.ts';
import { launchScene, SceneCanvas } from './scene-canvas.ts';
import type { SceneName, ScreenName, ScriptOf } from './screens.ts';
import { Toast } from './toast.ts';
import { Transfer } from './transfer.ts';
import { ExitRoomMsg } from './wire/exit-room-msg.ts';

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

declare module './gx.ts' {
  interface Registry {
    SceneManager: SceneManager;
  }
}

/** The transition screen for each scene change: the kind of its texts, or `undefined` for none. */
const covers: Record<string, string | undefined> = {
  // No transition screen: the login background stays visible.
  LoginSceneToHomeScene: undefined,
  HomeSceneToLoginScene: undefined,
  HomeSceneToGameScene: 'prepare',
};

export const MAIN_LAYER = 'HomeLayer';

/** Milliseconds to wait for the server's exit confirmation, and then for its remaining messages. */
const EXIT_TIMEOUT = 3000;
const EXIT_DELAY = 300;

/** Changes scenes and enters rooms. */
export class SceneManager {
  /** Reset when the player is back in the lobby, or has logged out. */
  roomData: RoomData = {};
  /** The layer that the next room opens once it has loaded. */
  autoOpenLayer?: 'PokerTotalScore' | 'PokerLuckScore';
  /** Loaded before the first room. Scenes with fish copy them into the fish table. */
  fishValues?: FishValue[];
  private homeLayer: ScreenName = MAIN_LAYER;
  private changes = 0;
  /** From the tap until the room's scene has launched, or can't be. Further taps are ignored. */
  private isEntering = false;

  // Entering a room

  /** `failed` runs when the player may not enter or a request fails. The reason has already been shown. */
  enterGameRoom(roomId: number, tableId = 0, failed?: () => void) {
    if (this.isEntering) return;
    const fail = () => {
      this.endEntry();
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

  // Scenes

  /**
   * The only way to change scenes: closes popups, leaves the room, and shows a transition screen until the new scene
   * is ready. If another scene is requested meanwhile, only that one loads.
   */
  loadScene(name: SceneName, launched?: () => void, layerLoaded?: (layer: unknown) => void) {
    const roomId = gx.AccountManager?.roomConfig.enterRoomId;
    packages.checkRemotePackage(
      name === 'GameScene' ? roomPackage(roomId) : name,
      () => this.changeScene(name, () => {}, launched, layerLoaded),
      () => this.endEntry(),
    );
  }

  /** `prepare` runs once the player has left the old scene's room, whose last messages still need the old state. */
  private changeScene(
    name: SceneName,
    prepare: () => void,
    launched?: () => void,
    layerLoaded?: (layer: unknown) => void,
  ) {
    const change = ++this.changes;
    const from = stage.scene?.name ?? 'LoginScene';
    const route = `${from}To${name}`;
    const cover = route in covers ? covers[route] : 'default';
    Popup.getScript().clearPopups();
    if (cover) Transfer.setTips(cover).show();
    leaveRoom(from, () => {
      if (change !== this.changes) return;
      // Bullets in flight and winnings that were still being shown leave the client's totals behind the server's.
      if (from !== 'LoginScene' && from !== 'HomeScene') gx.AccountManager?.refreshUntilAnswered();
      prepare();
      this.launch(name, change, launched, layerLoaded);
    });
  }

  private launch(
    name: SceneName,
    change: number,
    launched?: () => void,
    layerLoaded?: (layer: unknown) => void,
  ) {
    const base = Transfer.progress;
    // The second half of a room's loading bar is for preloading its fish.
    const share = name === 'GameScene' ? 0.5 : 1;
    const advance = (loaded: number, total: number) => {
      if (total <= 1) return;
      const progress = (base + (loaded / total) * (1 - base)) * share;
      Transfer.progress = Math.max(progress, Transfer.progress);
    };
    const end = (isLaunched: boolean) => {
      this.endEntry();
      if (change !== this.changes) return;
      if (!isLaunched) {
        offerRetry(() => this.loadScene(name, launched, layerLoaded));
        return;
      }
      launched?.();
      if (name === 'LoginScene' || name === 'HomeScene') this.roomData = {};
      if (name === 'LoginScene') {
        Transfer.hide();
      } else if (name === 'HomeScene') {
        this.loadLayer(this.homeLayer, layerLoaded);
        this.homeLayer = MAIN_LAYER;
      }
    };
    launchScene(name, end, advance);
  }

  /** Replaces the scene's current layer. */
  loadLayer<Name extends ScreenName>(name: Name, done?: (layer: ScriptOf<Name>) => void) {
    const canvas = stage.scene?.getComponent(SceneCanvas);
    if (!canvas) {
      console.error('Please use [SceneCanvas] instead of [Canvas]!');
      return;
    }
    canvas.loadLayer(name, done, (isDeclined) => {
      // Cancelling must leave a layer on the screen: the current one, or else the main one.
      const canGiveUp = canvas.currLayer !== undefined || name !== MAIN_LAYER;
      const giveUp = () => {
        if (!canvas.currLayer) this.loadLayer(MAIN_LAYER);
      };
      if (isDeclined && canGiveUp) giveUp();
      else offerRetry(() => this.loadLayer(name, done), canGiveUp ? giveUp : undefined);
    });
  }

  /** Sets the layer on which the lobby opens the next time. */
  setHomeShowLayer(name: ScreenName): this {
    this.homeLayer = name;
    return this;
  }

  /** Adds the chat panel to a scene and optionally opens it. A scene has only one panel, and so one connection. */
  openChatRoom(parent: Node, opens: boolean) {
    const panel = () => parent.find('HomeChat')?.getScript<ScriptOf<'HomeChat'>>();
    const open = () => {
      const chat = panel();
      if (opens && chat) whenPicturesLoaded(chat.node, () => chat.isValid && chat.onChatOpen('right'));
    };
    if (panel()) return open();
    Prefaber('HomeChat').load((screen) => {
      if (!parent.isValid) return;
      // An earlier call may have been loading it too.
      if (!panel()) parent.addChild(screen.create(), 10000);
      open();
    });
  }
}

const offerRetry = (retry: () => void, cancel?: () => void) =>
  Toast('加载失败，请检查网络后重试！').inTurn().dialogStyle().show(retry, cancel);

/** Each room has its own package, except that the two dragon ball rooms share one. */
const roomPackage = (roomId?: number) =>
  `GameScene${roomId === ROOM.vipDragonBall ? ROOM.dragonBall : roomId}`;

/** Tells the room server that the player is leaving, and waits briefly for its confirmation. */
function leaveRoom(scene: string, done: () => void) {
  const { WSLinkManager: link } = gx;
  if (scene !== 'GameScene' || !link?.connected) {
    done();
    return;
  }
  let hasLeft = false;
  const leave = () => {
    if (hasLeft) return;
    hasLeft = true;
    done();
  };
  world.after(EXIT_TIMEOUT, leave);
  link.once(ExitRoomMsg, () => world.after(EXIT_DELAY, leave));
  link.send(ExitRoomMsg);
}

/** Whether the player is in a fishing room; with an id, in that room. */
export const isInRoom = (roomId?: number) =>
  stage.scene?.name === 'GameScene' && (!roomId || gx.AccountManager?.roomConfig.enterRoomId === roomId);
