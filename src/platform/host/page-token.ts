import { bus, world } from '#engine';
import { getUrlParams, TOKEN_REFUSED } from '#framework';

const KEY = 'fishtoken';

/**
 * Removes the login token from the page's URL, where the history and screenshots would expose it, and stores it for
 * this and later visits.
 */
export function storePageToken() {
  const { token } = getUrlParams();
  if (!token) return;
  world.secrets.setItem(KEY, token);
  const { pathname, search, hash } = location;
  const rest = search
    .slice(1)
    .split('&')
    .filter((value) => !value.startsWith('token='));
  history.replaceState(history.state, '', pathname + (rest.length ? `?${rest.join('&')}` : '') + hash);
}

/** Some senders break long tokens into lines. */
export const pageToken = () => world.secrets.getItem(KEY)?.replace(/[\r\n]/g, '');

// A refused token would otherwise make every later visitor login fail.
bus.on(TOKEN_REFUSED, ({ detail }) => {
  if (detail === pageToken()) world.secrets.removeItem(KEY);
});
