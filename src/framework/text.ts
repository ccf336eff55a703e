/**
 * Fills a text's placeholders: `{0}` and `{1}` with the arguments, or `{name}` with an object's fields. Placeholders
 * without a value are kept.
 */
export function format(text: string, ...values: unknown[]): string {
  const [first] = values;
  const isRecord = values.length === 1 && typeof first === 'object' && first !== null;
  let filled = text;
  for (const [key, value] of Object.entries(isRecord ? first : values)) {
    if (value !== undefined && value !== null) filled = filled.replaceAll(`{${key}}`, () => String(value));
  }
  return filled;
}

/** Turns line breaks into spaces. Names and news pass through this: others could put their text over the game with them. */
export const oneLine = (text: string) => text.replace(/[\r\n]+/g, ' ');

/** A Chinese character is as wide as two others. */
const widthOf = (letter: string) => (letter >= '\u4e00' && letter <= '\u9fff' ? 2 : 1);

/**
 * Truncates a name to a width, counting Chinese characters as two. A name that is only one too wide is kept whole, and
 * one that the server has left out is empty.
 */
export function sliceName(name = '', limit?: number): string {
  if (!limit) return name;
  let width = 0;
  let kept = '';
  for (const letter of name) {
    if (width + widthOf(letter) <= limit + 1) kept += letter;
    width += widthOf(letter);
  }
  return width > limit + 1 ? `${kept}...` : kept;
}

/**
 * Truncates a name once it reaches the width `limit`. Unlike `sliceName`, it appends "..." whenever the kept part is at
 * least `dotsFrom` wide, even if nothing was cut off.
 */
export function cutName(name: string, limit: number, dotsFrom = limit): string {
  let width = 0;
  let kept = '';
  for (const letter of name) {
    if (width >= limit) break;
    kept += letter;
    width += widthOf(letter);
  }
  return width >= dotsFrom ? `${kept}...` : kept;
}

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** Formats a file size with three significant digits, such as "1.50KB". */
export function bytesToSize(bytes: number): string {
  if (bytes === 0) return '0B';
  let size = bytes;
  let rank = 0;
  // A value that would round to 1000 moves to the next unit.
  while (size >= 999.5 && rank < UNITS.length - 1) {
    size /= 1000;
    rank++;
  }
  return size.toPrecision(3) + UNITS[rank];
}

/** The query parameters of the page's URL; empty outside a browser. */
export function getUrlParams(): Record<string, string> {
  const query = globalThis.location?.search ?? '';
  // A plus sign in a token must not be decoded as a space.
  return Object.fromEntries(new URLSearchParams(query.replaceAll('+', '%2B')));
}
