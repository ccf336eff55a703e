/*
 * Drives a local server through its HTTP entry point and a simulated room client to check the
 * extension points and what outlasts a restart. Each test starts with a fresh server and a clock
 * that is moved by hand, so delayed room work runs only when a test advances the time. Plug-ins
 * and features are added to the running server's own lists, and their effect is then read from
 * replies, room messages and events.
 */
import { beforeEach, expect, test } from 'vitest';
import { type EndpointKey, GameUrls } from '#framework';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { BulletHitFishMsg, EnterRoomMsg, ExitRoomMsg, PropsChangeMsg } from '#src/room/messages/index.ts';
import { Angler } from '../test/angler.ts';
import { LocalServer } from '../test/local-server.ts';
import { TestWorld } from '../test/world.ts';
import { bannerLines, postBanner } from './kit/banner.ts';
import { DAY, roundOf, timeText } from './kit/days.ts';
import { mailboxOf, sendMail } from './kit/mail.ts';
import { type Player, periodicState, propIds } from './kit/player.ts';
import type { Catch } from './room/plugin.ts';
import { pay } from './room/prizes.ts';

let server: LocalServer;
let time: TestWorld;

beforeEach(() => {
  server = new LocalServer();
  time = new TestWorld(7, server);
});

/**
 * Logs the player in with a token and returns the reply's message if it has one, otherwise its
 * data. A refused request can therefore be compared with a plain string.
 */
function request(player: Player, key: EndpointKey, body: object = {}) {
  const headers = { Authorization: server.tokenOf(player) };
  const response = server.game.answer({ url: GameUrls[key].path, headers, body: JSON.stringify(body) });
  const { data, message } = JSON.parse(response.body);
  return message ?? data;
}

test('a room plug-in adds to the entry reply and to catches, and events follow the play', () => {
  const { events, rooms } = server.game;
  const log: string[] = [];
  for (const name of ['seatTaken', 'seatReady', 'bigWin', 'seatLeft'] as const) {
    events.on(name, () => log.push(name));
  }
  // Goes in front of the plug-ins already listed. Every kind of fish pays 50,000 and the drop adds
  // 1, which makes the 50,001 expected below.
  rooms.plugins.unshift({
    prizes: Object.fromEntries(
      Object.keys(fishKinds).map((kind) => [kind, ({ seat }: Catch) => pay(seat, 50_000)]),
    ),
    drops: ({ seat }) => ({ ...pay(seat, 1), props: [propIds.locate] }),
  });
  rooms.plugins.push({ entry: () => ({ stoneKeyNum: 4 }), hitFields: () => ({ shots: 9 }) });
  const angler = new Angler(server).enter(1);
  time.advance(1100);
  expect(angler.hear(EnterRoomMsg)).toMatchObject([{ stoneKeyNum: 4 }]);

  const seat = rooms.seatOf(angler.player)!;
  // A catch is a matter of chance, so shots go on until the first big win. Stopping there keeps a
  // second `bigWin` out of the log, and the limit of 500 ends a run without one.
  for (let shots = 0; shots < 500 && !log.includes('bigWin'); shots++) {
    angler.shoot(angler.sea.filter(({ type }) => type === 1).at(-1)!);
    time.advance(200);
  }
  // Only a catch from the angler's own place counts, as hits by others at the table could be heard
  // too.
  const hit = angler.hear(BulletHitFishMsg).find(({ isCaught, place }) => isCaught && place === seat.place);
  expect(hit).toMatchObject({ gainCoins: 50_001, shots: 9, props: expect.arrayContaining([propIds.locate]) });

  rooms.report(angler.player, angler.player.change({ coral: 2 }));
  angler.send(ExitRoomMsg, {});
  time.advance(100);
  expect(angler.hear(PropsChangeMsg).at(-1)).toEqual({ props: [{ propId: propIds.coral, propNum: 2 }] });
  expect(log).toEqual(['seatTaken', 'seatReady', 'bigWin', 'seatLeft']);
  expect(rooms.tables()).toEqual([]);
});

test('an activity is listed and answered by id or type while it is open', () => {
  const player = server.game.players.add();
  const isOpen = ({ level }: Player) => level === 1;
  // `info` hands back the round that it is given, so the reply shows which round the server worked
  // out.
  server.game.features.push({
    activities: [{ type: 99, name: '测试', days: 7, hasTab: true, isOpen, info: (_, __, round) => round }],
  });
  const entry = expect.objectContaining({ activityId: 1099, activityName: '测试', showType: 0 });
  expect(request(player, 'GetUserConfig').activity).toContainEqual(entry);
  // The first body is matched by its id even though its type is 0, the second by its type alone.
  for (const body of [{ activityId: 1099, activityType: 0 }, { activityType: 99 }]) {
    expect(request(player, 'GetActivityInfo', body)).toEqual(roundOf(7, time.now));
  }
  // `isOpen` accepts only level 1, so this closes the activity for this player.
  player.level = 2;
  expect(request(player, 'GetActivityList')).not.toContainEqual(entry);
  expect(request(player, 'GetActivityInfo', { activityId: 1099 })).toBe('活动已关闭');
});

// 29 March 2026 is a Sunday, the last day of a week that starts on Monday the 23rd. Clocks go
// forward that day in much of Europe, where adding 24 hours to midnight would miss the next one.
test.each([
  [1, '2026-03-29 00:00:00', '2026-03-30 00:00:00'],
  [7, '2026-03-23 00:00:00', '2026-03-30 00:00:00'],
])('a round of %i days runs from midnight to midnight', (days, ...expected) => {
  const { start, end } = roundOf(days, new Date(2026, 2, 29, 23, 59).getTime());
  expect([start, end].map(timeText)).toEqual(expected);
});

test('mail, banner lines and daily state survive a restart, and daily state resets at midnight', () => {
  const drawsOf = periodicState('testDraws', 1, () => ({ used: 0 }));
  const before = server.game.players.add();
  drawsOf(before, time.now).used++;
  const mail = sendMail(server.game, before, { title: '奖励', content: '恭喜', attachment: { coin: 5 } });
  postBanner(server.game, '好消息', { board: 'test' });
  server.game.players.save();

  server.restart();
  // The restarted server builds its players from the saved text, so `before` is stale and the
  // player is looked up again.
  const player = server.game.players.byId(before.id)!;
  expect(mailboxOf(player).mails).toContainEqual(mail);
  // New mail must not reuse the id of mail from before the restart.
  expect(sendMail(server.game, player, { title: '', content: '' }).id).toBeGreaterThan(mail.id);
  expect(bannerLines(server.game, 'test')).toMatchObject([{ content: '好消息' }]);
  expect([time.now, time.now + DAY].map((now) => drawsOf(player, now).used)).toEqual([1, 0]);
});
