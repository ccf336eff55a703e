import { message, type Received } from '#src/framework/wire/message.ts';

/** The `type` of a message. `talk` is the room's channel too, entered with the seat's talk button. */
export const ChatChannel = { world: 0, room: 1, talk: 2 } as const;

export const HomeErrorCode = { USER_AN_EXCUSE: 2, USER_MSG_ERROR: 3, USER_NOT_LOGIN: 4 } as const;

/** In UTF-16 units: what fits into two lines of a bubble. */
export const LONGEST_CHAT_TEXT = 34;

const text = { msgId: 'int', nickName: 'string', headImg: 'string', msg: 'string' } as const;
const sender = { playerId: 'int?', vipLv: 'byte?' } as const;

/** One line of a channel. */
export type ChatRecord = Received<typeof text> & Partial<Received<typeof sender>>;

export const HomeErrorCodeMsg = message('HomeErrorCodeMsg', 0, { receive: { code: 'short' } });

/** Enters a channel. The response holds its recent lines, oldest first, and the VIP level needed to speak there. */
export const HomeChatEnterRoomMsg = message('HomeChatEnterRoomMsg', 1, {
  send: { token: 'string', type: 'short', roomId: 'int' },
  receive: { code: 'short' },
  optional: {
    /** 0 if the player may not speak. */
    isSend: 'short',
    vipLevel: 'short',
    users: { ...text, sendTime: 'string', ...sender },
  },
});

/** Sends a chat line. Everybody in the channel receives it, including the sender. */
export const HomeChatSendMsg = message('HomeChatSendMsg', 2, {
  send: { words: 'string', type: 'short', roomId: 'int' },
  receive: { result: 'short', ...text },
  optional: sender,
});

/** Withdraws a line. The panel keeps showing it until the channel is entered again. */
export const HomeChatCancelMsg = message('HomeChatCancelMsg', 3, { receive: { msgId: 'int' } });
