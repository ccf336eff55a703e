import { bus, Component, defineEvent, GAME_SHOW, world } from '#engine';
import { BaseLinker, dateOf } from '#framework';

/** Sent from the ticker's node every second. The payload is the number of seconds since the last one. */
export const TIME_TICK = defineEvent<number>('time-tick');

/** Goes by the server's clock, for whatever opens, ends or counts down. It is silent until the server has answered. */
export class TimeTick extends Component {
  /** Seconds since 1970, or -1 until the server has answered. */
  timestamp = -1;
  /** By how many seconds the server's clock is ahead of the device's. */
  private lead = 0;
  private format?: string;

  override onLoad() {
    this.listen(bus, GAME_SHOW, () => this.syncServerTime());
    this.syncServerTime();
  }

  syncServerTime() {
    BaseLinker('HttpHeartBeat')
      .for(this)
      .request(({ timestamp }) => {
        const now = world.now() / 1000;
        this.timestamp = timestamp || now;
        this.lead = this.timestamp - now;
        this.node.emits(TIME_TICK, 0);
      });
  }

  override update() {
    if (this.timestamp < 0) return;
    // Frames don't tell how much time has passed: slow ones are cut short, and a hidden game has none.
    const passed = Math.floor(world.now() / 1000 + this.lead - this.timestamp);
    if (passed < 1) return;
    this.timestamp += passed;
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
    const today = dateOf(this.timestamp * 1000).format('yyyy-MM-dd');
    const moment = dateOf(time.includes('-') ? time : `${today} ${time}`);
    return this.timestamp - moment.getTime() / 1000;
  }
}
