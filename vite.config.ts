import { join } from 'node:path';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { emojiPictures } from './tools/emoji.js';
import { localServer } from './tools/local-server.ts';
import { screenList } from './tools/screens.js';
import { root } from './tools/setup.js';

/** The renderer registers its sprite-sheet loader on import. The game loads its pictures itself. */
const withoutSheetLoader: Plugin = {
  name: 'without-sheet-loader',
  apply: 'build',
  load: { filter: { id: /pixi\.js\/lib\/spritesheet\/init\.mjs$/ }, handler: () => '' },
};

/** The bundler keeps the names of some classes in static blocks, which Safari can't read before version 16.4. */
const withoutStaticBlocks: Plugin = {
  name: 'without-static-blocks',
  apply: 'build',
  renderChunk: (code) => code.replace(/static \{\s*(__name\(this, "\w+"\));\s*\}/g, 'static #named = $1;'),
};

/** Replaces the function that loads the scripts of a build. `importScript` says why. */
const ownImports: Plugin = {
  name: 'own-imports',
  apply: 'build',
  enforce: 'pre',
  load: {
    filter: { id: /vite\/preload-helper\.js$/ },
    handler: () => "export { importScript as __vitePreload } from '/src/engine/downloads.ts'",
  },
};

export default defineConfig({
  plugins: [
    screenList(),
    emojiPictures(),
    localServer(),
    withoutSheetLoader,
    withoutStaticBlocks,
    ownImports,
  ],
  build: {
    target: 'es2022',
    assetsInlineLimit: 0,
    modulePreload: {
      // By default, a script that imports nothing else is not in its own list.
      resolveDependencies: (file, imports, { hostType }) =>
        hostType === 'js' ? [...new Set([file, ...imports])] : imports,
    },
    // In KB. The first screen's script is one large file, whose compressed size `npm run bench` checks.
    chunkSizeWarningLimit: 1000,
    // The game finds its components and screens by their classes' names.
    rollupOptions: { output: { keepNames: true } },
  },
  test: {
    testTimeout: 60_000,
    hookTimeout: 60_000,
    projects: [
      {
        extends: true,
        test: {
          name: 'node',
          setupFiles: ['test/headless.ts', 'test/faults.ts'],
          include: ['{src,server,test}/**/*.test.{ts,tsx}'],
          exclude: ['test/browser/**'],
          // The renderer's single-file bundle loads five times faster than its hundreds of separate modules.
          alias: [{ find: /^pixi\.js$/, replacement: join(root, 'node_modules/pixi.js/dist/pixi.mjs') }],
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          globalSetup: ['test/browser/setup.ts'],
          include: ['test/browser/**/*.test.ts'],
          // Pages render slowly without a GPU, especially alongside other tests.
          testTimeout: 600_000,
          expect: { poll: { timeout: 120_000 } },
        },
      },
    ],
  },
});
