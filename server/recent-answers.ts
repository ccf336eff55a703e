import type { HttpRequest } from '#src/engine/world.ts';
import type { GameServer } from './game-server.ts';

/** Milliseconds for which an answer is kept. */
const KEPT = 60_000;

/** The answers to recent requests. A request that the network delivers twice runs once and gets the same answer. */
export class RecentAnswers {
  private readonly answers = new Map<string, { body: string; until: number }>();

  constructor(private readonly server: Pick<GameServer, 'world'>) {}

  once(request: Pick<HttpRequest, 'url' | 'headers' | 'body'>, answer: () => string): string {
    const key = keyOf(request);
    if (!key) return answer();
    const now = this.server.world.now();
    for (const [old, { until }] of this.answers) {
      if (until > now) break;
      this.answers.delete(old);
    }
    const known = this.answers.get(key)?.body;
    if (known !== undefined) return known;
    const body = answer();
    this.answers.set(key, { body, until: now + KEPT });
    return body;
  }
}

/** The client names the millisecond in which it starts a request. Different requests may share it. */
function keyOf({ url, headers, body }: Pick<HttpRequest, 'url' | 'headers' | 'body'>) {
  const sentAt = headers['Repeated-Submission'];
  return sentAt && [sentAt, headers['App-DeviceNum'], headers.Authorization, url, body].join('\n');
}
