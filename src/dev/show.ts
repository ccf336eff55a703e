import { pictures, stage, world } from '#engine';
import {
  features,
  getUrlParams,
  gx,
  Popup,
  type SceneName,
  type ScreenName,
  screens,
  Transfer,
} from '#framework';
import { loadFonts } from '#ui';
import { showStage, useBrowserWorld } from '../engine/browser.ts';
import { prepareGame } from '../prepare.ts';
import { addSounds } from '../ui/sounds/studio.ts';
import { fetchToken, logIn } from './account.ts';
import { exposeGame } from './handle.ts';
import { type Sample, samples } from './samples.ts';
import { backdrop, sheets } from './sheets.tsx';
import { goToRoom, skipGreetings, skipRoomGuides, skipTutorial } from './shortcuts.ts';

declare global {
  interface Window {
    /** Whether everything asked for has been fetched, so that a picture can be taken. */
    isComplete: () => boolean;
  }
}

async function startEngine() {
  useBrowserWorld();
  addSounds();
  await Promise.all([prepareGame(), loadFonts()]);
  await showStage(document.body);
  exposeGame();
  if (getUrlParams().quiet === undefined) return;
  skipGreetings();
  skipRoomGuides();
  skipTutorial();
}

const isComplete = () => pictures.loading + screens.loading + features.loading === 0;

function whenInLobby(callback: () => void) {
  if (stage.scene?.find('HomeLayer')) callback();
  else world.after(100, () => whenInLobby(callback));
}

/** Starts the real game as a "new" player or a "veteran": in the lobby, or in the room of `&room=8`. */
export async function playAs(as: string) {
  if (!['new', 'veteran', 'extreme'].includes(as)) {
    throw new Error(`"play" is "new", "veteran" or "extreme", not "${as}".`);
  }
  await startEngine();
  stage.showScene(backdrop());
  const { room } = getUrlParams();
  if (room) {
    skipGreetings();
    skipTutorial();
    whenInLobby(() => goToRoom(Number(room)));
  }
  gx.GameManager?.onGetToken(await fetchToken(as));
  const hasArrived = () => (room ? gx.CannonManager?.own?.data : stage.scene?.name.endsWith('Scene'));
  window.isComplete = () => Boolean(hasArrived()) && !Transfer.transfer && isComplete();
}

/** Fills the page with one sheet, or with one screen and its sample data. */
export async function showAlone(name: string) {
  await startEngine();
  const sheet = sheets[name];
  stage.showScene(sheet ? sheet() : backdrop());
  if (!sheet) {
    if (name !== 'LoginScene') await logIn();
    open(name as ScreenName, samples[name]);
  }
  window.isComplete = isComplete;
}

function open(name: ScreenName, sample?: Sample) {
  if (name.endsWith('Pop')) {
    Popup(name).show(sample);
    return;
  }
  if (name === 'AbyssDuelScene') {
    // It needs its server's address first.
    gx.SceneManager?.enterAbyssDuelRoom();
    return;
  }
  if (name.endsWith('Scene')) {
    gx.SceneManager?.loadScene(name as SceneName);
    return;
  }
  screens.load(name, (screen) => {
    if (!screen) return;
    const root = (stage.scene ?? stage.root).addChild(screen.create());
    sample?.(root.script ?? root);
  });
}
