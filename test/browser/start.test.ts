import { expect, test } from 'vitest';
import { openGame, shownColors } from './page.ts';

test('the game starts without errors and fills the page with its first scene', async () => {
  const page = await openGame();
  await page.addStyleTag({ content: 'body, #game { background: #ff00ff }' });
  const picture = async () => {
    const colors = await shownColors(page);
    return { isPainted: colors.size > 1000, showsThePage: colors.has(0xff00ff) };
  };
  await expect.poll(picture).toEqual({ isPainted: true, showsThePage: false });
});
