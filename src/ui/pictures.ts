import { type PictureSource, pictures } from '#engine';
import emoji from '../../assets/pictures/emoji.json';

/** The addresses of all drawings; a drawing is known by its file's name. */
const drawings = import.meta.glob<string>('/assets/pictures/**/*.svg', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** The borders that keep their size when a drawing is stretched: left, top, right, bottom. */
const slices: Record<string, PictureSource['slice']> = {
  'button-main': [40, 30, 40, 36],
  'button-plain': [40, 30, 40, 36],
  'button-gold': [40, 30, 40, 36],
  'button-danger': [40, 30, 40, 36],
  popup: [70, 70, 70, 70],
  'popup-title': [90, 40, 90, 40],
};

/** Makes every picture of the catalogue known to the engine. None is fetched before it is used. */
export function addPictures() {
  for (const [name, code] of Object.entries(emoji)) pictures.add({ [name]: `emoji/${code}.webp` });
  for (const [file, url] of Object.entries(drawings)) {
    const name = file.slice(file.lastIndexOf('/') + 1, -'.svg'.length);
    pictures.add({ [name]: { url, slice: slices[name] } });
  }
}
