/*
 * Tests the banner's queues directly, and the banner itself in game sessions against a local
 * server. The session tests post messages on the server, let `watch` collect the texts as they
 * start to scroll, and compare their order with the expected one. They cover the lobby, where the
 * history repeats, and the rooms, where it doesn't.
 */
import { expect, test } from 'vitest';
import { Popup } from '#framework';
import { postBanner } from '#server/kit/banner.ts';
import { LocalServer } from '../../../../test/local-server.ts';
import { arriveInLobby, arriveInRoom, type Session } from '../../../../test/session.ts';
import { BannerQueues } from './banner-queues.ts';
import type { BannerMessage } from './endpoints.ts';
import type { HorseRaceLamp } from './HorseRaceLamp.tsx';

/**
 * By default an ordinary message that plays once. Its content is its id, so the order can be read
 * from the texts.
 */
const message = (id: number, fields: Partial<BannerMessage> = {}) => ({
  id,
  type: 2,
  content: `${id}`,
  playTime: 1,
  priority: 0,
  ...fields,
});

const bannerOf = ({ game }: Session) => game.find('HorseRaceLamp')!.getScript<HorseRaceLamp>()!;

/** Waits for the next `count` texts to start scrolling, and returns them. */
async function watch(session: Session, count: number) {
  const { label, strip } = bannerOf(session);
  const texts: string[] = [];
  let lastX = label.node.x;
  await session.game.until(() => {
    // A text only moves left while it scrolls, so a jump to the right marks a new start. A text
    // already under way when the watch begins is not counted.
    if (strip.active && label.node.x > lastX) texts.push(label.string);
    lastX = label.node.x;
    return texts.length === count;
  }, 120);
  return texts;
}

test('messages are queued in order, once, and only for the player’s channel; system messages go first', () => {
  const queues = new BannerQueues();
  queues.take([message(5), message(3, { content: '北冥海域' }), message(4)], 100);
  const system = (id: number, channel?: string) => message(id, { type: 1, channel });
  // The repeated 4 is dropped because 5 is already the highest id. Of the system messages only 9
  // lists channel 100: 7 names 1000, which must not match as a part, and 8 names no channel.
  queues.take([message(4), message(6), system(7, '1000,200'), system(8), system(9, '200,100')], 100);
  const order = [];
  // Without the history, since finished messages land there and the loop would never end.
  for (let next = queues.next(false); next; next = queues.next(false)) {
    order.push(next.content);
    queues.finish(next);
  }
  expect(order).toEqual(['9', '龟相送福', '4', '5', '6']);
});

test('the lobby repeats each message by its play count, then the history; a count of 0 is only listed', async () => {
  const server = new LocalServer();
  postBanner(server.game, '无声', { playTime: 0 });
  const session = await arriveInLobby({ server });
  const { game } = session;
  await game.step(6);
  expect(bannerOf(session).strip.active).toBe(false);

  postBanner(server.game, '两次', { playTime: 2, priority: 2 });
  postBanner(server.game, '一次', { priority: 1 });
  // The fourth text is the replay: both queues are empty by then, and the oldest playable entry of
  // the history is '两次'. '无声' is passed over.
  expect(await watch(session, 4)).toEqual(['两次', '两次', '一次', '两次']);
  await game.press('HorseRaceLamp/strip');
  // Sorted by priority 0, 1, 2, with the popup's title at the end.
  expect(game.texts('GameGoodNewsPop')).toEqual(['无声', '一次', '两次', '喜报']);
});

test('a message resumes when the banner is switched off and on again', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  for (const text of ['甲', '乙']) postBanner(server.game, text);
  await watch(session, 1);
  // Each round presses the same switch once: the first turns the banner off, the second on.
  for (const isShown of [false, true]) {
    Popup('HomeSettingPop').show();
    await game.press('banner');
    await game.press('HomeSettingPop/close');
    expect(bannerOf(session).strip.active).toBe(isShown);
  }
  // '甲' was interrupted in its first pass, so it still stands ahead of '乙'.
  expect(bannerOf(session).label.string).toBe('甲');
});

test('a room announces a big win once, with the name as plain text', async () => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game, server, player } = session;
  const seat = server.game.rooms.seatOf(player)!;
  // The tag in the name must come out as full-width brackets, or it would be read as markup.
  player.name = '<b>船长';
  const fish = { id: 1, order: 0, kind: 'fish_jinshayu', value: 100 } as const;
  server.game.events.emit('bigWin', { player, seat, fish, by: 'bullet', stake: 100, coins: 10_000 });
  expect((await watch(session, 1))[0]).toMatch(/＜b＞船长.*金鲨鱼.*10000/);
  // A room doesn't replay the history, so the strip hides after the single pass.
  await game.until(() => !bannerOf(session).strip.active);
});

test("a message's link opens the tasks, and a tag with another handler makes no link", async () => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game, server } = session;
  // `onGameGoodNews` is a real method of the banner, but it is not among the label's `handlers`,
  // so just the second tag may become a link.
  postBanner(server.game, '<on click="onGameGoodNews">喜报</on><on click="onNewTaskPop">去做任务</on>');
  await watch(session, 1);
  await game.step(3);
  const { children } = bannerOf(session).label.node;
  expect(children.length).toBe(1);
  await game.press(children[0]!);
  expect(game.find('NewTaskPop')).toBeDefined();
});

test('the first room repeats its six tips', async () => {
  const session = await arriveInRoom(1);
  const first = bannerOf(session).label.string;
  // The first tip is already scrolling, so the next six are the other five and then the first
  // again.
  const following = await watch(session, 6);
  expect([new Set(following).size, following.at(-1)]).toEqual([6, first]);
});
