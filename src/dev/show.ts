import { pictures, stage } from '#engine';
import { features, gx, Popup, type SceneName, type ScreenName, screens } from '#framework';
import { loadFonts } from '#ui';
import { showStage, useBrowserWorld } from '../engine/browser.ts';
import { prepareGame } from '../prepare.ts';
import { addSounds } from '../ui/sounds/studio.ts';
import { logIn } from './account.ts';
import { exposeGame } from './handle.ts';
import { type Sample, samples } from './samples.ts';
import { backdrop, sheets } from './sheets.tsx';

declare global {
  interface Window {
    /** Whether everything asked for has been fetched, so that a picture can be taken. */
    isComplete: () => boolean;
  }
}

/** Fills the page with one sheet, or with one screen and its sample data. */
export async function showAlone(name: string) {
  useBrowserWorld();
  addSounds();
  await Promise.all([prepareGame(), loadFonts()]);
  await showStage(document.body);
  exposeGame();
  const sheet = sheets[name];
  stage.showScene(sheet ? sheet() : backdrop());
  if (!sheet) {
    if (name !== 'LoginScene') await logIn();
    open(name as ScreenName, samples[name]);
  }
  window.isComplete = () => pictures.loading + screens.loading + features.loading === 0;
}

function open(name: ScreenName, sample?: Sample) {
  if (name.endsWith('Pop')) {
    Popup(name).show(sample);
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
