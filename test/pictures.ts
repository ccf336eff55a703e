import { readFileSync } from 'node:fs';
import { Texture, TextureSource } from 'pixi.js';

/** The size assumed for every picture that is not an SVG. */
const USUAL_SIZE = 256;
const SVG_SIZE = /<svg[^>]*\swidth="(\d+)"[^>]*\sheight="(\d+)"/;

/** Returns a blank texture of the picture's size. A missing SVG fails, as it would in the browser. */
export async function readBlankPicture(url: string): Promise<Texture> {
  let [width, height] = [USUAL_SIZE, USUAL_SIZE];
  if (url.endsWith('.svg')) {
    // Asynchronous reads would finish in a different order from run to run.
    const size = SVG_SIZE.exec(readFileSync(new URL(`..${url}`, import.meta.url), 'utf8'));
    if (!size) throw new Error(`${url} has no width and height attributes.`);
    [width, height] = [Number(size[1]), Number(size[2])];
  }
  return new Texture({ source: new TextureSource({ width, height }) });
}
