/*
 * Plays the chat from both ends: a session drives the real panel by pressing its buttons, while
 * bare sockets from `join` stand in for other players and skip the panel's own checks. Game time
 * moves only as far as the tests step it, so the waits are chosen around the 5 s limits in the
 * panel and the connection. Lines are compared as the rich text that the rows show.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { RichText, world } from '#engine';
import { gx, packages } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { chat as rules } from '#server/tables/chat.ts';
import { messageIdOf, readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import { loseFile } from '../../../../test/lost-file.ts';
import { arriveInLobby, arriveInRoom, type Session } from '../../../../test/session.ts';
import { hasEmojiCharacters } from './emoji-characters.ts';
import type { HomeChat } from './HomeChat.tsx';
import { HomeChatEnterRoomMsg, HomeChatSendMsg, HomeErrorCodeMsg } from './messages.ts';

const panelOf = ({ game }: Session) => game.find('HomeChat')!.getScript<HomeChat>()!;

/**
 * Sorts the rows by falling y, so the result reads from top to bottom whatever order the list
 * keeps its children in. Only lines that have a row at the moment are returned, not the whole
 * history.
 */
const linesOf = ({ lines }: HomeChat) =>
  [...lines.list.content.children]
    .sort((a, b) => b.y - a.y)
    .map((row) => row.getComponentsBelow(RichText)[0]!.string);

async function openChat(session: Session) {
  await session.game.press('HomeChatOpenBtn');
  return panelOf(session);
}

/**
 * Presses whichever of the two send buttons is showing. Both lead to `onSend`, so a test can also
 * reach the refusals that come while the button is grey.
 */
async function say(session: Session, words: string) {
  const { editBox, sendButton, greyButton } = panelOf(session).input;
  editBox.string = words;
  await session.game.press(sendButton.active ? sendButton : greyButton, 0.5);
}

/** Another player in the world channel, on a bare socket. `heard` holds lines and error codes. */
async function join(
  { game, server }: Session,
  player: Player | undefined = server.game.players.add(),
  token?: string,
) {
  const socket = world.openSocket('/ws/chat');
  const heard: (string | number)[] = [];
  // Other frames, such as the answer to the entry, are passed over, so `heard` holds nothing but
  // relayed lines and error codes, in order of arrival.
  socket.onmessage = (frame) => {
    const id = messageIdOf(frame);
    if (id === HomeChatSendMsg.id) heard.push(readFrame(HomeChatSendMsg, 'receive', frame).msg);
    if (id === HomeErrorCodeMsg.id) heard.push(readFrame(HomeErrorCodeMsg, 'receive', frame).code);
  };
  // Gives the socket time to open before the entry is sent.
  await game.step(0.2);
  socket.send(
    writeFrame(HomeChatEnterRoomMsg, 'send', {
      token: token ?? server.tokenOf(player),
    }),
  );
  const send = async (words: string, type = 0, roomId = 0) => {
    socket.send(writeFrame(HomeChatSendMsg, 'send', { words, type, roomId }));
    await game.step(0.2);
  };
  return { heard, send };
}

// The lone © is refused but ©a passes, because the symbol pattern is anchored to the whole text.
// The last text is a Chinese character at U+20BB7, above the pictograph range that ends at
// U+1F77F, so needing a surrogate pair doesn't make a character an emoji.
test.each([
  ['你好', false],
  ['©', true],
  ['©a', false],
  ['好😀', true],
  ['1\u20E3', true],
  ['𠮷', false],
])('the text %s holds emoji characters: %s', (text, holds) => {
  expect(hasEmojiCharacters(text)).toBe(holds);
});

test('two players chat, markup shows as typed, and a second line within 5 s stays in the box', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  const chat = await openChat(session);
  const other = await join(session);
  await other.send('<size=99>你好</size>');
  await say(session, '一起捕鱼吧');
  await say(session, '太快了');
  await game.see('您的发言太频繁了，稍等片刻...');
  expect(chat.input.editBox.string).toBe('太快了');
  // Runs out the 5 s wait, during which the emoji button is disabled as well.
  await game.step(5);
  await game.press('emoji');
  await game.press('game_face03');
  expect(linesOf(chat)).toEqual([
    '&lt;size=99&gt;你好&lt;/size&gt;',
    '一起捕鱼吧',
    '<img src="game_face03"/>',
  ]);
  // The sender receives its own line too: one from the other player, then the text and the emoji
  // from the panel. The line refused as too early never left the panel.
  expect(other.heard).toHaveLength(3);
  await game.press('房间', 0);
  await game.see('此功能只能在房间内使用哦');
  expect(chat.channels.selected).toBe(0);
});

test('the history survives a restart, and shows its newest lines in at most 8 cells', async () => {
  const session = await arriveInLobby();
  // Each line comes from a new player, since the server refuses a second line that follows the
  // first too quickly.
  for (let line = 1; line <= 20; line++) await (await join(session)).send(`第${line}句`);
  session.server.restart();
  const lines = linesOf(await openChat(session));
  expect(lines.length).toBeLessThanOrEqual(8);
  expect(lines.at(-1)).toBe('第20句');
});

test('a closed panel keeps its connection for 5 s, and the lobby keeps one panel', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  const chat = await openChat(session);
  const { link } = chat;
  await game.press(chat.closeButton);
  await (await join(session)).send('有人吗');
  expect(chat.redPoint.active).toBe(true);
  // Reopening cancels the pending drop. The 6 s that follow outlast the 5 s delay, so finding the
  // same link afterwards proves the cancelling.
  await game.press('HomeChatOpenBtn', 6);
  expect([chat.link === link, chat.redPoint.active]).toEqual([true, false]);
  await game.press(chat.closeButton, 6);
  expect([chat.link, gx.GameChatRoom]).toEqual([undefined, undefined]);
  await game.press('HomeChatOpenBtn');
  expect(gx.GameChatRoom === chat).toBe(true);
  expect(linesOf(chat)).toEqual(['有人吗']);
});

test('without a connection the text is kept, and sending reconnects', async () => {
  const session = await arriveInLobby();
  const chat = await openChat(session);
  chat.link!.ws!.close();
  await say(session, '还在吗');
  await session.game.see('正在连接聊天服务器，请稍后再发送');
  // Sends what is still in the box. The first attempt was refused before the box was emptied, and
  // it also started the reconnection that lets this one through.
  await say(session, chat.input.editBox.string);
  expect(linesOf(chat)).toEqual(['还在吗']);
});

test('a chat that can’t be loaded says so, and doesn’t open long after the tap', async () => {
  const { game } = await arriveInLobby();
  vi.spyOn(console, 'error').mockReturnValue();
  const bringBack = loseFile('HomeChat');
  await game.press('HomeChatOpenBtn');
  await game.see('加载失败，请检查网络后重试！');
  bringBack();
  await game.step(12);
  expect(game.find('HomeChat')).toBeUndefined();
});

test('a player who declines to download the chat isn’t told to check the network', async () => {
  const { game } = await arriveInLobby();
  const { download } = packages;
  // `packages` is shared by the whole test file, so both changes are undone even if an expectation
  // fails.
  onTestFinished(() => {
    packages.setPackagesConfig({});
    packages.download = download;
  });
  packages.setPackagesConfig({ chat: { prefabs: ['prefabs/HomeChat'] } });
  packages.download = (_name, _done, failed) => failed(true);
  await game.press('HomeChatOpenBtn');
  await game.step(0.5);
  expect(game.texts()).not.toContain('加载失败，请检查网络后重试！');
});

test('the chat comes back after its server has been away for a minute', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  const chat = await openChat(session);
  // Closes each new client at once, so the retries during the next 60 s fail until the mock is
  // restored.
  const accept = vi.spyOn(server, 'accept').mockImplementation((_, client) => client.close());
  chat.link!.ws!.close();
  await game.step(60);
  accept.mockRestore();
  await game.step(12);
  await (await join(session)).send('回来了');
  expect(linesOf(chat)).toEqual(['回来了']);
});

test('room chat shows in a bubble over the seat, world chat does not', async () => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game } = session;
  await game.press('pullTab');
  // In a room the connection begins with the room's channel, so the world channel has to be chosen
  // first.
  await game.press('世界');
  await say(session, '世界好');
  expect(game.find('FishChatLayer')).toBeUndefined();
  // The 5 s let the wait after the world line pass. Entering the room's channel also replaces the
  // lines, which is why only the room line is expected below.
  await game.press('房间', 5);
  await say(session, '房间好');
  expect(linesOf(panelOf(session))).toEqual(['房间好']);
  expect(game.texts('FishChatLayer')).toEqual(['房间好']);
});

test('a player below the VIP level is refused by the panel and by the server', async () => {
  const { world: level } = rules.vipLevel;
  onTestFinished(() => void Object.assign(rules.vipLevel, { world: level }));
  // Set before the chat is opened, because the panel learns the level from the answer to its
  // entry.
  rules.vipLevel.world = 3;
  const session = await arriveInLobby();
  expect((await openChat(session)).input.greyButton.active).toBe(true);
  await say(session, '你好');
  await session.game.see('只有VIP3以上用户才能发言哦');
  const other = await join(session);
  await other.send('你好');
  expect(other.heard).toEqual([5]);
});

test('the server refuses strangers, players without a seat, long texts and floods, and mutes after banned words', async () => {
  const session = await arriveInLobby();
  const stranger = await join(session, undefined, 'forged');
  await stranger.send('你好');
  const { heard, send } = await join(session);
  await send('不在这个房间', 1, 2);
  await send('长'.repeat(35));
  // Each of these emoji takes two UTF-16 units, 68 in all, yet the line is relayed. The server's
  // limit therefore counts characters, where 35 are too many and 34 are not.
  const longest = '🤣'.repeat(34);
  await send(longest);
  await send('二');
  // Lets the flood limit pass, so that the next refusals are due to the words themselves.
  await session.game.step(3);
  for (const words of ['卖金币', '代 充', '外挂', '你好']) await send(words);
  // In order: no seat in room 2, 35 characters, the longest text relayed, a line too soon after
  // it, three banned texts (a space inside one doesn't hide it), and a harmless text refused
  // because the player is now muted.
  expect(heard).toEqual([5, 5, longest, 5, 3, 3, 3, 2]);
  expect(stranger.heard).toEqual([4, 4]);
});
