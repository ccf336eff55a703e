import { Component, world } from '#engine';
import { gx, rand } from '#framework';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { EDGE_X } from '#src/room/paths/shapes.ts';
import type { GuideFish } from './messages.ts';

const SPAWN_TYPES: Record<GuideFish, number> = { fish_xiaochouyu: 1, fish_jinshayu: 2 };
/** Seconds between the spawn times of a batch's fish, so that they enter spread out. */
const SPACING = 0.5;

/** A path across the whole sea. */
const crossing = (velocity: number, direction: number, pointys: number[]): PathRecord => ({
  velocity,
  lengths: [2 * EDGE_X],
  pointxs: [-EDGE_X * direction, 0, EDGE_X * direction],
  pointys,
});

/** From -200 to 200, in steps of 10. */
const randomHeight = () => 10 * rand(-20, 20);

/** Fills the tutorial's sea in the server's place. */
export class GuideRefreshFish extends Component {
  /** The last id given. */
  fishIdCount = 0;

  override onLoad() {
    this.createFishes(10);
    this.every(1, () => this.refreshFish());
  }

  refreshFish() {
    this.createFishes(2);
  }

  createFishes(count: number) {
    for (let index = 0; index < count; index++) {
      const path = crossing(120, world.random() < 0.5 ? -1 : 1, Array.from({ length: 3 }, randomHeight));
      this.spawn('fish_xiaochouyu', path, index * SPACING);
    }
  }

  createAwardFish() {
    this.spawn('fish_jinshayu', crossing(140, 1, [120, 120, 120]), 0);
  }

  private spawn(name: GuideFish, path: PathRecord, age: number) {
    const { fishLayer } = gx.scene.FishManager;
    // Use the room clock: it falls behind the device's when frames stall, and a fish with a later time would wait.
    const time = fishLayer.timestamp - age;
    const spawn = { type: SPAWN_TYPES[name], id: ++this.fishIdCount, name, time, path: 0, dead: [] };
    fishLayer.createFish(name, spawn, undefined, path);
  }
}
