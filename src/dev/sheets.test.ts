/*
 * Opens every sheet in a test game to check its texts, and then tries the dragon's buttons in
 * detail.
 */
import { expect, test } from 'vitest';
import { stage } from '#engine';
import { play } from '../../test/play.ts';
import { sheets } from './sheets.tsx';

async function show(name: string) {
  const game = await play();
  stage.showScene(sheets[name]!());
  await game.step(1);
  return game;
}

test.each(Object.keys(sheets))('the development page shows its sheet "%s"', async (name) => {
  const game = await show(name);
  // Catches missing values and objects that were written into a label as text.
  expect(game.texts().join()).not.toMatch(/NaN|undefined|\[object /);
});

test("the dragon's buttons control its animation once it plays", async () => {
  const game = await show('dragon');
  const dragon = game.find('anim')!;
  /** Presses a button, and returns the distance of the next tenth of a second. */
  const swim = async (button: string) => {
    await game.press(button, 0);
    const { x } = dragon;
    await game.step(0.1);
    return Math.round(dragon.x - x);
  };
  const distances: number[] = [];
  for (const button of ['speed', 'play', 'pause', 'resume', 'speed']) distances.push(await swim(button));
  // Before play, speed moves nothing and leaves play's distance at 16. While the dragon swims, it
  // doubles the distance to 32.
  expect(distances).toEqual([0, 16, 0, 16, 32]);
  await game.press('color', 0.3);
  await game.press('fadeout', 0.6);
  expect([dragon.color, dragon.opacity]).toEqual([0xff7878, 0]);
  await game.step(3);
  // Three seconds later, the tint and the fading have both worn off.
  expect([dragon.color, dragon.opacity]).toEqual([0xffffff, 255]);
});
