import { gx, Popup } from '#framework';

/** The preference of a player who doesn't want to be asked before diamonds are spent. */
const HIDE_COST_JEWEL_TIPS = 'HIDE_COST_JEWEL_TIPS';
/** The dialog is placed low and doesn't dim the screen, since the game continues behind it. */
const DIALOG_Y = -150;

/** Calls back if the player agrees to pay diamonds for a prop, or has turned the confirmation off. */
export function confirmJewelCost(propName: string, cost: number, onConfirm: () => void) {
  const game = gx.GameManager;
  if (game.getItem(HIDE_COST_JEWEL_TIPS) === 'true') {
    onConfirm();
  } else {
    Popup('ToastDialogPop')
      .outsideClose(true)
      .shadowOpacity(0)
      .show((dialog) => {
        dialog.node.y = DIALOG_Y;
        dialog
          .setTitle(`使用[${propName}]将消耗${cost}钻石`)
          .onEnsure(onConfirm)
          .onCancel(() => {})
          .onToggle(({ isChecked }) => game.setItem(HIDE_COST_JEWEL_TIPS, isChecked));
      });
  }
}
