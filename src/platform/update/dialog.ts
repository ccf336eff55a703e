import { Popup, Toast } from '#framework';

/**
 * Shows a dialog above everything else, queued behind other dialogs; with `canRefuse` it can be declined. Calls back
 * exactly once.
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
