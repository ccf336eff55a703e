import { Component } from '#engine';
import { gx } from '#framework';
import { FISH_FINISH } from '#src/room/fish/events.ts';
import { fishShoals } from '../room/fish/shoals.ts';
import type { PathRecord } from '../room/paths/bezier.ts';
import { Gunners } from './gunners.ts';

/** How far to each side the player aims in turn. */
const SWEEP = 400;

/**
 * The fullest moment that a room can have: all 235 fish of the largest shoal at once, and four seats that fire without
 * pause. Put on the stage's root, it begins as soon as the player sits in a room.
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
    fishes!.fishLayer.startAnew();
    for (const { name, path, count } of fishShoals.fish_shoal_1) {
      const seconds = path.lengths.reduce((sum, length) => sum + length) / path.velocity;
      for (let i = 0; i < count; i++) this.bear(name, path, (i / count) * seconds);
    }
    this.listen(fishes!.node, FISH_FINISH, ({ detail }) => {
      const streams = fishShoals.fish_shoal_1.filter(({ name }) => name === detail.info.name);
      this.bear(detail.info.name, streams[this.born % streams.length]!.path, 0);
    });
  }

  /** Spawns a fish that is already some seconds along its path. */
  private bear(name: string, path: PathRecord, age: number) {
    const { fishLayer } = gx.FishManager!;
    const time = fishLayer.timestamp - age;
    const spawn = { type: 1, id: ++this.born, name, time, path: 0, dead: [] };
    fishLayer.createFish(name, spawn, undefined, path);
  }
}
