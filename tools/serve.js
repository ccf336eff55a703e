import { build, createServer, preview } from 'vite';
import { root } from './setup.js';

/** Builds the given pages for production. Vite keeps development code in if NODE_ENV is set to anything else. */
export async function buildGame({ outDir = 'dist', pages = ['index.html'] } = {}) {
  const options = { outDir, emptyOutDir: true, rollupOptions: { input: pages } };
  await build({ root, build: options, logLevel: 'warn' });
}

/** Serves a finished build and the local server on one port. */
export const serveBuild = ({ outDir = 'dist', port = 5173, open = false } = {}) =>
  preview({ root, build: { outDir }, preview: { port, open } });

/**
 * Serves the game and its local server on one port: from the sources, reloading on changes, or as a production build.
 * If the port is in use, the next free one is taken.
 */
export async function serveGame({
  production = false,
  port = 5173,
  open = false,
  outDir = 'dist',
  pages = ['index.html'],
} = {}) {
  if (!production) {
    const server = await createServer({ root, server: { port, open } });
    return server.listen();
  }
  await buildGame({ outDir, pages });
  return serveBuild({ outDir, port, open });
}
