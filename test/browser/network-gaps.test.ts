import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Component, Node } from '#engine';
import { type Network, openNetwork } from './network.ts';
import { openGame, takeErrors, tapAny } from './page.ts';

/** The pages, and the request after which each loads its files. */
const PLACES = {
  login: { path: 'dev.html?show=LoginScene', begin: /lilita-one/ },
  lobby: { path: 'dev.html?play=veteran&quiet', begin: /get\/status/ },
  room: { path: 'dev.html?play=veteran&quiet&room=8', begin: /config\/query$/ },
};
type Place = keyof typeof PLACES;

/** The seconds in which requests fail, and in which nobody answers them. */
const GAPS = { lost: 5, silent: 20 };

/** Other seeds begin the gaps elsewhere: `GAP_SEEDS=1-9`. */
const [firstSeed = 1, lastSeed = firstSeed] = (process.env.GAP_SEEDS ?? '1').split('-').map(Number);
const seeds = Array.from({ length: lastSeed - firstSeed + 1 }, (_, index) => firstSeed + index);
/** The file at which a gap begins. The last ones may not be requested in every visit. */
const startOf = (seed: number, place: Place, files: number) =>
  2 + Math.floor(((seed * 0.618 + Object.keys(PLACES).indexOf(place) * 0.29) % 1) * files * 0.8);

/** The screens that a page shows now, and the pictures that its sprites lack. Runs in the page. */
function look() {
  const { game } = window;
  const screens: string[] = [];
  const pictures: string[] = [];
  // Chance decides which fish come, and whether they speak.
  const visit = ({ name, components, children }: Node, isFish = false) => {
    if (!isFish && components.some((component) => component.constructor.name === name)) screens.push(name);
    for (const part of components as (Component & { picture?: string; texture?: unknown })[])
      if ('texture' in part && part.picture && !part.texture) pictures.push(part.picture);
    for (const child of children) visit(child, isFish || name === 'FishLayer');
  };
  const scene = ['LoginScene', 'HomeScene', 'GameScene'].map((name) => game?.find?.(name)).find(Boolean);
  if (scene) visit(scene);
  return { screens, pictures };
}

/** Opens a place through a network of its own. `onFile` is called with the number of each file that it requests. */
async function visit(place: Place, onFile: (file: number, network: Network) => void): Promise<Page> {
  const network = await openNetwork();
  const { path, begin } = PLACES[place];
  let files = 0;
  network.onRequest = (url) => {
    if (files || begin.test(url)) onFile(++files, network);
  };
  return openGame(path, { viewport: { width: 640, height: 360 }, baseURL: network.baseURL });
}

/** What an undisturbed visit shows for good, and how many files it needs. */
async function visitUndisturbed(place: Place) {
  let files = 0;
  const page = await visit(place, (file) => {
    files = file;
  });
  await page.waitForFunction(() => window.isComplete?.());
  const before = await page.evaluate(look);
  await page.waitForTimeout(10_000);
  const after = await page.evaluate(look);
  await page.close();
  return { files, screens: new Set(before.screens.filter((name) => after.screens.includes(name))) };
}

/** Returns what is still missing half a minute after a gap, for a player who confirms the game's offers to try again. */
async function visitWithGap(place: Place, gap: keyof typeof GAPS, start: number, screens: Set<string>) {
  let end = Number.POSITIVE_INFINITY;
  const page = await visit(place, (file, network) => {
    if (file !== start) return;
    network.condition = gap;
    end = Date.now() + GAPS[gap] * 1000;
    setTimeout(() => {
      network.condition = 'good';
    }, GAPS[gap] * 1000);
  });
  const unseen = new Set(screens);
  let missing: string[];
  do {
    await page.waitForTimeout(500);
    const now = await page.evaluate(look);
    for (const name of now.screens) unseen.delete(name);
    missing = [...unseen, ...now.pictures];
    if (Date.now() > end) await tapAny(page, '确认', '重试');
  } while (Date.now() < end || (missing.length && Date.now() < end + 30_000));
  const texts = await page.evaluate(() => window.game.texts());
  // The lost requests have been reported.
  await page.close();
  takeErrors(page);
  return { gap, start, missing, texts };
}

test.each(Object.keys(PLACES) as Place[])(
  'after a gap in the network, nothing is missing from the %s',
  async (place) => {
    const { files, screens } = await visitUndisturbed(place);
    const gaps = seeds.flatMap((seed) => [
      { gap: 'lost' as const, start: startOf(seed, place, files) },
      { gap: 'silent' as const, start: startOf(seed + 0.5, place, files) },
    ]);
    const results = await Promise.all(gaps.map(({ gap, start }) => visitWithGap(place, gap, start, screens)));
    expect(results.filter(({ missing }) => missing.length)).toEqual([]);
  },
);
