/*
 * Follows single fish through movement, hits, death and reuse. `lines` makes a path on which
 * distances are easy to work out, `oneFish` puts a fish on it, and stepping the game moves it on.
 */
import { expect, test } from 'vitest';
import { enterField, spawn } from '../../../test/fish-field.ts';
import type { PathRecord } from '../paths/bezier.ts';
import type { FishAward } from './award.ts';

/** A path of straight lines, at 100 units a second. */
function lines(...corners: [x: number, y: number][]): PathRecord {
  const path: PathRecord = { velocity: 100, pointxs: [], pointys: [], lengths: [] };
  // Each line becomes a curve of three points with the middle one halfway: -300 to 900 gives -300,
  // 300, 900 and a length of 1200, or 12 seconds.
  corners.slice(1).forEach(([x, y], i) => {
    const [fromX, fromY] = corners[i]!;
    path.pointxs.push(fromX, (fromX + x) / 2, x);
    path.pointys.push(fromY, (fromY + y) / 2, y);
    path.lengths.push(Math.hypot(x - fromX, y - fromY));
  });
  return path;
}

/** A fish in an empty field. */
async function oneFish(kind: string, path = lines([-300, 0], [900, 0])) {
  const field = await enterField();
  // Bypasses the queue and the path tables. The picture's answer must come at once, since the next
  // line already reads the fish.
  field.layer.createFish(kind, spawn(1, kind), undefined, path);
  return { ...field, fish: field.layer.fishes[0]! };
}

// A hit must lie in the bounding box and also in that box turned by the fish's rotation. At 45
// degrees the box reaches 88 each way, as (100 + 25) * 0.707, so 60,60 hits, but 70,70 is 99 along
// the diagonal and misses. Upright, the overlap is only 25 each way.
test.each([
  { heading: [1, 0], hits: '99,24 -99,-24', misses: '0,26 101,0' },
  { heading: [1, 1], hits: '88,0 0,-88 60,60', misses: '70,70 89,0' },
  { heading: [0, 1], hits: '24,24 -24,24', misses: '0,26 26,0' },
])('a long fish that swims towards $heading is hit at $hits', async ({ heading, hits, misses }) => {
  const { fish } = await oneFish('fish_jianyu');
  fish.anim.sprite.setSize(200, 50);
  fish.anim.rotating(heading[0]!, heading[1]!);
  fish.anim.moving({ x: 0, y: 0 });
  const isHit = (point: string) => {
    const [x, y] = point.split(',').map(Number);
    return fish.checkHit({ x: x!, y: y! });
  };
  expect(hits.split(' ').filter(isHit).join(' ')).toBe(hits);
  expect(misses.split(' ').filter(isHit)).toEqual([]);
});

test('an off-screen fish comes back, unless it has covered more than half of its path', async () => {
  const detour = lines([-700, 0], [-300, 0], [-300, 600], [300, 600], [300, 0], [900, 0], [900, 900]);
  // The path is 3700 long. The detour above the screen ends before 1850, so the fish is only
  // parked; on the right it leaves after about 2600 and is finished.
  const { fish, game, layer } = await oneFish('fish_cheqiyu', detour);
  const log: string[] = [];
  for (const second of [5, 12, 20, 25.5, 27]) {
    await game.step(second - fish.timestamp);
    log.push(layer.fishes.length ? (fish.anim.visible ? 'seen' : 'hidden') : 'gone');
  }
  expect(log).toEqual(['seen', 'hidden', 'seen', 'seen', 'gone']);
});

test('a fish caught while frozen stays where it died, and is fully reset for reuse', async () => {
  const { fish, game, layer, manager } = await oneFish('fish_shayu');
  await game.step(1);
  manager.playFreeze(1);
  await game.step(0.5);
  // The getter returns a copy, so this keeps the place of death even if the fish moves.
  const { position } = fish;
  fish.showHit();
  fish.showDie();
  expect(fish.checkHit(position)).toBe(true);
  expect(manager.getTouchFish(position)).toBeUndefined();
  // The freeze ends halfway through this step and resumes the fish, which then stays put only
  // because its velocity is 0.
  await game.step(1);
  expect([fish.position, manager.isState(manager.STATE.FREEZE)]).toEqual([position, false]);
  await game.step(0.3);
  expect(layer.fishes).toEqual([]);

  const { node, anim, caught, order } = layer.produce('fish_shayu');
  // Proves that the fish came from the pool; a new one would pass the checks below without any
  // reset.
  expect(node).toBe(fish.node);
  expect([node.scale, node.actionCount, anim.rotation, anim.sprite.actionCount, caught, order]).toEqual([
    1,
    0,
    0,
    0,
    false,
    0,
  ]);
});

test('an award fish shows an emoji at the first hit, at the first one after a pause, and when it dies', async () => {
  const { fish, game } = await oneFish('fish_jinhama');
  const award = fish as FishAward;
  award.emojiType = 4;
  const faces: (string | undefined)[] = [];
  const look = async (seconds: number) => {
    await game.step(seconds);
    faces.push(award.emojiPop?.face.picture);
  };
  // The emoji on arrival depends on the fish's random `emojiType`.
  await game.step(2);
  // The third hit comes 0.3 seconds after the second and changes nothing. The fourth comes 0.7
  // seconds after the third, which counts as a pause.
  for (const pause of [0.3, 0.3, 0.7, 0.7]) {
    fish.showHit();
    await look(pause);
  }
  fish.showDie();
  await look(0.1);
  expect(faces).toEqual(['emoji-12', 'emoji-12', 'emoji-12', 'emoji-3', 'emoji-7']);
});

test('a speech bubble calls back when it closes, but not when it is replaced', async () => {
  const { fish, game } = await oneFish('fish_hearts');
  const log: string[] = [];
  fish.speak('a', 2, () => log.push('a'));
  await game.step(1);
  fish.speak('b', 2, () => log.push('b'));
  // Lasts beyond the time when the first bubble would have closed, so its callback had every
  // chance to run.
  await game.step(2.5);
  expect(log).toEqual(['b']);
});
