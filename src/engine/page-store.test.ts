/*
 * Checks that values stay readable when storage refuses them. The global `localStorage` is
 * replaced first by one that can't write, then by none at all, while the same store goes on.
 */
import { expect, test, vi } from 'vitest';
import { PageStore } from './page-store.ts';

test('a value that local storage rejects is kept in memory, and the old stored value is removed', () => {
  const kept = new Map([['token', 'old']]);
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    removeItem: (key: string) => kept.delete(key),
    setItem() {
      throw new Error('full');
    },
  });
  const store = new PageStore();
  store.setItem('token', 'new');
  // The second store starts with an empty memory, so its `null` shows that the old value has left
  // the storage.
  expect([store.getItem('token'), new PageStore().getItem('token')]).toEqual(['new', null]);

  // Some browsers throw on any access to the storage.
  vi.stubGlobal('localStorage', undefined);
  store.setItem('volume', '1');
  expect([store.getItem('volume'), store.getItem('token')]).toEqual(['1', 'new']);
  store.removeItem('token');
  expect(store.getItem('token')).toBeNull();
  vi.unstubAllGlobals();
});
