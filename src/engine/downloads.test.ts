import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestWorld } from '../../test/world.ts';
import { download } from './downloads.ts';

let world: TestWorld;
let outcomes: Record<string, string>;
/** The connections to the server, by URL. */
let lines: Record<string, ReadableStreamDefaultController>;

beforeEach(() => {
  world = new TestWorld();
  outcomes = {};
  lines = {};
  vi.stubGlobal('fetch', async (url: string, { signal }: RequestInit) => {
    const aborted = new Promise<never>((_, reject) =>
      signal?.addEventListener('abort', () => reject(signal.reason)),
    );
    if (url.startsWith('silent')) return aborted;
    const body = new ReadableStream({
      start(line) {
        lines[url] = line;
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

async function pass(seconds: number) {
  world.advance(seconds * 1000);
  await new Promise(setImmediate);
}

async function send(url: string, text: string) {
  lines[url]!.enqueue(new TextEncoder().encode(text));
  await new Promise(setImmediate);
}

test('a file that brings nothing for 15 s has failed, also in the middle', async () => {
  for (const url of ['silent', 'half']) begin(url);
  await pass(1);
  await send('half', 'ha');
  await pass(14);
  expect(outcomes).toEqual({});
  await pass(1);
  expect(outcomes).toEqual({ silent: 'failed', half: 'failed' });
});

test('a slow file may take as long as it needs, and so may those that wait for it', async () => {
  for (const url of ['slow', 'silent']) begin(url);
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
