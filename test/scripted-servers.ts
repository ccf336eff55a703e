import type { HttpOutcome, HttpRequest, Socket } from '#engine';
import { type EndpointKey, GameUrls } from '#framework';
import type { Servers } from './world.ts';

type Answers = Partial<Record<EndpointKey, unknown>>;

/** Servers that give the answers of a table, where a test wants to choose every word. What isn't in it is refused. */
export class ScriptedServers implements Servers {
  /** What was asked, in order, and with which bodies. */
  readonly asked: EndpointKey[] = [];
  readonly bodies: Answers = {};
  /** How a request ends instead. */
  readonly spoilt: Partial<Record<EndpointKey, HttpOutcome | Promise<HttpOutcome>>> = {};

  constructor(
    public answers: Answers,
    readonly accept: (url: string, client: Socket) => void = (_, client) => client.close(),
  ) {}

  answer({ url, body }: HttpRequest) {
    const [key] = Object.entries(GameUrls).find(([, { path }]) => url.endsWith(path)) as [
      EndpointKey,
      unknown,
    ];
    this.asked.push(key);
    this.bodies[key] = body && JSON.parse(body);
    const reply = key in this.answers ? { code: 200, data: this.answers[key] } : { code: 1, message: key };
    return this.spoilt[key] ?? { status: 200, body: JSON.stringify(reply) };
  }
}
