import { bus, defineEvent } from './events.ts';
import { world } from './world.ts';

/**
 * Emitted on the bus when the server doesn't have one of the game's own files. A newer version may have replaced it.
 */
export const FILE_MISSING = defineEvent('file-missing');

/** Seconds without any data after which a file that is still missing has failed. */
const PATIENCE = 15;

/**
 * Calls back when there has been no progress for some seconds. It counts them one by one: a device may freeze the game
 * for minutes, in which no progress can be noticed, and then only one of them counts.
 */
export class StallTimer {
  hasEnded = false;
  private quiet = 0;
  private cancel?: () => void;

  constructor(
    private readonly seconds: number,
    private readonly onStall: () => void,
  ) {
    this.wait();
  }

  private wait() {
    this.cancel = world.after(1000, () => {
      if (++this.quiet < this.seconds) {
        this.wait();
      } else {
        this.hasEnded = true;
        this.onStall();
      }
    });
  }

  advance() {
    this.quiet = 0;
  }

  end() {
    this.hasEnded = true;
    this.cancel?.();
  }
}

/** One for each download, in the order of the requests. */
const downloads = new Set<StallTimer>();
/** Those of whoever waits for any progress. */
const others = new Set<StallTimer>();

/**
 * Data for a file also counts for those that were requested after it: on a slow connection, they may have to wait until it
 * has arrived. One that stands still while later ones arrive has been lost.
 */
function noteData(file: StallTimer) {
  let isBehind = false;
  for (const timer of downloads) {
    isBehind ||= timer === file;
    if (isBehind) timer.advance();
  }
  for (const timer of others) timer.advance();
}

/**
 * Whether a response with this status says nothing about what was requested: the server is out of order, or only asks for
 * patience after a timeout or too many requests.
 */
export const isOutOfService = (status: number) => status >= 500 || status === 408 || status === 429;

/** Nobody has answered, or the server is busy or out of order. */
class ConnectionError extends Error {}

/** Whether a file may come later. Browsers report a failed `fetch` or `import` as a `TypeError`. */
export const isLostConnection = (error: unknown) =>
  error instanceof ConnectionError || error instanceof TypeError;

/** Loads a file, and fails if no data arrives for 15 s. Browsers wait for an answer without limit. */
async function unlessStalled<T>(
  load: (stop: AbortSignal, timer: StallTimer) => Promise<T>,
  timers = others,
): Promise<T> {
  const stop = new AbortController();
  const { signal } = stop;
  const stalled = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () =>
      reject(new ConnectionError(`No data has come for ${PATIENCE} s.`)),
    );
  });
  const timer = new StallTimer(PATIENCE, () => stop.abort());
  timers.add(timer);
  try {
    return await Promise.race([load(signal, timer), stalled]);
  } finally {
    timer.end();
    timers.delete(timer);
  }
}

/** Downloads a file in the browser. A remote one is not the game's own. */
export const download = (url: string, isRemote = false): Promise<Blob> =>
  unlessStalled(async (signal, timer) => {
    const response = await fetch(url, { signal });
    const { status } = response;
    if (isOutOfService(status)) throw new ConnectionError(`${url} responded with status ${status}`);
    // Some servers send their start page in place of a missing file.
    if (!response.ok || response.headers.get('Content-Type')?.startsWith('text/html')) {
      if (!isRemote) bus.emits(FILE_MISSING);
      throw new Error(`${url} is missing (status ${status})`);
    }
    const watch = new TransformStream<Uint8Array, Uint8Array>({
      transform(data, next) {
        noteData(timer);
        next.enqueue(data);
      },
    });
    return new Response(response.body?.pipeThrough(watch), response).blob();
  }, downloads);

// Repeated requests

/** The longest pauses before a file is requested again, in seconds: while the player waits for it, and otherwise. */
const WAITING_PAUSE = 2;
const LONGEST_PAUSE = 10;

/** Ends the pause of each file that is waiting to be requested again. */
const pauses = new Set<() => void>();
let active = 0;

/** How many files are being requested. Those that wait to be requested again don't count. */
export const filesLoading = () => active;

/** Requests all missing files at once, since the device is online again. */
export function requestMissingFiles() {
  for (const end of [...pauses]) end();
}

function pause(seconds: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      cancel();
      pauses.delete(end);
      resolve();
    };
    const cancel = world.after(seconds * 1000, end);
    pauses.add(end);
  });
}

/** The error of a request that was lost. A script that needs several files says which one it was. */
type Loss = Error & { url?: string };

/**
 * Loads a file that the game needs. After a lost connection it is requested again, until it is there or `isWanted` returns
 * false. Without `isWanted`, it fails if no data has arrived for 15 s, or if it is still being lost 15 s after the first
 * time. Any other error is final.
 */
export function loadFile<T>(load: () => Promise<T>, isWanted?: () => boolean): Promise<T> {
  if (isWanted) return loadRepeatedly(load, isWanted, LONGEST_PAUSE);
  /** One for each lost file. It runs from the first loss on, whatever arrives for other files. */
  const limits = new Map<string | undefined, StallTimer>();
  const mayStillCome = ({ url }: Loss) => {
    if (!limits.has(url)) limits.set(url, new StallTimer(PATIENCE, () => {}));
    return !limits.get(url)?.hasEnded;
  };
  return unlessStalled((signal) =>
    loadRepeatedly(load, (loss) => mayStillCome(loss) && !signal.aborted, WAITING_PAUSE),
  );
}

/**
 * It sets no time limit: each `load` limits its own downloads, and may wait for a frame, which a game in the background
 * doesn't get.
 */
async function loadRepeatedly<T>(
  load: () => Promise<T>,
  isWanted: (loss: Loss) => boolean,
  longestPause: number,
): Promise<T> {
  for (let seconds = 1; ; seconds = Math.min(seconds * 2, longestPause)) {
    let loss: Loss;
    active++;
    try {
      return await load();
    } catch (error) {
      loss = error as Loss;
      if (!isLostConnection(loss) || !isWanted(loss)) throw loss;
    } finally {
      active--;
    }
    await pause(seconds);
    if (!isWanted(loss)) throw new ConnectionError('The file is no longer wanted.');
  }
}

/** The scripts that are in the browser's cache, or on their way there, by URL. */
const scripts = new Map<string, Promise<true> | true>();

/** Whether a script has been loaded with the page itself. */
const isPartOfPage = (url: string) =>
  [...document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')].some(({ href }) => href === url);

/**
 * Imports a script in a build. `files` are the script and all that it imports. They are downloaded first, and then come
 * from the browser's cache: many browsers never request a script again whose import has failed once. With `importer`,
 * the files' addresses are relative to that script.
 */
export async function importScript<Module>(
  load: () => Promise<Module>,
  files: string[] = [],
  importer?: string,
): Promise<Module> {
  const urls = files.map(
    (file) => new URL(importer ? file : import.meta.env.BASE_URL + file, importer ?? document.baseURI).href,
  );
  const fetchOnce = async (url: string) => {
    const script = scripts.get(url) ?? (isPartOfPage(url) || download(url).then(() => true));
    scripts.set(url, script);
    try {
      await script;
    } catch (error) {
      scripts.delete(url);
      throw Object.assign(error as Loss, { url });
    }
  };
  await Promise.all(urls.map(fetchOnce));
  try {
    return await unlessStalled(load);
  } catch (error) {
    for (const url of urls) scripts.delete(url);
    throw error;
  }
}
