import { stage } from '#engine';
import { screens } from '#framework';
import { addPictures } from '#ui';
import FishEditor from './FishEditor.tsx';

/** Shows the editor. It runs without an account or any of the game's managers. */
export function startEditor() {
  addPictures();
  screens.setFiles({
    ToastDefault: () => import('#src/ui/services/ToastDefault.tsx'),
    WaitingSign: () => import('#src/ui/services/WaitingSign.tsx'),
  });
  stage.showScene(FishEditor.create());
}
