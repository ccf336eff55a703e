import { expect, onTestFinished, test, vi } from 'vitest';
import { useBrowserWorld } from './browser.ts';
import { world } from './world.ts';

test('another page shows only web pages, since any other address would run as the game', () => {
  const replace = vi.fn();
  const document = { body: { style: {} } };
  vi.stubGlobal('window', { open: () => ({ document, location: { replace } }) });
  vi.stubGlobal('location', { href: 'https://game.example/play' });
  onTestFinished(() => void vi.unstubAllGlobals());
  useBrowserWorld();
  const page = world.openPage('…')!;
  for (const url of ['javascript:alert(1)', ' JavaScript:alert(1)', 'data:text/html,1', 'blob:https://a/1'])
    expect(() => page.show(url)).toThrow('no web page');
  for (const url of ['https://pay.example/1', 'http://localhost/1', '/pay/1']) page.show(url);
  expect(replace).toHaveBeenCalledTimes(3);
});
