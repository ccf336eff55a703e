import { loop } from './loop.ts';

/** What a listener receives: the payload in `detail`, and the sender. */
export interface GameEvent<Detail = unknown> {
  readonly type: string;
  readonly detail: Detail;
  readonly target: Emitter;
  /** Keeps a bubbling event from reaching the parents. */
  stop(): void;
}

// biome-ignore lint/suspicious/noExplicitAny: a listener names the payload it expects; the event's name is the contract.
export type Listener<Detail = any> = (event: GameEvent<Detail>) => void;

interface Entry {
  listener: Listener;
  owner: object | undefined;
  once: boolean;
}

export class SentEvent implements GameEvent {
  stopped = false;

  constructor(
    readonly type: string,
    readonly detail: unknown,
    readonly target: Emitter,
  ) {}

  stop() {
    this.stopped = true;
  }
}

/** Anything that can be listened to by event name. Listeners run in the order in which they were added. */
export class Emitter {
  private listeners?: Map<string, Entry[]>;

  /** Listens until `off`. The owner is the listener's `this`, and a handle to remove it by. */
  on(type: string, listener: Listener, owner?: object): this {
    return this.addListener(type, { listener, owner, once: false });
  }

  /** Listens for one event only. */
  once(type: string, listener: Listener, owner?: object): this {
    return this.addListener(type, { listener, owner, once: true });
  }

  /** Removes one listener, all listeners of an owner, or, with the name alone, every listener of that event. */
  off(type: string, listener?: Listener, owner?: object): this {
    const entries = this.listeners?.get(type);
    if (entries) {
      const kept = entries.filter(
        (entry) => (listener && entry.listener !== listener) || (owner && entry.owner !== owner),
      );
      this.keep(type, kept);
    }
    return this;
  }

  /** Removes everything that the owner listens to here. */
  offOwner(owner: object) {
    for (const [type, entries] of this.listeners ?? []) {
      if (entries.some((entry) => entry.owner === owner)) {
        this.keep(
          type,
          entries.filter((entry) => entry.owner !== owner),
        );
      }
    }
  }

  hasListener(type: string): boolean {
    return this.listeners?.has(type) ?? false;
  }

  /** Calls every listener of the event, with the payload in `detail`. */
  emits(type: string, detail?: unknown) {
    if (this.listeners?.has(type)) {
      this.deliver(new SentEvent(type, detail, this));
    }
  }

  /** Hands an event to this object's own listeners. Those added meanwhile wait for the next one. */
  deliver(event: GameEvent) {
    const entries = this.listeners?.get(event.type);
    if (!entries) return;
    for (const entry of entries) {
      const current = this.listeners?.get(event.type);
      if (!current?.includes(entry)) continue;
      if (entry.once) {
        this.keep(
          event.type,
          current.filter((other) => other !== entry),
        );
      }
      try {
        entry.listener.call(entry.owner, event);
      } catch (error) {
        loop.onError(error);
      }
    }
  }

  private addListener(type: string, entry: Entry): this {
    this.listeners ??= new Map();
    // Copy on write, so that an event being dispatched keeps iterating over the old list.
    this.listeners.set(type, [...(this.listeners.get(type) ?? []), entry]);
    return this;
  }

  private keep(type: string, entries: Entry[]) {
    if (entries.length) this.listeners?.set(type, entries);
    else this.listeners?.delete(type);
  }
}

/** The event bus that all parts of the client share. */
export const bus = new Emitter();

/** Sent on the bus when the game has come to the front again. */
export const GAME_SHOW = 'game-show';
export const GAME_HIDE = 'game-hide';
/** Sent on the bus when a key was let go; `detail` is its name, such as "Escape". */
export const KEY_UP = 'key-up';
