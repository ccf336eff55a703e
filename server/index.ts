import { existsSync, readFileSync } from 'node:fs';
import type { IncomingMessage, Server } from 'node:http';
import { join } from 'node:path';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Socket } from '#src/engine/world.ts';
import { openFile } from './file.ts';
import { GameServer } from './game-server.ts';

const FILES = '/api/files/';
const LARGEST_BODY = 1_000_000;
const LARGEST_FRAME = 100_000;

/**
 * Lets the game's servers answer on a Node server: requests under `/api/`, sockets under `/ws/`. They end with it, when
 * it sends "close".
 *
 * Settings come from the environment: GAME_DATA names the folder for the players, GAME_VISITORS=off wants an account of
 * everybody.
 */
export function attach(http: Server) {
  const { GAME_DATA = '.data', GAME_VISITORS, NODE_ENV } = process.env;
  const timers = new Timers();
  const game = new GameServer({
    world: { now: Date.now, random: Math.random, after: timers.after },
    archive: openFile(join(GAME_DATA, 'players.json')),
    allowsVisitors: GAME_VISITORS !== 'off',
    sendCode: (phone, code) => console.log(`验证码 ${code} → ${phone}`),
    showsCodes: NODE_ENV !== 'production',
  });

  http.on('request', async (request, response) => {
    const say = (status: number, type: string, text: string) =>
      response.writeHead(status, { 'Content-Type': `${type}; charset=utf-8` }).end(text);
    const { url = '', method, headers } = request;
    try {
      const body = await readText(request);
      if (body === undefined) {
        say(413, 'text/plain', 'Too much.');
        return;
      }
      if (url.startsWith(FILES)) {
        const picture = readPicture(url.slice(FILES.length));
        if (picture) say(200, 'image/svg+xml', picture);
        else say(404, 'text/plain', 'There is no such picture.');
        return;
      }
      const page = game.showPage(url, method === 'POST');
      if (page) {
        say(200, 'text/html', frame(page));
        return;
      }
      const { authorization: Authorization = '' } = headers;
      const answer = game.answer({ url, headers: { Authorization }, body: body || undefined });
      say(answer.status, 'application/json', answer.body);
    } catch (error) {
      console.error(error);
      say(500, 'text/plain', 'The local server has a fault. Its terminal says more.');
    }
  });

  const sockets = new WebSocketServer({ noServer: true, maxPayload: LARGEST_FRAME });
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
  const file = join('assets/pictures', name);
  return /^items\/[\w-]+\.svg$/.test(name) && existsSync(file) ? readFileSync(file, 'utf8') : undefined;
}

const frame = (page: string) => `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>本地服务器</title>
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-content: center; text-align: center;
    font: 20px/1.6 system-ui, sans-serif; color: #e8f6ff; background: linear-gradient(#0a4a7d, #041c3a) }
  button { padding: 12px 48px; font: inherit; font-weight: bold; color: #5a2b00; background: #ffc530;
    border: 0; border-radius: 30px; cursor: pointer }
  .price { font-size: 44px; font-weight: bold; color: #ffd75e; margin: 0 0 20px }
</style>
${page}
</html>`;

async function readText(request: IncomingMessage) {
  let text = '';
  request.setEncoding('utf8');
  for await (const part of request) {
    text += part;
    if (text.length > LARGEST_BODY) return undefined;
  }
  return text;
}

/** Whatever a feature does wrong, the others go on. */
function guard(task: () => void) {
  try {
    task();
  } catch (error) {
    console.error(error);
  }
}

/** Timers that end together. */
class Timers {
  private readonly running = new Set<NodeJS.Timeout>();

  readonly after = (milliseconds: number, callback: () => void) => {
    const stop = () => {
      clearTimeout(timer);
      this.running.delete(timer);
    };
    const timer = setTimeout(() => {
      stop();
      guard(callback);
    }, milliseconds);
    this.running.add(timer);
    return stop;
  };

  end() {
    for (const timer of this.running) clearTimeout(timer);
  }
}

/** The server's end of a connection, in the form that the client knows too. */
class NodeSocket implements Socket {
  onmessage?: (frame: ArrayBuffer) => void;
  onerror?: (error: unknown) => void;
  onclose?: (reason: unknown) => void;

  constructor(private readonly socket: WebSocket) {
    socket.binaryType = 'arraybuffer';
    socket.on('message', (frame: ArrayBuffer, isBinary) => {
      if (isBinary) guard(() => this.onmessage?.(frame));
    });
    socket.on('error', (error) => guard(() => this.onerror?.(error)));
    socket.on('close', (code) => guard(() => this.onclose?.(code)));
  }

  get state() {
    return this.socket.readyState === this.socket.OPEN ? 'open' : 'closed';
  }

  send(frame: ArrayBuffer) {
    this.socket.send(frame);
  }

  close() {
    this.socket.close();
  }
}
