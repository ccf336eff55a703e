import { bus, Component, defineEvent, GAME_SHOW } from '#engine';
import { dateOf, serverClock } from '#framework';

/** Sent from the ticker's node every second. The payload is the number of seconds since the last one. */
export const TIME_TICK = defineEvent<number>('time-tick');

/** Ticks with `serverClock`, for whatever is checked every second. It is silent until the server has answered. */
export class TimeTick extends Component {
  /** Seconds since 1970 at the last tick, or -1 before the first. */
  timestamp = -1;
  private format?: string;

  override onLoad() {
    this.listen(bus, GAME_SHOW, () => this.syncServerTime());
    if (!serverClock.isSynced) serverClock.sync();
  }

  /** Requests the server's time. A success is followed by a tick of 0 seconds, and then by the callback. */
  syncServerTime(done?: () => void) {
    serverClock.sync(
      this.whileValid(() => {
        this.tick(0);
        done?.();
      }),
    );
  }

  override update() {
    if (!serverClock.isSynced) return;
    const passed = serverClock.timestamp - this.timestamp;
    if (passed !== 0) this.tick(this.timestamp < 0 ? 0 : Math.max(0, passed));
  }

  private tick(passed: number) {
    this.timestamp = serverClock.timestamp;
    this.node.emits(TIME_TICK, passed);
  }

  /** Chooses how `time` is written, such as "yyyy-MM-dd". */
  setFormat(format: string): this {
    this.format = format;
    return this;
  }

  /** The server's time; in seconds as long as no format was chosen. */
  get time(): string | number {
    return this.format ? dateOf(this.timestamp * 1000).format(this.format) : this.timestamp;
  }

  /** How many seconds ago a time was, given as "20:00:00" for today or with its date. Negative while it is to come. */
  equalTime(time: string) {
    return this.timestamp - serverClock.parse(time) / 1000;
  }
}
