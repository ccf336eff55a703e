/*
 * Plays server messages into a fish field and checks which fish then swim in it, written as spawn
 * id and order, such as 2.1. A message only fills the queue, so the game must be stepped before
 * the fish appear. Several tests hold back the answers of `loadFishAnim`, to fit another event
 * between a spawn and its birth.
 */
import { expect, test } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW } from '#engine';
import { gx } from '#framework';
import { enterField, room, spawn } from '../../../test/fish-field.ts';
import { CannonManager } from '../seats/cannon-manager.ts';

// The room entry puts boxes and warhead fish at the front of the queue, so the later of them comes
// first: [1], [2, 1], [3, 2, 1], [3, 2, 1, 4].
test('fish spawn in the order sent, treasure boxes and warhead fish first, and none twice', async () => {
  const { game, layer, refresh, swimming } = await enterField(
    [
      spawn(1, 'fish_hetun'),
      spawn(2, 'fish_nezha', { type: 8 }),
      spawn(3, 'fish_baoxiang', { type: 14 }),
      spawn(4, 'fish_hetun'),
    ],
    { pirateBoxCoin: 5000 },
  );
  expect(layer.fishes.map((fish) => fish.data!.id)).toEqual([3, 2, 1, 4]);
  expect(layer.fishes[0]!.data!.maxReward).toBe(5000);

  // Spawn 4 already swims. A plain object inherits something under the name of spawn 6, but that
  // has no value, so it is refused like the unknown spawn 5.
  refresh(spawn(4, 'fish_hetun'), spawn(5, 'fish_nobody'), spawn(6, 'constructor'), spawn(7, 'fish_fangyu'));
  refresh(spawn(7, 'fish_fangyu'), spawn(8, 'fish_fangyu', { path: 99 }));
  await game.step(0.2);
  expect(swimming()).toBe('1.0 2.0 3.0 4.0 7.0 8.0');
});

test('only visitors can spawn while a shoal passes', async () => {
  const { game, refresh, layer } = await enterField([spawn(1, 'fish_shoal_2')]);
  // Only a message with a single spawn can count as a visitor's. This one holds two, so both are
  // dropped.
  refresh(spawn(2, 'fish_guichengxiang'), spawn(3, 'fish_hetun'));
  refresh(spawn(4, 'fish_hetun'));
  refresh(spawn(5, 'fish_guichengxiang'));
  await game.step(0.2);
  expect([...new Set(layer.fishes.map((fish) => fish.data!.id))]).toEqual([1, 5]);
});

test('a new room entry replaces the old fish, including pending spawns', async () => {
  const { game, layer, manager, swimming } = await enterField([spawn(1, 'fish_hetun')], { playerPlace: 3 });
  const mirrored = layer.fishes[0]!.position;
  const answers: (() => void)[] = [];
  const { loadFishAnim } = manager;
  manager.loadFishAnim = (kind, done) => answers.push(() => loadFishAnim(kind, done));
  const fishes = [spawn(1, 'fish_hetun'), spawn(2, 'fish_fangyu'), spawn(3, 'fish_zlfangyu')];
  manager.onRefreshFishMsg({ timestamp: 100, fishes });
  await game.step();
  manager.onReconnectMsg(room(fishes, { playerPlace: 0 }));
  manager.loadFishAnim = loadFishAnim;
  // The new entry has cleared `births`, so these old answers must create nothing. Otherwise a
  // spawn would appear twice.
  for (const answer of answers) answer();
  await game.step(0.2);
  expect(swimming()).toBe('1.0 2.0 3.0');
  const [fish] = layer.fishes;
  expect(Math.sign(fish!.position.x)).toBe(-Math.sign(mirrored.x));
});

test('a fish whose picture is late holds up no other, and stays away if a shoal has come meanwhile', async () => {
  const { game, manager, refresh, swimming } = await enterField();
  const { loadFishAnim } = manager;
  const late: (() => void)[] = [];
  manager.loadFishAnim = (kind, done) =>
    kind === 'fish_shayu' ? late.push(() => done(true)) : loadFishAnim(kind, done);
  refresh(spawn(1, 'fish_shayu'), spawn(2, 'fish_hetun'));
  refresh(spawn(1, 'fish_shayu'));
  await game.step(0.2);
  expect([swimming(), late.length]).toEqual(['2.0', 1]);
  late.pop()!();
  expect(swimming()).toBe('1.0 2.0');
  refresh(spawn(3, 'fish_shayu'));
  await game.step(0.1);
  manager.onShoalComing(true);
  // The shoal has removed spawn 3 from `births`, so even a successful answer no longer creates it.
  late.pop()!();
  expect(swimming()).toBe('');
});

test('fish that others catch before they appear here stay away', async () => {
  const { game, manager, refresh, swimming } = await enterField();
  const { loadFishAnim } = manager;
  const late: (() => void)[] = [];
  manager.loadFishAnim = (kind, done) => late.push(() => loadFishAnim(kind, done));
  refresh(spawn(1, 'fish_hetun'), spawn(2, 'fish_ghetun'));
  await game.step(0.1);
  const seats = new CannonManager();
  seats.getTarget({ fishId: 1, fishOrder: 0 }, true);
  seats.getTarget({ fishId: 2, fishOrder: 3 }, true);
  // A lone fish with an entry in its `dead` list isn't created at all. A group still is, but
  // without the dead member, here order 3 of 0 to 4.
  for (const arrive of late) arrive();
  expect(swimming()).toBe('2.0 2.1 2.2 2.4');
});

test('the latest freeze sets the duration, and time in the background counts', async () => {
  const { game, manager, layer, refresh } = await enterField([spawn(1, 'fish_hetun', { time: 90 })], {
    freezeTime: 2,
  });
  const [fish] = layer.fishes;
  const { timestamp } = layer;
  const age = fish!.timestamp;
  await game.step(1.5);
  // The new 2 seconds count from now, when half a second is left, so the field is still frozen 1.5
  // seconds later.
  manager.playFreeze(2);
  refresh(spawn(2, 'fish_fangyu', { time: 95 }));
  await game.step(1.5);
  expect([fish!.timestamp, Math.floor(layer.timestamp)]).toEqual([age, Math.floor(timestamp)]);
  // Spawn 2 was born after the fish were paused. It is stopped because `onReady` reads the layer's
  // `isFreeze`.
  expect(layer.fishes.map((each) => [each.stopped, each.anim.visible])).toEqual([
    [true, true],
    [true, true],
  ]);
  game.world.advance(10_000);
  await game.step(0.1);
  expect(layer.fishes.map((each) => each.stopped)).toEqual([false, false]);
  // The end of the first freeze must have unset `freezeLayer`, or the fish wouldn't be paused
  // again.
  manager.playFreeze(1);
  await game.step(0.5);
  expect(fish!.stopped).toBe(true);
});

test('after some time in the background the fish match those of a newly joined player', async () => {
  const fishes = [
    spawn(1, 'fish_hudieyu'),
    spawn(2, 'fish_zlfangyu'),
    spawn(3, 'fish_xiaoguangyu', { time: 85 }),
  ];
  const { game, layer, manager, swimming } = await enterField(fishes);
  const look = () =>
    layer.fishes.map(({ order, position: { x, y } }) => [order, x, y].map(Math.round)).sort();
  delete gx.WSLinkManager;
  bus.emits(GAME_HIDE);
  game.world.advance(10_000);
  bus.emits(GAME_SHOW);
  await game.step();
  expect(swimming()).toBe('1.0 2.0 2.1 2.2 2.3');
  const seen = look();
  manager.onReconnectMsg(room(fishes, { timestamp: layer.timestamp }));
  // Stops the clock and the reborn fish at the age that the others had in `seen`. Otherwise they
  // would swim on during the step, and the positions would differ.
  layer.isFreeze = true;
  await game.step(0.1);
  expect(look()).toEqual(seen);
});

test('bosses without a banner of their own are announced once, when they are new', async () => {
  const { game, layer, manager } = await enterField();
  const log: string[] = [];
  gx.EffectManager = { onBossComing: (_value: number, kind: string) => log.push(kind) } as never;
  const boss = (id: number, name: string, type: number, age: number) =>
    spawn(id, name, { type, time: layer.timestamp - age });
  // Only the first is announced. The second is past the fifth of its path that counts as fresh,
  // and type 8 makes the fourth a warhead fish, which has its own banner.
  manager.onReconnectMsg(
    room([
      boss(1, 'fish_yuangujulong', 3, 1),
      boss(2, 'fish_yuangujulong', 3, 40),
      boss(3, 'fish_xiabing', 3, 1),
      boss(4, 'fish_nezha', 8, 1),
      boss(5, 'fish_hetun', 1, 1),
    ]),
  );
  await game.step(0.2);
  expect(log).toEqual(['fish_yuangujulong']);
});
