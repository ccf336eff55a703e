import { type Node, pictures, stage } from '#engine';
import { screens } from '#framework';
import { addPictures, loadFonts } from '#ui';
import { showStage, useBrowserWorld } from '../engine/browser.ts';
import { screenFiles } from '../screens.gen.ts';
import { type Sample, samples } from './samples.ts';
import { sheets } from './sheets.tsx';

declare global {
  interface Window {
    /** Whether everything asked for has been fetched, so that a picture can be taken. */
    isComplete: () => boolean;
  }
}

/** Fills the page with one sheet, or with one screen and its sample data. */
export async function showAlone(name: string) {
  useBrowserWorld();
  addPictures();
  screens.setFiles(screenFiles);
  window.isComplete = () => pictures.loading + screens.loading === 0;
  await loadFonts();
  await showStage(document.body);
  const sheet = sheets[name];
  if (sheet) stage.showScene(sheet());
  else screens.load(name, (screen) => screen && open(screen.create(), samples[name]));
}

function open(root: Node, sample?: Sample) {
  stage.showScene(root);
  sample?.(root.script ?? root);
}
