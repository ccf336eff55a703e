import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const files = new URL('../node_modules/@lobehub/fluent-emoji-3d/assets/', import.meta.url);
const pictures = fileURLToPath(new URL('../assets/pictures', import.meta.url));

/**
 * The entries of all JSON files of one name under `assets/pictures`.
 * @param {'emoji.json' | 'borders.json'} name
 */
export const pictureEntries = (name) =>
  readdirSync(pictures, { recursive: true, encoding: 'utf8' })
    .filter((file) => basename(file) === name)
    .flatMap((file) => Object.entries(JSON.parse(readFileSync(join(pictures, file), 'utf8'))));

/** Serves the 3D emoji pictures under `emoji/`, and copies those that the game uses into the build. */
export function emojiPictures() {
  return {
    name: 'emoji-pictures',
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const [, file] = /^\/emoji\/([0-9a-f-]+\.webp)$/.exec(request.url) ?? [];
        if (!file) return next();
        try {
          response.setHeader('Content-Type', 'image/webp').end(readFileSync(new URL(file, files)));
        } catch {
          response.writeHead(404).end();
        }
      });
    },
    generateBundle() {
      for (const code of new Set(pictureEntries('emoji.json').map(([, code]) => code))) {
        const source = readFileSync(new URL(`${code}.webp`, files));
        this.emitFile({ type: 'asset', fileName: `emoji/${code}.webp`, source });
      }
    },
  };
}
