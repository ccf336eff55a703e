import { Digits, type Timer, world } from '#engine';

const twoDigits = (number: number) => String(number).padStart(2, '0');

/** Writes seconds as hours, minutes and seconds: "01:02:05". */
export const clock = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => twoDigits(Math.floor(part))).join(':');

/** The time left until something ends, in digits. It goes by the device's clock, also while the game is hidden. */
export class Countdown extends Digits {
  /** How the seconds left are written. */
  write: (seconds: number) => string = clock;
  private ticking?: Timer;

  override onFilled() {
    this.font ||= 'white-clock';
  }

  /** Counts down from a number of seconds, in place of an earlier countdown. The callback runs once, at 0. */
  countDown(seconds: number, finish?: () => void) {
    const end = world.now() + seconds * 1000;
    const tick = () => {
      const left = Math.max(0, Math.ceil((end - world.now()) / 1000));
      this.string = this.write(left);
      if (left > 0) return;
      this.stop();
      finish?.();
    };
    this.stop();
    this.ticking = this.every(0.1, tick);
    tick();
  }

  /** Leaves it at the time now shown. */
  stop() {
    this.ticking?.cancel();
    this.ticking = undefined;
  }
}
