import { expect, test } from 'vitest';
import { openGame, shownColors } from './page.ts';

test('the game starts without errors and fills the page', async () => {
  const page = await openGame();
  await page.addStyleTag({ content: 'body, #game { background: #ff00ff }' });
  await expect.poll(() => shownColors(page), { timeout: 10_000 }).not.toContain(0xff00ff);
});
