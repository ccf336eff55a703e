import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const files = new URL('../node_modules/@lobehub/fluent-emoji-3d/assets/', import.meta.url);
const catalogue = fileURLToPath(new URL('../assets/pictures/emoji.json', import.meta.url));

/** Serves the three-dimensional pictures under `emoji/`, and builds in those that the catalogue names. */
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
      for (const code of new Set(Object.values(JSON.parse(readFileSync(catalogue, 'utf8'))))) {
        const source = readFileSync(new URL(`${code}.webp`, files));
        this.emitFile({ type: 'asset', fileName: `emoji/${code}.webp`, source });
      }
    },
  };
}
