import { ImageSource, Texture, type WebGLRenderer } from 'pixi.js';
import { clamp } from './geometry.ts';
import { linkShaders } from './shader.ts';
import { stage } from './stage.ts';

/** Milliseconds per frame that may be spent preparing new pictures, so that loading causes no stutter. */
const BUDGET = 6;
/** Pixels per unit for rasterising small SVGs, which are often shown enlarged. */
const DRAWING_SCALE = 2;
/** Pictures of this size or more are backgrounds: they use the screen's resolution and have no mipmaps. */
const LARGE = 600;

const waiting: ((renderer: WebGLRenderer) => void)[] = [];

/** Links prepared shaders, then runs queued picture tasks until the frame's budget is used up. Called in every frame. */
export function preparePictures(renderer: WebGLRenderer) {
  const end = performance.now() + BUDGET;
  linkShaders(renderer);
  while (waiting.length && performance.now() < end) waiting.shift()?.(renderer);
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

/** Loads a picture in the browser and uploads it to the GPU. */
export async function readPicture(url: string): Promise<Texture> {
  const isDrawing = /^data:image\/svg|\.svg(\?|$)/.test(url);
  const source = isDrawing ? await fetchDrawing(url) : await fetchImage(url);
  return enqueue((renderer) => {
    renderer.texture.initSource(source);
    return new Texture({ source });
  });
}

async function fetchImage(url: string): Promise<ImageSource> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url} responded with status ${response.status}`);
  // Decodes off the main thread.
  const resource = await createImageBitmap(await response.blob());
  return new ImageSource({
    resource,
    // "shark@2x.webp" has two pixels for each unit.
    resolution: Number(/@([\d.]+)x/.exec(url)?.[1] ?? 1),
    autoGenerateMipmaps: Math.max(resource.width, resource.height) < LARGE,
  });
}

async function fetchDrawing(url: string): Promise<ImageSource> {
  const image = new Image();
  image.src = url;
  await image.decode();
  const { width, height } = image;
  const isLarge = Math.max(width, height) >= LARGE;
  const resolution = isLarge ? clamp(stage.pixelsPerUnit, 1, DRAWING_SCALE) : DRAWING_SCALE;
  const [resizeWidth, resizeHeight] = [width * resolution, height * resolution].map(Math.round);
  const resource = await enqueue(() => createImageBitmap(image, { resizeWidth, resizeHeight }));
  return new ImageSource({ resource, resolution, autoGenerateMipmaps: !isLarge });
}
