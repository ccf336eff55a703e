import { type Host, screens, startFramework } from '#framework';
import { addDigitFonts, addPictures } from '#ui';
import { screenFiles } from './screens.gen.ts';
import { servers } from './settings.ts';

/** What a page without a host of its own knows about itself. */
const page: Host = {
  getDeviceInfo: (answer) => answer({ gameId: 10000, appChannel: 0 }),
  isType: (type) => type === 'WEB',
  call: () => {},
};

/** What the game needs before its first scene, wherever it runs. */
export function prepareGame(): Promise<void> {
  addPictures();
  addDigitFonts();
  screens.setFiles(screenFiles);
  return startFramework({ host: page, servers });
}
