import {
  BombBulletHitFishMsg,
  BombCannonDropMsg,
  BombCannonFireMsg,
  BombTimeoutMsg,
  DrillBulletHitFishMsg,
  DrillCannonDropMsg,
  DrillCannonFireMsg,
  type FishTarget,
  parseBombTargets,
  WarheadUseMsg,
} from '#src/room/messages/index.ts';
import { propNames } from '#src/ui/items.ts';
import { Refusal } from '../kit/refusal.ts';
import { warheadLevel } from '../tables/cannons.ts';
import { warheads } from '../tables/catches.ts';
import { catchFish, isReserved, typeOf } from './catches.ts';
import { on } from './connection.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';

/** Seconds until a weapon fires by itself, and the duration of a drill's flight. */
const COUNTDOWN = 20;
const FLIGHT = 10;
/** Seconds by which a client's shot may be late. */
const GRACE = 5;
/** Seconds before the end of its flight at which a drill ends here, so that clients can show its final total. */
const HEAD_START = 0.3;

/** The share of its worth that a drill may catch at once. */
const DRILL_FIRST_SHARE = 0.3;

const WRONG_USE = 54;

/** A drill or a bomb on a seat. Every hit is a catch until its worth is used up, and what is left is paid at its end. */
export class Weapon {
  isFired = false;
  /** What it has caught so far, in coins. */
  gained = 0;
  private readonly countdownEnd: number;
  private firedAt = 0;
  private stopTimer: () => void;

  constructor(
    private readonly seat: Seat,
    readonly type: 'drill' | 'bomb',
    private readonly stake: number,
    readonly worth: number,
  ) {
    const { place, table } = seat;
    this.countdownEnd = table.world.now() + COUNTDOWN * 1000;
    this.stopTimer = table.world.after((COUNTDOWN + GRACE) * 1000, () => {
      this.end();
      table.send(BombTimeoutMsg, { place });
    });
  }

  get countdown() {
    return Math.ceil((this.countdownEnd - this.seat.table.world.now()) / 1000);
  }

  fire() {
    const { world } = this.seat.table;
    this.isFired = true;
    this.firedAt = world.now();
    this.stopTimer();
    this.stopTimer = world.after((FLIGHT - HEAD_START) * 1000, () => this.end());
  }

  /**
   * The most coins that it may have caught so far. A drill's worth is released bit by bit, so that it catches fish all
   * along its flight.
   */
  private get allowance() {
    if (this.type === 'bomb') return this.worth;
    const secondsFlown = (this.seat.table.world.now() - this.firedAt) / 1000;
    return this.worth * Math.min(1, DRILL_FIRST_SHARE + secondsFlown / FLIGHT);
  }

  /** Hits a fish that the client has reported. Returns the payout. */
  strike({ fishId, fishOrder }: FishTarget): number {
    const fish = this.seat.table.sea.find(fishId, fishOrder);
    const gain = (fish?.value ?? 0) * this.stake;
    if (!fish || isReserved(fish) || this.gained + gain > this.allowance) return 0;
    this.gained += gain;
    this.seat.earn(gain);
    catchFish(this.seat, fish, { by: this.type, stake: this.stake, coins: gain });
    return gain;
  }

  /** Removes the weapon from its seat, and pays what it has not caught. */
  end() {
    const { seat } = this;
    const rest = this.worth - this.gained;
    this.stopTimer();
    seat.weapon = undefined;
    if (!rest) return;
    this.gained = this.worth;
    seat.report(seat.earn(rest));
    if (this.type === 'drill' && this.isFired) this.sendDrillHit({ fishId: 0, fishOrder: 0 }, rest);
  }

  /** Sends a drill's new totals to the table. No fish has the id 0. */
  sendDrillHit(target: FishTarget, gainCoins: number) {
    const { coins, place, table } = this.seat;
    table.send(DrillBulletHitFishMsg, { ...target, place, gainCoins, coins, totalGainCoins: this.gained });
  }
}

/** Gives a seat the weapon that a caught fish drops. */
export function arm(seat: Seat, type: Weapon['type'], fish: Fish, stake: number, worth: number) {
  const { place, table } = seat;
  // The weapon replaces any prop that affects the cannon.
  seat.prop = undefined;
  seat.weapon = new Weapon(seat, type, stake, worth);
  const drop = { overTime: COUNTDOWN, place, fishId: fish.id, fishOrder: fish.order };
  if (type === 'drill') table.send(DrillCannonDropMsg, { ...drop, drillId: fish.id });
  else table.send(BombCannonDropMsg, { ...drop, bombId: fish.id });
}

/** The seat's weapon, if it has this type and firing state. */
const readyWeapon = ({ weapon }: Seat, type: Weapon['type'], isFired: boolean) =>
  weapon?.type === type && weapon.isFired === isFired ? weapon : undefined;

function useWarhead(seat: Seat, { propId, fishId, fishOrder }: FishTarget & { propId: number }) {
  const { place, player, table } = seat;
  const name = propNames[propId];
  const gainCoins = name && warheads[name];
  const fish = table.sea.find(fishId, fishOrder);
  if (!gainCoins || !fish || typeOf(fish) !== 'AWARD') throw new Refusal(WRONG_USE);
  if (player.cannonLevel < warheadLevel) throw new Refusal(WRONG_USE);
  seat.report(player.change({ [name]: -1 }));
  seat.earn(gainCoins);
  catchFish(seat, fish, { by: 'warhead', stake: 0, coins: gainCoins });
  table.send(WarheadUseMsg, { place, propId, fishId, fishOrder, gainCoins, coins: seat.coins });
}

export const weaponHandlers = [
  on(DrillCannonFireMsg, (seat: Seat, { rotation }) => {
    const drill = readyWeapon(seat, 'drill', false);
    if (!drill) return;
    drill.fire();
    seat.table.send(DrillCannonFireMsg, { overTime: FLIGHT, place: seat.place, rotation });
  }),

  // Clients treat every response as a catch, so a hit beyond the drill's worth gets none.
  on(DrillBulletHitFishMsg, (seat: Seat, target) => {
    const drill = readyWeapon(seat, 'drill', true);
    const gainCoins = drill?.strike(target);
    if (gainCoins) drill?.sendDrillHit(target, gainCoins);
  }),

  on(BombCannonFireMsg, (seat: Seat, { x, y }) => {
    const bomb = readyWeapon(seat, 'bomb', false);
    if (!bomb) return;
    bomb.fire();
    seat.table.send(BombCannonFireMsg, { place: seat.place, x, y });
  }),

  on(BombBulletHitFishMsg, (seat: Seat, { fishIds }) => {
    const bomb = readyWeapon(seat, 'bomb', true);
    if (!bomb) return;
    const rate = (target: FishTarget) => seat.table.sea.find(target.fishId, target.fishOrder)?.value ?? 0;
    // Cheapest first, to catch the most fish.
    const targets = parseBombTargets(fishIds)
      .sort((a, b) => rate(a) - rate(b))
      .filter((target) => bomb.strike(target));
    bomb.end();
    const { coins, place } = seat;
    const { fishIds: caught } = BombBulletHitFishMsg.parseParam!({ fishIds: targets, bombId: 0 });
    seat.table.send(BombBulletHitFishMsg, { place, gainCoins: bomb.gained, coins, fishIds: caught });
  }),

  on(WarheadUseMsg, useWarhead),
];
