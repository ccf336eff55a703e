/*
 * Connects a room's pot with its opening. A win message holds back the new totals, blocks the seat
 * with fakeShooting and loads the themed opening, which calls pay at its end. pay then books the
 * coins, plays the gain and frees the seat. A click on the pot shows the record of openings.
 */
import { gx, newBuryingPoint, Popup, Prefaber } from '#framework';
import { RoomPoolOpenMsg } from '#src/room/messages/index.ts';
import { RoomPot } from '#src/room/pots/room-pot.tsx';
import { onBulletHitFishTortoise } from '../big-prize.ts';
import { PotPanel } from '../pot-panel.tsx';
import type { PotPrize } from './room-pot-open.tsx';
import { type PotTheme, themeOf } from './themes.ts';

/** Above the shadow that the opening lays over the room. */
const OPENING_ORDER = 3;

/** A room's pot in the slot. It starts the opening when the server says that the player has won. */
export class RoomPotPanel extends RoomPot {
  override onLoad() {
    gx.WSLinkManager?.on(RoomPoolOpenMsg, (prize) => this.open(prize), this);
  }

  onClick() {
    Popup('RoomPotRecordPop').show();
  }

  private open(prize: PotPrize) {
    const battery = gx.CannonManager?.own;
    const awards = gx.AwardManager;
    // Without an own cannon or the award layer there is nowhere to show the win.
    if (!battery || !awards) return;
    const { gainCoins, coins } = prize;
    // Keeps the new balance from showing before the win does. The returned function yields the
    // totals at the time of paying.
    const totalsNow = battery.purse.deferTotals({ coins, jewels: gx.account.jewels });
    // Does nothing if the cannon is gone by then, for instance because the player has left the
    // seat.
    const pay = battery.whileValid(() => {
      onBulletHitFishTortoise(battery, { ...totalsNow(), gainCoins });
      awards.coinsLayer.onGainCoinsTortoise({
        battery,
        gainCoins,
        level: battery.level,
        position: { x: 0, y: 0 },
      });
      battery.fakeShooting = false;
    });
    battery.fakeShooting = true;
    // pay is also the fallback for a failed load. Without it the coins would stay hidden and
    // fakeShooting would stay set.
    Prefaber(themeOf(this.roomId).opening)
      .attachTo(awards.node, OPENING_ORDER)
      .load((opening) => {
        opening.init(prize, pay);
        newBuryingPoint('A_VELQUIN0115000004');
      }, pay);
  }
}

export const potTree = (pot: RoomPotPanel, { look, title, chest }: PotTheme) => (
  <PotPanel {...{ look, title }} picture={`${chest}-open`} click={() => pot.onClick()} />
);
