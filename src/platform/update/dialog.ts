import { Popup, Toast } from '#framework';

/**
 * Tells the player something over everything else, and waits until he has read it; with `canRefuse` he may also say no.
 * Other dialogs go first. Calls back exactly once.
 */
export function confirm(notice: string, answered: (isConfirmed: boolean) => void, canRefuse = false) {
  let isConfirmed = false;
  Popup('ToastDialogPop')
    .outsideClose(false)
    .inTurn()
    .onLayer(Toast.getScript().node)
    .finally(() => answered(isConfirmed))
    .show((dialog) =>
      dialog
        .setContent(notice)
        .onEnsure(() => {
          isConfirmed = true;
        })
        .onCancel(canRefuse ? () => {} : undefined),
    );
}
