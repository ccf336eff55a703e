import { type PictureSource, pictures } from '#engine';

/** The URLs of all SVG and WebP pictures. A picture's name is its file name without the extension. */
const drawings = import.meta.glob<string>('/assets/pictures/**/*.{svg,webp}', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** The nine-slice borders by picture name: horizontal and vertical. */
const borders = merge(
  import.meta.glob<Record<string, [number, number]>>('/assets/pictures/**/borders.json', {
    eager: true,
    import: 'default',
  }),
);

/** Emoji codes by picture name. Like the borders, they are listed in each feature's own picture folder. */
const emoji = merge(
  import.meta.glob<Record<string, string>>('/assets/pictures/**/emoji.json', {
    eager: true,
    import: 'default',
  }),
);

function merge<Value>(files: Record<string, Record<string, Value>>): Record<string, Value> {
  return Object.assign({}, ...Object.values(files));
}

/** Every picture by name. None is fetched before it is used. */
export const catalogue: Record<string, PictureSource> = {};
for (const [name, code] of Object.entries(emoji)) catalogue[name] = { url: `emoji/${code}.webp` };
for (const [file, url] of Object.entries(drawings)) {
  const [, name = ''] = /([^/]+?)(@[\d.]+x)?\.\w+$/.exec(file) ?? [];
  const [across, down] = borders[name] ?? [];
  catalogue[name] = across && down ? { url, slice: [across, down, across, down] } : { url };
}

export const addPictures = () => pictures.add(catalogue);
