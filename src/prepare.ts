import { screens } from '#framework';
import { addPictures } from '#ui';
import { screenFiles } from './screens.gen.ts';

/** What the game needs before its first scene, wherever it runs. */
export function prepareGame() {
  addPictures();
  screens.setFiles(screenFiles);
}
