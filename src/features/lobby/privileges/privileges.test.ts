/*
 * Checks the privileges at two depths. A table of cases calls `salaryOf` directly with one made-up
 * level, while the other tests open the popup in a lobby session, against a local server whose
 * days can be advanced and whose replies can be replaced.
 */
import { expect, test } from 'vitest';
import { gx, Linker, Popup } from '#framework';
import { addPrestige } from '#server/features/privileges.feature.ts';
import { expectError } from '../../../../test/faults.ts';
import { envelope } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';
import { salaryOf } from './salary.ts';

/**
 * The coins are the entry "2:28000", deliberately second here, so a reader that took the first
 * entry would fail.
 */
const levels = [
  { level: 5, runningWater: 1e8, weekAward: '1:10,2:28000', weekRunningWater: 560_000, monthRunningWater: 0 },
];

// Full pay is 28,000 for 560,000 prestige, so 400,000 earns 20,000. Once that is claimed, this
// week's 100,000 counts and gives 5,000. Level 5 has no successor, and `nextFull` then repeats its
// own 28,000.
test.each([
  [
    'claimable',
    { beforeWeek: '400000&0' },
    { isDue: true, coins: 20_000, prestige: 400_000, nextFull: 28_000 },
  ],
  ['claimed', { beforeWeek: '400000&1', week: '100000&0' }, { isDue: false, coins: 5000 }],
  ['capped', { beforeWeek: '900000&0' }, { coins: 28_000, prestige: 560_000 }],
  ['without a last week', {}, { isDue: false, coins: 0 }],
  ['of a level without a row', { level: 9, beforeWeek: '400000&0' }, { full: 0, coins: 0, required: 0 }],
])('a salary that is %s', (_, record, salary) => {
  expect(salaryOf('week', { level: 5, ...record }, levels)).toMatchObject(salary);
});

test('prestige earns level awards, and a salary that is paid once in the next week or lapses', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const open = async () => {
    await game.closePopups();
    Popup('AccountRightsPop').show();
    await game.step(2);
    return game.texts('week');
  };
  // Noted before any prestige is added. The later comparison with `coins + 5000` thus also shows
  // that level awards go to the mailbox and not straight to the balance.
  const { coins } = player;
  addPrestige(server.game, player, 6_000_000);
  expect(mailsOf(player, '账号特权升级奖励')).toHaveLength(2);
  expect(await open()).toContain('下周可领金币：5000');

  server.advanceDays(7);
  addPrestige(server.game, player, 100_000);
  expect(await open()).toContain('当前可领金币：5000');
  await game.press('week/ClaimButton/face');
  expect(game.texts('week')).toContain('下周可领金币：500');
  // Sent directly, since the button is locked after the claim. The server has to refuse the second
  // payment itself.
  Linker('GetAccountPrivilegesAward', { type: 1 }).request();
  await game.see('暂时没有可领取的俸禄');
  expect(player.coins).toBe(coins + 5000);
  expectInSync(session);

  // Two weeks on, the last week is one without shots, so the unclaimed 500 has lapsed.
  server.advanceDays(14);
  expect(await open()).toContain('下周可领金币：0');
});

test('an empty list of levels is not kept on the device', async () => {
  const { game, server } = await arriveInLobby();
  server.intercept('GetAccountPrivilegesConfig', () => envelope({ code: 200, data: { config: [] } }));
  // Sorting spreads the usable rows, which fails for an empty list before anything is stored.
  expectError(/not iterable/);
  Popup('AccountRightsPop').show();
  await game.step(2);
  server.intercept('GetAccountPrivilegesConfig');
  await game.closePopups();
  Popup('AccountRightsPop').show();
  await game.see('下周可领金币：0');
  expect(gx.GameManager.getLocalStorage('ACCOUNT_PRIVILEGES_CONFIG')).toContain('runningWater');
});
