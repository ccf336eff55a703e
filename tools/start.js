import { parseArgs } from 'node:util';
import { installPackages } from './setup.js';

const { values } = parseArgs({
  options: { production: { type: 'boolean' }, port: { type: 'string', default: '5173' } },
});
if (!installPackages()) process.exit(1);

// Imported dynamically, because its packages may have only just been installed.
const { serveGame } = await import('./serve.js');
const hasDesktop =
  process.stdout.isTTY &&
  (process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY));
const server = await serveGame({ ...values, port: Number(values.port), open: hasDesktop });
// Closing makes the local server save its players. SIGHUP means that the terminal was closed; Vite handles SIGTERM.
for (const signal of ['SIGINT', 'SIGHUP']) {
  process.once(signal, () => server.close().finally(() => process.exit()));
}
console.log(`The game runs at ${server.resolvedUrls.local[0]}`);
