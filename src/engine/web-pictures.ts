import { ImageSource, Texture, type WebGLRenderer } from 'pixi.js';
import { clamp } from './geometry.ts';
import { stage } from './stage.ts';

/** Milliseconds per frame that may be spent preparing new pictures, so that loading causes no stutter. */
const BUDGET = 6;
/** Small drawings are made at this many pixels a unit, since they are often shown enlarged. */
const DRAWING_SCALE = 2;
/** From this size on a picture is a background: made for the screen as it is, and never shown much smaller. */
const LARGE = 600;

const waiting: ((renderer: WebGLRenderer) => void)[] = [];

/** Does some of the work that new pictures have brought. The stage calls this in every frame. */
export function preparePictures(renderer: WebGLRenderer) {
  const end = performance.now() + BUDGET;
  while (waiting.length && performance.now() < end) waiting.shift()?.(renderer);
}

/** Queues a task for a frame that has time left in its budget. */
function inTurn<T>(work: (renderer: WebGLRenderer) => T): Promise<Awaited<T>> {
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

/** Fetches a picture for a browser's page. */
export async function readPicture(url: string): Promise<Texture> {
  const isDrawing = /^data:image\/svg|\.svg(\?|$)/.test(url);
  const source = isDrawing ? await fetchDrawing(url) : await fetchImage(url);
  return inTurn((renderer) => {
    renderer.texture.initSource(source);
    return new Texture({ source });
  });
}

async function fetchImage(url: string): Promise<ImageSource> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url} answered ${response.status}`);
  // The browser unpacks it in the background.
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
  const resource = await inTurn(() => createImageBitmap(image, { resizeWidth, resizeHeight }));
  return new ImageSource({ resource, resolution, autoGenerateMipmaps: !isLarge });
}
