import type { Emitter, EventType, Listener } from './events.ts';
import { loop, type Timer } from './loop.ts';
import type { Node } from './node.ts';

/**
 * What a node can do. A component lives on one node and ends with it.
 *
 * The hooks below are called by the engine, always through the instance, so that a feature may replace one on a live
 * object. None of them needs to call `super`.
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
  /** Whether the loop now calls it: it is enabled, and its node shows. */
  isRunning = false;
  private isEnabled = true;
  private sources?: Set<Emitter>;

  /** Runs once, inside the call that brings the node into the running tree. */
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
  /** Runs when the fields that it was made with have been set. */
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

  /** Calls back once, some seconds from now. */
  after(seconds: number, callback: () => void): Timer {
    return loop.schedule(this, callback, seconds, 0, 1);
  }

  /** Calls back in the next frame. */
  nextFrame(callback: () => void): Timer {
    return this.after(0, callback);
  }

  /** Calls back again and again; an interval of 0 means every frame. The first call comes after `delay`. */
  every(seconds: number, callback: () => void, times = Number.POSITIVE_INFINITY, delay = seconds): Timer {
    return loop.schedule(this, callback, delay, seconds, times);
  }

  /** Cancels all of its timers. */
  cancelTimers() {
    loop.forget(this);
  }

  /** Listens to anything for as long as this component lives. */
  listen<Detail>(source: Emitter, type: EventType<Detail>, listener: Listener<NoInfer<Detail>>) {
    this.sources ??= new Set();
    this.sources.add(source);
    source.on(type, listener, this);
  }

  /** Wraps a callback for work that may end after this component: it is then dropped. */
  whileValid<Args extends unknown[]>(callback: (...args: Args) => void): (...args: Args) => void {
    return (...args) => {
      if (this.isValid) callback.apply(this, args);
    };
  }

  /** Removes this component alone from its node. */
  destroy() {
    this.node.removeComponent(this);
  }

  /** Called by the node whenever it may have begun or ceased to run. */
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

  /** Called by the node when the component ends. */
  release() {
    loop.forget(this);
    for (const source of this.sources ?? []) source.offOwner(this);
    if (this.loaded) loop.call(this, 'onDestroy');
  }
}

// biome-ignore lint/suspicious/noExplicitAny: components are made without arguments, but a test may pass some.
export type ComponentClass<C extends Component = Component> = new (...args: any[]) => C;
