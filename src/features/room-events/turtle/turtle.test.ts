/*
 * Checks the turtle from its summoning to its prize, in room 7. The first test opens the ball game
 * alone with a given score; the others catch a turtle and follow the payout, also through a
 * reconnect and for another player. They watch `fakeShooting`, which stays set on the own cannon
 * until the prize is paid, and the `roomShadow` node, which must be gone at the end.
 * `expectInSync` then compares the client with the server.
 */
import { expect, test, vi } from 'vitest';
import { Digits, type Node } from '#engine';
import { gx, Prefaber } from '#framework';
import { propIds } from '#server/kit/player.ts';
import { makeVeteran } from '#server/kit/veteran.ts';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { Angler } from '../../../../test/angler.ts';
import { catchFish, summon } from '../../../../test/catching.ts';
import { RoomServer } from '../../../../test/room.ts';
import { arriveInRoom, expectInSync } from '../../../../test/session.ts';
import type { AwardTortoisePop } from './AwardTortoisePop.tsx';

/**
 * Reads the digits from left to right by the position of their parents, because the order of the
 * components need not be the order on screen.
 */
const shownDigits = (pop: Node) =>
  pop
    .find('digits')!
    .getComponentsBelow(Digits)
    .sort((a, b) => a.node.parent!.x - b.node.parent!.x)
    .map(({ string }) => string)
    .join('');

// The presses reveal a score from its last digits: two show 21 of 54321. Short scores are filled
// up with zeros to four digits, so 7 ends as 0007.
test.each([
  [7, '07', '0007'],
  [54_321, '21', '54321'],
])('a score of %i shows %s after two presses, and %s in the end', async (score, pressed, all) => {
  const { game } = await arriveInRoom(7, { as: 'veteran' });
  const onResult = vi.fn();
  Prefaber('AwardTortoisePop')
    .attachTo(gx.scene.AwardManager.node, 3)
    .load((pop) => pop.init(score, true, onResult));
  const pop = await game.until(() => game.find('AwardTortoisePop'));
  const digits = () => shownDigits(pop.getScript<AwardTortoisePop>()!.game.result);
  await game.step(1);
  // Too early: picks are enabled only after the decoys, so this tap must not count.
  game.tap('ball9');
  await game.step(4);
  // The second tap on the same ball must not count either, which leaves two valid picks out of
  // four taps.
  for (const ball of ['ball0', 'ball0', 'ball7']) game.tap(ball);
  await game.step(2);
  expect(digits()).toBe(pressed);
  // The remaining balls are picked by the popup's timer, 15 seconds after `init`.
  await game.until(() => onResult.mock.calls.length);
  expect(digits()).toBe(all);
  await game.until(() => !pop.isValid);
  expect(onResult).toHaveBeenCalledOnce();
});

test('the horn brings a turtle that drives off award fish, and whose prize frees the seat', async () => {
  const session = await arriveInRoom(7, { as: 'veteran' });
  const { game, account, server, player } = session;
  gx.scene.WSLinkManager.send(CannonPropMsg, { propId: 81 });
  const turtle = await game.until(() => gx.scene.FishManager.getFishByName('fish_guichengxiang')[0]);
  // Called by the server while the turtle is around, so the client must drive this fish off
  // itself.
  server.game.rooms.seatOf(player)!.table.sea.call('fish_jinshayu');
  await game.step(3);
  const awardFish = gx.scene.FishManager.fishLayer.fishes.filter(({ info }) => info.type === 'AWARD');
  expect(awardFish.filter(({ timestamp }) => timestamp > 0)).toEqual([]);

  const { pearls } = account;
  await catchFish(session, turtle);
  await game.step(10);
  const own = gx.scene.CannonManager.own!;
  // The ball game is still open after 10 seconds, so the seat is still held and the prize isn't
  // shown yet.
  expect([own.fakeShooting, account.pearls]).toEqual([true, pearls]);
  await game.until(() => !own.fakeShooting, 16);
  expectInSync(session);
  // Just past the 4.5 seconds after which the payout removes the shadow. The popup has gone by
  // then, as its box clip takes 2.6.
  await game.step(4.6);
  expect([game.find('roomShadow'), game.find('AwardTortoisePop')]).toEqual([undefined, undefined]);
  // Award fish must be able to stay again, so the turtle's listener for new fish has to be gone.
  await summon(session, 'fish_jinshayu');
});

test('after a reconnect in the ball game hits count again, and the prize is not added twice', async () => {
  const server = new RoomServer();
  const session = await arriveInRoom(7, { as: 'veteran', server });
  await catchFish(session, await summon(session, 'fish_guichengxiang'));
  await session.game.step(2);
  // Breaks the connection while the ball game is open. The totals received on return may already
  // contain the prize, so the deferred payout must not add it once more.
  server.cut();
  await session.game.until(() => !gx.scene.CannonManager.own!.fakeShooting, 12);
  await session.game.until(() => !session.game.find('roomShadow'));
  expectInSync(session);
});

test("another player's turtle stands at the centre, ends in a small game at their seat, and pays only them", async () => {
  const session = await arriveInRoom(7, { as: 'veteran' });
  const { game, server, account } = session;
  const other = new Angler(server, makeVeteran(server.game.players.add())).enter(7);
  await game.step(2);
  other.send(CannonPropMsg, { propId: propIds.coral });
  const turtle = await game.until(() => gx.scene.FishManager.getFishByName('fish_guichengxiang')[0]);
  await game.step(2);
  expect(turtle.position).toMatchObject({ x: 0, y: 0 });
  const { pearls } = account;
  // Replaces only the player, so that the catch is the other angler's while the session stays the
  // own one.
  await catchFish({ ...session, player: other.player }, turtle);
  const pop = await game.until(() => game.find('AwardTortoisePop'));
  // Another seat's game is shown at a fifth of its size and doesn't darken the room.
  expect([pop.scale, game.find('roomShadow')]).toEqual([0.2, undefined]);
  // Nobody picks in this copy, so the limit has to cover the 15 seconds of the timer and the
  // opening of the box.
  await game.until(() => !pop.isValid, 30);
  const seat = server.game.rooms.seatOf(other.player)!;
  // The own pearls stay as they were, while the coins shown at the other seat match the server's.
  expect([account.pearls, gx.scene.CannonManager.getOccupied(seat.place)!.coins]).toEqual([
    pearls,
    seat.coins,
  ]);
  expectInSync(session);
});
