/*
 * Tests how the members of one spawn behave together in a field: queues, formations and shoals.
 * `enterField` supplies the field with its first spawns, `game.step` advances it, and `swimming()`
 * lists the active fish as spawn id and order, such as "1.1". The expected lists follow from each
 * member's delay after the spawn time.
 */
import { expect, test } from 'vitest';
import { Emitter, stage } from '#engine';
import { gx } from '#framework';
import { CAN_CALL_QUEEN, CANNOT_CALL_QUEEN } from '#platform';
import { enterField, spawn } from '../../../test/fish-field.ts';

// Members start 2 s apart, so after 3 s orders 0 and 1 swim, order 2 follows in 1 s and order 3 in
// 3 s. Dead members leave gaps; the others keep their order and start time.
test.each([
  { dead: [], seen: ['1.0 1.1', '1.0 1.1 1.2', '1.0 1.1 1.2 1.3'] },
  { dead: [0, 3], seen: ['1.1', '1.1 1.2', '1.1 1.2'] },
])('a queue that started 3 s ago continues without $dead', async ({ dead, seen }) => {
  const { game, layer, swimming } = await enterField([spawn(1, 'fish_zlfangyu', { time: 97, dead })]);
  const log = [swimming()];
  for (let i = 0; i < 2; i++) {
    await game.step(i ? 2 : 1);
    log.push(swimming());
  }
  expect(log).toEqual(seen);
  expect(layer.fishes).toHaveLength(4 - dead.length);
  // Adding back each member's delay gives the age of the spawn: 3 s at first plus 3 s of steps.
  const ages = layer.fishes.map(({ order, timestamp }) => Math.round(timestamp + order * 2));
  expect(new Set(ages)).toEqual(new Set([6]));
});

test('a freeze delays the rest of a queue', async () => {
  const { game, manager, swimming } = await enterField([spawn(1, 'fish_zlfangyu')]);
  await game.step(1);
  manager.playFreeze(3);
  // The freeze takes 3 of these 3.5 s, so the second fish, due after 2 s, is still 0.5 s away.
  await game.step(3.5);
  expect(swimming()).toBe('1.0');
  await game.step(0.7);
  expect(swimming()).toBe('1.0 1.1');
});

test('a group keeps its formation without the members that were caught', async () => {
  const { layer, swimming } = await enterField([
    spawn(1, 'fish_ghetun', { time: 90 }),
    spawn(2, 'fish_ghetun', { time: 90, dead: [0, 4] }),
  ]);
  expect(swimming()).toBe('1.0 1.1 1.2 1.3 1.4 2.1 2.2 2.3');
  // Serves as the reference for both groups, which share path and age, as the second group's own
  // middle fish is dead.
  const [middle] = layer.fishes.filter(({ data, order }) => data?.id === 1 && order === 0);
  for (const { order, position, offset } of layer.fishes) {
    expect(position.x - middle!.position.x, `${order}`).toBeCloseTo(offset.x, 0);
    expect(position.y - middle!.position.y, `${order}`).toBeCloseTo(offset.y, 0);
  }
});

// At 10 s, four streams with a delay of 1 s have 11 fish each, and the sharks, 5 s apart, have 3.
// At 60 s the carrier is past its 58 s swim, so no shoal starts.
test.each([
  { age: 0, members: 5, banners: 1 },
  { age: 10, members: 4 * 11 + 3, banners: 1 },
  { age: 12, members: 4 * 13 + 3, banners: 0 },
  { age: 60, members: 0, banners: 0 },
])('a shoal that is $age s old has $members active fish', async ({ age, members, banners }) => {
  const { game, manager, layer, swimming } = await enterField([spawn(1, 'fish_shayu', { time: 80 })]);
  const log: string[] = [];
  const account = new Emitter().on(CANNOT_CALL_QUEEN, () => log.push('busy'));
  gx.AccountManager = account.on(CAN_CALL_QUEEN, () => log.push('free')) as never;
  gx.EffectManager = { onShoalComing: () => log.push('banner') } as never;
  manager.onRefreshFishMsg({
    timestamp: 100,
    fishes: [spawn(2, 'fish_shoal_1', { type: 4, time: 100 - age }), spawn(3, 'fish_shayu')],
  });
  await game.step(0.1);
  const isPassing = members > 0;
  expect(manager.isState(manager.STATE.SHOAL)).toBe(isPassing);
  expect(log).toEqual(isPassing ? ['busy', ...Array(banners).fill('banner')] : ['free']);
  // Leaves out members still waiting for their turn, and the carrier, which is marked as caught
  // from the start.
  expect(layer.fishes.filter((fish) => fish.data!.id === 2 && fish._moveBezier && !fish.caught)).toHaveLength(
    members,
  );
  await game.step(1.6);
  expect(swimming().includes('1.0')).toBe(!isPassing);
  expect(swimming().includes('3.0')).toBe(!isPassing);
});

test('shoals leave no fish behind', async () => {
  const { layer, refresh, manager } = await enterField();
  const left: number[] = [];
  for (const id of [1, 2, 3]) {
    refresh(spawn(id, 'fish_shoal_3', { time: Math.floor(layer.timestamp) }));
    for (let time = 0; time < 82; time += 0.1) stage.step(0.1);
    expect([layer.fishes.length, manager.isState(manager.STATE.SHOAL)]).toEqual([0, false]);
    left.push(layer.node.children.length);
  }
  // Compares the second and third rounds, so only continued growth fails, not nodes that the first
  // round adds for good.
  expect(left[2]).toBe(left[1]);
});
