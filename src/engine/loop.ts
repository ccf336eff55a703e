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

  /** Runs the callback once for each elapsed interval, so that timers catch up after slow frames. */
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
 * Advances an action by some seconds. Returns the time left over once it has ended, or a negative number while it is
 * still running.
 */
export type Advance = (seconds: number) => number;

/** Changes a node over time. The same action can be run any number of times, on any nodes. */
export type Action = (node: Node) => Advance;

export interface RunningAction {
  /** Stops the action where it is and calls its end callback with `false`. */
  stop(): void;
}

class ActionRun implements RunningAction {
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
export const isUnderWay = (value: unknown) => value instanceof Schedule || value instanceof ActionRun;

/** A placeholder for a disabled component, so that list indexes stay stable during a frame. */
const DISABLED = {} as Component;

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
  private readonly actionRuns: ActionRun[] = [];
  /** True while only the nodes that keep time run, to make up for missed frames. */
  isCatchingUp = false;
  /** The length of all frames so far, in seconds. */
  time = 0;

  /** Receives every error thrown by a hook, listener, timer or action. The others keep running. */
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
      if (index >= 0) list[index] = DISABLED;
    }
  }

  schedule(owner: Component, callback: () => void, delay: number, interval: number, times: number): Timer {
    const schedule = new Schedule(owner, callback, delay, interval, times);
    // A timer of a destroyed owner would never be cancelled.
    if (owner.isValid) this.schedules.push(schedule);
    return schedule;
  }

  perform(node: Node, action: Action, onEnd?: (finished: boolean) => void): RunningAction {
    const run = new ActionRun(node, action(node), onEnd);
    if (node.isValid) this.actionRuns.push(run);
    else run.end(false);
    return run;
  }

  stopActions(node: Node) {
    if (node.actionCount === 0) return;
    for (const run of [...this.actionRuns]) {
      if (run.node === node) run.end(false);
    }
  }

  /** Cancels the timers of a destroyed component. */
  forget(owner: Component) {
    for (const schedule of this.schedules) {
      if (schedule.owner === owner) schedule.done = true;
    }
  }

  /** Runs one frame of the nodes that keep time, and of no others. */
  catchUp(seconds: number) {
    this.isCatchingUp = true;
    try {
      this.step(seconds);
    } finally {
      this.isCatchingUp = false;
    }
  }

  private runs(node: Node) {
    return !this.isCatchingUp || node.keepsTime;
  }

  /** Runs one frame. */
  step(seconds: number) {
    if (!this.isCatchingUp) this.time += seconds;
    const timers = this.schedules.length;
    const actions = this.actionRuns.length;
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
      const component = this.updating[i] as Component;
      if (component === DISABLED || !this.runs(component.node)) continue;
      try {
        component.update?.(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    filterInPlace(this.updating, (component) => component !== DISABLED);
  }

  private lateUpdate(seconds: number) {
    const count = this.lateUpdating.length;
    for (let i = 0; i < count; i++) {
      const component = this.lateUpdating[i] as Component;
      if (component === DISABLED || !this.runs(component.node)) continue;
      try {
        component.lateUpdate?.(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    filterInPlace(this.lateUpdating, (component) => component !== DISABLED);
  }

  private runTimers(seconds: number, count: number) {
    for (let i = 0; i < count; i++) {
      const schedule = this.schedules[i] as Schedule;
      if (schedule.done || !schedule.owner.isRunning || !this.runs(schedule.owner.node)) continue;
      try {
        schedule.advance(seconds);
      } catch (error) {
        this.onError(error);
      }
    }
    filterInPlace(this.schedules, (schedule) => !schedule.done);
  }

  private runActions(seconds: number, count: number) {
    for (let i = 0; i < count; i++) {
      const run = this.actionRuns[i] as ActionRun;
      if (run.ended || !run.node.isRunning || !this.runs(run.node)) continue;
      try {
        if (run.advance(seconds) >= 0) run.end(true);
      } catch (error) {
        // Otherwise it would throw again in every frame.
        run.end(false);
        this.onError(error);
      }
    }
    filterInPlace(this.actionRuns, (run) => !run.ended);
  }
}

/** Filters a list in place. */
function filterInPlace<T>(list: T[], belongs: (item: T) => boolean) {
  let kept = 0;
  for (const item of list) {
    if (belongs(item)) list[kept++] = item;
  }
  list.length = kept;
}

export const loop = new Loop();
