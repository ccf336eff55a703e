/** The tabs of the mailbox, by the numbers that go to the server. */
export const MailType = { system: 1, message: 3, gift: 4 } as const;
export type MailType = (typeof MailType)[keyof typeof MailType];

/** The two lists of the gift tab: mails with an attachment, and the records of own gifts, which have none. */
export const GiftFolder = { received: 1, sent: 2 } as const;
export type GiftFolder = (typeof GiftFolder)[keyof typeof GiftFolder];

/** The rules for messaging another player. A message costs `price` diamonds, but the player must own `reserve`. */
export const leaveMessage = { vipLevel: 2, price: 10, reserve: 20, maxLength: 100 };
