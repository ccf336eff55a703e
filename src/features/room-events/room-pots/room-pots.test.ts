/*
 * Plays a pot's first opening from the shots that trigger it to the payout, and checks which
 * server reply removes the pot.
 */
import { expect, test } from 'vitest';
import { gx } from '#framework';
import { fire } from '#server/room/shooting.ts';
import { potOpening } from '#server/tables/pots.ts';
import { envelope } from '../../../../test/local-server.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';

async function enter() {
  const session = await arriveInRoom(9, { as: 'veteran' });
  await session.game.until(() => session.game.find('RoomPotPanel'));
  return session;
}

// The cases cover no taps, one tap with the rest automatic, and a full set in which ball0 is
// tapped twice. None may change the payout.
test.each([
  ['nobody', []],
  ['the player and the automatic picks', ['ball3']],
  ['the player', ['ball0', 'ball0', 'ball1', 'ball2', 'ball3', 'ball4']],
])(
  'a first opening picked by %s pays once, frees the seat and brings the exchange button',
  async (_, taps) => {
    const session = await enter();
    const { game, server, player, account } = session;
    const seat = server.game.rooms.seatOf(player)!;
    const menu = gx.scene.ControlManager.menuLayer!;
    const own = gx.scene.CannonManager.own!;
    const { coins } = account;
    for (let shot = 0; shot < potOpening.firstAfter; shot++) fire(seat, 0);
    await game.until(() => game.find('ball0'));
    // Lets the entrance of 0.4 seconds finish, yet stays below the 1.5 seconds after which the
    // balls are picked automatically.
    await game.step(0.5);
    for (const ball of taps) game.tap(ball);
    await game.until(() => game.find('AnimRoomPotAward'));
    // While the win is being shown, the seat is still blocked, the balance is the old one and the
    // exchange button hasn't come.
    expect([own.fakeShooting, account.coins, menu.exchangeShopButtonNode]).toEqual([true, coins, undefined]);
    await game.until(() => !game.find('roomShadow'));
    await game.step(3);
    expect([own.fakeShooting, player.preferences.ROOM_POT_GUIDE]).toEqual([false, '1']);
    expect(menu.exchangeShopButtonNode).toBeDefined();
    // Each shot costs the seat's level and the win pays firstOdds times that level, so the net
    // gain is their difference times the level.
    expect(player.coins).toBe(coins + (potOpening.firstOdds - potOpening.firstAfter) * seat.level);
    expectInSync(session);
    await game.press('RoomPotPanel');
    await game.see(player.name);
  },
);

test('only the end message removes the pot', async () => {
  const { game, server } = await enter();
  // Read anew at each request, so changing it later changes the reply. The code is 500 both times,
  // which leaves the message alone to decide.
  let message = '服务器繁忙';
  server.intercept('GetPoolInfo', () => envelope({ code: 500, message }));
  await game.step(21);
  expect(game.find('RoomPotPanel')).toBeDefined();
  message = '当前房间没有奖池';
  await game.step(21);
  expect(game.find('RoomPotPanel')).toBeUndefined();
});
