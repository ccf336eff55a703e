import digitsUrl from '@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2?url';
import { CountingText, download, loadFile, textFont, world } from '#engine';

/** Milliseconds to wait for the font before the game begins with the device's fonts. */
const TIMEOUT = 4000;

/**
 * Loads the rounded font for digits and Latin letters; Chinese uses the device's fonts. Await it before drawing any
 * text. If the font comes later, all texts are drawn again.
 */
export function loadFonts(): Promise<void> {
  const loading = loadFile(
    () => download(digitsUrl),
    () => true,
  )
    .then(useFont)
    .catch((error) => console.warn('The digit font failed to load:', error));
  return Promise.race([loading, new Promise<void>((done) => world.after(TIMEOUT, done))]);
}

async function useFont(file: Blob) {
  // Declared for all weights, so that the browser doesn't synthesise a bold version.
  const font = new FontFace('Lilita One', await file.arrayBuffer(), { weight: '100 900' });
  document.fonts.add(await font.load());
  textFont.family = `"Lilita One", ${textFont.family}`;
  CountingText.redrawAll();
}
