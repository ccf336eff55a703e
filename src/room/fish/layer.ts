import { type ComponentClass, Node } from '#engine';
import { gx } from '#framework';
import { isOn } from '#platform';
import { PoolLayer } from '#ui';
import type { FishSpawn } from '../messages/records.ts';
import type { PathRecord } from '../paths/bezier.ts';
import { FishAward } from './award.ts';
import { Fish, OUT_OF_SIGHT } from './fish.ts';
import type { FishGroup } from './groups.ts';
import { type FishKind, type FishType, fishKinds } from './kinds.ts';
import { ShoalCarrier } from './shoal.ts';
import { FishInfo, FishPath, type KindInfo, pathOf } from './tables.ts';

/** The scripts of the types with a behaviour of their own. */
const typeScripts: { [Type in FishType]?: ComponentClass<Fish> } = { AWARD: FishAward, SHOAL: ShoalCarrier };

/** The scripts of single kinds. */
const fishScripts: { [Kind in FishKind]?: ComponentClass<Fish> } = {};

/** Gives a kind its own script. Call it from a scene installer (see `Feature`), so that it precedes the warm-up. */
export function addFishScript(kind: FishKind, script: ComponentClass<Fish>) {
  fishScripts[kind] = script;
}

/** The methods that can be called on all fish at once. */
type Command = 'pause' | 'resume' | 'fadeout' | 'onFinish';

/** The fish of a room, and the room clock. */
export class FishLayer extends PoolLayer<Fish> {
  static readonly AwardFishes = (Object.keys(fishKinds) as FishKind[]).filter(
    (kind) => fishKinds[kind].type === 'AWARD',
  );

  /** All active fish, the newest last. */
  readonly fishes: Fish[] = [];
  /** Pending spawns. */
  readonly fishqueue: FishSpawn[] = [];
  /** The spawns that are waiting for their pictures to load. */
  private readonly births = new Set<{ spawn: FishSpawn }>();
  /** The room clock, in seconds. Below 0 the room hasn't been entered yet. */
  timestamp = -1;
  /** Whether the clock is paused by a freeze. */
  isFreeze = false;
  /** 3 if the field is rotated for a seat on the far side. Applies to fish spawned from then on. */
  flipXY = 0;
  /** Whether fish have shadows. */
  isQualityMode = true;
  showHuaFeiYu = false;

  override onLoad() {
    this.isQualityMode = (gx.GameManager.getLocalStorage('IS_QUALITY_MODE') ?? 'true') === 'true';
    this.showHuaFeiYu = isOn('showHuaFei');
  }

  override update(seconds: number) {
    if (this.timestamp < 0) return;
    // One in each frame, in the server's order.
    const next = this.fishqueue.shift();
    if (next) this.bornFish(next);
    if (!this.isFreeze) this.timestamp += seconds;
    // Iterates over a copy, since updates add and remove fish.
    for (const fish of [...this.fishes]) fish.updates(seconds);
  }

  // Spawning

  bornFish(spawn: FishSpawn) {
    if (!this.isFishValid(spawn)) return;
    const { name, group } = FishInfo[spawn.name]!;
    // A shoal's carrier looks up its queues and paths itself.
    this.createFish(name, spawn, group as FishGroup | undefined, pathOf(spawn) as PathRecord);
  }

  /** Spawns a fish of a kind once its picture has loaded. The others don't wait for it. */
  createFish(kind: string, spawn: FishSpawn, group: FishGroup | undefined, path: PathRecord) {
    const birth = { spawn };
    this.births.add(birth);
    const create = (isLoaded: boolean) => {
      const isWanted = this.births.delete(birth);
      const isCaught = !group && spawn.dead.length > 0;
      if (isLoaded && isWanted && !isCaught) this.produce(kind).parse(spawn, group, path, this.timestamp);
    };
    gx.scene.FishManager.loadFishAnim(
      kind,
      this.whileValid(create),
      () => this.isValid && this.births.has(birth),
    );
  }

  /** Whether some fish have not appeared yet. */
  get isSpawning() {
    return this.fishqueue.length + this.births.size > 0;
  }

  /** Drops the fish that have not appeared yet, or only some of them. */
  clearSpawns(isKept: (spawn: FishSpawn) => boolean = () => false) {
    this.fishqueue.splice(0, Number.POSITIVE_INFINITY, ...this.fishqueue.filter(isKept));
    for (const birth of this.births) if (!isKept(birth.spawn)) this.births.delete(birth);
  }

  /** Keeps a fish away that was caught before it could appear here, as when its picture is late. */
  noteEarlyCatch(id: number, order: number) {
    const pending = [...this.fishqueue, ...[...this.births].map(({ spawn }) => spawn)];
    pending.find((spawn) => spawn.id === id)?.dead.push(order);
  }

  /** Whether a spawn is known to the client and may be shown. */
  isFishValid({ name }: FishSpawn) {
    const info = FishInfo[name];
    const missing =
      (!info && 'Info') || (info?.value === undefined && 'Value') || (!FishPath[name] && 'Path');
    if (missing) console.warn(`No ${missing} => `, name);
    return !missing && (this.showHuaFeiYu || (info as KindInfo).type !== 'HUAFEI');
  }

  /** Applies the server's clock and queues the new spawns. */
  onRefreshFish({ timestamp, fishes }: { timestamp: number; fishes: FishSpawn[] }) {
    if (this.timestamp < 0) return;
    this.timestamp = timestamp;
    this.fishqueue.push(...fishes.filter(({ id }) => !this.checkHasFish(id)));
  }

  checkHasFish(id: number) {
    return (
      [...this.births].some(({ spawn }) => spawn.id === id) ||
      this.fishqueue.some((spawn) => spawn.id === id) ||
      this.fishes.some((fish) => fish.data?.id === id)
    );
  }

  /** Removes all fish and pending spawns. */
  clearFishes() {
    this.clearSpawns();
    this.callFishesMethod('onFinish');
  }

  // The pool

  override produce(kind: string): Fish {
    const fish = super.produce(kind)!;
    this.initFish(fish);
    return fish;
  }

  override createObject(kind: string): Fish {
    const info = FishInfo[kind] as KindInfo;
    const node = this.node.addChild(new Node(kind).setPosition(OUT_OF_SIGHT));
    const fish = node.addComponent(fishScripts[kind as FishKind] ?? typeScripts[info.type] ?? Fish);
    fish.init(info);
    return fish;
  }

  initFish(fish: Fish) {
    fish.flipXY = this.flipXY;
    fish.anim.flipXY = this.flipXY;
    fish.anim.play();
    fish.toggleQualityMode(this.isQualityMode);
    this.fishes.push(fish);
  }

  override resetObject(fish: Fish) {
    const index = this.fishes.indexOf(fish);
    if (index >= 0) this.fishes.splice(index, 1);
    fish.reset();
  }

  // All fish

  onQualityChange(on: boolean) {
    this.isQualityMode = on;
    for (const fish of this.fishes) fish.toggleQualityMode(on);
  }

  callFishesMethod(command: Command) {
    for (const fish of [...this.fishes].reverse()) fish[command]();
  }

  /** Calls back for each visible fish that can be hit, newest first, until the callback returns true. */
  forViewFish(callback: (fish: Fish) => unknown) {
    for (let i = this.fishes.length - 1; i >= 0; i--) {
      const fish = this.fishes[i];
      if (fish?.data && !fish.caught && fish.anim.visible && callback(fish) === true) return;
    }
  }
}
