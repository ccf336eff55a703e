import { existsSync, readFileSync } from 'node:fs';
import type { IncomingMessage, Server } from 'node:http';
import { join } from 'node:path';
import type { Duplex } from 'node:stream';
import { text } from 'node:stream/consumers';
import { WebSocketServer } from 'ws';
import { openFile } from './file.ts';
import { GameServer } from './game-server.ts';
import { NodeSocket, Timers } from './node.ts';
import { framePage } from './page.ts';

const root = join(import.meta.dirname, '..');
const FILES = '/api/files/';
/** Bytes that a client can send at once over a socket. */
const LONGEST_FRAME = 64 * 1024;

/**
 * Lets the game's servers answer on a Node server: requests under `/api/`, sockets under `/ws/`. They end with it, when
 * it sends "close".
 *
 * Settings come from the environment: GAME_DATA names the folder for the players, GAME_VISITORS=off wants an account of
 * everybody.
 */
export function attach(http: Server) {
  const { GAME_DATA = join(root, '.data'), GAME_VISITORS, NODE_ENV } = process.env;
  const timers = new Timers();
  const game = new GameServer({
    world: { now: Date.now, random: Math.random, after: timers.after },
    archive: openFile(join(GAME_DATA, 'players.json')),
    allowsVisitors: GAME_VISITORS !== 'off',
    sendCode: (phone, code) => console.log(`验证码 ${code} → ${phone}`),
    showsCodes: NODE_ENV !== 'production',
  });

  async function answer(request: IncomingMessage): Promise<[status: number, type: string, content: string]> {
    const { url = '', method, headers } = request;
    const body = await text(request);
    if (url.startsWith(FILES)) {
      const picture = readPicture(url.slice(FILES.length));
      return picture ? [200, 'image/svg+xml', picture] : [404, 'text/plain', 'There is no such picture.'];
    }
    const page = game.showPage(url, method === 'POST');
    if (page) return [200, 'text/html', framePage(page)];
    const { authorization: Authorization = '' } = headers;
    const reply = game.answer({ url, headers: { Authorization }, body: body || undefined });
    return [reply.status, 'application/json', reply.body];
  }

  http.on('request', async (request, response) => {
    const [status, type, content] = await answer(request).catch((error) => {
      console.error(error);
      return [500, 'text/plain', 'The local server has a fault. Its terminal says more.'] as const;
    });
    response.writeHead(status, { 'Content-Type': `${type}; charset=utf-8` }).end(content);
  });

  const sockets = new WebSocketServer({ noServer: true, maxPayload: LONGEST_FRAME });
  http.on('upgrade', (request: IncomingMessage, connection: Duplex, head: Buffer) =>
    sockets.handleUpgrade(request, connection, head, (socket) =>
      game.accept(request.url ?? '', new NodeSocket(socket)),
    ),
  );

  http.on('close', () => {
    timers.end();
    for (const socket of sockets.clients) socket.terminate();
    game.players.save();
  });
}

/** The goods and boxes in the tables are shown with the game's own drawings. */
function readPicture(name: string) {
  const file = join(root, 'assets/pictures', name);
  return /^items\/[\w-]+\.svg$/.test(name) && existsSync(file) ? readFileSync(file, 'utf8') : undefined;
}
