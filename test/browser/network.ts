import { createServer, request } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { inject, onTestFinished } from 'vitest';

/** What happens to new requests: an answer, a lost connection, or nothing at all. */
export type Condition = 'good' | 'lost' | 'silent';

/** A network between a browser and the game's server. Open sockets outlive its gaps, as on a phone in a lift. */
export interface Network {
  /** The game's address behind this network. */
  baseURL: string;
  condition: Condition;
  /** Called with the path of each request, which the new condition already applies to. */
  onRequest?: (path: string) => void;
  /** Sends a page of its own, or "missing" for a file that the server no longer has. Other requests reach the server. */
  answer?: (path: string) => string | undefined;
}

export async function openNetwork(): Promise<Network> {
  const game = new URL(inject('gameUrl'));
  const network: Network = { baseURL: '', condition: 'good' };
  const server = createServer((incoming, outgoing) => {
    const { url: path = '', method, headers } = incoming;
    network.onRequest?.(path);
    if (network.condition === 'lost') incoming.socket.destroy();
    if (network.condition !== 'good') return;
    const page = network.answer?.(path);
    if (page) {
      outgoing.writeHead(page === 'missing' ? 404 : 200, { 'Content-Type': 'text/html' }).end(page);
      return;
    }
    const forwarded = request(new URL(path, game), { method, headers }, (answer) => {
      outgoing.writeHead(answer.statusCode ?? 502, answer.headers);
      answer.pipe(outgoing);
    });
    forwarded.on('error', () => outgoing.destroy());
    incoming.pipe(forwarded);
  });
  server.on('upgrade', ({ method, url, rawHeaders }, socket, head) => {
    const lines = rawHeaders.map((word, index) => (index % 2 ? `${word}\r\n` : `${word}: `));
    const line = connect(Number(game.port), game.hostname, () => {
      line.write(`${method} ${url} HTTP/1.1\r\n${lines.join('')}\r\n`);
      line.write(head);
      line.pipe(socket).pipe(line);
    });
    line.on('error', () => socket.destroy());
    socket.on('error', () => line.destroy());
  });
  await new Promise<void>((done) => server.listen(0, 'localhost', done));
  network.baseURL = `http://localhost:${(server.address() as AddressInfo).port}/`;
  onTestFinished(() => {
    server.closeAllConnections();
    server.close();
  });
  return network;
}
