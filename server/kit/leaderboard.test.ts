/*
 * Tests `Leaderboard` on a real `GameServer` whose clock and archive are one plain object,
 * `saved`. Setting `saved.now` moves time; saving the players and passing the same object to
 * `start` again acts as a restart. Seeded players fill the rankings, so the tests use scores above
 * their top to put a real player first.
 */
import { expect, test } from 'vitest';
import { GameServer } from '../game-server.ts';
import { daysLater } from './days.ts';
import { Leaderboard } from './leaderboard.ts';
import { mailboxOf } from './mail.ts';
import { Refusal } from './refusal.ts';

/**
 * Noon on the last day of a week: one day later, both the day and the week are over.
 */
const SUNDAY = new Date(2024, 5, 9, 12).getTime();
const options = { topScore: 1000, prizes: [{ upTo: 1, items: { coin: 500, jewel: 2 } }] };

function start(saved = { text: undefined as string | undefined, now: SUNDAY }) {
  const world = { now: () => saved.now, random: Math.random, after: () => () => {} };
  const archive = { read: () => saved.text, write: (text: string) => Object.assign(saved, { text }) };
  const server = new GameServer({ world, archive });
  return { saved, server, players: server.players, board: new Leaderboard(server, 'test', options) };
}

test('a score is kept over a restart, and moves from today to yesterday with the whole list', () => {
  const { saved, players, board } = start();
  const player = players.add();
  expect(board.ranking().own(player)).toMatchObject({ rank: 0, score: 0, award: '' });
  board.add(player, 1000.5);
  board.add(player, 0.5);
  // Fractions are floored only when read: 1000.5 + 0.5 gives 1001, where flooring each addend
  // would give 1000.
  const sunday = board.ranking();
  expect(sunday.own(player)).toMatchObject({ rank: 1, score: 1001, award: '2:500,1:2' });
  players.save();

  saved.now = daysLater(SUNDAY, 1);
  const next = start(saved);
  const same = next.players.byId(player.id)!;
  next.board.add(same, 7);
  expect(next.board.ranking('yesterday').rows).toEqual(sunday.rows);
  // Monday starts a new week, so only its 7 points count for the day and the week. Sunday's 1001
  // moves to last week, and all time has 1001 + 7.
  const periods = ['today', 'week', 'lastWeek', 'allTime'] as const;
  expect(periods.map((period) => next.board.scoreOf(same, period))).toEqual([7, 7, 1001, 1008]);
});

test('pages hold every player once, best first, and bad page numbers are refused', () => {
  const ranking = start().board.ranking();
  // 120 rows fill two pages of 50 and 20 places of the third; the fourth is empty.
  const rows = [1, 2, 3, 4].flatMap((page) => ranking.page(page, 50));
  expect(new Set(rows.map(({ userId }) => userId)).size).toBe(120);
  expect(rows).toEqual([...rows].sort((a, b) => b.score - a.score));
  for (const bad of [0, -1, 1.5, '1', undefined]) expect(() => ranking.page(bad, 8)).toThrow(Refusal);
  expect(() => ranking.page(1, 1e6)).toThrow(Refusal);
});

test.each([
  ['today', 2],
  ['week', 1],
] as const)('prizes for "%s" are mailed once, and only when the period is over', (period, mails) => {
  const { saved, server } = start();
  const board = new Leaderboard(server, period, { ...options, mail: { title: '测试榜', period } });
  const player = server.players.add();
  // Saturday, Sunday and Monday.
  for (const days of [-1, 0, 1]) {
    // The first score of a new day already settles finished periods, and the two logins must add
    // nothing. Saturday's prize comes on Sunday, and Sunday's on Monday: two mails by day, one by
    // week.
    saved.now = daysLater(SUNDAY, days);
    board.add(player, 5000);
    server.events.emit('login', { player });
    server.events.emit('login', { player });
  }
  expect(mailboxOf(player).mails.map(({ attachment }) => attachment)).toEqual(
    Array(mails).fill({ coin: 500, jewel: 2 }),
  );
});

test('a runner-up who comes back weeks later is ranked behind the winner, who has played on', () => {
  const { saved, server } = start();
  const board = new Leaderboard(server, 'late', { ...options, mail: { title: '测试榜', period: 'today' } });
  const [winner, runnerUp] = [server.players.add(), server.players.add()];
  board.add(winner, 6000);
  board.add(runnerUp, 5000);
  saved.now = daysLater(SUNDAY, 16);
  // This score drops the winner's Sunday, which is over 14 days old. Both players must be settled
  // before that, or the runner-up would rank first at the login below.
  board.add(winner, 1);
  server.events.emit('login', { player: runnerUp });
  expect([winner, runnerUp].map((player) => mailboxOf(player).mails.length)).toEqual([1, 0]);
});
