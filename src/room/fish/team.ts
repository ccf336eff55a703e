import { Component } from '#engine';
import type { Fish } from './fish.ts';
import type { FishGroup } from './groups.ts';

/**
 * Makes a group of one fish, the carrier. It is the last member itself; the others are copies of it, which have set off
 * before it or swim beside it.
 */
export class FishTeam extends Component {
  carrier!: Fish;
  private group!: FishGroup;
  /** Orders that have been caught before: they stay away. */
  private dead: number[] = [];
  /** How many have had their turn. */
  private count = 0;

  /** Starts the group with the carrier at the first member's age. Members that have already set off appear at once. */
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
      // The carrier's age stands still in a freeze, and so do the births.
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
