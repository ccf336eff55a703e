import type { Server } from 'node:http';
import type { Duplex } from 'node:stream';

/**
 * Lets the game's servers answer on a Node server: requests under `/api/`, sockets under `/ws/`. They end with it, when
 * it sends "close".
 */
export function attach(http: Server) {
  http.on('request', (request, response) => {
    response.writeHead(404, { 'content-type': 'application/json; charset=utf-8' });
    response.end(JSON.stringify({ code: 404, message: `The local server doesn't know ${request.url}.` }));
  });
  http.on('upgrade', (_request, socket: Duplex) => {
    socket.end('HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\n');
  });
}
