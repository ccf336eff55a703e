import { expect, test, vi } from 'vitest';
import { enterRoom, RoomServer } from '../../test/room.ts';

test('a player who runs out of coins gets relief, up to the daily limit', async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  const { game, account, player } = await enterRoom(new RoomServer());
  const loseAll = () => {
    player.change({ coin: 3 - player.coins });
    account.coins = 3;
  };
  for (const _ of [1, 2, 3]) {
    loseAll();
    game.tap({ x: 0, y: 100 });
    await game.closePopups({ except: 'ReliefBagPop' });
    await game.until(() => game.find('ReliefBagPop'));
    game.tap('领取');
    await game.until(() => game.texts().includes('成功领取5000金币') && !game.find('ReliefBagPop'));
    expect([account.coins, player.coins]).toEqual([5003, 5003]);
    await game.step(3);
  }
  loseAll();
  game.tap({ x: 0, y: 100 });
  await game.until(() => game.texts().includes('复活基金次数已用完'));
});
