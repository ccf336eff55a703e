import digitsUrl from '@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2?url';
import { textFont } from '#engine';

/**
 * Fetches the round font that all digits and Latin letters are drawn in; Chinese comes from the device. Wait for it before
 * the first text is drawn. When it can't be had, the device's own fonts do.
 */
export async function loadFonts() {
  // One weight serves for all, so that bold texts are not thickened once more.
  const font = new FontFace('Lilita One', `url(${digitsUrl})`, { weight: '100 900' });
  try {
    document.fonts.add(await font.load());
    textFont.family = `"Lilita One", ${textFont.family}`;
  } catch (error) {
    console.warn('The font of the digits is missing:', error);
  }
}
