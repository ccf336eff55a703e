import { expect, test } from 'vitest';
import { stage } from '#engine';
import { play } from '../../test/play.ts';
import { sheets } from './sheets.tsx';

test.each(Object.keys(sheets))('the development page shows its sheet "%s"', async (name) => {
  const game = await play();
  stage.showScene(sheets[name]!());
  await game.step(1);
  expect(stage.scene!.children).not.toEqual([]);
});
