import { Component } from '#engine';
import { closePopup, gx, Popup, type ScriptOf } from '#framework';
import { DiceAwardMsg } from '../messages/bonuses.ts';

/** The game that catching a dice fish starts. Only one runs at a time. */
export class DiceGame extends Component {
  private isOpen = false;
  private popup: ScriptOf<'FishDicePop'> | undefined;

  /** Closes the popup, since a rebuilt seat knows nothing of the game. */
  override onDestroy() {
    this.close();
  }

  open(gainCoins: number) {
    if (this.isOpen) return;
    this.isOpen = true;
    this.after(1, () =>
      Popup('FishDicePop')
        .outsideClose(false)
        .finally(() => {
          this.isOpen = false;
          this.popup = undefined;
        })
        .show(
          (popup) => {
            this.popup = popup;
            popup.init(gainCoins);
          },
          (hasWon) => {
            if (hasWon) gx.WSLinkManager?.send(DiceAwardMsg);
          },
        ),
    );
  }

  onDiceGuessMsg(guess: { coins: number }) {
    this.popup?.onDiceGuessMsg(guess);
  }

  close() {
    if (this.popup) closePopup(this.popup);
  }
}
