/**
 * Fills the places of a text: `{0}` and `{1}` with the values in their order, or `{name}` with a record's fields. Places
 * without a value stay.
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

const isChinese = (letter: string) => letter >= '\u4e00' && letter <= '\u9fff';

/** Cuts a name to a width in which a Chinese character counts two. A text that is one wider still stays whole. */
export function sliceName(name: string, limit?: number): string {
  if (!limit) return name;
  let width = 0;
  let kept = '';
  for (const letter of name) {
    const wide = isChinese(letter);
    if (width < (wide ? limit : limit + 1)) kept += letter;
    width += wide ? 2 : 1;
  }
  return width > limit + 1 ? `${kept}...` : kept;
}

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** Writes a file's size with three digits, such as "1.50KB". */
export function bytesToSize(bytes: number): string {
  if (bytes === 0) return '0B';
  let size = bytes;
  let rank = 0;
  // What would be rounded to a thousand belongs to the next unit.
  while (size >= 999.5 && rank < UNITS.length - 1) {
    size /= 1000;
    rank++;
  }
  return size.toPrecision(3) + UNITS[rank];
}

/** The values that the page's address carries behind its "?"; none outside a browser. */
export function getUrlParams(): Record<string, string> {
  const query = globalThis.location?.search ?? '';
  // A plus sign in a token stands for itself.
  return Object.fromEntries(new URLSearchParams(query.replaceAll('+', '%2B')));
}
