import type { Point } from '#engine';
import { gx } from '#framework';
import { CannonBattery } from '#src/room/seats/battery.ts';
import { CannonControl } from '#src/room/seats/control.ts';
import { ShortOfCoins } from '#src/room/seats/own-states.ts';
import type { StateName } from '#src/room/seats/states.ts';
import { DuelBetMsg, DuelCannonLevelMsg, type DuelRoomPlayer } from '../messages.ts';
import { getNextDuelLevel } from './levels.ts';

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
    gx.PopupManager?.showShopPop();
    this.battery.setState('ENABLE');
  }
}

/** The player's own seat. A touch asks for a bet; the shot flies when the server has accepted it. */
export class DuelCannonControl extends CannonControl {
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
