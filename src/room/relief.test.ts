/*
 * Drives a client in a room of the simulated server until a tap on the field finds the player out
 * of coins, then follows what is offered: free coins, or the panel of an unused warhead. The
 * balance exists twice, in the server's player and in the client's account, so both are lowered
 * before each tap.
 */
import { expect, test, vi } from 'vitest';
import { gx } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { enterRoom, RoomServer } from '../../test/room.ts';

test('a player who runs out of coins gets relief, up to the daily limit', async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  const { game, account, player } = await enterRoom(new RoomServer());
  // Neither can be turned into coins by a player who has none.
  player.change({ warheadChuJi: 1, pearl: 500 });
  // The server takes a difference and the client a total: with 5003 coins, a change of -2000 -
  // 3000 leaves 3 on both sides.
  const loseAll = () => {
    player.change({ coin: 3 - player.coins });
    account.coins = 3;
  };
  for (const _ of [1, 2, 3]) {
    loseAll();
    game.tap({ x: 0, y: 100 });
    await game.closePopups({ except: 'ReliefBagPop' });
    await game.until(() => game.find('ReliefBagPop'));
    await game.press('领取', 0);
    await game.until(() => game.texts().includes('成功领取5000金币') && !game.find('ReliefBagPop'));
    expect([account.coins, player.coins]).toEqual([5003, 5003]);
    await game.step(3);
  }
  loseAll();
  game.tap({ x: 0, y: 100 });
  await game.until(() => game.texts().includes('复活基金次数已用完'));
});

test('a warhead that can be fired in the room comes before relief', async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  const rich = (player: Player) => {
    player.cannonLevel = 50;
    player.change({ coin: 20_000, warheadChuJi: 1 });
    player.preferences.GOLD_EXCHANGE_GUIDE = 1;
  };
  const { game, account, player } = await enterRoom(new RoomServer(), 8, rich);
  const panel = gx.scene.ControlManager.menuLayer!.warheadPanel!.foldPanel;
  await game.until(() => panel.isOpenStatus);
  // The panel is open after entry. Unless it is folded first, the last check would pass without
  // the tap having opened it.
  panel.hidePanel();
  player.change({ coin: 3 - player.coins });
  account.coins = 3;
  game.tap({ x: 0, y: 100 });
  await game.see('未达救济金领取条件:有弹头未使用,请先使用弹头');
  expect(panel.isOpenStatus).toBe(true);
});
