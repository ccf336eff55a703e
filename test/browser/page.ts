import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { inject, onTestFinished } from 'vitest';

/** Warnings of the browser itself that say nothing about the game. */
const HARMLESS = /GPU stall|AudioContext was not allowed/;

const errorsOf = new WeakMap<Page, string[]>();

/**
 * Opens the game, or another of its pages such as "dev.html?show=kit". The test fails at its end if the page has had an
 * uncaught error, a console error or warning, or a failed request.
 */
export async function openGame(path = '', device: BrowserContextOptions = {}): Promise<Page> {
  const browser = await chromium.connect(inject('browserUrl'));
  const page = await browser.newPage({ viewport: { width: 1280, height: 720 }, ...device });
  page.setDefaultTimeout(120_000);
  const errors: string[] = [];
  errorsOf.set(page, errors);
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
  // The browser logs failed requests as console errors.
  page.on('console', (message) => {
    if (!['error', 'warning'].includes(message.type()) || HARMLESS.test(message.text())) return;
    errors.push(`${message.text()} (${message.location().url})`);
  });
  onTestFinished(async () => {
    await browser.close();
    if (errors.length) throw new Error(`The page reported:\n${errors.join('\n')}`);
  });
  await page.goto(inject('gameUrl') + path);
  return page;
}

/** Returns the page's errors so far. The caller answers for them: they no longer fail the test. */
export const takeErrors = (page: Page) => errorsOf.get(page)!.splice(0);

/** Where the middle of a node is, named by itself or by the text that it shows, as soon as a touch would reach it. */
async function placeOf(page: Page, target: string) {
  const place = await page.waitForFunction((target) => {
    const { game } = window;
    const node = game?.findTouchable?.(target);
    return node && game.point(node);
  }, target);
  return (await place.jsonValue()) as { x: number; y: number };
}

/** Taps a node as soon as nothing covers it and it has come to rest. What only bobs on the water is at rest. */
export async function tap(page: Page, target: string) {
  let place = await placeOf(page, target);
  for (let way = Number.POSITIVE_INFINITY; way > 4; ) {
    const before = place;
    await page.evaluate(
      () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
    );
    place = await placeOf(page, target);
    way = Math.hypot(place.x - before.x, place.y - before.y);
  }
  await page.mouse.click(place.x, place.y);
}

/** What the page shows now: one number for each point, row after row. */
async function photograph(page: Page) {
  const picture = (await page.screenshot()).toString('base64');
  return page.evaluateHandle(async (data) => {
    const image = new Image();
    image.src = `data:image/png;base64,${data}`;
    await image.decode();
    const canvas = new OffscreenCanvas(image.width, image.height);
    const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
    context.drawImage(image, 0, 0);
    return new Uint32Array(context.getImageData(0, 0, image.width, image.height).data.buffer);
  }, picture);
}

/** The bytes come as red, green, blue and opacity, the lowest first. */
const colorOf = (point = 0) => ((point & 0xff) << 16) | (point & 0xff00) | ((point >> 16) & 0xff);

/** Every colour that the page shows now, as numbers like 0xff8800. */
export async function shownColors(page: Page): Promise<Set<number>> {
  const photo = await photograph(page);
  return new Set((await photo.evaluate((points) => [...new Set(points)])).map(colorOf));
}

/** The colours that the page shows now at some places. */
export async function colorsAt(page: Page, places: { x: number; y: number }[]): Promise<number[]> {
  const photo = await photograph(page);
  const { width = 0 } = page.viewportSize() ?? {};
  const points = await photo.evaluate(
    (points, at) => at.map((index) => points[index]),
    places.map(({ x, y }) => Math.round(y) * width + Math.round(x)),
  );
  return points.map(colorOf);
}
