/*
 * Feeds server messages to the seats of a test room and checks what the seats then hold, show and
 * pay. `takeSeat` builds the room; the helpers below deliver a list of players or a bullet's hit
 * over its link. Several outcomes depend on elapsed time, so the tests move the clock with
 * `game.step`, and the order of messages and steps is part of what they check.
 */
import { expect, test, vi } from 'vitest';
import { stage } from '#engine';
import { BREAKOFF, gx } from '#framework';
import { spawn } from '../../../test/fish-field.ts';
import { sitter, takeSeat } from '../../../test/room-seats.ts';
import { FortunateMsg } from '../messages/bonuses.ts';
import { CannonFireMsg } from '../messages/cannons.ts';
import { ChangeRoomMsg } from '../messages/entry.ts';
import { BulletHitFishMsg } from '../messages/fish.ts';
import type { RoomPlayer } from '../messages/players.ts';
import { ROBOT_CONTROL, ROBOT_RELEASE } from './events.ts';
import type { HitResult } from './hit-result.ts';

type Room = Awaited<ReturnType<typeof takeSeat>>;

/**
 * Delivers the whole list of seated players, not a difference: whoever is left out of a call has
 * left their seat.
 */
const change = ({ link }: Room, ...roomPlayers: RoomPlayer[]) =>
  link.deliver(ChangeRoomMsg, { roomPlayers, playerExtras: [], playerFights: [], godPlayers: [] });

/**
 * The defaults describe a miss that gains nothing. `answer` is spread last, so a test names just
 * the fields it needs to change.
 */
const hit = ({ link }: Room, answer: Partial<HitResult>) =>
  link.deliver(BulletHitFishMsg, { fishOrder: 0, gainCoins: 0, isCaught: 0, jewels: 5, ...answer } as never);

// The slots stay in place order. Seen from place 2 both signs flip, so that place's own slot moves
// from (-340, 360) to (340, -360), the bottom of the screen.
test.each([
  [0, ['-340 -360', '340 -360', '-340 360', '340 360']],
  [2, ['340 360', '-340 360', '340 -360', '-340 -360']],
])('from place %i the player’s seat is shown at the bottom', async (place, expected) => {
  const { seats } = await takeSeat([sitter(42, place)]);
  const slots = seats.batterys!.map(
    ({
      assets: {
        showPosition: { x, y },
      },
    }) => `${x} ${y}`,
  );
  expect(slots).toEqual(expected);
});

test('a seat that slides in while the screen is resized ends at the new edge', async () => {
  const room = await takeSeat([sitter(42, 0)]);
  change(room, sitter(42, 0), sitter(7, 3));
  // Only part of the slide has run when the resize comes. Seat 3 is at the top, at y 360 in the
  // default window; the 4:3 window is taller for its width and puts that edge at 480.
  await room.game.step(0.1);
  stage.resize(1024, 768);
  await room.game.step(0.5);
  expect(room.seats.batterys![3]!.node.y).toBeCloseTo(480);
});

test('a new player appears after the previous one has left, unless they have left too', async () => {
  const room = await takeSeat([sitter(42, 0), sitter(7, 1)]);
  const seat = room.seats.batterys![1]!;
  // Puts a bullet in flight, so that the later check for an empty list proves that the change of
  // players removed it.
  seat.cannon.shoot();
  const log: unknown[] = [];
  const note = () => log.push(seat.data?.id);
  change(room, sitter(42, 0), sitter(8, 1));
  // Taken straight after the change, this logs undefined: player 7 is gone, and player 8 is seen
  // only after the next step.
  note();
  await room.game.step(0.35);
  note();
  expect(seat.bullets).toEqual([]);
  // The next player is replaced before sitting down, and the replacement leaves too.
  change(room, sitter(42, 0), sitter(9, 1));
  // This is shorter than the 0.35 seconds after which player 8 was seen, so 9 is still waiting
  // when 10 takes over and never shows up in the log.
  await room.game.step(0.1);
  change(room, sitter(42, 0), sitter(10, 1));
  await room.game.step(0.35);
  note();
  change(room, sitter(42, 0), sitter(11, 1));
  await room.game.step(0.1);
  change(room, sitter(42, 0));
  await room.game.step(0.35);
  note();
  expect(log).toEqual([undefined, 8, 10, undefined]);
});

test('a shot’s cost depends on the level and the running prop', async () => {
  const { own, account } = await takeSeat();
  const costs = () => [own.level, own.costs];
  // With this prop running a shot costs double, so level 20 costs 40.
  own.onUseProp({ propId: 23, propTime: 30 });
  own.onLevelChange(20);
  expect(costs()).toEqual([20, 40]);
  own.locate!.cleanButton();
  // The entered room caps the level at 50, so the request for 100 yields 50. The prop has been
  // ended by then, and the cost equals the level again.
  account.roomConfig.data = [{ id: 1, enterMaxBatteryLv: 50 } as never];
  account.roomConfig.enterRoomId = 1;
  own.onLevelChange(100);
  expect(costs()).toEqual([50, 50]);
  expect(own.cannon.getSkin()).toEqual(own.cannon.skinBase);
  gx.SceneManager.roomData = { isFightRoom: true, type: 'daily' };
  expect(own.costs).toBe(0);
});

test('a catch pays its catcher once, and only after the first two seconds', async () => {
  const room = await takeSeat([sitter(42, 0), sitter(7, 1)], {
    fishes: [spawn(5, 'fish_shayu', { time: 90 })],
  });
  const { seats, game, own } = room;
  // Kills a caught fish as soon as its result arrives, so the second catch of fish 5 finds it
  // already dying.
  const onBulletHitFish = vi.fn(({ fish, isCaught }: HitResult) => isCaught && fish.showDie());
  Object.assign(gx, { AwardManager: { onBulletHitFish } });
  const totals = () => [own.coins, seats.batterys![1]!.coins];
  hit(room, { place: 1, fishId: 5, coins: 1 });
  expect(totals()).toEqual([1000, 1000]);
  await game.step(2);
  // `coins` is the new balance, not a gain. The miss sets seat 1 to 990 and the first catch sets
  // seat 0 to 1500. The second catch of fish 5 and the hit on fish 6, which isn't in the room,
  // change no balance and don't reach the stub.
  hit(room, { place: 1, fishId: 5, coins: 990 });
  hit(room, { place: 0, fishId: 5, coins: 1500, isCaught: 1 });
  hit(room, { place: 1, fishId: 5, coins: 1490, isCaught: 1 });
  hit(room, { place: 1, fishId: 6, coins: 2 });
  expect(totals()).toEqual([1500, 990]);
  expect(onBulletHitFish).toHaveBeenCalledTimes(2);
  expect(room.account.coins).toBe(1500);
});

test('other seats fire on the server’s message, top seats downwards', async () => {
  const { link, seats, game } = await takeSeat([sitter(42, 0), sitter(7, 2, { coins: 15 })]);
  await game.step(2);
  const fire = (place: number) => link.deliver(CannonFireMsg, { place, rotation: 30 });
  // The player's own seat ignores the server's message, so its bullet count stays at 0.
  fire(0);
  fire(2);
  const [own, , other] = seats.batterys!;
  expect([own!.bullets.length, other!.bullets.length]).toEqual([0, 1]);
  expect(other!.bullets[0]!.speed.y).toBeLessThan(0);
  // At level 20 a shot costs more than the 15 coins of this seat, so `fire` in its enabled state
  // returns nothing and the count stays at 1.
  other!.onLevelChange(20);
  fire(2);
  expect(other!.bullets).toHaveLength(1);
});

test('the player with the highest id drives the robots', async () => {
  const room = await takeSeat([sitter(42, 0), sitter(-3, 1)]);
  const log: string[] = [];
  for (const news of [ROBOT_CONTROL, ROBOT_RELEASE]) {
    room.seats.batterys![1]!.node.on(news, () => log.push(news));
  }
  // Player 99 outranks 42, which releases the robot here; 42 takes it back once 99 has left, and
  // the broken connection releases it again.
  change(room, sitter(42, 0), sitter(-3, 1), sitter(99, 2));
  change(room, sitter(42, 0), sitter(-3, 1));
  room.link.node.emits(BREAKOFF);
  expect(log).toEqual([ROBOT_RELEASE, ROBOT_CONTROL, ROBOT_RELEASE]);
});

test('a fortune prize is paid to every player that it names', async () => {
  const { link, seats } = await takeSeat([sitter(42, 0), sitter(7, 1), sitter(8, 3)]);
  // Payment goes by place: the shared `userId` matches no sitter. Place 1 rises by 30 to 1030 and
  // place 3 by 50 to 1050, while the empty place 2 stays at 0 despite its 40.
  const infos = [0, 30, 40, 50].map((gainPearl, place) => ({ place, userId: 1, gainPearl }));
  link.deliver(FortunateMsg, { infos });
  expect(seats.batterys!.map(({ coins }) => coins)).toEqual([1000, 1030, 0, 1050]);
});
