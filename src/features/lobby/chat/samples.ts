/*
 * Fills the chat panel and a single chat row with fixed lines for the samples, by replacing the
 * panel's `show` before the chat is opened.
 */
import type { Samples } from '#src/dev/samples.ts';
import { emojiMessage } from '#ui';

/**
 * Index 3, for example, gives player 900004, the short name and VIP level 9.
 */
const line = (msg: string, index: number) => ({
  msgId: index,
  playerId: 900_001 + index,
  nickName: index % 2 ? '深海船长' : '横扫七大洋的传奇捕鱼大王',
  headImg: String(index + 1),
  msg,
  vipLv: 3 * index,
});

const lines = [
  '有人一起去海盗港湾吗？',
  '刚在蓝洞深渊打到一头麒麟巨兽，一炮就赚了一百二十万金币，运气太好啦！',
  emojiMessage('game_face01'),
  '恭喜恭喜',
].map(line);

export default {
  HomeChat(chat) {
    // In place of the channel's own lines.
    const show = chat.lines.show.bind(chat.lines);
    chat.lines.show = () => show(lines);
    chat.onChatOpen('right');
  },
  ChatItem: (item) => item.show(lines[0]!, 'world'),
} satisfies Samples;
