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
import type { CannonBattery } from './battery.ts';
import type { CannonManager } from './cannon-manager.ts';
import { equipment, type Weapon } from './equipment.ts';
import type { HitResult } from './hit-result.ts';

type Drop = ResultOf<typeof DrillCannonDropMsg> | ResultOf<typeof BombCannonDropMsg>;

/** Routes warhead, drill and bomb messages to the seats. */
export class WeaponMessages extends Component {
  seats!: CannonManager;

  override onLoad() {
    const link = gx.WSLinkManager!;
    link.on(WarheadUseMsg, (use) => this.onWarheadUseMsg(use), this);
    link.on(DrillCannonDropMsg, (drop) => this.onDrop('drill', drop), this);
    link.on(DrillCannonFireMsg, (shot) => this.onDrillCannonFireMsg(shot), this);
    link.on(DrillBulletHitFishMsg, (hit) => this.onDrillBulletHitFishMsg(hit), this);
    link.on(BombCannonDropMsg, (drop) => this.onDrop('bomb', drop), this);
    link.on(BombCannonFireMsg, (shot) => this.onBombCannonFireMsg(shot), this);
    link.on(BombBulletHitFishMsg, (hit) => this.onBombBulletHitFishMsg(hit), this);
    link.on(BombTimeoutMsg, ({ place }) => this.seats.getOccupied(place)?.cannonDrill?.onTimeoutMsg(), this);
  }

  // Drills and bombs

  /** Arms the seats that had a drill when the player came. */
  setDrills(drills: RoomEntry['drills'] = []) {
    this.seats.batterys?.forEach((battery, place) => {
      const drill = drills.find((each) => each.place === place && each.state === 1);
      if (drill) (battery.cannonDrill ?? give(battery, 'drill'))?.init(drill).wearSkin();
      else battery.cleanDrill();
    });
  }

  /** A fish leaves its weapon to a seat, unless that has one. The award manager arms it when it has arrived. */
  private onDrop(kind: 'drill' | 'bomb', drop: Drop) {
    const battery = this.seats.getOccupied(drop.place);
    const fish = this.seats.getTarget(drop);
    if (!battery || !fish || battery.cannonDrill || !give(battery, kind)) return;
    const flight = { ...drop, fish, battery };
    if (kind === 'drill') gx.AwardManager?.playDrillBulletAnim(flight);
    else gx.AwardManager?.playBombBulletAnim(flight);
  }

  private onDrillCannonFireMsg(shot: ResultOf<typeof DrillCannonFireMsg>) {
    fire(this.seats.getOccupied(shot.place)?.cannonDrill, shot);
  }

  /** The player may have come after another one's bomb had dropped. */
  private onBombCannonFireMsg(shot: ResultOf<typeof BombCannonFireMsg>) {
    const battery = this.seats.getOccupied(shot.place);
    if (battery) fire(battery.cannonDrill ?? (battery.isOwn ? undefined : give(battery, 'bomb')), shot);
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
    battery.cannonDrill?.onBulletHitFish({ ...answer, battery });
    battery.onBulletHitFish({ coins: answer.coins, jewels: battery.jewels });
    for (const target of answer.fishIds) {
      // What the bomb has won is shown as a whole.
      const hit = this.catch(target, battery, { gainCoins: 0, coins: answer.coins });
      if (!hit) continue;
      gx.AwardManager?.onBulletHitFish(hit);
      flyCoins(hit);
    }
  }

  // Warheads

  /** The fish is lost from now on, but pays only when the warhead strikes. */
  private onWarheadUseMsg(use: ResultOf<typeof WarheadUseMsg>) {
    const battery = this.seats.getOccupied(use.place);
    const hit = battery && this.catch(use, battery, use);
    if (!hit) return;
    const { fish } = hit;
    const { propId } = use;
    battery.onBulletHitFish(hit);
    fish.caught = fish.stopped = true;
    fish.anim.play(2);
    const strike = () => gx.AwardManager?.onBulletHitFish({ ...hit, propId });
    if (gx.EffectManager) gx.EffectManager.playWarhead(propId, fish.position, strike);
    else strike();
    if (battery.isOwn) Tracker.onUseProp(gx.AccountManager!.propsConfig.getPropDescById(propId), 1);
  }

  /** Makes a weapon's catch look like that of a bullet; gives nothing when the fish has gone. */
  private catch(
    { fishId, fishOrder }: FishTarget,
    battery: CannonBattery,
    { gainCoins, coins }: { gainCoins: number; coins: number },
  ): HitResult | undefined {
    const fish = this.seats.getTarget({ fishId, fishOrder });
    if (!fish) return undefined;
    const { place } = battery.data!;
    const totals = { gainCoins, coins, jewels: battery.jewels };
    return { place, fishId, fishOrder, level: 1, isCaught: 1, props: [], ...totals, fish, battery };
  }
}

/** Gives a seat a weapon that still has to be armed. */
function give(battery: CannonBattery, kind: keyof typeof equipment.weapons): Weapon | undefined {
  const types = equipment.weapons[kind];
  return types && battery.node.addComponent(battery.isOwn ? types.own : types.other, { battery });
}

function fire(weapon: Weapon | undefined, shot: object) {
  weapon?.initDrillFireView(shot);
  weapon?.rotateCannon(shot);
  weapon?.fireDirllBullet(shot);
}

/** Lets a bombed fish's coins fly to the seat, in up to 10 columns of 2. */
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
