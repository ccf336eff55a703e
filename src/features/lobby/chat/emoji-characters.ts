/** Pictographs and keycaps, anywhere in a text. */
const ANYWHERE = /[\u{1D000}-\u{1F77F}]|.\u20E3/su;
/** Symbols that count as emoji only when they are the whole text. Within a sentence they are allowed. */
const ALONE =
  /^[\u2100-\u27FF\u2B05-\u2B07\u2934\u2935\u3297-\u3299\u00A9\u00AE\u303D\u3030\u2B55\u2B1C\u2B1B\u2B50]$/;

/** Whether a typed text holds emoji characters, which the chat refuses. */
export const hasEmojiCharacters = (text: string) => ANYWHERE.test(text) || ALONE.test(text);
