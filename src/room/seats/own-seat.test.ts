/*
 * Plays the player's own seat over a link that the tests control, and checks the messages it sends
 * and the state it ends in. A test takes a seat, touches it or delivers server messages by hand,
 * and moves time on with game.step. Each said() returns what was sent since the previous call and
 * starts afresh, so an extra call would empty a later check. Replies over the link come only when
 * a test delivers them, which lets timeouts run out.
 */
import { expect, test, vi } from 'vitest';
import type { HttpRequest } from '#engine';
import { CLOSE, gx } from '#framework';
import { CannonUpgradeMsg } from '#src/platform/account/messages.ts';
import { room, spawn } from '../../../test/fish-field.ts';
import { envelope } from '../../../test/local-server.ts';
import { useFakePopups } from '../../../test/popups.tsx';
import { sitter, takeSeat } from '../../../test/room-seats.ts';
import { CannonBrokenMsg, CannonLevelMsg } from '../messages/cannons.ts';
import type { Bullet } from '../weapons/bullet.ts';
import { onBulletHitDiceFish } from './dice-game.ts';

const ABOVE = { x: -340, y: 100 };
const ASIDE = { x: 0, y: -300 };

// The log counts shots between readings: one at the touch, four in the next 1.05 s, none in the
// second after the release, and one for both taps. The taps are 0.1 s apart, less than the quarter
// second or so between held shots.
test('a touch fires at once, and keeps firing while it is held', async () => {
  const { own, game, said } = await takeSeat();
  const shots = () => said().split('CannonFire').length - 1;
  await game.step(0.2);
  own.onTouchStart(ABOVE);
  const log = [shots()];
  await game.step(1.05);
  log.push(shots());
  own.onTouchMove(ASIDE);
  expect(own.cannon.rotation).toBeGreaterThan(45);
  own.onTouchEnd(ASIDE);
  await game.step(1);
  log.push(shots());
  // Of two quick taps, only the first one fires.
  own.onTouchStart(ABOVE);
  own.onTouchEnd(ABOVE);
  await game.step(0.1);
  own.onTouchStart(ABOVE);
  own.onTouchEnd(ABOVE);
  log.push(shots());
  expect(log).toEqual([1, 4, 0, 1]);
});

test('touches go to the prop or weapon of the highest priority', async () => {
  const { own, said } = await takeSeat();
  const taker = () => ({ onTouchStart: vi.fn(), onTouchMove: vi.fn(), onTouchEnd: vi.fn() });
  const [lock, drill] = [taker(), taker()];
  own.bindToucher(lock, 100);
  own.bindToucher(drill, 10);
  own.onTouchStart(ABOVE);
  // The lock leaves in the middle of the touch, so the drill gets the end of a touch whose start
  // it never saw. Takers must cope with that. Nothing is fired, because a taker had the touch
  // throughout.
  own.offBindToucher(lock);
  own.onTouchEnd(ABOVE);
  const calls = [lock.onTouchStart, drill.onTouchStart, drill.onTouchEnd].map(
    ({ mock }) => mock.calls.length,
  );
  expect([calls, said()]).toEqual([[1, 0, 1], '']);
});

test.each([
  ['takes the highest affordable level', { level: 100, coins: 65 }, 'CannonLevel 60'],
  ['is broke when no level is affordable', { level: 5, coins: 3 }, 'CannonBroken'],
])('a player short of coins %s', async (_, player, message) => {
  const { own, account, game, said } = await takeSeat([sitter(42, 0, player)]);
  // Unlocks the levels up to 100, so that the first case is about coins and not about a locked
  // level.
  account.cannonLevel = 100;
  await game.step(0.2);
  own.onTouchStart(ABOVE);
  // The level request waits 1 s for the notice to be read. With 65 coins the search goes down from
  // 100 and stops at 60; with 3 coins it finds no level and reports the seat as broken at once.
  await game.step(1.1);
  expect([said(), own.state.type]).toEqual([message, 'SUBING']);
  // Without a response, a later shot repeats the request.
  await game.step(6);
  expect(said()).toBe(message);
});

test('a player without coins is offered relief once per touch, until they can fire again', async () => {
  const { own, account, game, link } = await takeSeat([sitter(42, 0, { coins: 0 })]);
  const answer = vi.fn((_: HttpRequest) => envelope({ code: 200, data: { mark: 0, canRevive: 500 } }));
  game.world.servers = { answer, accept() {} };
  // Answers at once, so that the test doesn't wait for a shop popup to be closed.
  vi.spyOn(gx.PopupManager, 'showShopPopWhenBroken').mockImplementation((_, done) => done(false));
  await game.step(0.2);
  link.deliver(CannonBrokenMsg, { place: 0 });
  await game.step(0.2);
  for (let touch = 0; touch < 2; touch++) {
    own.onTouchStart(ABOVE);
    for (let time = 0; time < 1; time += 0.1) {
      own.onTouchMove(ASIDE);
      await game.step(0.1);
    }
  }
  // One request comes from entering the broken state and one from each of the two touches,
  // although each touch is held for about ten moves.
  expect(answer.mock.calls.filter(([{ url }]) => url.endsWith('canRevive'))).toHaveLength(3);
  expect(game.find('ReliefBagPop')).toBeDefined();
  account.coins = 5;
  // Coins that cover only a lower level lead from BROKEN to SUBING, which asks for that level
  // after 1 s. The level delivered next enables the seat.
  await game.step(1.2);
  link.deliver(CannonLevelMsg, { place: 0, level: 5 });
  expect(own.state.type).toBe('ENABLE');
});

test('a locked level is bought once, however long the touch is held', async () => {
  const { own, account, game, link, said } = await takeSeat([sitter(42, 0, { level: 50 })]);
  account.cannonConfig.data = [60, 70].map((grade) => ({ grade, diamond: 2, coin: 0 }));
  own.onAddLevel();
  expect([own.level, own.state.type]).toEqual([60, 'LOCKED']);
  const hold = async () => {
    own.onTouchStart(ABOVE);
    own.onTouchMove(ASIDE);
    await game.step(1);
  };
  await hold();
  await hold();
  expect(said()).toBe('CannonUpgrade');
  // LOCKED ends only when the account's cannon level reaches the seat's. The response below
  // carries no property changes, so the test sets the level itself.
  account.cannonLevel = 60;
  link.deliver(CannonUpgradeMsg, { propertyChange: [], boxAward: [], props: [] });
  await game.step(0.5);
  expect(said()).toBe('CannonLevel 60');
  link.deliver(CannonLevelMsg, { place: 0, level: 60 });
  expect(own.state.type).toBe('ENABLE');
});

test("during a prize's show, only hits of earlier shots count; it ends even if the message about its end is lost", async () => {
  const { own, account, layer, game, seats, said } = await takeSeat(undefined, {
    fishes: [spawn(3, 'fish_shayu')],
  });
  const shoot = () => own.cannon.fireAngle(0)!;
  const hitWith = (bullet: Bullet) => own.bulletHitFish(bullet, layer.fishes[0]!);
  const earlier = shoot();
  own.fakeShooting = true;
  const blank = shoot();
  for (const bullet of [earlier, blank]) hitWith(bullet);
  expect(said()).toBe('CannonFire 0, BulletHitFish 3 0 10');
  own.fakeShooting = false;
  // A bullet is marked blank when it is fired, so it stays worthless after the show has ended.
  hitWith(blank);
  own.clearBullets();
  expect(said()).toBe('');

  own.fakeShooting = true;
  account.coins = 5000;
  const coins = [own.coins];
  // Long enough for the seat to end the show by itself. Until then it shows the old 1000 coins,
  // though the account already holds 5000.
  await game.step(31);
  coins.push(own.coins);
  expect(coins).toEqual([1000, 5000]);
  hitWith(shoot());
  expect(said()).toBe('CannonFire 0, BulletHitFish 3 0 10');
  own.fakeShooting = true;
  // A reconnection ends the show too, so the next shot is sent and its hit counts.
  seats.onReconnectMsg(room([], { roomPlayers: [sitter(42, 0)] }));
  hitWith(shoot());
  expect(said()).toBe('CannonFire 0, BulletHitFish 3 0 10');
});

test('a dice fish starts one game at a time, which ends with its seat', async () => {
  const { own, enter, game, said } = await takeSeat();
  const opened = useFakePopups(['FishDicePop']);
  const award = { coins: 900, jewels: 5, gainCoins: 50 };
  for (const [hasWon, message] of [
    [true, 'DiceAward'],
    [undefined, ''],
  ] as const) {
    onBulletHitDiceFish(own, award);
    // The second catch finds the game already on the seat and starts no other, so the popup opens
    // once, with the stake of 50.
    onBulletHitDiceFish(own, award);
    await game.step(1.5);
    game.find('FishDicePop')!.emits(CLOSE, hasWon);
    // Gives the closed game time to remove itself from the seat; otherwise the next round would
    // start none.
    await game.step(0.5);
    expect([opened.splice(0), said()]).toEqual([['FishDicePop', 50], message]);
  }
  onBulletHitDiceFish(own, award);
  await game.step(1.5);
  expect(game.find('FishDicePop')).toBeDefined();
  // Entering again replaces the seat, which closes the popup without a win, so no award is
  // requested.
  enter();
  await game.step(0.5);
  expect([game.find('FishDicePop'), said()]).toEqual([undefined, '']);
});
