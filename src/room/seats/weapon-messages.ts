import { Component } from '#engine';
import { gx, type ResultOf, Tracker } from '#framework';
import type { RoomEntry } from '../messages/entry.ts';
import type { FishTarget } from '../messages/records.ts';
import {
  BombBulletHitFishMsg,
  BombCannonDropMsg,
  BombCannonFireMsg,
  BombTimeoutMsg,
  DrillBulletHitFishMsg,
  DrillCannonDropMsg,
  DrillCannonFireMsg,
  WarheadUseMsg,
} from '../messages/weapons.ts';
import { CannonBomb, CannonBombControl } from '../weapons/bomb/cannon-bomb.tsx';
import { CannonDrill, CannonDrillControl } from '../weapons/drill/cannon-drill.tsx';
import type { CannonBattery } from './battery.ts';
import type { CannonManager } from './cannon-manager.ts';
import type { HitResult } from './hit-result.ts';

/** Routes warhead, drill and bomb messages to the seats. */
export class WeaponMessages extends Component {
  seats!: CannonManager;

  override onLoad() {
    const link = gx.scene.WSLinkManager;
    link.on(WarheadUseMsg, (use) => this.onWarheadUseMsg(use), this);
    link.on(DrillCannonDropMsg, (drop) => this.onDrillCannonDropMsg(drop), this);
    link.on(DrillCannonFireMsg, (shot) => this.onDrillCannonFireMsg(shot), this);
    link.on(DrillBulletHitFishMsg, (hit) => this.onDrillBulletHitFishMsg(hit), this);
    link.on(BombCannonDropMsg, (drop) => this.onBombCannonDropMsg(drop), this);
    link.on(BombCannonFireMsg, (shot) => this.onBombCannonFireMsg(shot), this);
    link.on(BombBulletHitFishMsg, (hit) => this.onBombBulletHitFishMsg(hit), this);
    link.on(BombTimeoutMsg, ({ place }) => this.seats.getOccupied(place)?.cannonDrill?.onTimeoutMsg(), this);
  }

  // Drills and bombs

  /** Arms the seats whose drills dropped before the player entered, or while the connection was lost. */
  setDrills(drills: RoomEntry['drills'] = []) {
    for (const drill of drills) {
      const battery = drill.state === 1 && this.getUnarmed(drill.place);
      if (battery) giveDrill(battery).init(drill).wearSkin();
    }
  }

  private onDrillCannonDropMsg(drop: ResultOf<typeof DrillCannonDropMsg>) {
    const battery = this.getUnarmed(drop.place);
    if (!battery) return;
    const drill = giveDrill(battery);
    gx.AwardManager?.playDrillBulletAnim(
      originOf(drop, battery),
      battery,
      drill.whileValid(() => drill.init(drop).wearSkin()),
    );
  }

  private onBombCannonDropMsg(drop: ResultOf<typeof BombCannonDropMsg>) {
    const battery = this.getUnarmed(drop.place);
    if (!battery) return;
    const bomb = giveBomb(battery);
    gx.AwardManager?.playBombBulletAnim(
      originOf(drop, battery),
      battery,
      bomb.whileValid(() => bomb.init(drop).wearSkin()),
    );
  }

  private getUnarmed(place: number) {
    const battery = this.seats.getOccupied(place);
    return battery?.cannonDrill ? undefined : battery;
  }

  private onDrillCannonFireMsg(shot: ResultOf<typeof DrillCannonFireMsg>) {
    const weapon = this.seats.getOccupied(shot.place)?.cannonDrill;
    if (weapon instanceof CannonDrill) weapon.onFire(shot);
  }

  /** The player may have entered after another player's bomb had dropped. */
  private onBombCannonFireMsg(shot: ResultOf<typeof BombCannonFireMsg>) {
    const battery = this.seats.getOccupied(shot.place);
    const weapon = battery?.cannonDrill ?? (battery && !battery.isOwn ? giveBomb(battery) : undefined);
    if (weapon instanceof CannonBomb) weapon.onFire(shot);
  }

  private onDrillBulletHitFishMsg(answer: ResultOf<typeof DrillBulletHitFishMsg>) {
    const battery = this.seats.getOccupied(answer.place);
    if (!battery) return;
    battery.cannonDrill?.setDrillFireView(answer);
    battery.onBulletHitFish({ coins: answer.coins, jewels: battery.jewels });
    const hit = this.catch(answer, battery, answer);
    if (hit) gx.AwardManager?.onBulletHitFish(hit);
  }

  private onBombBulletHitFishMsg(answer: ResultOf<typeof BombBulletHitFishMsg>) {
    const battery = this.seats.getOccupied(answer.place);
    if (!battery) return;
    if (battery.cannonDrill instanceof CannonBomb) battery.cannonDrill.onBulletHitFish(answer);
    battery.onBulletHitFish({ coins: answer.coins, jewels: battery.jewels });
    for (const target of answer.fishIds) {
      // The bomb's winnings are shown as one total.
      const hit = this.catch(target, battery, { gainCoins: 0, coins: answer.coins });
      if (!hit) continue;
      gx.AwardManager?.onBulletHitFish(hit);
      flyCoins(hit);
    }
  }

  // Warheads

  /** The fish counts as caught from now on, but pays only when the warhead strikes. */
  private onWarheadUseMsg(use: ResultOf<typeof WarheadUseMsg>) {
    const battery = this.seats.getOccupied(use.place);
    if (!battery) return;
    const hit = this.catch(use, battery, use);
    // The coins are paid even if the fish has already left this screen.
    battery.onBulletHitFish(hit ?? { coins: use.coins, jewels: battery.jewels });
    if (!hit) return;
    const { fish } = hit;
    const { propId } = use;
    const spawn = fish.data;
    fish.caught = fish.stopped = true;
    // Keeps the fish in place even when a freeze ends.
    fish.velocity = 0;
    fish.anim.play(2);
    const strike = () => {
      // A resume returns all fish to the pool, where this one may have been reused.
      if (fish.data === spawn && fish.order === use.fishOrder)
        gx.AwardManager?.onBulletHitFish({ ...hit, propId });
    };
    if (gx.EffectManager) gx.EffectManager.playWarhead(propId, fish.position, strike);
    else strike();
    if (battery.isOwn) Tracker.onUseProp(gx.account.propsConfig.getPropDescById(propId), 1);
  }

  /** Builds a bullet's hit result for a weapon's catch. Returns undefined if the fish has gone. */
  private catch(
    { fishId, fishOrder }: FishTarget,
    battery: CannonBattery,
    { gainCoins, coins }: { gainCoins: number; coins: number },
  ): HitResult | undefined {
    const fish = this.seats.getTarget({ fishId, fishOrder }, true);
    if (!fish) return undefined;
    const { place } = battery.data!;
    const totals = { gainCoins, coins, jewels: battery.jewels };
    return { place, fishId, fishOrder, level: 1, isCaught: 1, props: [], ...totals, fish, battery };
  }
}

/**
 * Where a weapon drops. The catch's result may have come first: the fish is then dying, or has gone, and the weapon
 * appears at its seat.
 */
const originOf = ({ fishId, fishOrder }: FishTarget, battery: CannonBattery) =>
  gx.FishManager?.getFishById(fishId, fishOrder)?.position ?? battery.getCannonPosition();

// These add a weapon to a seat, not yet armed.

function giveDrill(battery: CannonBattery) {
  return battery.node.addComponent<CannonDrill>(battery.isOwn ? CannonDrillControl : CannonDrill, {
    battery,
  });
}

function giveBomb(battery: CannonBattery) {
  return battery.node.addComponent<CannonBomb>(battery.isOwn ? CannonBombControl : CannonBomb, { battery });
}

/** Flies a bombed fish's coins to the seat, in up to 10 columns of 2. */
function flyCoins({ fish, battery }: HitResult) {
  const count = Math.min((fish.info.value ?? 0) / 2, 20);
  const [columns, rows] = count < 6 ? [Math.round(count), 1] : [Math.round(count / 2), 2];
  const { x, y } = fish.position;
  const start = { x: x - (columns / 2) * 60, y };
  gx.AwardManager?.localCoinsLayer.flyMatrixCoins(
    start,
    battery.getCannonPosition(),
    columns,
    rows,
    !battery.isOwn,
  );
}
