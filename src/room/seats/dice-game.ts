import { Component } from '#engine';
import { CLOSE, gx, Popup, type ScriptOf } from '#framework';
import { DiceAwardMsg } from '../messages/bonuses.ts';

/** The game that a caught dice fish brings its catcher. There is one at a time. */
export class DiceGame extends Component {
  private isOpen = false;
  private popup: ScriptOf<'FishDicePop'> | undefined;

  /** Seats that are built anew know nothing of an older game. */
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
    this.popup?.node.emits(CLOSE);
  }
}
