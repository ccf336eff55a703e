/*
 * Drives the effect manager in a simulated room and checks what the announcements show. Each test
 * gets a fresh room, and time passes only as the test steps the game or waits for a condition. The
 * tests cover queueing, the boss countdown and the callbacks at the end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { gx } from '#framework';
import { enterRoom } from '../../../test/room.ts';
import { sitter } from '../../../test/room-seats.ts';

let room: Awaited<ReturnType<typeof enterRoom>>;

beforeEach(async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  room = await enterRoom();
});

const shown = () => room.game.texts().filter((text) => text.includes('进场'));

test('VIPs are welcomed one after the other, by name', async () => {
  const { game } = room;
  for (const name of ['<size=99>大王', 'b', 'c']) gx.scene.EffectManager.onVipEnter(sitter(1, 1, { name }));
  // The first name comes back escaped, which proves that its markup is not applied.
  for (const name of ['&lt;size=99&gt;大王', 'b', 'c']) {
    await game.until(() => shown().length);
    expect(shown()).toEqual([`${name}<color=#FFEB00>进场</>`]);
    // Waits for the welcome to go before looking for the next, or the same one would be read
    // twice.
    await game.until(() => !shown().length);
  }
  // In a fight room a VIP gets no welcome.
  gx.SceneManager.roomData.isFightRoom = true;
  gx.scene.EffectManager.onVipEnter(sitter(1, 1));
  await game.step(1);
  expect(shown()).toEqual([]);
});

test('bosses that come together are announced one after the other', async () => {
  const { game } = room;
  const titles = ['扑克女王驾到', '海盗船长来袭'];
  gx.scene.EffectManager.onPokerBossComing();
  gx.scene.EffectManager.onPirateBossComing();
  for (const title of titles) {
    await game.see(title);
    // An exact match on one title also proves that the other boss is still waiting.
    expect(game.texts().filter((text) => titles.includes(text))).toEqual([title]);
  }
});

test('a boss is counted down until it leaves', () => {
  const { game } = room;
  // Sends the times in order and returns the timer's texts, or undefined when no timer exists.
  const count = (...times: number[]) => {
    for (const seconds of times) gx.scene.EffectManager.playBossTimer(seconds);
    return game.find('BossTimer') && game.texts('BossTimer');
  };
  expect(count(0)).toBeUndefined();
  expect(count(65.4)).toEqual(['01:05']);
  // Seconds are rounded down: 5.9 shows as 5.
  expect(count(5.9)).toEqual(['00:05']);
  // A running timer is removed once the time drops below zero.
  expect(count(3, -1)).toBeUndefined();
});

test('an announcement calls back when it ends', async () => {
  const { game } = room;
  const done = vi.fn();
  gx.scene.EffectManager.onMermaidComing(done);
  gx.scene.EffectManager.playLongZhu(done);
  gx.scene.EffectManager.playWarhead(29, { x: 0, y: 0 }, done);
  await game.step(0.5);
  // One mock serves all three announcements, so this shows that none has ended after half a
  // second, and the count of 3 below that each called back once.
  expect(done).not.toHaveBeenCalled();
  await game.step(4);
  expect(done).toHaveBeenCalledTimes(3);
  // Finished announcements must leave no nodes behind.
  expect(gx.scene.EffectManager.node.children).toEqual([]);
});
