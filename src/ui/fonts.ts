import digitsUrl from '@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2?url';
import { download, textFont } from '#engine';

/**
 * Loads the rounded font for digits and Latin letters; Chinese uses the device's fonts. Await it before drawing any
 * text. If it fails to load, the device's fonts are used throughout.
 */
export async function loadFonts() {
  try {
    const file = await download(digitsUrl);
    // Declared for all weights, so that the browser doesn't synthesise a bold version.
    const font = new FontFace('Lilita One', await file.arrayBuffer(), { weight: '100 900' });
    document.fonts.add(await font.load());
    textFont.family = `"Lilita One", ${textFont.family}`;
  } catch (error) {
    console.warn('The digit font failed to load:', error);
  }
}
