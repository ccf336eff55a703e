/*
 * Connects the duel's messages to the room's seats. A snapshot fills the seats, and later messages
 * change a level, empty a seat or show a bet. Bets arrive through `DuelManager` and its current
 * state, which reach this manager by `duelSeats`.
 */
import type { Node } from '#engine';
import { gx } from '#framework';
import { CannonManager } from '#src/room/seats/cannon-manager.ts';
import {
  type DuelBet,
  DuelCannonLevelMsg,
  DuelEnterRoomMsg,
  type DuelSnapshot,
  DuelUserQuitMsg,
} from '../messages.ts';
import { DuelCannonBattery, DuelCannonControl } from './batteries.ts';
import { DuelBulletLayer } from './bullet-layer.ts';

/** The room's four seats, filled and fired by the duel's messages. */
export class DuelCannonManager extends CannonManager {
  /**
   * `declare` only narrows the inherited field's type and creates no field that would overwrite
   * its value.
   */
  declare bulletLayer: DuelBulletLayer;
  protected override bulletLayerType = DuelBulletLayer;

  protected override bindEntryEvents() {
    gx.WSLinkManager?.on(DuelEnterRoomMsg, (snapshot) => this.onDuelEnterRoomMsg(snapshot), this);
  }

  override bindCannonEvents() {
    const link = gx.scene.WSLinkManager;
    link.on(DuelCannonLevelMsg, ({ place, level }) => this.getOccupied(place)?.onLevelChange(level), this);
    link.on(DuelUserQuitMsg, ({ place }) => this.onDuelUserQuitMsg(place), this);
  }

  override createBattery(seat: Node, isOwn: boolean) {
    return isOwn ? seat.addComponent(DuelCannonControl) : seat.addComponent(DuelCannonBattery);
  }

  onDuelEnterRoomMsg(snapshot: DuelSnapshot) {
    // The first snapshot builds the seats; later ones update those that exist.
    if (this.batterys) this.onChangeRoomMsg(snapshot);
    else this.setupBatterys(snapshot);
  }

  onDuelUserQuitMsg(place: number) {
    const seat = this.batterys?.[place];
    // The own seat keeps its data even if a quit message names it.
    if (!seat?.isOwn) seat?.setData();
  }

  /** Fires the bettor's shot at the button, and applies their new coin total. */
  onDuelBetMsg({ place, betId, coins }: DuelBet) {
    const seat = this.getOccupied(place);
    if (!seat) return;
    const button = gx.DuelManager?.buttonsLayer.getBetBtnByBetId(betId);
    const bullet = button && seat.cannon.fire(this.node.pointFrom(button.node));
    // The bullet layer doesn't move a bullet that has no target here.
    if (bullet) this.bulletLayer.targets.set(bullet, button);
    // Runs even when no shot was fired, so the total stays right. A bet carries no jewels, so the
    // current ones are passed on.
    seat.onBulletHitFish({ coins, jewels: seat.jewels });
  }
}

/**
 * Undefined while another kind of room's manager, or none, is in place.
 */
export const duelSeats = () => (gx.CannonManager instanceof DuelCannonManager ? gx.CannonManager : undefined);
