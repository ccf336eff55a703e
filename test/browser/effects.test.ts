import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Sprite } from '#engine';
import type { Sprite_HSL } from '#ui';
import { colorsAt, openGame } from './page.ts';

/** Imported content may refer to an effect by its number, so the order is fixed. */
const NAMES = [
  'Dissolve',
  'DynamicBlurTransfer',
  'Fluxay',
  'FluxaySuper',
  'GaussBlurs',
  'Glowing',
  'Mask',
  'Mosaic',
  'Outline',
  'overlay',
  'Perspective',
  'RadialBlur',
  'rainheart',
  'Transfer',
  'UnfoldTransfer',
  'Water',
  'Wave',
  'WaveSlow',
  'WindowTransfer',
  'ZoomBlurTransfer',
].map((name, number) => `${number} ${name}`);

/** Sample points in a picture of the sheet, from its upper left corner, and the size of such a picture. */
const PLACES = [
  [24, 12],
  [180, 20],
  [64, 52],
  [96, 88],
  [36, 104],
  [188, 120],
] as const;
const SIZE = { width: 200, height: 132 };
/** Points in the picture's sky, a smooth gradient: a mosaic block there has the colour of its corner. */
const SKY = [
  [24, 12],
  [56, 20],
  [92, 40],
  [120, 12],
] as const;

async function openEffects() {
  const page = await openGame('dev.html?show=effects');
  await page.waitForFunction(() => window.game?.find('plain') && window.isComplete());
  return page;
}

/** The colours at the sample points of each named picture, as one flat list. */
async function look(page: Page, names: string[], places: readonly (readonly [number, number])[] = PLACES) {
  const centres = await page.evaluate(
    (names) => names.map((name) => window.game.point(window.game.find(name)!)),
    names,
  );
  const points = centres.flatMap((centre) =>
    places.map(([x, y]) => ({ x: centre.x - SIZE.width / 2 + x, y: centre.y - SIZE.height / 2 + y })),
  );
  return colorsAt(page, points);
}

test('every effect draws, under its number', async () => {
  const page = await openEffects();
  const unseen = new Set(NAMES);
  await expect
    .poll(async () => {
      const colors = await look(page, NAMES);
      // Some effects are transparent for a part of their cycle.
      for (const [index, color] of colors.entries()) {
        if (color) unseen.delete(NAMES[Math.floor(index / PLACES.length)]!);
      }
      return [...unseen];
    })
    .toEqual([]);
});

const channels = (color: number) => [color >> 16, color >> 8, color].map((part) => (part & 255) / 255);
const GOLD = channels(0xfbc00c);
/** The time at which the animated effects are frozen. */
const TIME = 0.6;

/** The colour that each effect makes of a source colour; `across` goes from 0 at its left edge to 1. */
const formulas: Record<string, (color: number[], across: number) => number[]> = {
  '0 Dissolve': (color) => {
    const height = color[1]! - TIME;
    return height < 0 ? [0, 0, 0] : height < 0.04 ? [1, 0, 0] : color;
  },
  '9 overlay': (color) =>
    color.map((part, i) => (part < 0.5 ? 2 * part * GOLD[i]! : 1 - 2 * (1 - part) * (1 - GOLD[i]!))),
  '13 Transfer': (color, across) => {
    const opacity = Math.min(1, Math.max(0, 1 - (TIME - across) / 0.2));
    return color.map((part) => part * opacity);
  },
  '7 Mosaic': (color) => color,
};

test('effects change colours by their formulas', async () => {
  const page = await openEffects();
  await page.evaluate((time) => {
    for (const name of ['0 Dissolve', '13 Transfer']) {
      const { components } = window.game.find(name)!;
      for (const component of components) component.enabled = false;
      (components[0] as Sprite).material!.setParamValue('time', time);
    }
  }, TIME);
  const corners = SKY.map(([x, y]) => [x - (x % 16), y - (y % 16)] as const);
  for (const [name, formula] of Object.entries(formulas)) {
    const isMosaic = name === '7 Mosaic';
    const plain = await look(page, ['plain'], isMosaic ? corners : PLACES);
    const expected = plain.map((color, i) => formula(channels(color), (PLACES[i]![0] + 0.5) / SIZE.width));
    const difference = async () => {
      const shown = (await look(page, [name], isMosaic ? SKY : PLACES)).flatMap(channels);
      return Math.max(...expected.flat().map((part, i) => Math.abs(part - shown[i]!)));
    };
    await expect.poll(difference, { message: name }).toBeLessThan(0.04);
  }
});

test('hue, saturation and lightness are shifted', async () => {
  const page = await openEffects();
  const plain = (await look(page, ['plain'])).map(channels);
  const cases: [shifts: [number, number, number], (color: number[]) => number[]][] = [
    [[0, 0, 0], (color) => color],
    [[360, 0, 0], (color) => color],
    [[120, 0, 0], ([r, g, b]) => [b!, r!, g!]],
    [[0, -1, 0], (color) => color.map(() => (Math.max(...color) + Math.min(...color)) / 2)],
    [[0, 0, 0.3], (color) => color.map((part) => Math.min(1, part + 0.3))],
  ];
  for (const [shifts, formula] of cases) {
    await page.evaluate((shifts) => {
      (window.game.find('HSL')!.components[1] as Sprite_HSL).resetHSL(...shifts);
    }, shifts);
    const expected = plain.flatMap(formula);
    const difference = async () => {
      const shown = (await look(page, ['HSL'])).flatMap(channels);
      return Math.max(...expected.map((part, i) => Math.abs(part - shown[i]!)));
    };
    await expect.poll(difference, { message: shifts.join() }).toBeLessThan(0.04);
  }
});
