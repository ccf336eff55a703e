import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { HorseRaceLamp } from '#src/features/lobby/banner/HorseRaceLamp.tsx';
import { openGame, takeErrors, tap } from './page.ts';

declare global {
  interface Window {
    soundsPlayed: number;
  }
}

const POLICY = [
  "default-src 'self'",
  "img-src 'self' blob: data:",
  "connect-src 'self' wss: blob: data:",
  "worker-src 'self' blob:",
  "style-src 'self' 'unsafe-inline'",
  "font-src 'self' blob: data:",
].join('; ');

/** Serves the pages, and the worker that makes the sounds, with a security policy. */
const addPolicy = (page: Page) =>
  page.route(
    ({ pathname }) => /^\/(assets\/worker-.*|.*\.html)?$/.test(pathname),
    async (route) => {
      const response = await route.fetch();
      await route.fulfill({
        response,
        headers: { ...response.headers(), 'content-security-policy': POLICY },
      });
    },
  );

/** Runs in the page. */
function countSounds() {
  window.soundsPlayed = 0;
  const { start } = AudioBufferSourceNode.prototype;
  AudioBufferSourceNode.prototype.start = function (...args) {
    window.soundsPlayed++;
    start.apply(this, args);
  };
}

/** Runs in the page: removes what the oldest browsers that can run the build don't have. */
function removeNewerFunctions() {
  const iterators = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
  const newer: [owner: object, names: string][] = [
    [Array, 'fromAsync'],
    [Array.prototype, 'findLast findLastIndex toReversed toSorted toSpliced with'],
    [Object.getPrototypeOf(Uint8Array.prototype), 'findLast findLastIndex toReversed toSorted with'],
    [iterators, 'drop every filter find flatMap forEach map reduce some take toArray'],
    [Object, 'groupBy'],
    [Map, 'groupBy'],
    [Set.prototype, 'difference intersection isDisjointFrom isSubsetOf isSupersetOf union'],
    [Promise, 'try withResolvers'],
    [AbortSignal, 'abort any timeout'],
    [URL, 'canParse parse'],
    [CanvasRenderingContext2D.prototype, 'createConicGradient letterSpacing reset roundRect'],
    [window, 'CompressionStream OffscreenCanvas requestIdleCallback scheduler structuredClone'],
  ];
  for (const [owner, names] of newer) {
    for (const name of names.split(' ')) Reflect.deleteProperty(owner, name);
  }
  // They also refuse a socket's address that isn't complete.
  window.WebSocket = class extends WebSocket {
    constructor(url: string | URL) {
      super(new URL(url));
    }
  };
}

test('the game runs without newer functions, on a site that forbids "eval"', async () => {
  // The browser takes pages that the test hands on for pages of the internet, which may not reach this machine.
  const page = await openGame('', { permissions: ['local-network-access'] }, async (page) => {
    await addPolicy(page);
    await page.addInitScript(removeNewerFunctions);
    await page.addInitScript(countSounds);
  });
  await page.waitForSelector('canvas:not([hidden])');

  await page.goto(new URL('dev.html?play=veteran&quiet', page.url()).href);
  const hasNews = () => window.game?.find('HorseRaceLamp')?.getScript<HorseRaceLamp>()?.label.string;
  await page.waitForFunction(hasNews);
  await tap(page, '快速开始');
  await page.waitForFunction(() => window.game.gx.CannonManager?.own?.data);
  await page.mouse.click(250, 150);
  await page.waitForFunction(() => window.soundsPlayed > 1);

  // Each page has tried whether it may compile code. Any other violation would be an error too.
  const hasTried = expect.stringContaining("'script-src' was not explicitly set");
  expect(takeErrors(page)).toEqual([hasTried, hasTried]);
});
