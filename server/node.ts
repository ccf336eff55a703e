import type { WebSocket } from 'ws';
import type { Socket } from '#src/engine/world.ts';

// Adapters from Node's timers and sockets to the interfaces that the client and the tests use.

/** Logs an exception, so that one feature's fault doesn't stop the server. */
function guard(task: () => void) {
  try {
    task();
  } catch (error) {
    console.error(error);
  }
}

/** Timers that can be cancelled together; none starts after that. */
export class Timers {
  private readonly running = new Set<NodeJS.Timeout>();
  private hasEnded = false;

  readonly after = (milliseconds: number, callback: () => void) => {
    if (this.hasEnded) return () => {};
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
    this.hasEnded = true;
    for (const timer of this.running) clearTimeout(timer);
  }
}

/** The server's end of a connection. */
export class NodeSocket implements Socket {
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
