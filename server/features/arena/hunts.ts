import type { World } from '#src/engine/world.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { oneOf } from '../../room/chance.ts';
import { hunts, huntTimes } from '../../tables/arena.ts';

/** Fish to be caught against the clock. Times are in milliseconds since 1970. */
export interface Hunt {
  start: number;
  end: number;
  points: number;
  targets: { name: FishKind; total: number; done: number }[];
}

/** The seconds that a client gets to claim a finished hunt whose time has run out. */
const CLAIM_SECONDS = 5;

export function createHunt(world: Pick<World, 'now' | 'random'>): Hunt {
  const { points, targets } = oneOf(world, hunts);
  const start = world.now() + huntTimes.pause * 1000;
  return {
    start,
    end: start + huntTimes.seconds * 1000,
    points,
    targets: Object.entries(targets).map(([name, total]) => ({ name: name as FishKind, total, done: 0 })),
  };
}

export const isDone = ({ targets }: Hunt) => targets.every(({ done, total }) => done >= total);

/** The targets that count at this moment. */
export const openTargets = (hunt: Hunt | undefined, now: number) =>
  hunt && now >= hunt.start && now < hunt.end ? hunt.targets.filter(({ done, total }) => done < total) : [];

export function describeHunt(hunt: Hunt, now: number) {
  const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - now) / 1000));
  return {
    hasTask: 1,
    timeStart: secondsUntil(hunt.start),
    timeFinish: Math.max(secondsUntil(hunt.end), isDone(hunt) ? CLAIM_SECONDS : 0),
    scoreFinish: hunt.points,
    targetFishes: hunt.targets,
  };
}
