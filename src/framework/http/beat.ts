import { bus, Component } from '#engine';
import { BaseLinker } from './linker.ts';

/** Sent on the bus with every heartbeat's reply. */
export const ON_BEAT_HTTP_RECEIVED = 'ON_BEAT_HTTP_RECEIVED';

/** The server's clock and its news. */
export interface HeartBeatReply {
  /** Seconds since 1970. */
  timestamp?: number;
  /** Scrolling notices. */
  boardMessages?: { lastBoardMessageId?: number };
  /** Kinds of mail that hold something unread. */
  newMailTypes?: unknown[];
  /** 1 when new tasks are waiting. */
  newTask?: number;
  /** How the hundred-mission task stands. */
  bounty?: unknown;
  /** The stone room's pool. */
  stoneAwardsPoolNum?: number;
}

declare module './endpoints.ts' {
  interface Endpoints {
    HttpHeartBeat: { reply: HeartBeatReply };
  }
}

const SECONDS_BETWEEN_BEATS = 5;

/** Keeps asking for news while its scene runs. */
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
