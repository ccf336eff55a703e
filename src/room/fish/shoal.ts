/*
 * Runs a shoal from a single spawn record. The carrier's own swim is the timer: its start
 * announces the shoal and creates the members, and its end lifts the shoal state again.
 */
import type { Point } from '#engine';
import { gx } from '#framework';
import { CAN_CALL_QUEEN, CANNOT_CALL_QUEEN } from '#platform';
import type { FishSpawn } from '../messages/records.ts';
import type { PathRecord } from '../paths/bezier.ts';
import { Fish } from './fish.ts';
import type { FishGroup } from './groups.ts';
import { SHOAL_TAIL } from './shoals.ts';
import { FishInfo, FishPath, pathOf, type ShoalInfo } from './tables.ts';

/** The invisible leader of a shoal. While it swims, all other fish flee and only the shoal's members spawn. */
export class ShoalCarrier extends Fish {
  override parse(spawn: FishSpawn, _group: FishGroup | undefined, _path: PathRecord, time: number) {
    const { duration } = FishInfo[spawn.name] as ShoalInfo;
    this.data = spawn;
    this.caught = true;
    this.path = (FishPath.fish_shoal as PathRecord[])[0]!;
    // Must follow the `path` assignment, which sets the path's own velocity. An 80 s shoal with a
    // tail of 22 s gives the carrier 58 s.
    this.velocity = this.curve!.longness / (duration - SHOAL_TAIL);
    this.timestamp = time - spawn.time;
    this.readyMove();
  }

  override fadeout() {}

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    const { FishManager: manager, AccountManager: account } = gx;
    const spawn = this.data!;
    manager!.onShoalComing(true);
    account?.emits(CANNOT_CALL_QUEEN);
    if (this.isFresh) {
      gx.EffectManager?.onShoalComing();
      manager!.floorLayer?.changing();
    }
    // Queues and paths correspond by index.
    const paths = pathOf(spawn) as PathRecord[];
    (FishInfo[spawn.name] as ShoalInfo).group.forEach((queue, i) => {
      manager!.fishLayer.createFish(queue.name, spawn, queue, paths[i]!);
    });
  }

  /**
   * Also reached without `onBegin()`, when the carrier is already past 98% of its path on arrival,
   * after about 56.8 of 58 s.
   */
  override onFinish() {
    super.onFinish();
    gx.scene.FishManager.onShoalComing(false);
    gx.AccountManager?.emits(CAN_CALL_QUEEN);
  }
}
