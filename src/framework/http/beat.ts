import { bus, Component, defineEvent } from '#engine';
import type { HeartBeatReply } from './endpoints.ts';
import { BaseLinker } from './linker.ts';

/** Sent on the bus with every heartbeat's reply. */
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
    BaseLinker('HttpHeartBeat').request((reply) => bus.emits(ON_BEAT_HTTP_RECEIVED, reply));
  }
}
