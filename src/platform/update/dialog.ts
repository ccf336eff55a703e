import { Popup, Toast } from '#framework';

const aboveEverything = () => Popup('ToastDialogPop').onLayer(Toast.getScript().node);

/**
 * Shows a dialog, queued behind other dialogs; with `canRefuse` it can be declined. Calls back exactly once. By default it
 * is above everything else, and outlasts a scene change.
 */
export function confirm(
  notice: string,
  answered: (isConfirmed: boolean) => void,
  canRefuse = false,
  popup = aboveEverything(),
) {
  let isConfirmed = false;
  popup
    .inTurn()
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
