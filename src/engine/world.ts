import { type Speaker, silentSpeaker } from './audio.ts';
import type { TextField, TextFieldOptions } from './editbox.ts';

/** A persistent string store, such as the browser's local storage. */
export interface KeyValueStore {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

/** A socket for binary frames. The handlers are set by whoever opened it. */
export interface Socket {
  readonly state: 'connecting' | 'open' | 'closed';
  onopen?: () => void;
  onmessage?: (frame: ArrayBuffer) => void;
  onerror?: (error: unknown) => void;
  onclose?: (reason: unknown) => void;
  send(frame: ArrayBuffer): void;
  close(): void;
}

export interface HttpRequest {
  url: string;
  headers: Record<string, string>;
  body?: string;
  /** Milliseconds until the request counts as timed out. */
  timeout: number;
}

/** The outcome of an HTTP request: a response of any status, a timeout, or no connection. */
export type HttpOutcome = { status: number; body: string } | 'timeout' | 'offline';

/** A separate browser tab, such as the payment page. */
export interface OtherPage {
  readonly isClosed: boolean;
  /** Throws if the URL isn't one of a web page. */
  show(url: string): void;
  close(): void;
}

export interface Device {
  system: 'ios' | 'android' | 'other';
  /** Whether the client runs in a browser page, not inside an app or a mini-game host. */
  isBrowser: boolean;
  isMobile: boolean;
}

/**
 * Everything the client takes from its environment. The browser, a test or a benchmark fills it in before the game
 * starts; no other client code reads a clock, draws random numbers, sets a timer or opens a connection directly.
 */
export interface World {
  device: Device;
  /** The device clock, in milliseconds since 1970. */
  now(): number;
  /** Milliseconds since the start. It is unaffected by changes of the device clock, but may pause while the device sleeps. */
  uptime(): number;
  /** A number from 0 up to, not including, 1. */
  random(): number;
  /** Runs the callback once after a delay, even while the page is hidden. Returns a function that cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
  storage: KeyValueStore;
  /** A store for login tokens that other apps can't read, where the device has one. */
  secrets: KeyValueStore;
  /** Sends a POST request; the callback runs exactly once. */
  post(request: HttpRequest, done: (outcome: HttpOutcome) => void): void;
  openSocket(url: string): Socket;
  speaker: Speaker;
  /** Opens a native text input over the game. Returns `undefined` where there is no keyboard. */
  openTextField(options: TextFieldOptions): TextField | undefined;
  /**
   * Opens a new tab that shows a text until it is given a URL. Browsers allow this only while they handle a tap, and
   * may block it even then.
   */
  openPage(text: string): OtherPage | undefined;
  /** Whether the page's server has a newer version of the game. False if it can't be reached. */
  isOutdated(): Promise<boolean>;
  /** Loads the page anew. */
  reload(): void;
  /** Copies a text to the clipboard. */
  copyText(text: string): void;
  /** Turns on the frame statistics. Does nothing when headless. */
  showFrameStats(): void;
}

/** An in-memory store. */
export class MemoryStore implements KeyValueStore {
  readonly entries = new Map<string, string>();

  getItem(key: string) {
    return this.entries.get(key) ?? null;
  }

  setItem(key: string, value: string) {
    this.entries.set(key, value);
  }

  removeItem(key: string) {
    this.entries.delete(key);
  }
}

function missing(what: string): never {
  throw new Error(`The world has no ${what}: fill it in with setWorld() before the game starts.`);
}

/** The current environment. Read its members at the time of use, since tests replace them. */
export const world: World = {
  device: { system: 'other', isBrowser: false, isMobile: false },
  now: () => Date.now(),
  uptime: () => performance.now(),
  random: () => Math.random(),
  after(milliseconds, callback) {
    const timer = setTimeout(callback, milliseconds);
    return () => clearTimeout(timer);
  },
  storage: new MemoryStore(),
  secrets: new MemoryStore(),
  post: () => missing('post()'),
  openSocket: () => missing('openSocket()'),
  speaker: silentSpeaker,
  openTextField: () => undefined,
  openPage: () => undefined,
  isOutdated: () => Promise.resolve(false),
  reload() {},
  copyText: () => missing('copyText()'),
  showFrameStats() {},
};

export function setWorld(parts: Partial<World>) {
  Object.assign(world, parts);
}
