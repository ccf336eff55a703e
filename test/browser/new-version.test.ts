/*
 * Both tests load the game through a network whose answers they change while the page is open. The
 * first swaps in altered HTML and withholds one popup's script; the second withholds the scripts
 * until the player asks to load again.
 */
import { expect, inject, test } from 'vitest';
import { openNetwork } from './network.ts';
import { openGame, takeErrors, tap } from './page.ts';

test('when a newer version has replaced the scripts, a failed popup leads to it', async () => {
  const network = await openNetwork();
  const page = await openGame('dev.html?play=veteran&quiet', { baseURL: network.baseURL });
  await page.waitForFunction(() => window.isComplete?.());
  const html = await (await fetch(`${inject('gameUrl')}dev.html`)).text();
  // `$1` keeps the tag up to the end of its address, so `src="/a.js"` becomes `src="/a.js?newer"`,
  // a mark by which the reloaded page is recognised.
  const newer = html.replace(/(<script type="module"[^>]* src="[^"]+)/, '$1?newer');
  network.answer = (path) =>
    path.startsWith('/dev.html') ? newer : path.includes('HomeSettingPop') ? 'missing' : undefined;
  await tap(page, '菜单');
  await tap(page, '设置');
  await tap(page, '确认');
  await page.waitForSelector('script[src$="?newer"]', { state: 'attached' });
  // The withheld script leaves errors behind, which would otherwise fail the test when it ends.
  takeErrors(page);
});

test('a page whose first scripts never came offers to load it again', async () => {
  const network = await openNetwork();
  network.answer = (path) => (path.endsWith('.js') ? 'missing' : undefined);
  const page = await openGame('', { baseURL: network.baseURL });
  const offer = page.getByText('重新加载');
  await offer.waitFor({ state: 'visible' });
  network.answer = undefined;
  await offer.click();
  await page.waitForSelector('canvas:not([hidden])');
  expect(await offer.count()).toBe(0);
  takeErrors(page);
});
