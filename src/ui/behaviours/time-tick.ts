import { bus, Component, defineEvent, GAME_SHOW } from '#engine';
import { dateOf, serverClock } from '#framework';

/** Emitted by the ticker's node every second. The payload is the number of seconds since the last tick. */
export const TIME_TICK = defineEvent<number>('time-tick');

/** Ticks every second in step with `serverClock`. It emits nothing until the clock has been synchronised. */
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

  /** Sets the format of `time`, such as "yyyy-MM-dd". */
  setFormat(format: string): this {
    this.format = format;
    return this;
  }

  /** The server's time: formatted, or in seconds if no format is set. */
  get time(): string | number {
    return this.format ? dateOf(this.timestamp * 1000).format(this.format) : this.timestamp;
  }

  /** The seconds since a time, given with a date or as "20:00:00" for today. Negative for a future time. */
  equalTime(time: string) {
    return this.timestamp - serverClock.parse(time) / 1000;
  }
}
