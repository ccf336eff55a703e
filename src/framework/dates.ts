import { world } from '#engine';

class FormattedDate extends Date {
  /**
   * Formats the date by a pattern such as "yyyy-MM-dd hh:mm:ss". A single letter gives a number without a leading zero.
   * Hours run from 0 to 23, "q" is the quarter, "S" the milliseconds.
   */
  format(pattern: string): string {
    const values: Record<string, number> = {
      M: this.getMonth() + 1,
      d: this.getDate(),
      h: this.getHours(),
      m: this.getMinutes(),
      s: this.getSeconds(),
      q: Math.floor(this.getMonth() / 3) + 1,
      S: this.getMilliseconds(),
    };
    let text = pattern.replace(/y+/, (run) => String(this.getFullYear()).slice(-run.length));
    for (const [letter, value] of Object.entries(values)) {
      text = text.replace(new RegExp(`${letter}+`), (run) =>
        run.length === 1 ? String(value) : String(value).padStart(2, '0').slice(-2),
      );
    }
    return text;
  }
}

/** A date that can be formatted: now, a time in milliseconds, or a text such as "2020-11-06 02:00:00". */
function dateOf(value?: number | string): FormattedDate {
  if (!value) return new FormattedDate(world.now());
  // With dashes, a date without a time is parsed as UTC, and iOS can't parse one with a time.
  const isLocal = typeof value === 'string' && !value.includes('T');
  return new FormattedDate(isLocal ? value.replaceAll('-', '/') : value);
}

export { dateOf, dateOf as Date };

/** Whole seconds since 1970 by the device's own clock. */
export const deviceSeconds = () => Math.floor(world.now() / 1000);
