import { expect, test } from 'vitest';
import { Popup } from '#framework';
import { play } from '../../../test/play.ts';

/** Beside all awards, on the popup's shadow. */
const SHADOW = { x: 0, y: -340 };

async function showAwards(count: number) {
  const game = await play();
  Popup('AwardTipsPop')
    .outsideClose(false)
    .show((pop) => {
      pop.init();
      pop.UpdatePop(
        Array.from({ length: count }, (_, index) => ({ propImg: 'coin', propNumAdd: index + 1 })),
      );
    });
  const pop = await game.until(() => game.find('AwardTipsPop'));
  return { game, pop };
}

test('awards can be touched away after a second, and go by themselves after four', async () => {
  const { game, pop } = await showAwards(1);
  await game.step(0.5);
  game.tap(SHADOW);
  await game.step(3);
  expect(pop.isValid).toBe(true);
  await game.step(1);
  expect(pop.isValid).toBe(false);

  const second = await showAwards(1);
  await second.game.step(1.5);
  second.game.tap(SHADOW);
  await second.game.step(0.5);
  expect(second.pop.isValid).toBe(false);
});

test('awards appear one after another, in one line or two', async () => {
  const { game, pop } = await showAwards(5);
  await game.step(0.8);
  const cells = pop.find('lines')?.children.map((line) => line.children.map((cell) => cell.opacity > 0));
  expect(cells).toEqual([
    [true, true, true],
    [false, false],
  ]);
});
