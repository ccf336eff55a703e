import { afterEach, expect, test, vi } from 'vitest';
import { useBrowserWorld } from './browser.ts';
import { world } from './world.ts';

afterEach(() => void vi.unstubAllGlobals());

test('another page shows only web pages, since any other address would run as the game', () => {
  const replace = vi.fn();
  const document = { body: { style: {} } };
  vi.stubGlobal('window', { addEventListener() {}, open: () => ({ document, location: { replace } }) });
  vi.stubGlobal('location', { href: 'https://game.example/play' });
  useBrowserWorld();
  const page = world.openPage('…')!;
  // Parsing an address drops the leading space and lowers the case of its scheme, so the second
  // one is refused like the first.
  for (const url of ['javascript:alert(1)', ' JavaScript:alert(1)', 'data:text/html,1', 'blob:https://a/1'])
    expect(() => page.show(url)).toThrow('no web page');
  for (const url of ['https://pay.example/1', 'http://localhost/1', '/pay/1']) page.show(url);
  expect(replace).toHaveBeenCalledTimes(3);
});

class FakeSocket {
  static readonly CONNECTING = 0;
  static readonly OPEN = 1;
  readyState = FakeSocket.OPEN;

  close() {
    // This is the closing state, which already counts as closed, so no close event is needed here.
    this.readyState = 2;
  }
}

test('a page that goes away closes its sockets, so that the game notices as soon as "back" shows it again', () => {
  const page = new EventTarget();
  vi.stubGlobal('window', page);
  vi.stubGlobal('location', { href: 'https://game.example/play' });
  vi.stubGlobal('WebSocket', FakeSocket);
  useBrowserWorld();
  const socket = world.openSocket('ws://game.example/room');
  expect(socket.state).toBe('open');
  page.dispatchEvent(new Event('pagehide'));
  expect(socket.state).toBe('closed');
});
