/*
 * Opens the chat panel and fills a chat row with one line of the world channel.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  HomeChat: (chat) => chat.onChatOpen('right'),
  ChatItem: (item) =>
    item.show(
      {
        msgId: 1,
        playerId: 900_001,
        nickName: '深海船长',
        headImg: '3',
        msg: '有人一起去海盗港湾吗？',
        vipLv: 5,
      },
      'world',
    ),
} satisfies Samples;
