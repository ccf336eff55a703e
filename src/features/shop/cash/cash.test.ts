/*
 * Drives the two withdrawal popups through a lobby session and checks their texts, the player's
 * balances and the requests sent. The master's reward is refused or paid according to its amount
 * and the account's binding, while the word collection's popup fetches its own share. Both
 * successful withdrawals go through the receiver step and end with a sync check.
 */
import { expect, test, vi } from 'vitest';
import { Popup } from '#framework';
import { REFRESH_REMIND } from '#platform';
import { countRequests, register, saveReceiver } from '../../../../test/prizes.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';

/**
 * The player holds the same `fen` that the popup is given, so balance and view agree from the
 * start. `remaining` records the detail of each REFRESH_REMIND event.
 */
async function openMasterReward(fen: number, isBound: boolean) {
  const session = await arriveInLobby({
    prepare(player) {
      player.change({ masterRedPacket: fen });
      if (isBound) register(player);
    },
  });
  const remaining = vi.fn();
  Popup('RedPacketPop').show((pop) => {
    pop.initRedPacketView({ propNum: fen }, true);
    pop.node.on(REFRESH_REMIND, ({ detail }) => remaining(detail));
  });
  await session.game.step(1);
  return { ...session, remaining };
}

// 4999 fen is 49.99 yuan, just below the limit; 5000 meets it, so only the missing binding is left
// to refuse.
test.each([
  [4999, true, '50元以上才能提现哦！'],
  [5000, false, '账号未绑定微信，详情请查看规则'],
])('%i fen (bound: %s) is refused with the rules and "%s"', async (fen, isBound, reason) => {
  const { game } = await openMasterReward(fen, isBound);
  await game.press('提现');
  expect(game.texts()).toEqual(expect.arrayContaining([reason, '规则说明']));
});

test('the master’s reward is withdrawn once, and then appears in the records', async () => {
  const session = await openMasterReward(5000, true);
  const { game, player, remaining } = session;
  const checks = countRequests(session, 'GetWeChatBindStatus');
  game.tap('提现');
  game.tap('提现');
  await game.see('领奖信息');
  await game.closePopups({ except: 'RedPacketPop' });
  // Two taps cause one binding check, and closing the form unsaved leaves the 5000 untouched.
  expect([checks.count, player.count('masterRedPacket')]).toEqual([1, 5000]);

  await game.press('提现');
  await saveReceiver(session);
  await game.see('提现成功,请留意微信信息！');
  expect(remaining.mock.calls).toEqual([[0]]);
  expectInSync(session);

  await game.step(1);
  Popup('RedPacketPop').show((pop) => pop.initRedPacketView({ propNum: 0 }, true));
  await game.press('记录');
  expect(game.texts('CashRecordPop')).toEqual(expect.arrayContaining(['50.00', '发放中']));
});

test("the word collection's share is fetched and withdrawn", async () => {
  const session = await arriveInLobby({ prepare: register });
  const { game, player } = session;
  player.change({ wordLao: 1, wordDong: 2, wordGuang: 1, wordRong: 1 });
  Popup('CollectWordRedPacketPop').show((pop) => pop.initWithUrl(1));
  await game.see('2.96');
  await game.press('提现');
  await saveReceiver(session);
  await game.see('提现成功,请留意微信信息！');
  // One of each word is spent, so two wordDong become 1.
  expect([player.count('wordLao'), player.count('wordDong')]).toEqual([0, 1]);
  expectInSync(session);
});
