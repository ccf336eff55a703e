import { readFile } from 'node:fs/promises';
import { Texture, TextureSource } from 'pixi.js';

/** The size of the pictures that come with packages, and of those that a player would fetch from afar. */
const USUAL_SIZE = 256;
const SVG_SIZE = /<svg[^>]*\swidth="(\d+)"[^>]*\sheight="(\d+)"/;

/** Stands in for a picture with a blank of its size. A drawing that isn't there fails as it would for a player. */
export async function readBlankPicture(url: string): Promise<Texture> {
  let [width, height] = [USUAL_SIZE, USUAL_SIZE];
  if (url.endsWith('.svg')) {
    const size = SVG_SIZE.exec(await readFile(new URL(`..${url}`, import.meta.url), 'utf8'));
    if (!size) throw new Error(`${url} doesn't say how large it is.`);
    [width, height] = [Number(size[1]), Number(size[2])];
  }
  return new Texture({ source: new TextureSource({ width, height }) });
}
