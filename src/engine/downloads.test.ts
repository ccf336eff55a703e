/*
 * Checks how downloads, repeated requests and script imports behave when data stalls, connections
 * break or files are missing. Simulated time comes from a fresh `TestWorld`, and a stubbed `fetch`
 * replaces the network, so minutes of waiting take no real time. A test usually starts a request
 * without awaiting it, moves the clock with `pass`, feeds bytes with `send`, and then compares
 * what has been recorded. The module under test keeps its state between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestWorld } from '../../test/world.ts';
import { download, FILE_MISSING, importScript, loadFile, requestMissingFiles } from './downloads.ts';
import { bus } from './events.ts';

let world: TestWorld;
/**
 * The result of each download started by `begin`, by URL. One that is still pending has no entry,
 * so an empty object means that nothing has failed yet.
 */
let outcomes: Record<string, string>;
/** The connections to the server, by URL. */
let lines: Record<string, ReadableStreamDefaultController>;

beforeEach(() => {
  world = new TestWorld();
  outcomes = {};
  lines = {};
  // Addresses starting with "silent" never get an answer. The others get their headers at once and
  // a body that stays open until the test closes it through `lines`.
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    const aborted = new Promise<never>((_, reject) =>
      signal?.addEventListener('abort', () => reject(signal.reason)),
    );
    if (url.startsWith('silent')) return aborted;
    const body = new ReadableStream({
      start(line) {
        lines[url] = line;
        // Passes an abort on to the open body, as a real `fetch` does. Otherwise reading it would
        // go on after the stall.
        aborted.catch((error) => line.error(error));
      },
    });
    return new Response(body, { headers: { 'Content-Type': 'image/png' } });
  });
});
afterEach(() => vi.unstubAllGlobals());

function begin(url: string) {
  download(url).then(
    async (file) => {
      outcomes[url] = `${file.type} ${await file.text()}`;
    },
    () => {
      outcomes[url] = 'failed';
    },
  );
}

/**
 * Moves the clock, then lets pending promise callbacks run. A pause before a repeated request is
 * only set in such a callback, so tests of repetition advance second by second instead of in one
 * leap.
 */
async function pass(seconds: number) {
  world.advance(seconds * 1000);
  await new Promise(setImmediate);
}

async function send(url: string, text: string) {
  lines[url]!.enqueue(new TextEncoder().encode(text));
  await new Promise(setImmediate);
}

test('a file that brings nothing for 15 s has failed, also in the middle, or while later ones arrive', async () => {
  for (const url of ['silent', 'half']) begin(url);
  await pass(1);
  // Data counts for its own file and later ones, but "silent" was requested earlier. It therefore
  // fails at 15 s, while "half", reset at 1 s, lasts until 16 s.
  await send('half', 'ha');
  await pass(13);
  expect(outcomes).toEqual({});
  await pass(1);
  expect(outcomes).toEqual({ silent: 'failed' });
  await pass(1);
  expect(outcomes).toEqual({ silent: 'failed', half: 'failed' });
});

test('a slow file may take as long as it needs, and so may those that wait for it', async () => {
  for (const url of ['slow', 'silent']) begin(url);
  // Here the silent file is the later one, so each part resets its timer too. The last part comes
  // at 40 s, which moves its failure to 55 s.
  for (const part of ['a', 'b', 'c', 'd']) {
    await pass(10);
    await send('slow', part);
  }
  expect(outcomes).toEqual({});
  lines.slow!.close();
  await pass(0);
  await pass(14);
  expect(outcomes).toEqual({ slow: 'image/png abcd' });
  await pass(1);
  expect(outcomes.silent).toBe('failed');
});

test('after a lost connection a file is requested ever more slowly, and at once when the device is online', async () => {
  const start = world.now;
  const requests: number[] = [];
  let isWanted = true;
  const lost = async () => {
    requests.push((world.now - start) / 1000);
    throw new TypeError('Failed to fetch');
  };
  const end = loadFile(lost, () => isWanted).catch(() => 'given up');
  await pass(0);
  for (let second = 0; second < 30; second++) await pass(1);
  // The pauses were 1, 2, 4, 8 and 10 s, so the next request would be due at 35 s. This call ends
  // that pause at 30 s.
  requestMissingFiles();
  await pass(0);
  expect(requests).toEqual([0, 1, 3, 7, 15, 25, 30]);
  // The wish is checked again after a pause, so the one ending at 40 s leads to an error and not
  // to an eighth request.
  isWanted = false;
  await pass(10);
  expect([requests.length, await end]).toEqual([7, 'given up']);
});

test('while the player waits for a file, it is requested every 2 s at least', async () => {
  const start = world.now;
  const requests: number[] = [];
  const lost = async () => {
    requests.push((world.now - start) / 1000);
    throw new TypeError('Failed to fetch');
  };
  const end = loadFile(lost).catch(() => 'given up');
  await pass(0);
  for (let second = 0; second < 20; second++) await pass(1);
  // Without `isWanted`, pauses stop growing at 2 s. The request due at 15 s is no longer made,
  // because the time limit ends in that same second.
  expect([requests, await end]).toEqual([[0, 1, 3, 5, 7, 9, 11, 13], 'given up']);
});

test('a file that keeps failing is given up 15 s after its first loss, whatever else arrives meanwhile', async () => {
  begin('other');
  await pass(0);
  const start = world.now;
  const losses: number[] = [];
  let breakOff = () => {};
  const lost = async () => {
    // Only the first request hangs until `breakOff` is called; later ones are lost at once.
    if (!losses.length) {
      await new Promise<void>((done) => {
        breakOff = done;
      });
    }
    losses.push((world.now - start) / 1000);
    throw new TypeError('Failed to fetch');
  };
  const end = loadFile(lost).catch(() => 'given up');
  for (let second = 1; second <= 40; second++) {
    await pass(1);
    if (second === 20) breakOff();
    // Data for any download also resets the overall stall timer of `loadFile`. Only the limit that
    // starts with the first loss, at 20 s, can end this one, at 35 s.
    await send('other', 'data');
  }
  expect([losses, await end]).toEqual([[20, 21, 23, 25, 27, 29, 31, 33], 'given up']);
});

test('a picture that waits for a frame is not requested again, as in a game in the background', async () => {
  const read = vi.fn(() => new Promise(() => {}));
  loadFile(read, () => true);
  for (let second = 0; second < 60; second++) await pass(1);
  expect(read).toHaveBeenCalledOnce();
});

test.each([429, 503])('a file that is refused with status %s is requested again', async (status) => {
  const request = vi.fn(async () => new Response('file'));
  // The first request gets the refusal, and the next, after a pause of 1 s, gets the file.
  vi.stubGlobal('fetch', request.mockResolvedValueOnce(new Response('later', { status })));
  const loading = loadFile(() => download('shop.js'));
  await pass(0);
  await pass(1);
  expect(await (await loading).text()).toBe('file');
});

test('a file that the server lacks is not requested again, and may mean that there is a newer version', async () => {
  const missing = vi.fn();
  bus.on(FILE_MISSING, missing);
  const answers: [string, ResponseInit][] = [
    ['gone', { status: 404 }],
    ['<!doctype html>', { status: 200, headers: { 'Content-Type': 'text/html' } }],
  ];
  for (const [body, init] of answers) {
    const request = vi.fn(async () => new Response(body, init));
    vi.stubGlobal('fetch', request);
    await expect(
      loadFile(
        () => download('shop.js'),
        () => true,
      ),
    ).rejects.toThrow('shop.js');
    await expect(download('head.png', true)).rejects.toThrow('head.png');
    // One request came from `loadFile` and one from the remote download, so neither was repeated
    // although the file was still wanted. Only the first of them emits `FILE_MISSING`, which makes
    // two events for the two answers.
    expect(request).toHaveBeenCalledTimes(2);
  }
  expect(missing).toHaveBeenCalledTimes(2);
  bus.off(FILE_MISSING);
});

test('a script is imported once all its files are in the cache, each downloaded once', async () => {
  const urls: string[] = [];
  let isOnline = false;
  vi.stubGlobal('fetch', async (url: string) => {
    urls.push(url);
    if (!isOnline && url.endsWith('shared.js')) throw new TypeError('Failed to fetch');
    return new Response('');
  });
  vi.stubGlobal('document', {
    baseURI: 'https://game.example/play/',
    querySelectorAll: () => [{ href: 'https://game.example/main.js' }],
  });
  const load = vi.fn(async () => 'module');
  await expect(importScript(load, ['a.js', 'shared.js'])).rejects.toThrow('Failed to fetch');
  expect(load).not.toHaveBeenCalled();
  isOnline = true;
  // From here on only new requests count. "a.js" is remembered from the failed attempt, whereas
  // "shared.js" was forgotten when it was lost.
  urls.length = 0;
  // "main.js" is not downloaded, since the page's preload links contain it.
  expect(await importScript(load, ['a.js', 'shared.js', 'main.js'])).toBe('module');
  // With an importer, "shared.js" resolves to a different address in the assets folder, so it
  // counts as another file and is downloaded.
  expect(await importScript(load, ['b.js', 'shared.js'], 'https://game.example/play/assets/a.js')).toBe(
    'module',
  );
  await importScript(load, ['b.js'], 'https://game.example/play/assets/a.js');
  expect(urls).toEqual([
    'https://game.example/shared.js',
    'https://game.example/play/assets/b.js',
    'https://game.example/play/assets/shared.js',
  ]);
});

test('a script is not given up because each of its files has been lost for some seconds', async () => {
  const start = world.now;
  const losses = { 'a.js': [0, 10], 'b.js': [8, 20] } as const;
  vi.stubGlobal('fetch', async (url: string) => {
    const [from, to] = losses[url.slice(-4) as keyof typeof losses];
    const time = (world.now - start) / 1000;
    if (time >= from && time < to) throw new TypeError('Failed to fetch');
    return new Response('');
  });
  vi.stubGlobal('document', { baseURI: 'https://game.example/lost/', querySelectorAll: () => [] });
  const end = loadFile(() => importScript(async () => 'module', ['a.js', 'b.js'])).catch(() => 'given up');
  for (let second = 0; second < 25; second++) await pass(1);
  expect(await end).toBe('module');
});

test('a script whose import fails or stalls is downloaded again', async () => {
  const urls: string[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    urls.push(url);
    return new Response('');
  });
  vi.stubGlobal('document', { baseURI: 'https://game.example/', querySelectorAll: () => [] });
  const failing = () => Promise.reject(new TypeError('Failed to fetch'));
  await expect(importScript(failing, ['c.js'])).rejects.toThrow('Failed to fetch');
  // The expectation is attached before time passes, so the rejection finds a handler.
  const stalled = expect(importScript(() => new Promise(() => {}), ['c.js'])).rejects.toThrow('No data');
  // Lets the download finish first, since the 15 s for the import itself start only then.
  await pass(0);
  await pass(15);
  await stalled;
  await importScript(async () => 'module', ['c.js']);
  // Both the failed and the stalled import make the script forgotten, so each of the three calls
  // downloads it anew.
  expect(urls).toHaveLength(3);
});
