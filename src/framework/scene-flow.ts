import { bus, FILE_MISSING, type Node, type Screen, stage, world } from '#engine';
import { gx } from './gx.ts';
import { offerNewerVersion, reloadIfOutdated } from './newer-version.ts';
import { packages } from './packages.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { POPUP_FAILED, Popup } from './popup.ts';
import { Prefaber } from './prefaber.ts';
import { roomPackage } from './rooms.ts';
import { launchScene, SceneCanvas } from './scene-canvas.ts';
import type { SceneName, ScreenName, ScriptOf } from './screens.ts';
import { Toast } from './toast.ts';
import { Transfer } from './transfer.ts';
import { ExitRoomMsg } from './wire/exit-room-msg.ts';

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

const LOADING_FAILED = '加载失败，请检查网络后重试！';

/** Changes scenes and their layers. `gx.SceneManager` adds the ways into the rooms. */
export class SceneFlow {
  private homeLayer: ScreenName = MAIN_LAYER;
  private changes = 0;

  constructor() {
    bus.on(POPUP_FAILED, () => Toast(LOADING_FAILED).show(), this);
    bus.on(FILE_MISSING, () => offerNewerVersion(), this);
  }

  /**
   * The only way to change scenes: closes popups, leaves the room, and shows a transition screen until the new scene
   * is ready. If another scene is requested meanwhile, only that one loads. After a logout, that is the login scene.
   */
  loadScene(name: SceneName, launched?: () => void, layerLoaded?: (layer: unknown) => void) {
    const roomId = gx.AccountManager?.roomConfig.enterRoomId;
    packages.checkRemotePackage(
      name === 'GameScene' ? roomPackage(roomId) : name,
      () => this.changeScene(name, () => {}, launched, layerLoaded),
      () => this.onChangeEnd(),
    );
  }

  /** `prepare` runs once the player has left the old scene's room, whose last messages still need the old state. */
  protected changeScene(
    name: SceneName,
    prepare: () => void,
    launched?: () => void,
    layerLoaded?: (layer: unknown) => void,
  ) {
    // Entering a room takes requests, and the last response can arrive after the logout.
    if (name !== 'LoginScene' && gx.AccountManager?.isLoggedIn === false) return;
    const change = ++this.changes;
    const from = stage.scene?.name ?? 'LoginScene';
    stage.scene?.getComponent(SceneCanvas)?.dropLayers();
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

  /** For a scene that can't be used, since one of its parts hasn't loaded. */
  offerSceneAgain() {
    offerRetry(() => this.loadScene(stage.scene?.name as SceneName));
  }

  /** Called whenever a change has ended, with the new scene's name if that has launched. */
  protected onChangeEnd(_launched?: SceneName) {}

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
      const isLatest = change === this.changes;
      this.onChangeEnd(isLatest && isLaunched ? name : undefined);
      if (!isLatest) return;
      if (!isLaunched) {
        offerRetry(() => this.loadScene(name, launched, layerLoaded));
        return;
      }
      launched?.();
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
      const giveUp = canvas.whileValid(() => {
        if (!canvas.currLayer) this.loadLayer(MAIN_LAYER);
      });
      const tryAgain = canvas.whileValid(() => this.loadLayer(name, done));
      if (isDeclined && canGiveUp) giveUp();
      else offerRetry(tryAgain, canGiveUp ? giveUp : undefined);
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
    const add = (screen: Screen) => {
      if (!parent.isValid) return;
      // An earlier call may have been loading it too.
      if (!panel()) parent.addChild(screen.create(), 10000);
      open();
    };
    const fail = () => {
      if (parent.isValid) Toast(LOADING_FAILED).show();
    };
    // What the player has opened must not open long after the tap.
    Prefaber('HomeChat')
      .whenDeclined(() => {})
      .load(add, opens ? fail : undefined);
  }
}

/** If the files are gone because there is a newer version, only that helps. */
function offerRetry(retry: () => void, cancel?: () => void) {
  const tryAgain = () => {
    reloadIfOutdated();
    retry();
  };
  Toast(LOADING_FAILED).inTurn().dialogStyle().show(tryAgain, cancel);
}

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
