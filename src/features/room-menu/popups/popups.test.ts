/*
 * Drives three of the popups through a simulated game session and checks what the player sees.
 * Each test enters a room first, then shows its popup and reads the texts or presses a button.
 */
import { expect, test } from 'vitest';
import { gx, Popup } from '#framework';
import { arriveInRoom } from '../../../../test/session.ts';
import { listFish } from './fish-table.ts';

test('the fish table lists the known fish by type and value', async () => {
  const { game } = await arriveInRoom(1);
  Popup('FishSpeciesPop').show();
  await game.see('哪吒');
  const fish = listFish();
  // Gives the popup time to add the rows that it builds after opening; the count below would fall
  // short without them.
  await game.step(0.2);
  expect(game.find('fishItemContainer')!.children).toHaveLength(fish.length);
  expect([...new Set(fish.map(({ type }) => type))]).toEqual(['BOSS', 'SPECIAL', 'AWARD', 'NORMAL']);
  // `slice(1)` shifts the indexes by one, so `fish[index]` is the fish just before the one being
  // compared.
  for (const [index, { type, value }] of fish.slice(1).entries()) {
    if (type === fish[index]!.type) expect(value).toBeLessThanOrEqual(fish[index]!.value!);
  }
  expect(game.texts('FishSpeciesPop')).toContain('65-390');
});

test('the invitation offers its room only after the opening animation', async () => {
  const { game, account } = await arriveInRoom(8, { as: 'veteran' });
  Popup('UnlockNewRoomPop').show((pop) => pop.init(9));
  await game.see('蓝洞深渊');
  expect(game.texts()).not.toContain('立即前往');
  await game.press('立即前往');
  await game.until(() => account.roomConfig.enterRoomId === 9 && gx.CannonManager?.own?.data);
});

test('a leaving newcomer is shown their phone credit in yuan', async () => {
  const { game } = await arriveInRoom(1, {
    // `change` takes a difference, so this brings the count to exactly 25, which the popup shows
    // as 2.5 yuan.
    prepare: (player) => player.change({ cardHF: 25 - player.count('cardHF') }),
  });
  let choice: string | undefined;
  Popup('HFExitGamePop').show(undefined, (result) => {
    choice = result;
  });
  await game.see('您通过捕鱼共获得了话费 2.5 元');
  await game.press('直接退出');
  expect(choice).toBe('exitGame');
});
