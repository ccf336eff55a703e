import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { expect, inject, onTestFinished } from 'vitest';
import { watchFaults } from '../../tools/browser.js';
import { drawOnDemand } from './draw-on-demand.ts';

/** Milliseconds to wait for anything. Only a failing test waits that long, so it is enough for a very busy machine. */
export const TIMEOUT = 120_000;

const errorsOf = new WeakMap<Page, string[]>();

/**
 * Opens the game, or another of its pages such as "dev.html?show=kit". The test fails at its end if the page has had an
 * uncaught error, a console error or warning, or a failed request. Nothing is drawn until `drawFrame` is called.
 * `prepare` runs before the page loads.
 */
export async function openGame(
  path = '',
  device: BrowserContextOptions = {},
  prepare?: (page: Page) => Promise<unknown>,
): Promise<Page> {
  const browser = await chromium.connect(inject('browserUrl'));
  const page = await browser.newPage({ viewport: { width: 1280, height: 720 }, ...device });
  page.setDefaultTimeout(TIMEOUT);
  const errors: string[] = [];
  errorsOf.set(page, errors);
  watchFaults(page, (fault) => errors.push(fault));
  onTestFinished(async () => {
    await browser.close();
    if (errors.length) throw new Error(`The page reported:\n${errors.join('\n')}`);
  });
  await page.addInitScript(drawOnDemand);
  await prepare?.(page);
  await page.goto((device.baseURL ?? inject('gameUrl')) + path);
  return page;
}

/** Returns the page's errors so far. They no longer fail the test, so the caller must check them. */
export const takeErrors = (page: Page) => errorsOf.get(page)!.splice(0);

/** Lets the game draw its next frame, which then stays on the canvas. */
export async function drawFrame(page: Page) {
  await page.evaluate(async () => {
    // The game has requested its frame earlier, so its callback runs before this one.
    window.isDrawing = true;
    await new Promise(requestAnimationFrame);
    window.isDrawing = false;
  });
}

/** Takes the graphics context from the game, as phones do. The returned function gives it back. */
export async function loseContext(page: Page): Promise<() => Promise<void>> {
  const context = await page.evaluateHandle(async () => {
    const canvas = document.querySelector('canvas')!;
    const control = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    const loss = new Promise((done) => canvas.addEventListener('webglcontextlost', done));
    control.loseContext();
    await loss;
    return control;
  });
  return () => context.evaluate((control) => control.restoreContext());
}

/**
 * Taps the first of the targets (a node's name, path or text) that a touch would reach, unless it is still moving. Slow
 * swaying doesn't count as moving. Returns whether it has tapped.
 */
export async function tapAny(page: Page, ...targets: string[]): Promise<boolean> {
  const point = await page.evaluate(async (targets) => {
    // Until the game has started, `game` is undefined or the page's element with that id.
    const { game } = window;
    const node = targets.map((target) => game?.findTouchable?.(target)).find(Boolean);
    if (!node) return undefined;
    const before = game.point(node);
    await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    if (!game.findTouchable(node)) return undefined;
    const now = game.point(node);
    return Math.hypot(now.x - before.x, now.y - before.y) <= 4 ? now : undefined;
  }, targets);
  if (point) await page.mouse.click(point.x, point.y);
  return point !== undefined;
}

/** Taps a target as soon as nothing covers it and it has stopped moving. */
export async function tap(page: Page, target: string) {
  await expect.poll(() => tapAny(page, target), { message: `"${target}" can be tapped` }).toBe(true);
}

/** Draws a frame and returns a screenshot's pixels, row by row. */
async function capturePixels(page: Page) {
  await drawFrame(page);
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

/** A pixel's bytes are red, green, blue and alpha, the lowest first. */
const colorOf = (point = 0) => ((point & 0xff) << 16) | (point & 0xff00) | ((point >> 16) & 0xff);

/** Every colour that the page shows now, as numbers like 0xff8800. */
export async function shownColors(page: Page): Promise<Set<number>> {
  const pixels = await capturePixels(page);
  return new Set((await pixels.evaluate((points) => [...new Set(points)])).map(colorOf));
}

/** The colours that the page shows now at the given page coordinates. */
export async function colorsAt(page: Page, places: { x: number; y: number }[]): Promise<number[]> {
  const pixels = await capturePixels(page);
  const { width = 0 } = page.viewportSize() ?? {};
  const points = await pixels.evaluate(
    (points, at) => at.map((index) => points[index]),
    places.map(({ x, y }) => Math.round(y) * width + Math.round(x)),
  );
  return points.map(colorOf);
}
