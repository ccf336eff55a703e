import { gx } from '#framework';
import { GameManager } from './game-manager.ts';
import { ChannelManager } from './host/channel-manager.ts';
import { PopupManager } from './popups/popup-manager.ts';
import { SceneManager } from './rooms/scene-manager.ts';

/** Creates the managers that exist from the start. The path editor has them too, since its fish are the room's. */
export function createManagers() {
  gx.ChannelManager = new ChannelManager();
  gx.SceneManager = new SceneManager();
  gx.PopupManager = new PopupManager();
  gx.GameManager = new GameManager();
}
