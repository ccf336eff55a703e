import { Texture } from 'pixi.js';
import { isLostConnection, loadFile } from './downloads.ts';
import { world } from './world.ts';

/** A picture registered by name. */
export interface PictureSource {
  url: string;
  /** The widths of the left, top, right and bottom borders that keep their size when the picture is stretched. */
  slice?: [number, number, number, number];
}

/** Loads one picture, either the game's own or a remote one. Browsers read the file; tests use a blank of the right size. */
type PictureReader = (url: string, isRemote: boolean, hasBorders?: boolean) => Promise<Texture>;

type LoadCallback = (texture: Texture | undefined) => void;

/** Somebody who waits for a picture: for as long as they want it, or else for one request. */
interface Waiter {
  done: LoadCallback;
  isWanted: (() => boolean) | undefined;
}

/** Milliseconds before a picture that failed to load is requested again for somebody else. */
const RETRY_AFTER = 10_000;

/** Cache of all pictures, by name or URL. Each is loaded once, on first use. */
class Pictures {
  private readonly sources = new Map<string, PictureSource>();
  /** The built-in picture "white" can be tinted and stretched to fill any area. */
  private readonly ready = new Map<string, Texture>([['white', Texture.WHITE]]);
  /** Pictures of players and servers, by URL. */
  private readonly remote = new Map<string, Texture>();
  private readonly waiting = new Map<string, Waiter[]>();
  /** The last failure of each picture. It is final unless the connection was lost. */
  private readonly failures = new Map<string, { at: number; isFinal: boolean }>();

  read: PictureReader = () => Promise.resolve(Texture.WHITE);

  /** Converts a picture path from a server into a full URL. */
  remoteAddress: (url: string, noPrefix: boolean) => string = (url) => url;

  /** Registers pictures by name. A later source replaces an earlier one of the same name. */
  add(sources: Record<string, PictureSource | string>) {
    for (const [name, source] of Object.entries(sources)) {
      this.sources.set(name, typeof source === 'string' ? { url: source } : source);
      this.ready.delete(name);
    }
  }

  /** Registers a picture that was generated at run time. */
  addDrawn(name: string, texture: Texture) {
    this.ready.set(name, texture);
  }

  isLoading(name: string) {
    return this.waiting.has(name);
  }

  has(name: string) {
    return this.sources.has(name) || this.get(name) !== undefined;
  }

  /** Whether the name was registered with `add`. `has` is also true for a URL that has been loaded. */
  isRegistered(name: string) {
    return this.sources.has(name);
  }

  sliceOf(name: string) {
    return this.sources.get(name)?.slice;
  }

  /** Returns the picture if it is already loaded. */
  get(name: string): Texture | undefined {
    return this.ready.get(name) ?? this.remote.get(name);
  }

  /** Drops all remote pictures, and frees the GPU's copies. The renderer uploads one again if a node still shows it. */
  forgetRemote() {
    for (const { source } of this.remote.values()) source.unload();
    this.remote.clear();
  }

  /**
   * Calls back exactly once: synchronously if the picture is cached, with `undefined` if it fails to load. With `isWanted`,
   * a lost connection is no failure: the picture is requested until it is there or no longer wanted.
   */
  load(name: string, done: LoadCallback, isWanted?: () => boolean) {
    const texture = this.get(name);
    const failure = this.failures.get(name);
    const hasJustFailed = failure && world.now() - failure.at < RETRY_AFTER;
    if (texture || (hasJustFailed && (failure.isFinal || !isWanted))) {
      done(texture);
      return;
    }
    const queue = this.waiting.get(name);
    if (queue) {
      queue.push({ done, isWanted });
      return;
    }
    this.waiting.set(name, [{ done, isWanted }]);
    const ownUrl = this.sources.get(name)?.url;
    const url = ownUrl ?? (name.includes('/') ? name : undefined);
    if (!url) {
      this.settle(name, undefined, 'no picture has this name');
      return;
    }
    const read = () =>
      this.read(url, ownUrl === undefined, this.sliceOf(name) !== undefined).catch((error) => {
        this.failures.set(name, { at: world.now(), isFinal: !isLostConnection(error) });
        throw error;
      });
    loadFile(read, () => this.isStillWanted(name)).then(
      (loaded) => this.settle(name, loaded),
      (error) => this.settle(name, undefined, error),
    );
  }

  /** Whether somebody goes on waiting for a picture after a lost connection. The others are told that it has failed. */
  private isStillWanted(name: string): boolean {
    const queue = this.waiting.get(name) ?? [];
    const isPatient = ({ isWanted }: Waiter) => isWanted?.() === true;
    this.waiting.set(name, queue.filter(isPatient));
    for (const waiter of queue) if (!isPatient(waiter)) waiter.done(undefined);
    return this.waiting.get(name)!.length > 0;
  }

  private settle(name: string, texture: Texture | undefined, error?: unknown) {
    if (texture) (this.sources.has(name) ? this.ready : this.remote).set(name, texture);
    else console.warn(`The picture "${name}" can't be shown:`, error);
    const queue = this.waiting.get(name) ?? [];
    this.waiting.delete(name);
    for (const { done } of queue) done(texture);
  }
}

export const pictures = new Pictures();

/** Paints a picture onto a canvas. Does nothing for a texture without an image, as in headless tests. */
export function paintPicture(
  context: CanvasRenderingContext2D,
  { frame, source }: Texture,
  x: number,
  y: number,
  width: number,
  height: number,
) {
  if (source.uploadMethodId !== 'image') return;
  const [left, top, wide, high] = [frame.x, frame.y, frame.width, frame.height].map(
    (length) => length * source.resolution,
  ) as [number, number, number, number];
  context.drawImage(source.resource as CanvasImageSource, left, top, wide, high, x, y, width, height);
}
