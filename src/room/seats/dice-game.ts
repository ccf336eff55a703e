import { Component } from '#engine';
import { closePopup, gx, Popup, type ScriptOf, type SinglePopup } from '#framework';
import { DiceAwardMsg, DiceGuessMsg } from '../messages/bonuses.ts';
import type { Award, CannonBattery } from './battery.ts';
import CannonDiceCoin from './CannonDiceCoin.tsx';

/** The game that catching a dice fish starts at the player's seat. It ends with the seat, and only one runs at a time. */
export class DiceGame extends Component {
  private request: SinglePopup | undefined;
  private popup: ScriptOf<'FishDicePop'> | undefined;

  override onLoad() {
    gx.WSLinkManager?.on(DiceGuessMsg, (guess) => this.popup?.onDiceGuessMsg(guess), this);
  }

  override onDestroy() {
    this.close();
  }

  open(gainCoins: number) {
    this.after(1, () => {
      const request = Popup('FishDicePop').finally(() => {
        this.request = this.popup = undefined;
        this.destroy();
      });
      this.request = request;
      request.show(
        (popup) => {
          this.popup = popup;
          popup.init(gainCoins);
        },
        (hasWon) => {
          if (hasWon) gx.WSLinkManager?.send(DiceAwardMsg);
        },
      );
    });
  }

  close() {
    if (this.popup) closePopup(this.popup);
    // It may still be loading or waiting for its turn.
    else this.request?.end('unopened');
  }
}

/** The catch pays no coins: they are the first stake of the game. */
export function onBulletHitDiceFish(battery: CannonBattery, award: Award) {
  battery.onBulletHitFish({ ...award, gainCoins: 0 });
  if (battery.isOwn && !battery.node.getComponent(DiceGame))
    battery.node.addComponent(DiceGame).open(award.gainCoins);
}

/** The player at a seat has collected the prize of their game. */
export function onDiceAwardMsg(
  battery: CannonBattery,
  { gainCoins, coins }: { gainCoins: number; coins: number },
) {
  if (gainCoins <= 0 || !coins) return;
  // The server also pays without a request, when the player has waited too long.
  battery.node.getComponent(DiceGame)?.close();
  battery.onBulletHitFish({ coins, gainCoins, isCaught: 1 });
  if (battery.isOwn) {
    gx.AwardManager?.playBigRichPop({ battery, gainCoins });
    return;
  }
  const { x, y } = battery.getAwardAnimPosition();
  const panel = gx.AwardManager?.node.addChildByClone(CannonDiceCoin);
  panel?.node.setPosition(x, y + (battery.rotation ? 100 : -90));
  panel?.show(gainCoins);
}
