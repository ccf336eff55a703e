import type { Socket } from '#engine';
import { LocalServer } from '../../test/local-server.ts';
import { timeOf } from '../../tools/benchmark.ts';

/** A local server that measures its own work on socket messages and timers. */
export class TimedServer extends LocalServer {
  /** Milliseconds so far. */
  busyTime = 0;

  constructor() {
    super();
    const { world } = this.game;
    const { after } = world;
    world.after = (milliseconds, callback) => after(milliseconds, () => this.time(callback));
  }

  override accept(url: string, client: Socket) {
    super.accept(url, client);
    const { onmessage } = client;
    client.onmessage = (frame) => this.time(() => onmessage?.(frame));
  }

  private time(work: () => void) {
    this.busyTime += timeOf(work);
  }
}
