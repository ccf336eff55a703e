import { existsSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import { join, resolve } from 'node:path';
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite';
import { root } from './setup.js';

type ServerModule = typeof import('../server/index.ts');

const FOLDER = join(root, 'server/');
const ENTRY = join(FOLDER, 'index.ts');

/** Never served, wherever GAME_DATA points. Setting the list replaces Vite's own, so that is repeated here. */
const PRIVATE_FILES = [
  'players.json*',
  '**/.data/**',
  '.env',
  '.env.*',
  '*.{crt,pem,key,p12,pfx,cer,der}',
  '.npmrc',
  '.yarnrc.yml',
  '**/.git/**',
];

/** Whether a file is part of the server. New files count too, since the features' glob may pick them up. */
const isServerSource = (file: string) => file.startsWith(FOLDER) && /(?<!\.test)\.ts$/.test(file);

/**
 * Serves the local server on the game's own port, both in development and when previewing a build. It is attached to an
 * inner HTTP server that never listens, so that it can be replaced while the port stays open.
 */
export function localServer(): Plugin {
  let inner: Server | undefined;
  let running: ServerModule | undefined;
  let files: string[] = [];

  async function load() {
    const { module, dependencies } = await runnerImport<ServerModule>(ENTRY);
    files = dependencies;
    // Closing the old server saves the state that the new one loads.
    inner?.emit('close');
    inner = createServer();
    try {
      module.attach(inner);
      running = module;
    } catch (error) {
      running?.attach(inner);
      throw error;
    }
  }

  async function serve({ httpServer, middlewares }: ViteDevServer | PreviewServer) {
    // Test runs use this configuration without a port.
    if (!httpServer) return;
    middlewares.use((request, response, next) => {
      if (request.url?.startsWith('/api/')) inner?.emit('request', request, response);
      else next();
    });
    httpServer.on('upgrade', (request, socket, head) => {
      if (request.url?.startsWith('/ws/')) inner?.emit('upgrade', request, socket, head);
    });
    httpServer.on('close', () => inner?.emit('close'));
    await load();
  }

  return {
    name: 'local-server',
    config: () => ({
      server: { fs: { deny: PRIVATE_FILES } },
      // Otherwise its answers vary by the request's origin, and the game's scripts aren't found in the browser's cache.
      preview: { cors: false },
    }),
    configurePreviewServer(server) {
      const { outDir } = server.config.build;
      // The names of these files change with their content, and the game imports its scripts from the browser's cache.
      server.middlewares.use(({ url = '' }, response, next) => {
        if (url.startsWith('/assets/') && existsSync(resolve(root, outDir, `.${url}`)))
          response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
        next();
      });
      return serve(server);
    },
    async configureServer(server) {
      await serve(server);
      server.watcher.on('all', async (_event, file) => {
        if (!files.includes(file) && !isServerSource(file)) return;
        try {
          await load();
          server.config.logger.info('The local server has been renewed.', { timestamp: true });
        } catch (error) {
          server.config.logger.error(`The local server goes on as it was: ${(error as Error).stack}`);
        }
      });
    },
  };
}
