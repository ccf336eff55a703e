/*
 * Checks the running lock-on, rage and clone by delivering the server's messages by hand. `aim`
 * seats two players before three resting fish; `start` and `echo` play the server's part, while
 * `requested` and `said` read what the client sent. A state takes a target from the echo, not from
 * its own request, so a test has to echo fish ids before it can expect homing shots.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW } from '#engine';
import { room as entry, spawn } from '../../../test/fish-field.ts';
import { sitter, takeSeat } from '../../../test/room-seats.ts';
import { FishInfo } from '../fish/tables.ts';
import { CannonFireMsg, CannonLocateMsg, CannonPropMsg } from '../messages/cannons.ts';
import type { FishTarget } from '../messages/records.ts';
import { chooseCannon } from './clone.ts';

const [LOCATE, FREE_RAGE, FREE_CLONE] = [11, 23, 26];

/** The player at place 0 and another at place 2, with three fish that stand still: 2 is worth most, then 3. */
async function aim(third = 'fish_haigui') {
  const fishes = ['fish_hetun', 'fish_shayu', third].map((name, i) => spawn(i + 1, name, { time: 93 }));
  const sea = entry(fishes);
  const room = await takeSeat([sitter(42, 0, { coins: 100_000 }), sitter(50, 2)], { fishes });
  const { game, link, layer, manager } = room;
  await game.step(2.1);
  // Stopped after they have had time to swim in, so that they stay visible and remain valid
  // targets.
  for (const fish of layer.fishes) fish.stopped = true;
  // Fixes the order of worth that the automatic choice follows: 30 for fish 2, then 20 for fish 3.
  FishInfo.fish_shayu!.value = 30;
  FishInfo[third]!.value = 20;
  const send = vi.spyOn(link, 'send');
  return {
    ...room,
    sea,
    fish: (id: number) => manager.getFishById(id)!,
    start: (propId: number, place = 0) => link.deliver(CannonPropMsg, { place, propId, propTime: 20 }),
    // The spawned fish have the order 0. An id of -1 gets the order -1 as well, which marks a
    // cannon whose target doesn't change.
    echo: (ids: number[], place = 0) =>
      link.deliver(CannonLocateMsg, {
        place,
        targets: ids.map((fishId) => ({ fishId, fishOrder: Math.min(fishId, 0) })),
      }),
    /** The ids in the latest request for targets, if there was one since the last call. */
    requested() {
      // `splice` empties the spy's list, so a test can also call this just to discard earlier
      // requests.
      const request = send.mock.calls
        .splice(0)
        .filter(([message]) => message === CannonLocateMsg)
        .at(-1);
      return (request?.[1] as { targets: FishTarget[] } | undefined)?.targets.map(({ fishId }) => fishId);
    },
  };
}

test('lock-on fires only after the echo, moves on from a lost fish, and hands its fish to the next prop', async () => {
  const { game, own, fish, start, echo, requested } = await aim();
  start(LOCATE);
  await game.step(0.5);
  // Fish 2 has been requested but not echoed, so the state has no fish yet and its firing timer
  // doesn't run.
  expect([requested(), own.bullets.length]).toEqual([[2], 0]);
  echo([2]);
  const bullet = await game.until(() => own.bullets[0]);
  expect(bullet.locateFish).toBe(fish(2));
  // A caught fish is no longer valid. The next update frees the bullets that home on it and
  // requests the best of the rest, fish 3.
  fish(2).caught = true;
  await game.step();
  expect([requested(), bullet.locateFish]).toEqual([[3], undefined]);

  // Fish 1 is worth least, so a request for it can come from the remembered target but not from
  // the choice by worth.
  echo([1]);
  own.locate!.cleanButton();
  start(LOCATE);
  expect(requested()).toEqual([1]);
  echo([1]);
  own.locate!.cleanButton();
  // Just past the two seconds for which a target is remembered, so the choice goes by worth again.
  await game.step(2.1);
  start(LOCATE);
  expect(requested()).toEqual([3]);
});

test('after a reconnect, lock-on looks for the best fish once the sea is full again', async () => {
  const { game, manager, sea, start, echo, requested } = await aim();
  start(LOCATE);
  // Locked on 3, so that the later request for 2 proves a new choice.
  echo([3]);
  requested();
  manager.onReconnectMsg(sea);
  // The three fish return one per frame, so after two frames the queue isn't empty and nothing may
  // be requested.
  await game.step(2 / 60);
  expect(requested()).toBeUndefined();
  await game.step(0.1);
  expect(requested()).toEqual([2]);
});

test('a prop runs out in the background too', async () => {
  const { game, own, start } = await aim();
  start(LOCATE);
  await game.step(5);
  bus.emits(GAME_HIDE);
  // With the 5 seconds before, this exceeds the prop's 20.
  game.world.advance(30_000);
  bus.emits(GAME_SHOW);
  await game.step();
  expect([own.locate, own.toucher, game.find('LocateLine')]).toEqual([undefined, [], undefined]);
});

test('rage refuses a treasure box', async () => {
  const { game, own, fish, start, requested } = await aim('fish_baoxiang');
  start(FREE_RAGE);
  requested();
  own.locate!.onFishTouch(fish(3));
  await game.see('狂暴不可于宝箱，请选择其他鱼种');
  expect(requested()).toBeUndefined();
});

// The letters are the fish that the cannons hold, in order, with a dash for an idle one. Then come
// the touched fish and the index of the chosen cannon. In BMM, cannons 1 and 2 share M, so 1 can
// leave without M losing its last cannon.
test.each([
  ['an idle cannon first', 'M-B', 'A', 1],
  ['then the first on a shared fish', 'BMM', 'A', 1],
  ['but not one that shares the touched fish', 'AAB', 'A', 2],
  ['then the first on another fish', 'MAB', 'A', 0],
  ['none when all are on it', 'AAA', 'A', undefined],
])('clone gives a fish to %s', (_, targets, fish, cannon) => {
  const held = [...targets].map((target) => (target === '-' ? undefined : target));
  expect(chooseCannon(held, fish)).toBe(cannon);
});

test("the player's clone aims and pays for each cannon", async () => {
  const { game, own, fish, start, echo, requested, said } = await aim();
  start(FREE_CLONE);
  echo(requested()!);
  own.locate!.onFishTouch(fish(1));
  expect(requested()).toEqual([2, 1]);
  echo([2, 1]);
  said();
  await game.until(() => own.bullets.length);
  // One volley sends a message for each of the two cannons.
  expect(said().match(/CannonFire/g)).toHaveLength(2);
  await game.step(2);
  expect(new Set(said().match(/(?<=BulletHitFish )\d/g))).toEqual(new Set(['1', '2']));
});

test("another seat's props follow the server, outlast seat changes, and leave with their player", async () => {
  const { game, seats, link, fish, start, echo, said } = await aim();
  const other = seats.batterys![2]!;
  // Counted before any prop starts, to show at the end that no view is left behind.
  const nodes = seats.node.children.length;
  start(FREE_RAGE, 2);
  echo([1], 2);
  await game.step(0.5);
  // Another seat has no firing timer, so this message causes the one bullet.
  link.deliver(CannonFireMsg, { place: 2, rotation: 80 });
  expect(other.bullets.map(({ locateFish }) => locateFish)).toEqual([fish(1)]);
  expect(other.cannon.propSkin).toBeDefined();

  start(FREE_CLONE, 2);
  echo([1, 2, 3], 2);
  // The first cannon keeps fish 1, the second moves to 3, and the third loses its target because
  // no fish 99 is in the room.
  echo([-1, 3, 99], 2);
  seats.onChangeRoomMsg({ roomPlayers: [sitter(42, 0), sitter(50, 2), sitter(51, 3)] });
  expect(other.locate!.aims.map((state) => state.getLocateFish()?.data?.id)).toEqual([1, 3, undefined]);
  await game.step(0.25);
  // Copied while the player is still seated, so that the bullets can be examined after the seat is
  // cleared.
  const bullets = [...other.bullets];
  seats.onChangeRoomMsg({ roomPlayers: [sitter(42, 0)] });
  await game.step(2 / 60);
  expect([other.cannon.clones, other.cannon.propSkin]).toEqual([[], undefined]);
  expect([seats.node.children.length, bullets.filter(({ locateFish }) => locateFish)]).toEqual([nodes, []]);
  expect(said()).toBe('');
});
