import { type PictureSource, pictures } from '#engine';
import emoji from '../../assets/pictures/emoji.json';

/** The addresses of all drawings and modelled pictures; each is known by its file's name. */
const drawings = import.meta.glob<string>('/assets/pictures/**/*.{svg,webp}', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** The borders that keep their size when a drawing is stretched, across and down. */
const borders: Record<string, [number, number]> = {
  'button-danger': [40, 32],
  'button-gold': [40, 32],
  'button-green': [40, 32],
  'button-main': [40, 32],
  'button-off': [40, 32],
  'button-plain': [40, 32],
  bubble: [24, 24],
  card: [36, 40],
  'card-epic': [36, 40],
  'card-gold': [36, 40],
  flag: [30, 21],
  input: [24, 24],
  'item-common': [40, 40],
  'item-epic': [40, 40],
  'item-fine': [40, 40],
  'item-legend': [40, 40],
  'item-rare': [40, 40],
  paper: [28, 28],
  popup: [70, 70],
  'popup-title': [90, 40],
  progress: [17, 15],
  'progress-gold': [17, 15],
  'progress-green': [17, 15],
  purse: [26, 23],
  row: [26, 30],
  'row-marked': [26, 30],
  shade: [40, 40],
  tab: [28, 30],
  'tab-on': [28, 30],
  toast: [40, 35],
  well: [24, 24],
  window: [36, 40],
  'window-epic': [36, 40],
  'window-gold': [36, 40],
};

/** Every picture by name. None is fetched before it is used. */
export const catalogue: Record<string, PictureSource> = {};
for (const [name, code] of Object.entries(emoji)) catalogue[name] = { url: `emoji/${code}.webp` };
for (const [file, url] of Object.entries(drawings)) {
  const [, name = ''] = /([^/]+?)(@[\d.]+x)?\.\w+$/.exec(file) ?? [];
  const [across, down] = borders[name] ?? [];
  catalogue[name] = across && down ? { url, slice: [across, down, across, down] } : { url };
}

export const addPictures = () => pictures.add(catalogue);
