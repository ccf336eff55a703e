import { type Clip, Clips, Component, Node, type Point, pictures } from '#engine';
import { gx, type ResultOf } from '#framework';
import { bridge } from '#platform';
import { EnterRoomMsg, type RoomEntry } from '../messages/entry.ts';
import { RefreshFishMsg } from '../messages/fish.ts';
import type { FishSpawn } from '../messages/records.ts';
import { PropFreeze } from '../props/freeze.ts';
import { FISH_BEGIN, FISH_BOXED, FISH_FINISH, FREEZE_FINISH } from './events.ts';
import FreezeLayer, { type FreezeLayer as Freeze } from './FreezeLayer.tsx';
import type { Fish } from './fish.ts';
import { type FishKind, type FishType, fishKinds, visitOf } from './kinds.ts';
import { FishLayer } from './layer.ts';
import { type SpawnType, spawnTypes } from './spawn-types.ts';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    FishManager: FishManager;
  }
}

/** Scales up slightly during the shake, so that the field's edges stay off screen. */
const shake: Clip = {
  name: 'shake',
  tracks: {
    scale: [
      [0, 1],
      [0.04, 1.03],
      [0.4, 1.03],
      [0.5, 1],
    ],
    x: [
      [0, 0],
      [0.05, 14],
      [0.12, -12],
      [0.19, 10],
      [0.26, -8],
      [0.34, 5],
      [0.42, -3],
      [0.5, 0],
    ],
    y: [
      [0, 0],
      [0.06, -8],
      [0.14, 9],
      [0.22, -7],
      [0.3, 5],
      [0.4, -2],
      [0.5, 0],
    ],
  },
};

/**
 * The field of a room: spawns the fish that the server sends, and provides lookups. Its node emits `FISH_BEGIN`,
 * `FISH_BOXED` and `FISH_FINISH`, and `FISH_CAUGHT` for the player's catches; `detail` is the fish.
 */
export class FishManager extends Component {
  readonly STATE = { NONE: 1, SHOAL: 4, FREEZE: 8, FLIPXY: 16 } as const;
  fishState: number = this.STATE.NONE;
  fishLayer!: FishLayer;
  /** The sea floor below the fish. Set by the scene. */
  floorLayer?: { changing(): void };
  freezeLayer: Freeze | undefined;
  shakeAnim!: Clips;

  override onLoad() {
    this.node.keepsTime = true;
    this.init();
  }

  /** Prepares the field. The path editor overrides this. */
  init() {
    this.shakeAnim = this.node.addComponent(Clips, { clips: [shake] });
    this.fishLayer = this.node.addChild(new Node('FishLayer')).addComponent(FishLayer);
    gx.WSLinkManager?.on(EnterRoomMsg, (room) => this.onEnterRoomMsg(room), this);
    gx.WSLinkManager?.on(RefreshFishMsg, (news) => this.onRefreshFishMsg(news), this);
  }

  // Server messages

  /** Replaces the current fish with those of the room entry. */
  onEnterRoomMsg({ playerPlace = 0, freezeTime, timestamp, fishes, pirateBoxCoin }: RoomEntry) {
    const { fishLayer, STATE } = this;
    const isTurned = playerPlace > 1;
    fishLayer.clearFishes();
    fishLayer.flipXY = isTurned ? 3 : 0;
    this.setState(STATE.FLIPXY, isTurned);
    // The seats must be created first.
    if (freezeTime > 0) this.nextFrame(() => this.enterRoomPlayFreeze(freezeTime));
    fishLayer.timestamp = timestamp;
    fishes.forEach((spawn: FishSpawn) => {
      const isBox = this.isDataType(spawn, 'PIRATEBOX');
      if (isBox) spawn.maxReward = pirateBoxCoin;
      if (isBox || this.isDataType(spawn, 'WARHEAD')) fishLayer.fishqueue.unshift(spawn);
      else fishLayer.fishqueue.push(spawn);
    });
  }

  onReconnectMsg(room: RoomEntry) {
    this.onEnterRoomMsg(room);
  }

  onRefreshFishMsg(news: ResultOf<typeof RefreshFishMsg>) {
    const [first, ...others] = news.fishes;
    const isVisitor = first && !others.length && visitOf(first.name);
    if (isVisitor || !this.isState(this.STATE.SHOAL)) this.fishLayer.onRefreshFish(news);
  }

  // The state of the field

  isState(state: number) {
    return (this.fishState & state) !== 0;
  }

  private setState(state: number, isOn: boolean) {
    this.fishState = isOn ? this.fishState | state : this.fishState & ~state;
  }

  /**
   * A shoal drives all fish but the visitors away, also those that are still to spawn. Afterwards the pools are cleared,
   * since they have grown large.
   */
  onShoalComing(isComing: boolean) {
    const { fishLayer } = this;
    this.setState(this.STATE.SHOAL, isComing);
    if (isComing) {
      fishLayer.clearSpawns(({ name }) => visitOf(name) !== undefined);
      fishLayer.callFishesMethod('fadeout');
    } else {
      fishLayer.clearPool();
    }
  }

  /** Freezes the field for some seconds from now. */
  playFreeze(seconds: number) {
    if (!this.freezeLayer) {
      this.freezeLayer = this.node.addChild(FreezeLayer.create(), 1).getScript<Freeze>()!;
      this.freezeLayer.node.once(FREEZE_FINISH, () => this.unfreezeFishes());
      this.freezeFishes();
    }
    this.freezeLayer.play(seconds);
  }

  /** For a player who enters a room that is already frozen. */
  enterRoomPlayFreeze(seconds: number) {
    const freeze = this.node.addComponent(PropFreeze);
    freeze.init(gx.account.propsConfig.getPropByName('freeze'), seconds);
    gx.ControlManager?.battery?.propButtons?.onPropStart(freeze);
  }

  freezeFishes() {
    this.setState(this.STATE.FREEZE, true);
    this.fishLayer.isFreeze = true;
    this.fishLayer.callFishesMethod('pause');
  }

  unfreezeFishes() {
    this.setState(this.STATE.FREEZE, false);
    this.fishLayer.isFreeze = false;
    this.fishLayer.callFishesMethod('resume');
    this.freezeLayer = undefined;
  }

  playShake(vibrate = false) {
    this.shakeAnim.play();
    if (vibrate) bridge('phoneVibrate').called();
  }

  /** Destroys the pooled fish. */
  clear() {
    this.fishLayer.clearPool();
  }

  // Callbacks from the fish

  onFishBegin(fish: Fish) {
    const { info, data, isFresh } = fish;
    const kind = info.name as FishKind;
    // The fish of warhead spawns have banners of their own, too.
    const hasOwnBanner = fishKinds[kind].ownBanner || this.isDataType(data!, 'WARHEAD');
    if (info.type === 'BOSS' && !hasOwnBanner && isFresh) gx.EffectManager?.onBossComing(info.value!, kind);
    this.node.emits(FISH_BEGIN, fish);
  }

  onFishBoxed(fish: Fish) {
    this.node.emits(FISH_BOXED, fish);
  }

  onFishFinish(fish: Fish) {
    this.fishLayer.reclaim(fish, fish.info.name);
    this.node.emits(FISH_FINISH, fish);
  }

  // Lookups. If several fish match, the newest is returned.

  /** Whether a spawn has the given type. */
  isDataType({ type, name }: FishSpawn, typeName: SpawnType) {
    const known = (spawnTypes as Record<number, SpawnType>)[type];
    if (type && !known) console.warn('Error Check Type : ', type, name);
    return known === typeName;
  }

  /** Finds a fish by spawn id and order, visible or not. Without an order, any fish of that spawn. */
  getFishById(id: number, order?: number): Fish | undefined {
    return this.fishLayer.fishes
      .filter((fish) => fish.data?.id === id && (order === undefined || fish.order === order))
      .at(-1);
  }

  /** Calls back for each visible fish that can be hit, until the callback returns true. */
  forViewFish(callback: (fish: Fish) => unknown) {
    this.fishLayer.forViewFish(callback);
  }

  /** The topmost fish at a point of the field. */
  getTouchFish(point: Point) {
    return this.getTopFish((fish) => (fish.checkHit(point) ? fish.node.zOrder : Number.NEGATIVE_INFINITY));
  }

  getMaxValueFish() {
    return this.getTopFish((fish) => fish.info.value!);
  }

  private getTopFish(rate: (fish: Fish) => number): Fish | undefined {
    let top: Fish | undefined;
    let best = Number.NEGATIVE_INFINITY;
    this.forViewFish((fish) => {
      const rating = rate(fish);
      if (rating <= best) return;
      best = rating;
      top = fish;
    });
    return top;
  }

  /** The visible fish whose kind or spawn has the given type. */
  getTypeFishes(type: FishType | SpawnType) {
    return this.getFishes(
      (fish) => fish.info.type === type || this.isDataType(fish.data!, type as SpawnType),
    );
  }

  getFishByName(kind: string) {
    return this.getFishes((fish) => fish.info.name === kind);
  }

  private getFishes(isWanted: (fish: Fish) => boolean) {
    const fishes: Fish[] = [];
    this.forViewFish((fish) => {
      if (isWanted(fish)) fishes.push(fish);
    });
    return fishes;
  }

  fadeoutAwardFish() {
    for (const fish of [...this.fishLayer.fishes].reverse()) {
      if (fish.info.type === 'AWARD') fish.onFinish();
    }
  }

  /**
   * Loads a kind's picture, and calls back with whether that succeeded. With `isWanted`, it is requested until it is there
   * or no longer wanted.
   */
  loadFishAnim(kind: string, done: (isLoaded: boolean) => void, isWanted?: () => boolean) {
    pictures.load(kind, (texture) => done(texture !== undefined), isWanted);
  }
}
