import { stage } from '#engine';
import { Linker, Popup, Toast } from '#framework';

/** The server's code for a player who has no calabash to buy. */
export const NONE_LEFT = 101;

export const calabashLink = () => Linker('GetCalabash').showMessage(false);

export function showCalabashFailure(message: string, code?: number) {
  if (code !== NONE_LEFT) Toast(message).show();
}

/** Opens the next calabash, if there is one, unless the player has left the scene by then. */
export function offerNextCalabash(seconds: number, onFailure?: typeof showCalabashFailure) {
  const { scene } = stage;
  calabashLink().request((list) => {
    if (!list?.length) return;
    Popup.getScript().after(seconds, () => {
      if (stage.scene !== scene) return;
      Popup('CalabashPop')
        .inTurn()
        .show((pop) => pop.initData(list));
    });
  }, onFailure ?? 'ignore');
}
