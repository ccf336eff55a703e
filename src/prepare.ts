import { screens, startFramework } from '#framework';
import { openHost } from '#platform';
import { addDigitFonts, addPictures } from '#ui';
import { screenFiles } from './screens.gen.ts';
import { page, servers } from './settings.ts';

/** What the game needs before its first scene, wherever it runs. */
export function prepareGame(): Promise<void> {
  addPictures();
  addDigitFonts();
  screens.setFiles(screenFiles);
  return startFramework({ host: openHost(page), servers });
}
