import { Component, type Node, type Screen, stage } from '#engine';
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

  /** Loads the popups that the current scene is likely to open, and builds one in each frame. */
  preloadPopups(done: () => void) {
    this.node.x = 0;
    const names = [...ALWAYS, ...(FOR_SCENE[sceneKey()] ?? [])];
    const loaded: [ScreenName, Screen][] = [];
    const next = () => {
      const [name, screen] = loaded.shift() ?? [];
      if (!name || !screen) {
        this.node.x = OFF_SCREEN_X;
        done();
        return;
      }
      this.cached.set(name, this.node.addChild(screen.create()));
      this.nextFrame(next);
    };
    // The scene shows after them, so a lost connection must not hold it up. Requested at the same time, several that never
    // arrive cost the time of one.
    let missing = names.length;
    for (const name of names) {
      const take = (screen?: Screen) => {
        if (screen) loaded.push([name, screen]);
        if (--missing === 0) next();
      };
      screens.load(name, take, () => false);
    }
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
