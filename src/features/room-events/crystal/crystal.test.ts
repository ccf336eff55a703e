/*
 * Plays the crystal features through a simulated client and server: catching crystal fish, reading
 * the ranking and exchanging crystals. The helpers enter a room with exact balances and, for
 * exchanges, open the first offer. The tests then press buttons and compare the texts on screen
 * with the server's player. The last test checks the server's ranking alone, without a room.
 */
import { expect, test } from 'vitest';
import { gx } from '#framework';
import { dayOf, daysLater } from '#server/kit/days.ts';
import { Ranking } from '#server/kit/leaderboard.ts';
import type { Player } from '#server/kit/player.ts';
import { catchFish, summon } from '../../../../test/catching.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';
import { mergeAwards } from './CrystalExchangePop.tsx';

/**
 * Arrives in the room with exactly the given balances, whatever the sample player owned before.
 */
async function enter(crystals: number, tokens = 0, prepare?: (player: Player) => void) {
  const session = await arriveInRoom(3, {
    as: 'veteran',
    prepare(player) {
      // The change is given as differences, so the current count is subtracted: a wish for 350
      // with 20 in hand adds 330.
      player.change({
        magicCrystal: crystals - player.count('magicCrystal'),
        crystalToken: tokens - player.count('crystalToken'),
      });
      // Runs after the balances are set, so a test's own preparation has the last word.
      prepare?.(player);
    },
  });
  await session.game.step(2);
  return session;
}

async function openOffer(...args: Parameters<typeof enter>) {
  const session = await enter(...args);
  await session.game.press('兑换');
  await session.game.press('offer-1/choose');
  return session;
}

test('a crystal fish pays crystals and points in place of coins, and the first one is pointed out', async () => {
  // Without this preference the player counts as not yet guided, which the check for GuideTap
  // after the first catch depends on.
  const session = await enter(0, 0, (player) => delete player.preferences.GUIDE_CRYSTAL);
  const { game, player, server } = session;
  const coins = player.coins;
  await catchFish(session, await summon(session, 'fish_hongmojing'));
  const crystals = player.count('magicCrystal');
  expect([crystals > 0, player.coins < coins]).toEqual([true, true]);
  expect(game.texts('CrystalMenu')).toContain(`:${crystals}`);
  expect(game.find('CrystalMenu')!.find('node/GuideTap')).toBeDefined();
  await game.step(6);
  await catchFish(session, await summon(session, 'fish_hongmojing'));
  expect(game.find('CrystalMenu')!.find('node/GuideTap')).toBeUndefined();
  await game.step(5);
  expectInSync(session);

  await game.press('排行');
  // The own row shows 140 points for each crystal won. The player started with none, so the whole
  // balance counts.
  expect(game.texts('own')).toContain(String(player.count('magicCrystal') * 140));
  // The rows stay those of the day on which they were loaded.
  const yesterday = dayOf(daysLater(server.now, -1)).replaceAll('-', '.');
  // The date above was taken before this step. The popup must keep showing that date although the
  // server's day has moved on.
  server.advanceDays(1);
  await game.step(6);
  await game.press('昨日排行');
  expect(game.texts('HunterRankPop')).toContain(`排行时间：${yesterday}`);
  expect(game.find('own')).toBeUndefined();
});

test('the most that crystals and tokens allow is exchanged once, with a guaranteed warhead each', async () => {
  const session = await openOffer(350, 5);
  const { game, player } = session;
  const warheads = player.count('warheadChuJi');
  await game.press('最大');
  // Two taps in direct succession must lead to a single exchange, which the counts below prove.
  game.tap('兑换令兑换');
  game.tap('兑换令兑换');
  await game.until(() => !game.find('CrystalExchangePop'));
  // 350 crystals pay for three exchanges of 100, although five tokens would allow more. That
  // leaves 2 tokens and 50 crystals.
  expect([player.count('warheadChuJi') - warheads, player.count('crystalToken')]).toEqual([3, 2]);
  expect(game.texts('CrystalMenu')).toContain(':50');
  expectInSync(session);
});

// Each row holds the crystals, the extra taps on plus, the button to press, and the text or popup
// that must follow. None of these cases may spend a crystal.
test.each([
  [99, 0, 'minus', '兑换数量不能小于一个哦!'],
  [99, 0, '次数兑换', '您的魔晶余额不足'],
  [9000, 12, '次数兑换', '今日兑换次数已用完，明日再来哦'],
  [100, 0, '兑换令兑换', 'GameChargePop'],
])('with %i crystals and %i more, %s leads to %s', async (crystals, more, button, outcome) => {
  const { game, player } = await openOffer(crystals);
  for (let tap = 0; tap < more; tap++) await game.press('plus', 0.1);
  await game.press(button, 0.3);
  // The outcome may be the name of a node, such as GameChargePop, or a message on screen, so both
  // are looked up.
  await game.until(() => game.find(outcome) ?? game.texts().includes(outcome));
  expect(player.count('magicCrystal')).toBe(crystals);
});

test('an exchange that the server refuses can be tried again', async () => {
  const { game, player } = await openOffer(100);
  // Takes one crystal from the server's player behind the client's back, so that the first attempt
  // fails on 99. Giving it back lets the second attempt succeed.
  player.change({ magicCrystal: -1 });
  await game.press('次数兑换');
  player.change({ magicCrystal: 1 });
  await game.press('次数兑换');
  expect([player.count('magicCrystal'), gx.account.crystalConfig.amount]).toEqual([0, 0]);
  const items = [3, 32, 2, 3].map((propId) => ({ propId, propNum: 5 }));
  expect(mergeAwards(items)).toEqual([
    { propId: 3, propNumAdd: 1 },
    { propId: 2, propNumAdd: 5 },
  ]);
});

test('a place wins its prize only with its tier’s minimum score', () => {
  // Both places fall in the tier that reaches up to place 2, but 99 misses its minimum of 100 and
  // gets an empty award.
  const scores = [100, 99].map((score, id) => ({ player: { id, name: '', head: '' }, score }));
  const { rows } = new Ranking(scores, [{ upTo: 2, minScore: 100, items: { coin: 7 } }]);
  expect(rows.map(({ award }) => award)).toEqual(['2:7', '']);
});
