import { Component, type Node, stage } from '#engine';
import { gx } from './gx.ts';
import { LAYERS, persistentLayer } from './layers.ts';
import { type ScreenName, screens } from './screens.ts';

const ALWAYS: ScreenName[] = ['FirstChargePop', 'ShopPop'];
/** Keyed by scene name, followed by the room ID for rooms. */
const FOR_SCENE: Record<string, ScreenName[]> = {
  HomeScene: ['ActivityPop', 'SignInPop'],
  GameScene2: ['FishDicePop', 'PokerPop'],
  GameScene3: ['FishDicePop'],
  GameScene5: ['FishDicePop'],
  GameScene7: ['FishDicePop'],
};
const OFF_SCREEN_X = 10000;

/** Holds prebuilt popups, scaled down and off screen. They return here when they close. */
class PopupCache extends Component {
  private readonly cached = new Map<string, Node>();

  override onLoad() {
    this.node.scale = 0.1;
    this.node.x = OFF_SCREEN_X;
  }

  getCachedPopup(name: string): Node | undefined {
    return this.cached.get(name);
  }

  /** Builds the popups that the current scene is likely to open, one in each frame. */
  preloadPopups(done: () => void) {
    this.node.x = 0;
    const names = [...ALWAYS, ...(FOR_SCENE[sceneKey()] ?? [])];
    const next = () => {
      const name = names.shift();
      if (!name) {
        this.node.x = OFF_SCREEN_X;
        done();
        return;
      }
      screens.load(name, (screen) => {
        if (screen) this.cached.set(name, this.node.addChild(screen.create()));
        this.nextFrame(next);
      });
    };
    next();
  }

  clear() {
    this.node.destroyChildren();
    this.cached.clear();
  }
}

function sceneKey() {
  const name = stage.scene?.name ?? '';
  return name === 'GameScene' ? name + gx.AccountManager?.roomConfig.enterRoomId : name;
}

export const popupCache = persistentLayer(PopupCache, LAYERS.popups - 1);
