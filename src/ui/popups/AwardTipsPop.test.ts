/*
 * Opens the award popup with a given number of awards and checks when it closes and when its items
 * appear. `showAwards` does the setup for all tests, and `closed` counts the calls of the close
 * callback, so that a popup closing twice would be noticed. Time moves only as the tests step it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node, stage } from '#engine';
import { Popup } from '#framework';
import { play } from '../../../test/play.ts';
import type { AwardTipsPop } from './AwardTipsPop.tsx';

/** A point on the popup's shadow, outside the awards. */
const SHADOW = { x: 0, y: -350 };

let game: Awaited<ReturnType<typeof play>>;
let closed: number;
beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  game = await play();
  stage.showScene(new Node('scene'));
  closed = 0;
});

async function showAwards(count: number, prepare: (pop: AwardTipsPop) => void = () => {}) {
  Popup('AwardTipsPop').show(
    (pop) => {
      // Has to come before `init`, which starts the automatic closing unless a button has been
      // switched on.
      prepare(pop);
      pop.init();
      pop.UpdatePop(
        Array.from({ length: count }, (_, index) => ({ propImg: 'coin', propNumAdd: index + 1 })),
      );
    },
    () => closed++,
  );
  return game.until(() => game.find('AwardTipsPop'));
}

const flies = (pop: AwardTipsPop) => pop.setMoveToNode(stage.scene!, 0.1);

// The last number is the closing time: 1 locked second plus 3 more gives 4. Three flying items add
// 3 * 0.1 for the pauses, 0.5 for the flight and 0.1 for the fade, which makes 4.9.
test.each([
  ['none', 0, undefined, 4],
  ['many', 20, undefined, 4],
  ['three that fly', 3, flies, 4.9],
  ['a countdown', 1, (pop: AwardTipsPop) => pop.setTimeCountDown(2), 2],
])('the popup closes automatically, once: %s', async (_, count, prepare, seconds) => {
  const pop = await showAwards(count, prepare);
  await game.step(seconds - 0.1);
  expect(pop.isValid).toBe(true);
  await game.step(3);
  expect([pop.isValid, closed]).toEqual([false, 1]);
});

test.each([
  ['two', 2, undefined],
  ['three that fly', 3, flies],
])(
  'a touch outside the awards closes the popup once, but not in the first second: %s',
  async (_, count, prepare) => {
    const pop = await showAwards(count, prepare);
    await game.step(0.5);
    game.tap(SHADOW);
    await game.step(0.9);
    expect(pop.isValid).toBe(true);
    // At 1.4 seconds the first of these touches closes the popup and locks it again, so the second
    // does nothing. The flight takes 0.9 seconds, and the check at 2.6 comes well before the
    // automatic close at 4.
    game.tap(SHADOW);
    game.tap(SHADOW);
    await game.step(1.2);
    expect([pop.isValid, closed]).toEqual([false, 1]);
  },
);

test('with a button, the popup stays until it is pressed', async () => {
  const pop = await showAwards(1, (it) => it.setBtnActive(true));
  // Longer than the usual 4 seconds. With a button, `init` never unlocks touches or starts the
  // timer.
  await game.step(5);
  game.tap(SHADOW);
  await game.step(0.5);
  expect(pop.isValid).toBe(true);
  game.tap('立即开启');
  await game.step(0.5);
  expect(closed).toBe(1);
});

test('awards appear one after another, in one line or two, and all of them in time', async () => {
  const shown = (pop: Node) =>
    pop.find('lines')?.children.map((line) => line.children.map((cell) => Number(cell.opacity > 0)));
  const five = await showAwards(5);
  // Items start at 0, 0.3, 0.6 and 0.9 seconds, so three of the five are visible, and they fill
  // the first line.
  await game.step(0.8);
  expect(shown(five)).toEqual([
    [1, 1, 1],
    [0, 0],
  ]);
  // Otherwise the search for the next popup could find this one.
  await game.until(() => !five.isValid);
  const many = await showAwards(24);
  // 24 items come 3 / 24 = 0.125 seconds apart, the last at 2.875, and the popup is still open
  // until 4.
  await game.step(3.5);
  expect(shown(many)).toEqual([Array(12).fill(1), Array(12).fill(1)]);
});
