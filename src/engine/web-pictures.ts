import { ImageSource, Texture, type WebGLRenderer } from 'pixi.js';
import { download } from './downloads.ts';
import { clamp } from './geometry.ts';
import { linkShaders } from './shader.ts';
import { stage } from './stage.ts';

/**
 * Milliseconds per frame that may be spent preparing new pictures, so that loading causes no stutter. Where frames take
 * long anyway, it is a quarter of their time, up to a limit.
 */
const BUDGET = 6;
const BUDGET_SHARE = 0.25;
const LARGEST_BUDGET = 50;
/** Pixels per unit for rasterising small SVGs, which are often shown enlarged. */
const DRAWING_SCALE = 2;
/** Pictures of this size or more are backgrounds: they use the screen's resolution and have no mipmaps. */
const LARGE = 600;

/** The most pixels that a picture may have. Each takes four bytes when it is decoded, and players choose their heads. */
const MAX_PIXELS = 4096 * 2048;

const waiting: ((renderer: WebGLRenderer) => void)[] = [];
let frameStart = 0;
let budget = BUDGET;
/** Settles when the drawings that were fetched so far have been parsed. */
let parsing: Promise<unknown> = Promise.resolve();
/** When this frame's time for parsing is used up. */
let parsingEnd = 0;

/** Links prepared shaders, then runs queued picture tasks until the frame's budget is used up. Called in every frame. */
export function preparePictures(renderer: WebGLRenderer) {
  const now = performance.now();
  budget = clamp((now - frameStart) * BUDGET_SHARE, BUDGET, LARGEST_BUDGET);
  frameStart = now;
  linkShaders(renderer);
  while (waiting.length && performance.now() < now + budget) waiting.shift()?.(renderer);
}

/** Queues a task for a frame that has time left in its budget. */
function enqueue<T>(work: (renderer: WebGLRenderer) => T): Promise<Awaited<T>> {
  return new Promise((resolve, reject) => {
    waiting.push((renderer) => {
      try {
        resolve(work(renderer) as Awaited<T>);
      } catch (error) {
        reject(error);
      }
    });
  });
}

/** Loads a picture in the browser and uploads it to the GPU. A remote one is not the game's own, and may be too large. */
export async function readPicture(url: string, isRemote: boolean, hasBorders = false): Promise<Texture> {
  const isDrawing = /^data:image\/svg|\.svg(\?|$)/.test(url);
  const source = isDrawing ? await fetchDrawing(url, isRemote) : await fetchImage(url, isRemote);
  if (hasBorders && source.autoGenerateMipmaps) limitMipmaps(source);
  return enqueue((renderer) => {
    renderer.texture.initSource(source);
    return new Texture({ source });
  });
}

/**
 * Leaves a picture with borders only the mipmaps that it needs at its own size. The strip between the borders may be
 * squeezed, and would be drawn from a far too small one.
 */
function limitMipmaps(source: ImageSource) {
  const smallest = Math.max(0, Math.round(Math.log2(source.resolution / stage.pixelsPerUnit)));
  // The renderer sets it to the full number, and again after it has lost its context.
  Object.defineProperty(source, 'mipLevelCount', { get: () => 1 + smallest, set() {} });
}

/** Starting many requests at once would take several milliseconds. */
const fetchFile = (url: string, isRemote: boolean) => enqueue(() => download(url, isRemote));

async function fetchImage(url: string, isRemote: boolean): Promise<ImageSource> {
  const file = await fetchFile(url, isRemote);
  if (isRemote) {
    const { width, height } = await openImage(file);
    checkSize(width, height);
  }
  // Decodes off the main thread.
  const resource = await createImageBitmap(file);
  return new ImageSource({
    resource,
    // "shark@2x.webp" has two pixels for each unit.
    resolution: Number(/@([\d.]+)x/.exec(url)?.[1] ?? 1),
    autoGenerateMipmaps: Math.max(resource.width, resource.height) < LARGE,
  });
}

async function fetchDrawing(url: string, isRemote: boolean): Promise<ImageSource> {
  const file = await fetchFile(url, isRemote);
  const parsed = parsing.then(() => parseDrawing(file));
  parsing = parsed.catch(() => {});
  const image = await parsed;
  const { width, height } = image;
  const isLarge = Math.max(width, height) >= LARGE;
  const resolution = isLarge ? clamp(stage.pixelsPerUnit, 1, DRAWING_SCALE) : DRAWING_SCALE;
  const resizeWidth = Math.round(width * resolution);
  const resizeHeight = Math.round(height * resolution);
  checkSize(resizeWidth, resizeHeight);
  const resource = await enqueue(() => createImageBitmap(image, { resizeWidth, resizeHeight }));
  return new ImageSource({ resource, resolution, autoGenerateMipmaps: !isLarge });
}

/** Browsers parse drawings on the main thread, so each frame parses only as many as fit into its budget. */
async function parseDrawing(file: Blob): Promise<HTMLImageElement> {
  if (performance.now() >= parsingEnd) {
    await enqueue(() => {});
    parsingEnd = performance.now() + budget;
  }
  return openImage(file);
}

/** Reads a picture's size, and parses a drawing. Nothing is decoded yet. */
function openImage(file: Blob): Promise<HTMLImageElement> {
  const image = new Image();
  const opened = new Promise<HTMLImageElement>((resolve, reject) => {
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('The file is not a picture.'));
  });
  image.src = URL.createObjectURL(file);
  return opened.finally(() => URL.revokeObjectURL(image.src));
}

function checkSize(width: number, height: number) {
  if (width * height > MAX_PIXELS) throw new Error(`${width} x ${height} pixels are too many.`);
}
