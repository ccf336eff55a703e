import { loop } from './loop.ts';

declare const payload: unique symbol;

/** An event's name together with the type of its payload. At run time it is a plain string. */
export type EventType<Detail = undefined> = string & { readonly [payload]: (detail: Detail) => Detail };

/** An event with any payload. */
export type AnyEventType = string & { readonly [payload]: unknown };

/** The payload as an argument, which may be left out only where it may be undefined. */
export type DetailArgument<Detail> = undefined extends Detail ? [detail?: Detail] : [detail: Detail];

/**
 * Declares an event. Emitters accept nothing else, so a misspelt name or a wrong payload does not compile:
 *
 * ```ts
 * export const FISH_CAUGHT = defineEvent<Fish>('fish-caught');
 * ```
 */
export function defineEvent<Detail = undefined>(name: string): EventType<NoInfer<Detail>> {
  return name as EventType<Detail>;
}

/** What a listener receives: the payload in `detail`, and the sender. */
export interface GameEvent<Detail = unknown> {
  readonly type: string;
  readonly detail: Detail;
  readonly target: Emitter;
  /** Keeps a bubbling event from reaching the parents. */
  stop(): void;
}

export type Listener<Detail = undefined> = (event: GameEvent<Detail>) => void;

interface Entry {
  listener: Listener<never>;
  owner: object | undefined;
  once: boolean;
}

export class SentEvent implements GameEvent {
  stopped = false;

  constructor(
    readonly type: AnyEventType,
    readonly detail: unknown,
    readonly target: Emitter,
  ) {}

  stop() {
    this.stopped = true;
  }
}

/** An event emitter. Listeners run in the order in which they were added. */
export class Emitter {
  private listeners?: Map<string, Entry[]>;

  /** Adds a listener. The owner is the listener's `this`, and can be used to remove it. */
  on<Detail>(type: EventType<Detail>, listener: Listener<NoInfer<Detail>>, owner?: object): this {
    return this.addListener(type, { listener, owner, once: false });
  }

  /** Listens for one event only. */
  once<Detail>(type: EventType<Detail>, listener: Listener<NoInfer<Detail>>, owner?: object): this {
    return this.addListener(type, { listener, owner, once: true });
  }

  /** Removes one listener, all listeners of an owner, or, with the name alone, every listener of that event. */
  off<Detail>(type: EventType<Detail>, listener?: Listener<NoInfer<Detail>>, owner?: object): this {
    const entries = this.listeners?.get(type);
    if (entries) {
      const kept = entries.filter(
        (entry) => (listener && entry.listener !== listener) || (owner && entry.owner !== owner),
      );
      this.keep(type, kept);
    }
    return this;
  }

  /** Removes all listeners of an owner. */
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

  hasListener(type: AnyEventType): boolean {
    return this.listeners?.has(type) ?? false;
  }

  /** Calls every listener of the event, with the payload in `detail`. */
  emits<Detail>(type: EventType<Detail>, ...detail: DetailArgument<NoInfer<Detail>>): void;
  emits(type: AnyEventType, detail?: unknown) {
    if (this.listeners?.has(type)) {
      this.deliver(new SentEvent(type, detail, this));
    }
  }

  /** Calls this object's own listeners. Listeners added during the dispatch don't receive this event. */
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
        entry.listener.call(entry.owner, event as GameEvent<never>);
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

/** Emitted on the bus when the game returns to the foreground. */
export const GAME_SHOW = defineEvent('game-show');
export const GAME_HIDE = defineEvent('game-hide');
/** Emitted on the bus when a key is released; `detail` is its name, such as "Escape". */
export const KEY_UP = defineEvent<string>('key-up');
