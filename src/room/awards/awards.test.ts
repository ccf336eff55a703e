/*
 * Drives the award manager and its layers inside a running game whose clock the tests step by
 * hand. One group of tests replaces the effects with recorders and compares which ones start, in
 * what order and when. The others let real coins and props fly, or capture the arguments of a
 * flight, to check numbers and places. A room must be entered first, because the hits take their
 * batteries from its scene.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Point } from '#engine';
import { gx } from '#framework';
import { enterRoom } from '../../../test/room.ts';
import type { Fish } from '../fish/fish.ts';
import { FishInfo } from '../fish/tables.ts';
import type { HitResult } from '../seats/hit-result.ts';

/**
 * Assigned anew before each test, so helpers must read it when they run instead of keeping a copy.
 */
let room: Awaited<ReturnType<typeof enterRoom>>;

beforeEach(async () => {
  // Silences logs and warnings only; errors still reach the console.
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  room = await enterRoom();
});

/** A hit in the middle of the room, by the player or by somebody else. */
const hit = (name: string, more: Partial<HitResult> = {}, isOwn = true): HitResult => ({
  place: 0,
  fishId: 1,
  fishOrder: 0,
  level: 10,
  gainCoins: 100,
  isCaught: 1,
  coins: 0,
  jewels: 0,
  props: [],
  fish: { info: FishInfo[name], position: { x: 600, y: 0 }, showDie() {} } as unknown as Fish,
  battery: gx.scene.CannonManager.batterys!.find((battery) => battery.isOwn === isOwn)!,
  ...more,
});

/** Records what is shown, and how many tenths of a second after the hit. */
async function present(result: HitResult) {
  const awards = gx.scene.AwardManager;
  const shown: string[] = [];
  const begun = room.game.world.now;
  // Returns a function, so the time is read when the effect starts and not when the spy is set up.
  const note = (name: string) => () => {
    shown.push(`${name} ${Math.round((room.game.world.now - begun) / 100)}`);
  };
  // The argument tells a boss's shake from an ordinary one, so it needs its own stub.
  vi.spyOn(gx.scene.FishManager, 'playShake').mockImplementation((vibrates) =>
    note(vibrates ? 'great shake' : 'shake')(),
  );
  vi.spyOn(awards, 'playBoomCoins').mockImplementation(note('burst'));
  vi.spyOn(awards, 'playBigWinPop').mockImplementation(note('big win'));
  vi.spyOn(awards.wheelsLayer, 'playAwardWheel').mockImplementation(note('wheel'));
  vi.spyOn(awards.localTextsLayer, 'onCaughtFish').mockImplementation(note('amount'));
  vi.spyOn(awards.coinsLayer, 'onGainCoins').mockImplementation(note('coins above'));
  vi.spyOn(awards.localCoinsLayer, 'onGainCoins').mockImplementation(note('coins'));
  vi.spyOn(awards.propsLayer, 'onDropProps').mockImplementation(note('props above'));
  awards.onBulletHitFish(result);
  // One second covers both the 0.3-second wait for wheels and big wins and the later launch of the
  // coins.
  await room.game.step(1);
  return shown.join(', ');
}

// Results are functions because the batteries exist only once `beforeEach` has run. Drops on the
// local props layer are not recorded, which is why an uncaught hit expects an empty string.
test.each<[what: string, result: () => HitResult, shown: string]>([
  ['a hit', () => hit('fish_shayu', { isCaught: 0 }), ''],
  ['a catch without coins', () => hit('fish_shayu', { gainCoins: 0 }), ''],
  ['an ordinary catch', () => hit('fish_shayu'), 'coins 6, amount 6'],
  ['a precious fish', () => hit('fish_jinshayu'), 'shake 0, burst 0, wheel 3, coins 6, amount 6'],
  ['a boss', () => hit('fish_qilinjushou'), 'great shake 0, big win 3, coins 6, amount 6'],
  ['a card of the player', () => hit('fish_king'), 'props above 0, shake 0, coins above 6, amount 6'],
  ['a card of somebody else', () => hit('fish_king', {}, false), 'shake 0, coins 6, amount 6'],
])('%s', async (_, result, shown) => {
  expect(await present(result())).toBe(shown);
});

test('at most twenty coins fly to the seat, and are reused for the next catch', async () => {
  const { localCoinsLayer } = gx.scene.AwardManager;
  // Landed coins stay in the layer as children, so running actions tell the flying ones apart.
  const flying = () => localCoinsLayer.node.children.filter(({ actionCount }) => actionCount);
  // At level 10, 70 coins are worth 7, which makes round(3.5) = 4 columns of 2 rows, hence 8. A
  // worth of 100 is capped at 20.
  for (const [gainCoins, count] of [
    [30, 3],
    [70, 8],
    [1000, 20],
    [90_000, 20],
  ] as const) {
    localCoinsLayer.onGainCoins({ ...hit('fish_shayu', { gainCoins }), position: { x: 0, y: 0 } });
    await room.game.step(0.3);
    expect(flying()).toHaveLength(count);
    await room.game.step(3);
    expect(flying()).toEqual([]);
  }
  // Without reuse, the four catches would leave 3 + 8 + 20 + 20 = 51 nodes.
  expect(localCoinsLayer.node.children).toHaveLength(20);
});

test('what a hit drops flies to the seat', async () => {
  const { localPropsLayer } = gx.scene.AwardManager;
  const items = () => localPropsLayer.node.children.filter(({ active }) => active);
  const result = hit('fish_shayu', { isCaught: 0, props: [1, 23, 27, 35] });
  gx.scene.AwardManager.onBulletHitFish(result);
  await room.game.step(0.1);
  // The fish was too close to the edge, so the awards are centred on 540.
  expect(items().map(({ x }) => Math.round(x))).toEqual([360, 480, 600, 720]);
  // `present` passes on a shallow copy of the result, which shares this array, so emptying it in
  // place shows here too.
  expect(result.props).toEqual([]);
  await room.game.until(() => !items().length);
});

test('the stone room pays with stones and points, too', async () => {
  // The style is looked up at each hit, so switching after entry still takes effect.
  gx.account.roomConfig.enterRoomId = 5;
  const { propsLayer } = gx.scene.AwardManager;
  const flights: [prop: unknown, count: number, from: Point][] = [];
  vi.spyOn(propsLayer, 'flyCollectPropItem').mockImplementation((prop, count, _bonus, from) => {
    flights.push([prop, count, from]);
    return undefined as never;
  });
  const stones = { stoneID: 44, stoneNum: 2, stoneScore: 30, score: 7 };
  // Spreading keeps the fish's info and `showDie`, which a catch needs; the origin lies away from
  // the edges, so the expected points are plain offsets.
  const fish = { ...hit('fish_shayu').fish, position: { x: 0, y: 0 } } as Fish;
  gx.scene.AwardManager.onBulletHitFish(hit('fish_shayu', { ...stones, fish }));
  await room.game.step(1);
  expect(flights).toEqual([
    [44, 2, { x: -60, y: 100 }],
    ['stoneScore', 30, { x: -180, y: 100 }],
    ['pokerTopScore', 7, { x: 60, y: 100 }],
  ]);
});
