import { Component, type Node, type Screen } from '#engine';
import { Prefaber, type ScreenName } from '#framework';

const DEFAULT = 'default';

/**
 * The base of layers and popups that show many short-lived objects. Unused objects go into a pool and are reused,
 * oldest first. Subclasses override the hooks that they need.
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

  /**
   * Loads the screens that objects are created from; their names become object types. If one fails, none is registered.
   */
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

  /** Returns the factory for a screen's objects. Override it to return a component instead of the root node. */
  prepareCreateObject(_name: string, prefab: Screen): () => Pooled {
    return () => prefab.create() as Pooled;
  }

  /** Creates a new object when the pool is empty. */
  createObject(type: string): Pooled | undefined {
    return this.factories.get(type)?.();
  }

  /** Called when an object returns to the pool. Override it to hide and reset the object. */
  resetObject(_object: Pooled, _type: string) {}

  /** Returns a pooled object unchanged, or else a new one; `undefined` while its screen is still loading. */
  produce(type = DEFAULT): Pooled | undefined {
    const pool = this.pools.get(type) ?? [];
    this.pools.set(type, pool);
    return pool.shift() ?? this.createObject(type);
  }

  /** Returns an object to the pool of the type that it was produced as. */
  reclaim(object: Pooled, type = DEFAULT) {
    this.resetObject(object, type);
    const pool = this.pools.get(type);
    if (pool && !pool.includes(object)) pool.push(object);
  }

  /** Destroys the pooled objects. Those in use stay and can be reclaimed later. */
  clearPool() {
    for (const object of [...this.pools.values()].flatMap((pool) => pool.splice(0))) {
      if (object instanceof Component) object.node.destroy();
      else object.destroy();
    }
  }
}
