import { createServer as createProbe } from 'node:net';
import { join } from 'node:path';
import { build, createServer, preview } from 'vite';
import { reserveFolder } from './data-lock.js';
import { root } from './setup.js';

/** Builds the given pages for production. Vite keeps development code in if NODE_ENV is set to anything else. */
export async function buildGame({ outDir = 'dist', pages = ['index.html'] } = {}) {
  const options = { outDir, emptyOutDir: true, rollupOptions: { input: pages } };
  await build({ root, build: options, logLevel: 'warn' });
}

/** Serves a finished build and the local server on one port. */
export const serveBuild = ({ outDir = 'dist', port = 5173, open = false } = {}) =>
  preview({ root, build: { outDir }, preview: { port, strictPort: true, open } });

const isFree = (port) =>
  new Promise((resolve, reject) => {
    const probe = createProbe();
    probe.once('error', (error) => (error.code === 'EADDRINUSE' ? resolve(false) : reject(error)));
    probe.listen(port, 'localhost', () => probe.close(() => resolve(true)));
  });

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
  if (production) {
    // Whatever the shell says, players get neither development code nor the server's development routes.
    process.env.NODE_ENV = 'production';
    await buildGame({ outDir, pages });
    // The development page needs those routes, which create its players.
    if (pages.includes('dev.html')) process.env.NODE_ENV = 'development';
  }
  let free = port;
  while (!(await isFree(free))) console.log(`Port ${free} is in use, trying ${++free} …`);
  // Each port has its own player data, so that several servers can run at once.
  process.env.GAME_DATA ??= join(root, '.data', String(free));
  const { GAME_DATA } = process.env;
  if (!(await reserveFolder(GAME_DATA))) {
    console.error(
      `Another server is using the players' data in ${GAME_DATA}. Stop it, or set GAME_DATA to another folder.`,
    );
    process.exit(1);
  }
  if (production) return serveBuild({ outDir, port: free, open });
  const server = await createServer({ root, server: { port: free, strictPort: true, open } });
  return server.listen();
}
