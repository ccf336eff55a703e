import { type Component, Digits, Label, type Timer, world } from '#engine';
import { type ServerTime, serverClock } from '#framework';

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;

export const twoDigits = (number: number) => String(Math.floor(number)).padStart(2, '0');

/** Splits seconds into whole days, hours, minutes and seconds. `allHours` includes the days. */
export const timeUnits = (seconds: number) => ({
  days: Math.floor(seconds / DAY),
  hours: Math.floor((seconds % DAY) / HOUR),
  allHours: Math.floor(seconds / HOUR),
  minutes: Math.floor((seconds % HOUR) / MINUTE),
  seconds: Math.floor(seconds % MINUTE),
});

/** Formats seconds as minutes and seconds: "02:05". */
export const minutesClock = (seconds: number) =>
  `${twoDigits(seconds / MINUTE)}:${twoDigits(seconds % MINUTE)}`;

/** Formats seconds as hours, minutes and seconds: "01:02:05". */
export const clock = (seconds: number) => `${twoDigits(seconds / HOUR)}:${minutesClock(seconds % HOUR)}`;

/** Formats seconds as days and a clock: "3天 01:02:05". */
export const daysClock = (seconds: number) => `${Math.floor(seconds / DAY)}天 ${clock(seconds % DAY)}`;

/** Formats seconds in their two largest units: "3天1小时", "1小时2分", "2分5秒". */
export function durationText(left: number) {
  const { days, hours, minutes, seconds } = timeUnits(left);
  if (days) return `${days}天${hours}小时`;
  return hours ? `${hours}小时${minutes}分` : `${minutes}分${seconds}秒`;
}

/** Formats seconds as a clock without leading zeros: "1:2:5". */
export function bareClock(left: number) {
  const { allHours, minutes, seconds } = timeUnits(left);
  return `${allHours}:${minutes}:${seconds}`;
}

/** Formats seconds as days, hours and minutes: "3天1时2分". */
export function daysText(left: number) {
  const { days, hours, minutes } = timeUnits(left);
  return `${days}天${hours}时${minutes}分`;
}

interface CountOptions {
  /** Shows 0 for a full second, which delays the end by that second. */
  showsZero?: boolean;
}

/**
 * Reports the seconds left while its owner lives. It reads a clock, since no frames run while the game is hidden.
 * `Countdown` and `CountdownLabel` are built on it; use it directly for a button's text or for several labels.
 */
export class SecondsCounter {
  private ticking?: Timer;

  /** `show` runs at the start and then several times a second. */
  constructor(
    private readonly owner: Component,
    private readonly show: (left: number) => void,
  ) {}

  /** Counts down from a number of seconds, replacing any running countdown. The callback runs once, at the end. */
  countDown(seconds: number, finish?: () => void, { showsZero = false }: CountOptions = {}) {
    // The uptime may pause while the device sleeps; the server clock is corrected by the next heartbeat.
    const now = serverClock.isSynced ? () => serverClock.now : () => world.uptime();
    const end = now() + seconds * 1000;
    this.run(
      () => end - now(),
      (left) => left <= (showsZero ? -1 : 0),
      finish,
    );
  }

  /** Counts down to a time on the server's clock, replacing any running countdown. The callback runs once, at 0. */
  countTo(time: ServerTime, finish?: () => void) {
    const end = serverClock.parse(time);
    if (!serverClock.isSynced) serverClock.sync();
    this.run(
      () => end - serverClock.now,
      // Waits for the server's time, so that a device clock that is ahead can't end the countdown early.
      (left) => left <= 0 && serverClock.isSynced,
      finish,
    );
  }

  stop() {
    this.ticking?.cancel();
    this.ticking = undefined;
  }

  private run(millisecondsLeft: () => number, isOver: (left: number) => boolean, finish?: () => void) {
    const tick = () => {
      const seconds = Math.ceil(millisecondsLeft() / 1000);
      // An invalid time counts as long past.
      const left = Number.isNaN(seconds) ? Number.NEGATIVE_INFINITY : seconds;
      this.show(Math.max(0, left));
      if (!isOver(left)) return;
      this.stop();
      finish?.();
    };
    this.stop();
    this.ticking = this.owner.every(0.1, tick);
    tick();
  }
}

const counterOf = (display: Countdown | CountdownLabel) =>
  new SecondsCounter(display, (left) => {
    display.string = display.write(left);
  });

/** The time left until something ends, in digits. Its methods are those of `SecondsCounter`. */
export class Countdown extends Digits {
  /** Formats the seconds left. */
  write: (seconds: number) => string = clock;
  private counter: SecondsCounter = counterOf(this);

  override onCloned() {
    this.counter = counterOf(this);
    super.onCloned();
  }

  override onFilled() {
    this.font ||= 'white-clock';
    super.onFilled();
  }

  countDown(seconds: number, finish?: () => void, options?: CountOptions) {
    this.counter.countDown(seconds, finish, options);
  }

  countTo(time: ServerTime, finish?: () => void) {
    this.counter.countTo(time, finish);
  }

  /** Stops at the time currently shown. */
  stop() {
    this.counter.stop();
  }
}

/** A `Countdown` as a text, for words around the time: ``write={(left) => `剩余${durationText(left)}`}``. */
export class CountdownLabel extends Label {
  write: (seconds: number) => string = durationText;
  private counter: SecondsCounter = counterOf(this);

  override onCloned() {
    this.counter = counterOf(this);
    super.onCloned();
  }

  countDown(seconds: number, finish?: () => void, options?: CountOptions) {
    this.counter.countDown(seconds, finish, options);
  }

  countTo(time: ServerTime, finish?: () => void) {
    this.counter.countTo(time, finish);
  }

  stop() {
    this.counter.stop();
  }
}
