import { world } from '#engine';
import { dateOf } from './dates.ts';
import { BaseLinker } from './http/linker.ts';
import { trycatch } from './trycatch.ts';

/** Milliseconds since 1970, a date with its time ("2025-03-08 12:00:00"), or a time of the server's day ("20:00:00"). */
export type ServerTime = number | string;

/** Heartbeats give whole seconds, so a timestamp may be this many milliseconds behind. */
const PRECISION = 1000;

/**
 * The server's time, for everything that opens, ends or counts down. Every heartbeat sets it, and in between it runs on
 * `world.uptime`, so changing the device's clock has no effect. Until the first response it shows the device's time.
 */
class ServerClock {
  /** The server's time minus the uptime, in milliseconds. */
  private offset?: number;
  /** The callbacks waiting for the request in flight. */
  private waiting?: (() => void)[];

  get isSynced() {
    return this.offset !== undefined;
  }

  /** Milliseconds since 1970. */
  get now() {
    return this.offset === undefined ? world.now() : world.uptime() + this.offset;
  }

  /** Whole seconds since 1970. */
  get timestamp() {
    return Math.floor(this.now / 1000);
  }

  /** The server's day, as "2025-03-07". */
  get day() {
    return this.format('yyyy-MM-dd');
  }

  /** The server's day as "20250307", the format that is stored for once-a-day checks. */
  get dayStamp() {
    return this.format('yyyyMMdd');
  }

  format(pattern: string) {
    return dateOf(this.now).format(pattern);
  }

  /** The time in milliseconds since 1970. */
  parse(time: ServerTime) {
    if (typeof time === 'number') return time;
    if (/[-/]/.test(time)) return dateOf(time).getTime();
    // Not every browser can parse "24:00".
    const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map((part) => Number.parseInt(part, 10));
    return dateOf(this.now).setHours(hours, minutes, seconds, 0);
  }

  /** Negative once the time has passed. */
  secondsUntil(time: ServerTime) {
    return (this.parse(time) - this.now) / 1000;
  }

  /** Requests the time; callers at the same moment share one request. The callback runs only after a success. */
  sync(onSynced?: () => void) {
    if (!this.waiting) this.request();
    if (onSynced) this.waiting!.push(onSynced);
  }

  /**
   * Updates the clock from a response's timestamp, in seconds. `sentAt` is the uptime at which the request was sent.
   */
  set(timestamp: number | undefined, sentAt = world.uptime()) {
    const uptime = world.uptime();
    if (!timestamp) {
      this.offset ??= world.now() - uptime;
      return;
    }
    const earliest = timestamp * 1000;
    const latest = earliest + PRECISION + (uptime - sentAt);
    // A clock that agrees with the response is left alone, or countdowns would stutter with every heartbeat.
    if (!this.isSynced || this.now < earliest || this.now > latest) this.offset = earliest - uptime;
  }

  /** Returns to the unsynchronised state. */
  reset() {
    this.offset = undefined;
    this.waiting = undefined;
  }

  private request() {
    const waiting: (() => void)[] = [];
    const sentAt = world.uptime();
    this.waiting = waiting;
    BaseLinker('HttpHeartBeat')
      .finally((end) => {
        this.waiting = undefined;
        if (end === 'success') for (const callback of waiting) trycatch(callback);
      })
      .request((reply) => this.set(reply?.timestamp, sentAt), 'ignore');
  }
}

export const serverClock = new ServerClock();
