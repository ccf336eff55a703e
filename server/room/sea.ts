import { sum } from '#src/engine/sum.ts';
import type { World } from '#src/engine/world.ts';
import { type FishKind, visitOf } from '#src/room/fish/kinds.ts';
import { SHOAL_TAIL } from '#src/room/fish/shoals.ts';
import { FishInfo, type FishName, FishPath } from '#src/room/fish/tables.ts';
import type { FishSpawn } from '#src/room/messages/index.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { fishValues } from '../tables/fish.ts';
import { type Spawner, spawnCode } from '../tables/spawns.ts';
import { draw, randomBetween } from './chance.ts';

/** Seconds simulated in advance, so that the first player finds the sea full. */
const AGE = 60;
/** Seconds that a fish can still be hit after leaving, to allow for network delay. */
const GRACE = 3;

/** Fish of one kind that follow each other, or swim side by side. A single fish is a queue of one. */
interface Queue {
  kind: FishKind;
  /** The order of its first member, and how many there are. */
  first: number;
  count: number;
  /** Seconds between consecutive members. */
  delay: number;
  /** Seconds that each member stays in the sea. */
  stay: number;
}

/** The fish created by one spawn. */
interface School {
  spawn: FishSpawn;
  queues: Queue[];
  /** When its last fish leaves. */
  end: number;
}

/** A fish that can be hit. */
export interface Fish {
  id: number;
  order: number;
  kind: FishKind;
  /** The payout as a multiple of the shot's cost. */
  value: number;
}

interface RunningSpawner extends Spawner {
  /** Seconds until its next spawn. */
  wait: number;
}

const isShoal = (name: FishName) => FishInfo[name]!.name === 'fish_shoal';
const isVisitor = ({ name }: { name: string }) => visitOf(name) !== undefined;

/**
 * The fish of one table. Movement is computed by the clients; the server only tracks which fish are present, on a
 * shared clock of whole seconds.
 */
export class Sea {
  time = 0;
  private readonly schools = new Map<number, School>();
  private readonly spawners: RunningSpawner[];
  /** Summoned fish that are waiting to spawn. */
  private readonly called: FishName[] = [];
  /** Regular spawns pause until this time, while a shoal passes. */
  private calmUntil = 0;
  private lastId = 0;

  constructor(
    private readonly world: Pick<World, 'random'>,
    spawners: Spawner[],
  ) {
    this.spawners = spawners.map((spawner) => ({ ...spawner, wait: this.gapOf(spawner) }));
    while (this.time < AGE) this.tick();
  }

  private gapOf({ every }: Spawner) {
    return every * (0.5 + this.world.random());
  }

  /** Advances one second. Returns the new spawns, in batches of one message each. */
  tick(): FishSpawn[][] {
    this.time++;
    for (const [id, { end }] of this.schools) if (end + GRACE < this.time) this.schools.delete(id);
    // While a shoal passes, clients accept only visitors, and only one per message.
    const batches = this.called.splice(0).map((name) => [this.spawn(name, 0)]);
    if (this.time < this.calmUntil) return batches;
    const names = this.spawners.flatMap((spawner) => this.drawFrom(spawner));
    const shoal = names.find(isShoal);
    if (shoal) {
      this.clearForShoal();
      return [...batches, [this.spawn(shoal, 0)]];
    }
    const spawns: FishSpawn[] = [];
    for (const name of names) {
      const path = randomBetween(this.world, 0, FishPath[name]!.length - 1);
      // Two identical fish on the same path would look like one.
      if (spawns.some((other) => other.name === name && other.path === path)) continue;
      spawns.push(this.spawn(name, path));
    }
    return spawns.length ? [...batches, spawns] : batches;
  }

  /** The fish that a spawner produces in this second. */
  private drawFrom(spawner: RunningSpawner): FishName[] {
    const names: FishName[] = [];
    for (spawner.wait--; spawner.wait <= 0; spawner.wait += this.gapOf(spawner)) {
      const fish = Object.entries(spawner.fish) as [FishName, number][];
      names.push(draw(this.world, fish, ([, weight]) => weight)[0]);
    }
    return names;
  }

  /** All but the visitors flee from a shoal. */
  private clearForShoal() {
    for (const [id, { spawn }] of this.schools) if (!isVisitor(spawn)) this.schools.delete(id);
  }

  /** Adds a fish at once. The caller tells the clients; `call` does both. */
  spawn(name: FishName, path: number): FishSpawn {
    const spawn = { type: spawnCode(name), id: ++this.lastId, name, time: this.time, path, dead: [] };
    const queues = queuesOf(spawn);
    const end = this.time + Math.max(...queues.map(({ count, delay, stay }) => (count - 1) * delay + stay));
    this.schools.set(spawn.id, { spawn, queues, end });
    const info = FishInfo[name]!;
    // One extra second allows for clock drift.
    if ('duration' in info) this.calmUntil = this.time + info.duration - SHOAL_TAIL + 1;
    return spawn;
  }

  /** Whether a fish can be summoned now: not while one of its kind is present or pending. */
  canCall(name: FishName) {
    const isThere = [...this.schools.values()].some(
      ({ spawn, end }) => spawn.name === name && end > this.time,
    );
    return !isThere && !this.called.includes(name) && (isVisitor({ name }) || this.time >= this.calmUntil);
  }

  /** Spawns a fish at the next full second. */
  call(name: FishName) {
    this.called.push(name);
  }

  /** The uncaught spawns, for a joining player. Visitors come first, since a shoal clears the fish listed before it. */
  get spawns(): FishSpawn[] {
    const spawns = [...this.schools.values()].map(({ spawn }) => spawn);
    return [...spawns.filter(isVisitor), ...spawns.filter((spawn) => !isVisitor(spawn))];
  }

  /** Finds a fish by the id and order that a client sent, if it is present and uncaught. */
  find(id: number, order: number): Fish | undefined {
    const school = this.schools.get(id);
    const queue = school?.queues.find(({ first, count }) => order >= first && order < first + count);
    if (!school || !queue || school.spawn.dead.includes(order)) return undefined;
    const age = this.time - school.spawn.time - (order - queue.first) * queue.delay;
    if (age < 0 || age > queue.stay + GRACE) return undefined;
    return { id, order, kind: queue.kind, value: fishValues[queue.kind] };
  }

  /** Takes a fish out of the sea. */
  remove({ id, order }: Fish) {
    const { spawn, queues } = this.schools.get(id)!;
    spawn.dead.push(order);
    if (queues.reduce((total, { count }) => total + count, 0) === spawn.dead.length) this.schools.delete(id);
  }
}

function queuesOf({ name, path }: FishSpawn): Queue[] {
  const info = FishInfo[name]!;
  const way = FishPath[name]![path]!;
  if ('duration' in info) {
    return info.group.map(({ name: kind, index: [first, count], delay = 0 }, i) => ({
      kind: kind as FishKind,
      first,
      count,
      delay,
      stay: timeFor((way as PathRecord[])[i]!),
    }));
  }
  const { index: [first, count] = [0, 1], delay = 0 } = info.group ?? {};
  const stay = visitOf(name)?.lasts ?? timeFor(way as PathRecord);
  return [{ kind: info.name as FishKind, first, count, delay, stay }];
}

const timeFor = ({ lengths, velocity }: PathRecord) => sum(lengths) / velocity;
