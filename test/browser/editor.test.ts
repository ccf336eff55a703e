/*
 * Drives the path editor with real mouse input, then reads the saved path from `localStorage`
 * after a reload.
 */
import { expect, test } from 'vitest';
import { openGame, tap } from './page.ts';

test('a path drawn with the mouse is saved, and is still there after a reload', async () => {
  const page = await openGame('editor.html');
  for (const target of ['新建单鱼', '点击选择', 'fish_hetun', '确定', '新建路径', 'dot1'])
    await tap(page, target);
  const { x, y } = await page.evaluate(() => window.game.point(window.game.find('dot1')!));
  await page.mouse.down();
  await page.mouse.move(x + 100, y - 100, { steps: 3 });
  await page.mouse.up();
  await tap(page, '保存');
  await page.reload();

  const paths = await page.evaluate(() => JSON.parse(localStorage.fishdata).FishPath.fish_hetun);
  // The field is shown at about half its size.
  const dragged = expect.toSatisfy((value: number) => value > 190 && value < 230);
  // The drag of 100 pixels to the right and up becomes about 200 units on both axes, so y grows
  // upwards here; the two ends keep their places.
  expect(paths).toMatchObject([{ pointxs: [-937, dragged, 937], pointys: [645, dragged, -645] }]);
});
