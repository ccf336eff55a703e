import { type Speaker, silentSpeaker } from './audio.ts';
import type { TextField, TextFieldOptions } from './editbox.ts';

/** A store of texts that outlives the program, such as the browser's local storage. */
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

/** A page beside the game, such as the one to pay on. */
export interface OtherPage {
  readonly isClosed: boolean;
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
  /** Runs the callback once on the main loop, also while the page is hidden. The result cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
  storage: KeyValueStore;
  /** A store for login tokens that other apps can't read, where the device has one. */
  secrets: KeyValueStore;
  /** Sends a POST request; the callback runs exactly once. */
  post(request: HttpRequest, done: (outcome: HttpOutcome) => void): void;
  openSocket(url: string): Socket;
  speaker: Speaker;
  /** Lets the player type over the game. Where there is no keyboard, there is no field. */
  openTextField(options: TextFieldOptions): TextField | undefined;
  /**
   * Opens a page beside the game, with a text on it until it is given an address. Browsers allow this only while they
   * handle a tap, and may refuse it even then.
   */
  openPage(text: string): OtherPage | undefined;
  /** Puts a text where the player can paste it from. */
  copyText(text: string): void;
  /** Shows the frame statistics from now on, where there is a screen. */
  showFrameStats(): void;
}

/** A store that forgets everything when the program ends. */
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
  copyText: () => missing('copyText()'),
  showFrameStats() {},
};

export function setWorld(parts: Partial<World>) {
  Object.assign(world, parts);
}
