import { bus, type ComponentClass, GAME_HIDE, GAME_SHOW, Node, world } from '#engine';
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

/** Seconds of the steps in which fish make up for lost time. */
const STRIDE = 0.25;

/** The kinds with a behaviour of their own. */
const fishScripts: { [Kind in FishKind]?: ComponentClass<Fish> } = {
  fish_shoal: ShoalCarrier,
  fish_xiabing: ShrimpSoldier,
};

/** Gives a kind its own script. Call it from a scene installer (see `Feature`), so that it precedes the warm-up. */
export function addFishScript(kind: FishKind, script: ComponentClass<Fish>) {
  fishScripts[kind] = script;
}

/** What can be done with all fish at once. */
type Command = 'pause' | 'resume' | 'fadeout' | 'onFinish';

/** The fish of a room, and the clock that they swim by. */
export class FishLayer extends PoolLayer<Fish> {
  static readonly AwardFishes = (Object.keys(fishKinds) as FishKind[]).filter(
    (kind) => fishKinds[kind].type === 'AWARD',
  );

  /** All that are about, the newest last. */
  readonly fishes: Fish[] = [];
  /** Spawns whose turn has yet to come. */
  readonly fishqueue: FishSpawn[] = [];
  /** The spawn that waits for its kind's picture. */
  borningFishData: FishSpawn | undefined;
  /** The room clock, in seconds. Below 0 the room hasn't been entered yet. */
  timestamp = -1;
  /** The clock stands still. */
  isFreeze = false;
  /** 3 in a field that is turned round for a seat on the far side; it holds for the fish that come from then on. */
  flipXY = 0;
  /** Whether fish have shadows. */
  isQualityMode = true;
  showHuaFeiYu = false;
  /** Incremented when the room restarts, to discard spawns that were pending before. */
  private round = 0;

  override onLoad() {
    this.isQualityMode = (gx.GameManager?.getLocalStorage('IS_QUALITY_MODE') ?? 'true') === 'true';
    this.showHuaFeiYu = gx.AccountManager?.switchConfig.findStateByName('showHuaFei') ?? false;
    this.listen(bus, GAME_HIDE, () => {
      const { timestamp } = this;
      const hidden = world.now();
      bus.off(GAME_SHOW, undefined, this);
      bus.once(GAME_SHOW, () => this.catchUp(timestamp, (world.now() - hidden) / 1000), this);
    });
  }

  /** The room has gone on for some seconds while the game was in the background. */
  private catchUp(timestamp: number, seconds: number) {
    if (timestamp < 0 || this.isFreeze) return;
    this.timestamp = timestamp + seconds;
    for (const fish of [...this.fishes]) {
      for (let left = seconds; left > 0; left -= STRIDE) fish.updates(Math.min(left, STRIDE));
    }
  }

  override update(seconds: number) {
    if (this.timestamp < 0) return;
    this.bearNext();
    if (!this.isFreeze) this.timestamp += seconds;
    // Meanwhile fish come and go.
    for (const fish of [...this.fishes]) fish.updates(seconds);
  }

  // Births

  /** Spawns one fish per frame, in the server's order. */
  private bearNext() {
    if (this.borningFishData) return;
    this.borningFishData = this.fishqueue.shift();
    if (this.borningFishData) this.bornFish(this.borningFishData);
  }

  bornFish(spawn: FishSpawn) {
    if (!this.isFishValid(spawn)) {
      this.endBirth(spawn);
      return;
    }
    const { name, group } = FishInfo[spawn.name]!;
    // The carrier of a shoal looks up its many queues and paths by itself.
    this.createFish(name, spawn, group as FishGroup | undefined, pathOf(spawn) as PathRecord);
  }

  /** Spawns a fish of a kind once its picture has loaded. */
  createFish(kind: string, spawn: FishSpawn, group: FishGroup | undefined, path: PathRecord) {
    const { round } = this;
    const create = (isLoaded: boolean) => {
      if (round !== this.round) return;
      this.endBirth(spawn);
      if (isLoaded) this.produce(kind).parse(spawn, group, path, this.timestamp);
    };
    gx.FishManager!.loadFishAnim(kind, this.whileValid(create));
  }

  private endBirth(spawn: FishSpawn) {
    if (this.borningFishData === spawn) this.borningFishData = undefined;
  }

  /** Whether the client knows enough of a spawn to show it, and may. */
  isFishValid({ name }: FishSpawn) {
    const info = FishInfo[name];
    const missing =
      (!info && 'Info') || (info?.value === undefined && 'Value') || (!FishPath[name] && 'Path');
    if (missing) console.warn(`No ${missing} => `, name);
    return !missing && (name !== 'fish_huafeiyu' || this.showHuaFeiYu);
  }

  /** Takes the server's clock and the spawns that are new. */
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

  /** Ends all fish, and forgets those that were to come. */
  startAnew() {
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
