/*
 * Runs readPicture against replaced browser functions to check that an oversized remote picture is
 * rejected before createImageBitmap is called for it.
 */
import type { WebGLRenderer } from 'pixi.js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { preparePictures, readPicture } from './web-pictures.ts';

const size = { width: 0, height: 0 };
const decode = vi.fn(async () => size);

beforeEach(() => {
  vi.stubGlobal('fetch', async () => new Response());
  vi.stubGlobal('createImageBitmap', decode.mockClear());
  vi.stubGlobal(
    'Image',
    class {
      onload?: () => void;
      width = size.width;
      height = size.height;
      set src(_: string) {
        queueMicrotask(() => this.onload?.());
      }
    },
  );
  // Downloads, decoding and uploads wait in a queue that only preparePictures empties, so without
  // these repeated calls readPicture would never settle.
  const frames = setInterval(() =>
    preparePictures({ texture: { initSource() {} } } as unknown as WebGLRenderer),
  );
  return () => clearInterval(frames);
});
afterEach(() => vi.unstubAllGlobals());

test.each(['png', 'svg'])('a remote %s is decoded only if it is not too large', async (type) => {
  Object.assign(size, { width: 640, height: 640 });
  await readPicture(`https://heads/small.${type}`, true);
  expect(decode).toHaveBeenCalledOnce();
  // These 225,000,000 pixels exceed the limit of 4096 * 2048 = 8,388,608, even for the SVG, whose
  // resolution is at least 1.
  Object.assign(size, { width: 15_000, height: 15_000 });
  await expect(readPicture(`https://heads/huge.${type}`, true)).rejects.toThrow('too many');
  expect(decode).toHaveBeenCalledOnce();
});
