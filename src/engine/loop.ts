import type { Component } from './component.ts';
import type { Node } from './node.ts';

/** A scheduled callback. It is cancelled when its owner is destroyed, and paused while its owner is disabled. */
export interface Timer {
  cancel(): void;
}

class Schedule implements Timer {
  done = false;

  constructor(
    readonly owner: Component,
    readonly callback: () => void,
    /** Seconds until the next call. */
    public left: number,
    readonly interval: number,
    public times: number,
  ) {}

  cancel() {
    this.done = true;
  }

  /** Runs the callback as often as the time allows: what is lost in one frame is made up for in the next. */
  advance(seconds: number) {
    this.left -= seconds;
    while (this.left <= 0 && !this.done && this.owner.isRunning) {
      if (--this.times <= 0) this.done = true;
      this.left += this.interval;
      this.callback();
      if (this.interval <= 0) break;
    }
  }
}

/**
 * Moves an action on by some seconds. The answer is the time left over once it has ended, or a negative number while it
 * goes on.
 */
export type Advance = (seconds: number) => number;

/** What a node is told to do over time. The same action can be run any number of times, on any nodes. */
export type Action = (node: Node) => Advance;

export interface RunningAction {
  /** Ends the action where it is; its end callback learns that it was not finished. */
  stop(): void;
}

class Performance implements RunningAction {
  ended = false;

  constructor(
    readonly node: Node,
    readonly advance: Advance,
    private readonly onEnd?: (finished: boolean) => void,
  ) {
    node.actionCount++;
  }

  stop() {
    this.end(false);
  }

  end(finished: boolean) {
    if (this.ended) return;
    this.ended = true;
    this.node.actionCount--;
    this.onEnd?.(finished);
  }
}

/** Whether a value is a timer or a running action. */
export const isUnderWay = (value: unknown) => value instanceof Schedule || value instanceof Performance;

/** Stands in the lists for a component that has been disabled: a gap keeps the others in place during a frame. */
const resting = {} as Component;

type Hook = 'onLoad' | 'onEnable' | 'start' | 'onDisable' | 'onDestroy';

/**
 * The main loop. Each frame runs, in this order: `start` of new components, every `update`, timers, actions, `start`
 * of components created during the frame, every `lateUpdate`. Components run in the order in which they were enabled.
 * Timers and actions added during a frame begin with the next one.
 */
class Loop {
  private unstarted: Component[] = [];
  private readonly updating: Component[] = [];
  private readonly lateUpdating: Component[] = [];
  private readonly schedules: Schedule[] = [];
  private readonly performances: Performance[] = [];

  /** Called with every error that a hook, a listener, a timer or an action throws; all others go on without it. */
  onError: (error: unknown) => void = (error) => console.error(error);

  /** Calls a component's hook, if it has one. */
  call(component: Component, hook: Hook) {
    try {
      component[hook]?.();
    } catch (error) {
      this.onError(error);
    }
  }

  enable(component: Component) {
    if (!component.started) this.unstarted.push(component);
    if (component.update) this.updating.push(component);
    if (component.lateUpdate) this.lateUpdating.push(component);
  }

  disable(component: Component) {
    for (const list of [this.updating, this.lateUpdating]) {
      const index = list.indexOf(component);
      if (index >= 0) list[index] = resting;
    }
  }

  schedule(owner: Component, callback: () => void, delay: number, interval: number, times: number): Timer {
    const schedule = new Schedule(owner, callback, delay, interval, times);
    // A timer of a destroyed owner would never be cancelled.
    if (owner.isValid) this.schedules.push(schedule);
    return schedule;
  }

  perform(node: Node, action: Action, onEnd?: (finished: boolean) => void): RunningAction {
    const performance = new Performance(node, action(node), onEnd);
    if (node.isValid) this.performances.push(performance);
    else performance.end(false);
    return performance;
  }

  stopActions(node: Node) {
    if (node.actionCount === 0) return;
    for (const performance of [...this.performances]) {
      if (performance.node === node) performance.end(false);
    }
  }

  /** Cancels the timers of a destroyed component. */
  forget(owner: Component) {
    for (const schedule of this.schedules) {
      if (schedule.owner === owner) schedule.done = true;
    }
  }

  /** One frame. */
  step(seconds: number) {
    const timers = this.schedules.length;
    const actions = this.performances.length;
    this.startNew();
    this.update(seconds);
    this.runTimers(seconds, timers);
    this.runActions(seconds, actions);
    // Components created in this frame are drawn in it, so they must be started now.
    this.startNew();
    this.lateUpdate(seconds);
  }

  private startNew() {
    while (this.unstarted.length) {
      const batch = this.unstarted;
      this.unstarted = [];
      for (const component of batch) {
        if (component.started || !component.isRunning) continue;
        component.started = true;
        this.call(component, 'start');
      }
    }
  }

  private update(seconds: number) {
    const count = this.updating.length;
    for (let i = 0; i < count; i++) {
      try {
        this.updating[i]?.update?.(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    keep(this.updating, (component) => component !== resting);
  }

  private lateUpdate(seconds: number) {
    const count = this.lateUpdating.length;
    for (let i = 0; i < count; i++) {
      try {
        this.lateUpdating[i]?.lateUpdate?.(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    keep(this.lateUpdating, (component) => component !== resting);
  }

  private runTimers(seconds: number, count: number) {
    for (let i = 0; i < count; i++) {
      const schedule = this.schedules[i] as Schedule;
      if (schedule.done || !schedule.owner.isRunning) continue;
      try {
        schedule.advance(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    keep(this.schedules, (schedule) => !schedule.done);
  }

  private runActions(seconds: number, count: number) {
    for (let i = 0; i < count; i++) {
      const performance = this.performances[i] as Performance;
      if (performance.ended || !performance.node.isRunning) continue;
      try {
        if (performance.advance(seconds) >= 0) performance.end(true);
      } catch (error) {
        // It would throw again in every frame.
        performance.end(false);
        this.onError(error);
      }
    }
    keep(this.performances, (performance) => !performance.ended);
  }
}

/** Drops from a list, in place, what no longer belongs in it. */
function keep<T>(list: T[], belongs: (item: T) => boolean) {
  let kept = 0;
  for (const item of list) {
    if (belongs(item)) list[kept++] = item;
  }
  list.length = kept;
}

export const loop = new Loop();
