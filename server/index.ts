import { existsSync, readFileSync } from 'node:fs';
import type { IncomingMessage, Server } from 'node:http';
import { join } from 'node:path';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import { openFile } from './file.ts';
import { GameServer } from './game-server.ts';
import { NodeSocket, Timers } from './node.ts';
import { framePage } from './page.ts';

const root = join(import.meta.dirname, '..');
/** The request headers that the game server reads. */
const HEADERS = ['Authorization', 'Repeated-Submission', 'App-DeviceNum'];
const FILES = '/api/files/';
/** The largest WebSocket message accepted, in bytes. */
const MAX_FRAME_BYTES = 64 * 1024;
const MAX_BODY_BYTES = 128 * 1024;
/** Milliseconds between saves of what sockets and timers have changed. Requests are saved before they are answered. */
const SAVE_INTERVAL = 1000;

/**
 * Attaches the game server to a Node server: requests under `/api/`, sockets under `/ws/`. It stops on "close".
 *
 * Environment: GAME_DATA is the folder for the players' file; GAME_VISITORS=off requires everybody to have an account.
 */
export function attach(http: Server) {
  const { GAME_DATA = join(root, '.data'), GAME_VISITORS, NODE_ENV } = process.env;
  const timers = new Timers();
  const game = new GameServer({
    world: { now: Date.now, random: Math.random, after: timers.after },
    archive: openFile(join(GAME_DATA, 'players.json')),
    allowsVisitors: GAME_VISITORS !== 'off',
    sendCode: (phone, code) => console.log(`验证码 ${code} → ${phone}`),
    isDevelopment: NODE_ENV !== 'production',
  });

  async function answer(request: IncomingMessage): Promise<[status: number, type: string, content: string]> {
    const { url = '', method, headers } = request;
    if (!isOwnOrigin(request)) return [403, 'text/plain', 'Cross-origin requests are not allowed.'];
    const body = await readBody(request);
    if (body === undefined) return [413, 'text/plain', `The request body exceeds ${MAX_BODY_BYTES} bytes.`];
    if (url.startsWith(FILES)) {
      const file = url.slice(FILES.length);
      const picture = readPicture(file) ?? game.drawPicture(file);
      return picture ? [200, 'image/svg+xml', picture] : [404, 'text/plain', 'There is no such picture.'];
    }
    const page = game.showPage(url, method === 'POST');
    if (page) return [200, 'text/html', framePage(page)];
    const read = Object.fromEntries(HEADERS.map((name) => [name, String(headers[name.toLowerCase()] ?? '')]));
    const reply = game.answer({ url, headers: read, body: body || undefined });
    return [reply.status, 'application/json', reply.body];
  }

  http.on('request', async (request, response) => {
    const [status, type, content] = await answer(request).catch((error) => {
      console.error(error);
      return [500, 'text/plain', 'Internal server error. See the terminal for details.'] as const;
    });
    response.writeHead(status, { 'Content-Type': `${type}; charset=utf-8` }).end(content);
  });

  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_FRAME_BYTES });
  http.on('upgrade', (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    if (!isOwnOrigin(request)) {
      connection.on('error', () => connection.destroy());
      connection.end('HTTP/1.1 403 Forbidden\r\nConnection: close\r\n\r\n', () => connection.destroy());
      return;
    }
    sockets.handleUpgrade(request, connection, head, (socket) =>
      game.accept(request.url ?? '', new NodeSocket(socket)),
    );
  });

  function saveRegularly() {
    timers.after(SAVE_INTERVAL, saveRegularly);
    game.players.save();
  }
  timers.after(SAVE_INTERVAL, saveRegularly);

  http.on('close', () => {
    timers.end();
    for (const socket of sockets.clients) socket.terminate();
    // Leaving pays out unfinished dice games and unfired weapons.
    for (const seat of game.rooms.tables().flatMap(({ people }) => people)) seat.leave();
    game.players.save();
  });
}

/** Whether a request comes from the game's own page, or from no page at all (the address bar, a script). */
function isOwnOrigin({ headers }: IncomingMessage): boolean {
  const { origin, host } = headers;
  if (origin === `http://${host}` || origin === `https://${host}`) return true;
  // Browsers send this even where they send no origin, as for images and links.
  const site = headers['sec-fetch-site'];
  return site ? site === 'same-origin' || site === 'none' : origin === undefined;
}

/** Returns nothing for a body that is too large. The excess is discarded, so that the client still gets a response. */
async function readBody(request: IncomingMessage): Promise<string | undefined> {
  const chunks: Buffer[] = [];
  let bytes = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    bytes += chunk.length;
    if (bytes <= MAX_BODY_BYTES) chunks.push(chunk);
  }
  return bytes > MAX_BODY_BYTES ? undefined : Buffer.concat(chunks).toString();
}

/** The goods and boxes in the tables are shown with the game's own drawings. */
function readPicture(name: string) {
  const file = join(root, 'assets/pictures', name);
  return /^items\/[\w-]+\.svg$/.test(name) && existsSync(file) ? readFileSync(file, 'utf8') : undefined;
}
