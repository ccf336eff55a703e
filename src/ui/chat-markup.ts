import { escapeRichText } from '#engine';

/** The pictures that players can send in the chat. */
export const CHAT_EMOJI = Array.from({ length: 10 }, (_, i) => `game_face${String(i + 1).padStart(2, '0')}`);

/** The chat message that stands for an emoji. */
export const emojiMessage = (picture: string) => `<img src="${picture}"/>`;

export const isEmojiMessage = (message: string) =>
  CHAT_EMOJI.some((picture) => message === emojiMessage(picture));

/**
 * Makes a player's message safe for a `RichText`: a message that is exactly one emoji tag stays markup, any other is
 * escaped.
 */
export const chatMarkup = (message: string) => (isEmojiMessage(message) ? message : escapeRichText(message));
