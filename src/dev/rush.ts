import { Component, sum } from '#engine';
import { gx, shuffle } from '#framework';
import { FISH_FINISH } from '#src/room/fish/events.ts';
import { fishShoals } from '../room/fish/shoals.ts';
import { DrillCannonDropMsg, DrillCannonFireMsg } from '../room/messages/weapons.ts';
import type { PathRecord } from '../room/paths/bezier.ts';
import { targetOf } from '../room/props/targets.ts';
import { Gunners } from './gunners.ts';

/** How far to each side the player aims in turn. */
const SWEEP = 400;
/** Seconds from one drill to the next, and from its drop to its shot. */
const DRILL_PERIOD = 10;
const DRILL_ARMING = 3;

/**
 * The fullest moment that a room can have: all 235 fish of the largest shoal at once, and four seats that fire without
 * pause, one with clones, one in rage and one with drills.
 * Put on the stage's root, it begins as soon as the player sits in a room.
 */
export class Rush extends Component {
  private born = 0;

  override update() {
    const { CannonManager: seats, ControlManager: control } = gx;
    if (!seats?.own?.data) return;
    if (!this.born) this.begin();
    control!.sendPeriod = 0;
    seats.own.firePoint = { x: SWEEP * Math.sin(this.born / 20), y: 100 };
  }

  private begin() {
    const { WSLinkManager: link, FishManager: fishes } = gx;
    // From here on nobody hears the server.
    link!.clearWS();
    link!.wsbeat.stopBeat();
    this.node.addComponent(Gunners);
    this.useProp(1, 'cloneFree', 4);
    this.useProp(2, 'crazyFree', 1);
    this.every(DRILL_PERIOD, () => this.fireDrill(3));
    fishes!.fishLayer.clearFishes();
    for (const { name, path, count } of fishShoals.fish_shoal_1) {
      const seconds = sum(path.lengths) / path.velocity;
      for (let i = 0; i < count; i++) this.bear(name, path, (i / count) * seconds);
    }
    this.listen(fishes!.node, FISH_FINISH, ({ detail }) => {
      const streams = fishShoals.fish_shoal_1.filter(({ name }) => name === detail.info.name);
      this.bear(detail.info.name, streams[this.born % streams.length]!.path, 0);
    });
  }

  /** Starts a prop that doesn't end, and gives its cannons new targets every second. */
  private useProp(place: number, name: 'cloneFree' | 'crazyFree', cannons: number) {
    const seat = gx.CannonManager!.batterys![place]!;
    const { propId } = gx.AccountManager!.propsConfig.getPropByName(name);
    seat.onUseProp({ propId, propTime: Number.POSITIVE_INFINITY });
    this.every(1, () => {
      const fishes = gx.FishManager!.fishLayer.fishes.filter((fish) => seat.locate?.isFishValid(fish));
      seat.onLocateFish(shuffle(fishes).slice(0, cannons).map(targetOf));
    });
  }

  private fireDrill(place: number) {
    const link = gx.WSLinkManager!;
    const fish = gx.FishManager!.getMaxValueFish();
    if (!fish) return;
    const overTime = DRILL_PERIOD - DRILL_ARMING;
    link.deliver(DrillCannonDropMsg, { place, drillId: 1, overTime, ...targetOf(fish) });
    this.after(DRILL_ARMING, () => link.deliver(DrillCannonFireMsg, { place, overTime, rotation: 50 }));
  }

  /** Spawns a fish that is already some seconds along its path. */
  private bear(name: string, path: PathRecord, age: number) {
    const { fishLayer } = gx.FishManager!;
    const time = fishLayer.timestamp - age;
    const spawn = { type: 1, id: ++this.born, name, time, path: 0, dead: [] };
    fishLayer.createFish(name, spawn, undefined, path);
  }
}
