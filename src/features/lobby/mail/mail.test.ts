/*
 * Plays the mailbox and the message popup in a lobby session on a local server, and compares what
 * the player sees with what the server holds. `send` puts mails straight into the server's
 * mailbox, presses on captions work the game, and `titles` and `stored` then read the two sides.
 * The client edits its lists after a claim or delete without fetching them again, so both sides
 * are checked. Intercepted endpoints supply the failed and the empty replies.
 */
import { expect, test, vi } from 'vitest';
import { pictures, RichText } from '#engine';
import { Linker, Popup } from '#framework';
import { MailType, mailboxOf, sendMail } from '#server/kit/mail.ts';
import { NotifyBadge } from '#ui';
import { envelope } from '../../../../test/local-server.ts';
import { arriveInLobby, expectInSync, type Session } from '../../../../test/session.ts';
import type { LeaveMessagePop } from './LeaveMessagePop.tsx';
import type { MailViewPop } from './MailViewPop.tsx';
import { MailContent } from './mail-content.tsx';

/**
 * The draft is spread last, so it can replace the title and content. The server's own record is
 * returned, so a test can set its `isRead` or use its `id`.
 */
const send = (
  { server, player }: Session,
  title: string,
  draft: Partial<Parameters<typeof sendMail>[2]> = {},
) => sendMail(server.game, player, { title, content: `${title}的正文`, ...draft });

/**
 * Reads the list in display order, after sorting and filtering. It needs an open mailbox, because
 * the popup is looked up without a fallback.
 */
const titles = ({ game }: Session) =>
  game
    .find('MailViewPop')!
    .getComponentsBelow(MailContent)[0]!
    .list.entries.map(({ title }) => title);

/**
 * Covers all types of mail in the server's own order, so it also holds mails that the open tab
 * leaves out.
 */
const stored = ({ player }: Session) => mailboxOf(player).mails.map(({ title }) => title);

const closeAwards = ({ game }: Session) => game.closePopups({ except: 'MailViewPop' });

/**
 * The first press only asks for confirmation; the deletion needs the second.
 */
async function deleteAll({ game }: Session) {
  await game.press('一键删除');
  await game.press('确定');
}

/**
 * The caption contains the price, so a change of `leaveMessage.price` from 10 must be repeated
 * here.
 */
async function write({ game }: Session, text: string) {
  game.find('LeaveMessagePop')!.getScript<LeaveMessagePop>()!.editBox.string = text;
  await game.press('发送： X10', 0.5);
}

test('system mail: unread first, "delete all" spares unclaimed awards, and each is granted once', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const { coins } = player;
  send(session, '旧的未读');
  // The day's gap makes the first mail older than 已读, so its place above that mail can only come
  // from being unread.
  server.advanceDays(1);
  send(session, '已读').isRead = true;
  const prize = send(session, '奖品', { attachment: { coin: 500 } });
  await game.press('MailButton');
  // Opening the mail marks it read but leaves the award unclaimed. It therefore sinks below the
  // two unread mails, yet survives the deletion that removes 已读.
  await game.press('奖品');
  await game.see('奖品的正文');
  await game.press('MailRewardPop/close');
  expect(titles(session)).toEqual(['欢迎来到渔场', '旧的未读', '奖品', '已读']);
  await deleteAll(session);
  expect(titles(session)).toEqual(['欢迎来到渔场', '旧的未读', '奖品']);

  await game.press('奖品');
  await game.press('领取');
  await closeAwards(session);
  // Repeats the claim of the same mail directly, past the client's list, which has already dropped
  // it. The server itself has to refuse a second grant.
  Linker('GetAttachment', { mailId: prize.id }).request();
  await game.press('快速领取');
  await closeAwards(session);
  expect([titles(session), stored(session)]).toEqual([['旧的未读'], ['旧的未读']]);
  // The prize counts once with 500, and the other 2000 come from the welcome mail, which the quick
  // claim removes. A second grant of the prize would give 3000.
  expect(player.coins).toBe(coins + 2500);
  expectInSync(session);
  await game.step(6);
  const badge = game.find('MailButton')!.getComponentsBelow(NotifyBadge)[0]!;
  // The quick claim has left no unread system mail, but the badge stays up until the notices are
  // opened.
  expect(badge.isRaised).toBe(true);
  await game.press('公 告');
  expect(badge.isRaised).toBe(false);
});

test('gifts: a failed claim changes nothing, and each list deletes only its own finished mails', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  send(session, '礼物一', { type: MailType.gift, attachment: { freeze: 3 } });
  send(session, '礼物二', { type: MailType.gift, attachment: { jewel: 5 } });
  // Without an attachment this gift counts as a record of a sent one, so it appears in the other
  // list of the tab.
  send(session, '送出', { type: MailType.gift });
  await game.press('MailButton');
  await game.press('收赠消息');
  server.intercept('GetAttachment', () => envelope({ code: 500, message: '繁忙' }));
  await game.press('领取', 0);
  await game.see('领取失败');
  // Without a handler the call lifts the interception, so the next claim reaches the real
  // endpoint.
  server.intercept('GetAttachment');
  await game.press('领取');
  await closeAwards(session);
  await deleteAll(session);
  // The claim took 礼物二, which is then finished and deleted. 礼物一 still has its attachment and
  // stays, and the sent record stays because the request names the received list.
  expect(titles(session)).toEqual(['礼物一']);
  expect(stored(session)).toEqual(['礼物一', '送出', '欢迎来到渔场']);
  await game.press('赠送记录');
  expect(game.texts('MailViewPop')).not.toContain('快速领取');
  // The sent record goes although it was not opened, since records of gifts need not be read to be
  // deleted.
  await deleteAll(session);
  await game.see('暂时没有邮件哦~');
  expect(stored(session)).toEqual(['礼物一', '欢迎来到渔场']);
  expectInSync(session);
});

test('a reply to a message costs 10 diamonds; a deleted message goes, also if the response is empty', async () => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server, player } = session;
  const friend = server.game.players.add();
  const jewels = player.count('jewel');
  send(session, '问候', { type: MailType.message, sender: friend.id });
  await game.press('MailButton');
  await game.press('玩家留言');
  await game.press('查看');
  await game.press('回复');
  await write(session, '你好');
  // The array must match in length too, so the friend has received exactly one mail.
  expect(mailboxOf(friend).mails).toMatchObject([{ content: '你好', sender: player.id }]);
  expect(player.count('jewel')).toBe(jewels - 10);
  expectInSync(session);
  await closeAwards(session);
  await game.press('查看');
  // The real handler runs first, so the server does delete the mail, and only its reply is
  // replaced by an empty one. The client must take the mail off its list without relying on the
  // reply's data.
  server.intercept('GetOneKeyDelete', (answer) => {
    answer();
    return envelope({ code: 200, data: null });
  });
  await game.press('删除');
  expect([titles(session), stored(session)]).toEqual([[], ['欢迎来到渔场']]);
});

test("a player's message is shown as typed, so its tags neither act nor load a picture", async () => {
  const words = '<on click="onDelete">领奖</on><img src="https://example.com/a.png"/>';
  const writer = await arriveInLobby({ as: 'veteran' });
  const { server } = writer;
  // The recipient is created on the writer's server, and the second session joins that server as
  // this player to read the message.
  const player = server.game.players.add();
  Popup('LeaveMessagePop').show((pop) => pop.initData({ userId: player.id }));
  await writer.game.step(1);
  await write(writer, words);

  const session = await arriveInLobby({ server, player });
  const { game } = session;
  await game.press('MailButton');
  await game.press('玩家留言');
  // The spy has to be in place before the mail is opened, because drawing the text is what would
  // load a picture.
  const read = vi.spyOn(pictures, 'read');
  await game.press('查看');
  const body = game.find('MailRewardPop')!.getComponentsBelow(RichText)[0]!;
  expect(body.drawing.shownPieces.map(({ piece }) => piece.text).join('')).toBe(words);
  expect(read).not.toHaveBeenCalledWith(expect.stringContaining('example.com'));
  // Taps 32 points along the line, from -320 to 300, so that a working click tag would be hit
  // somewhere. The mail must still be stored afterwards.
  for (let x = -320; x < 320; x += 20) game.tap(body.node.toWorld({ x, y: -18 }));
  await game.step(1);
  expect(stored(session)).toContain(`${writer.player.name}给您的留言`);
});

// Each case changes only what it needs of the defaults below, which describe a message that
// succeeds. The first case also has `paid: 0`, so it shows that the check for oneself comes before
// the VIP level. With 19 diamonds the price of 10 is covered but the reserve of 20 is not.
test.each([
  ['自己无法给自己留言哦', { target: 100_001, paid: 0 }],
  ['只有达到VIP2等级及以上用户才能留言', { paid: 0 }],
  ['您的钻石不足，无法发送留言!', { jewels: 19 }],
  ['请输入留言信息！', { text: ' ' }],
  ['该玩家不存在', { target: 5 }],
  ['留言发送成功!', { cost: 10 }],
])('leaving a message answers "%s"', async (answer, changes) => {
  // A cost of 0 is the default, so each refusal is also checked to take no diamonds.
  const { target, paid, jewels, text, cost } = {
    target: 900_001,
    paid: 10_000,
    jewels: 20,
    text: '你好',
    cost: 0,
    ...changes,
  };
  const session = await arriveInLobby({
    prepare(player) {
      player.paid = paid;
      // `change` takes a difference, so the current count is subtracted to end at exactly
      // `jewels`.
      player.change({ jewel: jewels - player.count('jewel') });
    },
  });
  Popup('LeaveMessagePop').show((pop) => pop.initData({ userId: target }));
  await session.game.step(1);
  await write(session, text);
  await session.game.see(answer);
  expect(session.player.count('jewel')).toBe(jewels - cost);
});

test('notices follow the two statements, newest first, and stay read after reopening', async () => {
  const { game } = await arriveInLobby();
  const openNotices = async () => {
    await game.press('MailButton');
    await game.press('公 告');
    return game.find('MailViewPop')!.getScript<MailViewPop>()!.notices;
  };
  const { tabs } = await openNotices();
  // The set drops repeated captions, so a tab whose caption is found twice counts once.
  expect([...new Set(game.texts(tabs))]).toEqual([
    '反赌博声明',
    '健康声明',
    '聊天须知',
    '新手指南',
    '本服说明',
  ]);
  // Index 3 is 新手指南, so after reopening its badge is down, while those of the unopened notices at
  // 2 and 4 are still raised.
  await game.press(tabs.children[3]!);
  await game.closePopups();
  const badges = (await openNotices()).tabs.getComponentsBelow(NotifyBadge);
  expect(badges.map(({ isRaised }) => isRaised)).toEqual([false, false, true, false, true]);
});
