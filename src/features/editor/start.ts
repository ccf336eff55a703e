import { bus, stage } from '#engine';
import { gx, screens } from '#framework';
import { createManagers } from '#platform';
import { addPictures } from '#ui';
import FishEditor from './FishEditor.tsx';

/** Shows the editor. It runs without an account. */
export function startEditor() {
  addPictures();
  createManagers();
  // Its popups hold unsaved paths, which the back key would throw away.
  bus.offOwner(gx.GameManager);
  screens.setFiles({
    ToastDefault: () => import('#src/ui/services/ToastDefault.tsx'),
    WaitingSign: () => import('#src/ui/services/WaitingSign.tsx'),
  });
  stage.showScene(FishEditor.create());
}
