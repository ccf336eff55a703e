/*
 * Checks how bullets move, hit and return to the pool, by firing from a seat and stepping the
 * game's time. `own.bullets` holds the newest bullet first, which decides both who bounces and
 * which one a test picks. The stage size and `pictures.read` are shared state, so the tests that
 * change them put them back.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { pictures, stage } from '#engine';
import { spawn } from '../../../test/fish-field.ts';
import { takeSeat } from '../../../test/room-seats.ts';
import type { Fish } from '../fish/fish.ts';

test('a seat has eight bullets that bounce; older ones fly out', async () => {
  const { game, own } = await takeSeat();
  for (let i = 0; i < 10; i++) own.cannon.shoot();
  // New bullets go to the front of the list, so the last one is the first shot. With ten in
  // flight, indexes 8 and 9 no longer bounce.
  const first = own.bullets.at(-1)!;
  await game.step(1);
  expect(own.bullets).toHaveLength(8);
  expect(own.bullets).not.toContain(first);
  expect(own.cannon.shoot()).toBe(first);
});

test('in a corner a bullet flies back where it came from', async () => {
  const { own } = await takeSeat();
  const bullet = own.cannon.shoot();
  const { width, height } = stage.screenBoundingBox;
  bullet.follow({ x: bullet.position.x + 100, y: bullet.position.y + 100 });
  Object.assign(bullet.position, { x: width / 2 - 1, y: height / 2 - 1 });
  bullet.updates(0.1, true);
  const { position, speed, node } = bullet;
  expect(position).toEqual({ x: width / 2, y: height / 2 });
  // Each part of the speed is 960 × sin 45° ≈ 679, and both flip. The rotation goes from 45 to -45
  // at the side, then to -180 + 45 = -135 at the top.
  expect([speed.x, speed.y, node.rotation].map(Math.round)).toEqual([-679, -679, -135]);
});

test('above a home bar, bullets bounce off the edges that the player sees', async () => {
  onTestFinished(() => stage.resize(1280, 720));
  const { game, own } = await takeSeat();
  stage.resize(1688, 780, 94, 42);
  const bullet = own.cannon.shoot();
  bullet.follow({ x: bullet.position.x, y: 1000 });
  const reached: number[] = [];
  // `push` returns the array's new length, so this runs until 101 positions are recorded, not
  // until the bullet passes 100.
  await game.until(() => reached.push(bullet.position.y) > 100);
  const { y, height } = stage.screenBoundingBox;
  expect(own.bullets).toEqual([bullet]);
  expect([Math.min(...reached), Math.max(...reached)]).toEqual([y, y + height]);
});

test('a bullet hits the newest fish in its way, but not a dying one', async () => {
  const { game, layer, manager, own, said } = await takeSeat(undefined, {
    fishes: [spawn(1, 'fish_shayu', { time: 94 }), spawn(2, 'fish_shayu', { time: 94 })],
  });
  await game.step(0.1);
  manager.freezeFishes();
  const newest = layer.fishes[1]!;
  const shoot = () => {
    Object.assign(own.cannon.shoot().position, newest.position);
    return game.step();
  };
  // Both fish were spawned alike, so the first shot takes fish 2. Once that one is dying, the
  // second shot at the same spot takes fish 1.
  await shoot();
  newest.showDie();
  await shoot();
  expect(said()).toBe('BulletHitFish 2 0 10, BulletHitFish 1 0 10');
  expect(own.bullets).toEqual([]);
});

test('a bullet follows its fish out of the screen', async () => {
  const { game, own } = await takeSeat();
  const bullet = own.cannon.shoot();
  const position = { x: 2000, y: 0 };
  bullet.locateFish = {
    position,
    // The hit lies beyond the screen's edge, where a bullet without a fish to follow would already
    // have been reclaimed.
    checkHit: ({ x }: { x: number }) => x > 1500,
    showHit() {},
  } as unknown as Fish;
  await game.step(1.5);
  expect(bullet.position.x).toBeGreaterThan(700);
  await game.step(1);
  expect(own.bullets).toEqual([]);
});

test('bullets become visible again after their picture failed to load', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { game, own } = await takeSeat();
  const { read } = pictures;
  pictures.read = () => Promise.reject(new Error('offline'));
  own.onLevelChange(100);
  await game.step();
  const bullet = own.cannon.shoot();
  await game.step(11);
  pictures.read = read;
  expect(bullet.sprite.texture).toBeUndefined();
  own.clearBullets();
  // The pool hands back the same object, so `init` has to set its picture again.
  expect(own.cannon.shoot()).toBe(bullet);
  await game.step();
  expect(bullet.sprite.texture).toBeDefined();
});
