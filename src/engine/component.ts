import type { Emitter, EventType, Listener } from './events.ts';
import { loop, type Timer } from './loop.ts';
import type { Node } from './node.ts';
import { world } from './world.ts';

/**
 * A behaviour attached to a node and destroyed with it. The engine always calls the hooks below through the instance,
 * so a feature may replace one on a live object. None of them needs to call `super`.
 *
 * ```ts
 * class Spinner extends Component {
 *   speed = 90;
 *
 *   override update(seconds: number) {
 *     this.node.rotation += this.speed * seconds;
 *   }
 * }
 * ```
 */
export abstract class Component {
  declare readonly node: Node;
  loaded = false;
  started = false;
  /** Whether the loop updates it: it is enabled and its node is running. */
  isRunning = false;
  private isEnabled = true;
  private sources?: Set<Emitter>;
  /** The callbacks of `inAnyCase` that have not run yet. */
  private owed?: Set<() => void>;

  /** Runs once, synchronously, when the node first enters the running tree. */
  onLoad?(): void;
  /** Runs once, before the first update. */
  start?(): void;
  update?(seconds: number): void;
  /** Runs after all updates, timers and actions of the frame. */
  lateUpdate?(seconds: number): void;
  onEnable?(): void;
  onDisable?(): void;
  /** Runs after `onDisable`, when the node or the component is destroyed. */
  onDestroy?(): void;
  /** Runs as soon as it is attached to its node, running or not. Components that draw create their drawing here. */
  onAttach?(): void;
  /** Runs after its initial fields have been set. */
  onFilled?(): void;
  /** Runs when the node's size or anchor has changed. */
  onReshape?(): void;
  /** Runs on a copy of the component, after its fields have been copied. */
  onCloned?(original: this): void;

  get enabled() {
    return this.isEnabled;
  }

  set enabled(enabled: boolean) {
    this.isEnabled = enabled;
    this.refresh();
  }

  /** False once it has been destroyed. Asynchronous callbacks check this first. */
  get isValid() {
    return this.node?.isValid && this.node.components.includes(this);
  }

  /** Calls back once after a delay. */
  after(seconds: number, callback: () => void): Timer {
    return loop.schedule(this, callback, seconds, 0, 1);
  }

  /** Calls back in the next frame. */
  nextFrame(callback: () => void): Timer {
    return this.after(0, callback);
  }

  /** Calls back repeatedly; an interval of 0 means every frame. The first call comes after `delay`. */
  every(seconds: number, callback: () => void, times = Number.POSITIVE_INFINITY, delay = seconds): Timer {
    return loop.schedule(this, callback, delay, seconds, times);
  }

  /** Cancels all of its timers. */
  cancelTimers() {
    loop.forget(this);
  }

  /** Adds a listener that is removed when this component is destroyed. */
  listen<Detail>(source: Emitter, type: EventType<Detail>, listener: Listener<NoInfer<Detail>>) {
    this.sources ??= new Set();
    this.sources.add(source);
    source.on(type, listener, this);
  }

  /** Wraps a callback so that it does nothing once this component has been destroyed. */
  whileValid<Args extends unknown[]>(callback: (...args: Args) => void): (...args: Args) => void {
    return (...args) => {
      if (this.isValid) callback.apply(this, args);
    };
  }

  /**
   * Wraps a callback that must not be lost, such as the award list at the end of an animation. It runs once: when it is
   * called, or else when this component is destroyed, at once if it has been already.
   */
  inAnyCase(callback: () => void): () => void {
    const call = () => {
      if (this.owed?.delete(callback)) callback();
    };
    this.owed ??= new Set();
    this.owed.add(callback);
    if (!this.isValid) call();
    return call;
  }

  /** Removes this component from its node. The node stays. */
  destroy() {
    this.node.removeComponent(this);
  }

  /** Called by the node whenever the component may have started or stopped running. */
  refresh() {
    const running = this.loaded && this.isEnabled && this.node.isRunning;
    if (running === this.isRunning) return;
    this.isRunning = running;
    if (running) {
      loop.enable(this);
      loop.call(this, 'onEnable');
    } else {
      loop.disable(this);
      loop.call(this, 'onDisable');
    }
  }

  /** Called by the node when the component is destroyed. */
  release() {
    loop.forget(this);
    for (const source of this.sources ?? []) source.offOwner(this);
    if (this.loaded) loop.call(this, 'onDestroy');
    // Deferred, since a popup that opens while a scene ends would be removed with the others.
    for (const callback of this.owed ?? []) world.after(0, callback);
    this.owed = undefined;
  }
}

// biome-ignore lint/suspicious/noExplicitAny: components are made without arguments, but a test may pass some.
export type ComponentClass<C extends Component = Component> = new (...args: any[]) => C;
