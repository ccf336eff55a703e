import { gx, launchScene } from '#framework';
import { showStage, useBrowserWorld } from './engine/browser.ts';
import { editionTitle } from './platform/host/edition.ts';
import { prepareGame } from './prepare.ts';
import { loadFonts } from './ui/fonts.ts';
import { addSounds } from './ui/sounds/studio.ts';

// Not top-level await: with it the bundler stops merging shared modules, and the first screen needs a hundred files.
async function main() {
  useBrowserWorld();
  addSounds();
  await Promise.all([prepareGame(), loadFonts()]);
  document.title = editionTitle();

  // The canvas stays hidden, over the page's matching background, until the login scene has loaded.
  const arrival = new Promise((done) => launchScene('LoginScene', done));
  const { canvas } = await showStage(document.getElementById('game') as HTMLElement);
  canvas.hidden = true;
  // From here on, the game itself says what can't be loaded.
  document.querySelector('#game > a')?.remove();
  if (import.meta.env.DEV) (await import('./dev/handle.ts')).exposeGame();
  const hasArrived = await arrival;
  canvas.hidden = false;
  // `loadScene` shows the error and offers a retry.
  if (!hasArrived) gx.SceneManager.loadScene('LoginScene');
}

main();
