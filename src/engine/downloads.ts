import { world } from './world.ts';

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

/** One for each file that is loading. */
const timers = new Set<StallTimer>();

/** Data for any file counts for all: on a slow connection, a file may begin only when others have arrived. */
export function noteData() {
  for (const timer of timers) timer.advance();
}

/** Loads a file, and fails if no data arrives for 15 s. Browsers wait for an answer without limit. */
async function unlessStalled<T>(load: (stop: AbortSignal) => Promise<T>): Promise<T> {
  const stop = new AbortController();
  const { signal } = stop;
  const stalled = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(new Error(`No data has come for ${PATIENCE} s.`)));
  });
  const timer = new StallTimer(PATIENCE, () => stop.abort());
  timers.add(timer);
  try {
    return await Promise.race([load(signal), stalled]);
  } finally {
    timer.end();
    timers.delete(timer);
  }
}

/** Downloads a file in the browser. */
export const download = (url: string): Promise<Blob> =>
  unlessStalled(async (signal) => {
    const response = await fetch(url, { signal });
    if (!response.ok) throw new Error(`${url} responded with status ${response.status}`);
    const watch = new TransformStream<Uint8Array, Uint8Array>({
      transform(data, next) {
        noteData();
        next.enqueue(data);
      },
    });
    return new Response(response.body?.pipeThrough(watch), response).blob();
  });

/**
 * Imports a script within the same limit. An import can't be aborted by itself, and another one of the same file only
 * waits with it, so everything that the page is loading is aborted: no other file has brought data for as long.
 */
export const importScript = <Module>(load: () => Promise<Module>): Promise<Module> =>
  unlessStalled((signal) => {
    signal.addEventListener('abort', () => world.stopLoading());
    return load();
  });
