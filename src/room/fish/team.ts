import { Component } from '#engine';
import type { Fish } from './fish.ts';
import type { FishGroup } from './groups.ts';

/**
 * Expands one fish, the carrier, into a group. The carrier is the last member; the others are clones that start before
 * it or swim beside it.
 */
export class FishTeam extends Component {
  carrier!: Fish;
  private group!: FishGroup;
  /** The orders that were already caught, and so don't spawn. */
  private dead: number[] = [];
  /** How many members have been spawned or skipped. */
  private count = 0;

  /** Starts the group with the carrier at the first member's age. Members that have already started appear at once. */
  init(group: FishGroup, dead: number[]) {
    const { carrier } = this;
    const { index, delay = 0, offsets } = group;
    const last = index[1] - 1;
    this.group = group;
    this.dead = dead;
    carrier.order = index[0] + last;
    carrier.timestamp -= last * delay;
    if (offsets) carrier.offset = offsets[last]!;
    this.update();
    if (carrier.data) carrier.readyMove();
  }

  override update() {
    const { carrier, dead, group } = this;
    const { index, delay = 0, offsets } = group;
    const last = index[1] - 1;
    while (this.count <= last) {
      // The carrier's age is paused during a freeze, which also pauses the spawning.
      const age = carrier.timestamp + (last - this.count) * delay;
      if (age < 0) return;
      const place = this.count++;
      const isDead = dead.includes(index[0] + place);
      if (place === last) {
        this.destroy();
        if (isDead) carrier.onFinish();
      } else if (!isDead && age <= carrier.duration) {
        const fish = carrier.clone();
        fish.order = index[0] + place;
        fish.timestamp = age;
        if (offsets) fish.offset = offsets[place]!;
        fish.readyMove();
      }
    }
  }
}
