import { build, createServer, preview } from 'vite';
import { root } from './setup.js';

/**
 * Serves the game and its local server on one port: from the sources, which then take effect as they change, or as
 * built for players. A port in use makes way for the next free one.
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
  const options = { root, build: { outDir, emptyOutDir: true, rollupOptions: { input: pages } } };
  await build({ ...options, logLevel: 'warn' });
  return preview({ ...options, preview: { port, open } });
}
