import type { Point } from '#engine';
import { gx } from '#framework';
import { COIN } from '#platform';
import { CannonBattery, type Totals } from '#src/room/seats/battery.ts';
import { CannonControl } from '#src/room/seats/control.ts';
import { ShortOfCoins } from '#src/room/seats/own-states.ts';
import { AccountPurse } from '#src/room/seats/purse.ts';
import type { StateName } from '#src/room/seats/states.ts';
import { DuelConstant } from '../constants.ts';
import { DuelBetMsg, DuelCannonLevelMsg, type DuelRoomPlayer } from '../messages.ts';
import { getNextDuelLevel } from './levels.ts';

const { STATE_TIME, DUEL_STATE } = DuelConstant;

/** Another player's seat. */
export class DuelCannonBattery extends CannonBattery {
  declare data: DuelRoomPlayer | undefined;

  protected override get highestLevel() {
    return undefined;
  }

  /** The seat's level is only the bet size, so the card shows the player's own cannon level. */
  override onCannonClick() {
    if (this.data) this.bubbles.showPlayer().labelLevel.string = this.data.cannonLevel;
  }
}

/** The duel grants no relief coins: a player who can't pay the smallest bet is sent to the shop. */
class DuelShortOfCoins extends ShortOfCoins {
  protected override onNoAffordableLevel() {
    gx.PopupManager.showShopPop();
    this.battery.setState('ENABLE');
  }
}

/** The player's money while the result of a round is shown. */
class DuelPurse extends AccountPurse {
  /**
   * Some servers pay with the result, others at the award. No coins can be spent in between, so a total from that time
   * that is below the one after the payout doesn't include the payout yet.
   */
  override deferTotals({ coins, gainCoins = 0 }: Totals): () => Totals {
    const { account, seat } = this;
    const received = account.totalsReceived.get(COIN);
    return () => {
      const { coins: now, jewels } = account;
      if (account.totalsReceived.get(COIN) === received) return { coins, jewels };
      if (now < coins) return { coins: now + gainCoins, jewels };
      // A purchase can hide that the payout is missing. By the end of the round, every server has paid.
      if (gainCoins) seat.after(STATE_TIME[DUEL_STATE.AWARD], () => account.refreshAccount());
      return { coins: now, jewels };
    };
  }
}

/** The player's own seat. A touch asks for a bet; the shot flies when the server has accepted it. */
export class DuelCannonControl extends CannonControl {
  override readonly purse = new DuelPurse(this);

  protected override get highestLevel() {
    return undefined;
  }

  override createState(type: StateName) {
    return type === 'SUBING' ? DuelShortOfCoins : super.createState(type);
  }

  bet(betId: number) {
    if (this.costs > this.coins) this.setState('SUBING');
    else gx.WSLinkManager?.send(DuelBetMsg, { betId, betCoins: this.costs });
  }

  override onTouchStart(point: Point) {
    gx.DuelManager?.onTouchStart(point);
  }

  override onAddLevel() {
    this.sendCannonLevelMsg(getNextDuelLevel(this.level, 1));
  }

  override onSubLevel() {
    this.sendCannonLevelMsg(getNextDuelLevel(this.level, -1));
  }

  override sendCannonLevelMsg(level: number) {
    gx.WSLinkManager?.send(DuelCannonLevelMsg, { level });
  }

  // There is no holding to fire, no cannon menu, no fire message and no locked level.
  override onTouchMove() {}
  override onTouchEnd() {}
  override onCannonClick() {}
  override sendCannonFireMsg() {}
  override checkSetCannonLocked() {}
}
