import { Component, type Node, type Screen } from '#engine';
import { Prefaber, type ScreenName } from '#framework';

const DEFAULT = 'default';

/**
 * The base of layers and popups that show many short-lived things: what is no longer needed is parked and comes back
 * later, the one parked first before the others. The four hooks are there to be replaced.
 *
 * ```ts
 * class NetLayer extends PoolLayer<Node> {
 *   override createObject() {
 *     return this.node.addChild(net.create());
 *   }
 *
 *   override resetObject(net: Node) {
 *     net.x = 10000;
 *   }
 * }
 * ```
 */
export class PoolLayer<Pooled extends Node | Component = Node> extends Component {
  private readonly pools = new Map<string, Pooled[]>();
  private readonly factories = new Map<string, () => Pooled>();

  /** Loads the screens that objects are made from; their names are then types. Either all of them serve, or none. */
  preparePrefabs(names: ScreenName[], ready?: () => void, failed?: () => void) {
    const loaded: Screen[] = [];
    let left = names.length;
    const settle = this.whileValid(() => {
      if (left-- > 0) return;
      if (loaded.length < names.length) {
        failed?.();
        return;
      }
      for (const prefab of loaded) {
        this.factories.set(prefab.screenName, this.prepareCreateObject(prefab.screenName, prefab));
      }
      ready?.();
    });
    for (const name of names) {
      Prefaber(name).load((prefab) => {
        loaded.push(prefab);
        settle();
      }, settle);
    }
    settle();
  }

  /** Says how objects are made from a screen: as its root, or as a component of it. */
  prepareCreateObject(_name: string, prefab: Screen): () => Pooled {
    return () => prefab.create() as Pooled;
  }

  /** Makes a new object when none is parked. */
  createObject(type: string): Pooled | undefined {
    return this.factories.get(type)?.();
  }

  /** Parks an object: takes it out of sight and forgets what it was doing. */
  resetObject(_object: Pooled, _type: string) {}

  /** Gives a parked object as it is, or else a new one; nothing while its screen is still loading. */
  produce(type = DEFAULT): Pooled | undefined {
    const pool = this.pools.get(type) ?? [];
    this.pools.set(type, pool);
    return pool.shift() ?? this.createObject(type);
  }

  /** Takes an object back, under the type that it was produced as. */
  reclaim(object: Pooled, type = DEFAULT) {
    this.resetObject(object, type);
    const pool = this.pools.get(type);
    if (pool && !pool.includes(object)) pool.push(object);
  }

  /** Destroys what is parked. What is in use stays, and can be parked later. */
  clearPool() {
    for (const object of [...this.pools.values()].flatMap((pool) => pool.splice(0))) {
      if (object instanceof Component) object.node.destroy();
      else object.destroy();
    }
  }
}
