import { type EndpointKey, GameUrls } from '#framework';
import { envelope } from './local-server.ts';
import type { Servers } from './world.ts';

/** Servers that respond with fixed replies, by endpoint key. A function is called for each request. */
export const scriptedServer = (replies: { [Key in EndpointKey]?: unknown }): Servers => ({
  answer({ url }) {
    const keys = Object.keys(replies) as EndpointKey[];
    const key = keys.find((key) => url.endsWith(GameUrls[key].path));
    if (!key) return 'offline';
    const reply = replies[key];
    return envelope({ code: 200, data: typeof reply === 'function' ? reply() : reply });
  },
  accept: () => {},
});
