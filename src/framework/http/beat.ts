import { bus, Component, defineEvent, world } from '#engine';
import { serverClock } from '../server-clock.ts';
import type { HeartBeatReply } from './endpoints.ts';
import { BaseLinker } from './linker.ts';

/** Emitted on the bus with every heartbeat's reply, unless that is empty. */
export const ON_BEAT_HTTP_RECEIVED = defineEvent<HeartBeatReply>('ON_BEAT_HTTP_RECEIVED');

const SECONDS_BETWEEN_BEATS = 5;

/** Polls the server's heartbeat endpoint while its scene runs. */
export class BeatHttpLink extends Component {
  override onLoad() {
    this.every(SECONDS_BETWEEN_BEATS, () => this.poll());
  }

  override start() {
    this.poll();
  }

  private poll() {
    const sentAt = world.uptime();
    BaseLinker('HttpHeartBeat').request((reply) => {
      serverClock.set(reply?.timestamp, sentAt);
      if (reply) bus.emits(ON_BEAT_HTTP_RECEIVED, reply);
    }, 'ignore');
  }
}
