import { type ComponentClass, Node } from '#engine';
import { gx } from '#framework';
import { PoolLayer } from '#ui';
import type { FishSpawn } from '../messages/records.ts';
import type { PathRecord } from '../paths/bezier.ts';
import { FishAward } from './award.ts';
import { Fish, OUT_OF_SIGHT } from './fish.ts';
import type { FishGroup } from './groups.ts';
import { type FishKind, fishKinds } from './kinds.ts';
import { ShoalCarrier } from './shoal.ts';
import { ShrimpSoldier } from './shrimp-soldier.ts';
import { FishInfo, FishPath, type KindInfo, pathOf } from './tables.ts';

/** The kinds with a behaviour of their own. */
const fishScripts: { [Kind in FishKind]?: ComponentClass<Fish> } = {
  fish_shoal: ShoalCarrier,
  fish_xiabing: ShrimpSoldier,
};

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
  /** The spawn that is waiting for its picture to load. */
  borningFishData: FishSpawn | undefined;
  /** The room clock, in seconds. Below 0 the room hasn't been entered yet. */
  timestamp = -1;
  /** Whether the clock is paused by a freeze. */
  isFreeze = false;
  /** 3 if the field is rotated for a seat on the far side. Applies to fish spawned from then on. */
  flipXY = 0;
  /** Whether fish have shadows. */
  isQualityMode = true;
  showHuaFeiYu = false;
  /** Incremented when the room restarts, to discard spawns that were pending before. */
  private round = 0;

  override onLoad() {
    this.isQualityMode = (gx.GameManager?.getLocalStorage('IS_QUALITY_MODE') ?? 'true') === 'true';
    this.showHuaFeiYu = gx.AccountManager?.switchConfig.findStateByName('showHuaFei') ?? false;
  }

  override update(seconds: number) {
    if (this.timestamp < 0) return;
    this.spawnNext();
    if (!this.isFreeze) this.timestamp += seconds;
    // Iterates over a copy, since updates add and remove fish.
    for (const fish of [...this.fishes]) fish.updates(seconds);
  }

  // Spawning

  /** Spawns one fish per frame, in the server's order. */
  private spawnNext() {
    if (this.borningFishData) return;
    this.borningFishData = this.fishqueue.shift();
    if (this.borningFishData) this.bornFish(this.borningFishData);
  }

  bornFish(spawn: FishSpawn) {
    if (!this.isFishValid(spawn)) {
      this.endSpawn(spawn);
      return;
    }
    const { name, group } = FishInfo[spawn.name]!;
    // A shoal's carrier looks up its queues and paths itself.
    this.createFish(name, spawn, group as FishGroup | undefined, pathOf(spawn) as PathRecord);
  }

  /** Spawns a fish of a kind once its picture has loaded. */
  createFish(kind: string, spawn: FishSpawn, group: FishGroup | undefined, path: PathRecord) {
    const { round } = this;
    const create = (isLoaded: boolean) => {
      if (round !== this.round) return;
      this.endSpawn(spawn);
      if (isLoaded) this.produce(kind).parse(spawn, group, path, this.timestamp);
    };
    gx.FishManager!.loadFishAnim(kind, this.whileValid(create));
  }

  private endSpawn(spawn: FishSpawn) {
    if (this.borningFishData === spawn) this.borningFishData = undefined;
  }

  /** Whether a spawn is known to the client and may be shown. */
  isFishValid({ name }: FishSpawn) {
    const info = FishInfo[name];
    const missing =
      (!info && 'Info') || (info?.value === undefined && 'Value') || (!FishPath[name] && 'Path');
    if (missing) console.warn(`No ${missing} => `, name);
    return !missing && (name !== 'fish_huafeiyu' || this.showHuaFeiYu);
  }

  /** Applies the server's clock and queues the new spawns. */
  onRefreshFish({ timestamp, fishes }: { timestamp: number; fishes: FishSpawn[] }) {
    if (this.timestamp < 0) return;
    this.timestamp = timestamp;
    this.fishqueue.push(...fishes.filter(({ id }) => !this.checkHasFish(id)));
  }

  checkHasFish(id: number) {
    return (
      this.borningFishData?.id === id ||
      this.fishqueue.some((spawn) => spawn.id === id) ||
      this.fishes.some((fish) => fish.data?.id === id)
    );
  }

  /** Removes all fish and pending spawns. */
  clearFishes() {
    this.round++;
    this.fishqueue.length = 0;
    this.borningFishData = undefined;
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
    const fish = node.addComponent(
      fishScripts[kind as FishKind] ?? (info.type === 'AWARD' ? FishAward : Fish),
    );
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
    for (const fish of this.fishes.toReversed()) fish[command]();
  }

  /** Calls back for each visible fish that can be hit, newest first, until the callback returns true. */
  forViewFish(callback: (fish: Fish) => unknown) {
    for (let i = this.fishes.length - 1; i >= 0; i--) {
      const fish = this.fishes[i];
      if (fish?.data && !fish.caught && fish.anim.visible && callback(fish) === true) return;
    }
  }
}
