/*
 * Checks how the resort's games are addressed, sorted, paged and guarded. The table test calls
 * addressOf directly, while the other two press buttons in a simulated lobby and read back what it
 * shows.
 */
import { expect, test } from 'vitest';
import { envelope, LocalServer } from '../../../../test/local-server.ts';
import { arriveInLobby } from '../../../../test/session.ts';
import { addressOf } from './games.ts';

test.each([
  ['https://a.test/game', 0, 'https://a.test/game?token=t%26&channel=7'],
  ['https://a.test/game?id=1#start', 1, 'https://a.test/game?id=1&token=t%26&vertical&channel=7#start'],
  ['http://a.test/game', 0, undefined],
  ['http://localhost.a.test/', 0, undefined],
  ['//a.test/game', 0, undefined],
  ['javascript:alert(1)', 0, undefined],
])('the address %s', (address, displayMode, full) => {
  expect(addressOf({ address, displayMode }, 't&', '7')).toBe(full);
});

test('seven games are sorted by their price on three pages, and the middle one has both arrows', async () => {
  const server = new LocalServer();
  // The game without a price counts as 0 and comes first. It has no condition text, so the first
  // page of three shows just two prices.
  const data = [6, 5, 4, undefined, 3, 2, 1].map((enterMinCoin) => ({
    icon: 'boat',
    address: '/',
    displayMode: 0,
    enterMinCoin,
  }));
  server.intercept('GetResortList', () => envelope({ code: 200, data }));
  const { game } = await arriveInLobby({ server });
  const pages = [];
  for (const button of ['度假村', 'btnNext', 'btnNext']) {
    await game.press(button);
    pages.push([
      game.find('btnLast')!.active,
      game.texts('ResortLayer').join('|'),
      game.find('btnNext')!.active,
    ]);
  }
  expect(pages).toEqual([
    [false, '金币 ：1|金币 ：2', true],
    [true, '金币 ：3|金币 ：4|金币 ：5', true],
    [true, '金币 ：6', false],
  ]);
});

test('a game opens its page only for a player who meets its conditions', async () => {
  const { game, server } = await arriveInLobby();
  await game.press('度假村');
  await game.press('珍珠消消乐');
  expect(game.texts()).toContain('炮等级不足，无法进入');
  await game.press('帆船大赛');
  await game.press('btnNext');
  await game.press('沉船寻宝');
  expect(game.texts()).toContain('金币不足，无法进入');
  // One page for three attempts: the two refused games must not have opened anything.
  expect(game.world.pages.map(({ url }) => server.game.showPage(url, false))).toEqual([
    expect.stringContaining('帆船大赛'),
  ]);
});
