import { type HttpOutcome, type HttpRequest, loop, type Socket, world } from '#engine';
import { CCGlobal, type EndpointKey, GameUrls, isGrant } from '#framework';
import { findRoute, GameServer, pathOf } from '#server/game-server.ts';
import { daysLater } from '#server/kit/days.ts';
import { type Player, TUTORIAL_FINISHED } from '#server/kit/player.ts';
import { propNames } from '#ui';
import type { Servers } from './world.ts';

/** Overrides a request's outcome. The server sees the request only if the interceptor calls `answer`. */
type Interceptor = (answer: () => HttpOutcome) => HttpOutcome | Promise<HttpOutcome>;

const grantPaths = Object.entries(GameUrls).flatMap(([key, { path }]) => (isGrant(key) ? path : []));

/**
 * The local server, running in the test's virtual time. Its responses can be delayed, dropped or changed:
 *
 * ```ts
 * const server = new LocalServer();
 * const game = await play({ servers: server });
 * server.intercept('GetUserStatusNew', () => 'timeout');
 * server.intercept('GetEmailList', (answer) => after(3, answer));
 * server.intercept('SdkRegister', () => envelope({ code: 47, message: '渠道关闭' }));
 * ```
 */
export class LocalServer implements Servers {
  game!: GameServer;
  /** The last code sent to each phone. */
  readonly codes: Record<string, string> = {};
  /** The server's saved state. */
  archive = '';
  /** Whether new players have to play the tutorial. */
  hasTutorial = false;
  /** Milliseconds by which the server's clock is ahead of the device's. */
  clockOffset = 0;
  private readonly interceptors = new Map<string, Interceptor>();
  private readonly sendings = new WeakMap<HttpRequest, number>();
  private sent = 0;

  constructor() {
    this.restart();
  }

  /** The server's time, in milliseconds since 1970. */
  get now() {
    return world.now() + this.clockOffset;
  }

  /** A new access token of the player for the game. */
  tokenOf(player: Player) {
    return this.game.players.giveToken(player, 'game');
  }

  /** Moves the server's clock to the same hour some days later. The client picks this up with its next requests. */
  advanceDays(days: number) {
    for (let day = 0; day < days; day++) {
      this.clockOffset += daysLater(this.now, 1) - this.now;
      // Using the token keeps it from expiring, so the player stays logged in.
      this.game.players.byToken(CCGlobal.accessToken);
    }
  }

  /** Restarts the server from its saved state. */
  restart() {
    this.game = new GameServer({
      world: {
        now: () => this.now,
        random: () => world.random(),
        after: (milliseconds, callback) => world.after(milliseconds, callback),
      },
      onNewPlayer: (player) => {
        if (!this.hasTutorial) player.guideStep = TUTORIAL_FINISHED;
      },
      archive: {
        read: () => this.archive || undefined,
        write: (text) => {
          this.archive = text;
        },
      },
      allowsVisitors: true,
      isDevelopment: true,
      // A test that wants the red-packet rain sets `server.game.options.hasRain`.
      hasRain: false,
      sendCode: (phone, code) => {
        this.codes[phone] = code;
      },
    });
    // A test that wants robots raises this.
    this.game.rooms.robotsPerTable = 0;
  }

  /** Restarts after the records of some players have been removed from the file, as by hand. */
  restartWithout(...removed: Player[]) {
    this.game.players.save();
    const file = JSON.parse(this.archive);
    const ids = removed.map(({ id }) => id);
    file.players = file.players.filter(({ id }: Player) => !ids.includes(id));
    this.archive = JSON.stringify(file);
    this.restart();
  }

  /** Intercepts an endpoint's requests, until it is called without an interceptor. */
  intercept(key: EndpointKey, interceptor?: Interceptor) {
    const { path } = GameUrls[key];
    if (interceptor) this.interceptors.set(path, interceptor);
    else this.interceptors.delete(path);
  }

  answer(request: HttpRequest) {
    const answer = () => this.answerAndCheck(this.distinct(request));
    const interceptor = this.interceptors.get(findRoute(pathOf(request.url), this.interceptors.keys()) ?? '');
    return interceptor ? interceptor(answer) : answer();
  }

  /**
   * Virtual time stands still between two taps, so the server would take their requests for one that was delivered
   * twice, and hide that the game sends two.
   */
  private distinct(request: HttpRequest): HttpRequest {
    if (!this.sendings.has(request)) this.sendings.set(request, ++this.sent);
    const sentAt = `${request.headers['Repeated-Submission']} ${this.sendings.get(request)}`;
    return { ...request, headers: { ...request.headers, 'Repeated-Submission': sentAt } };
  }

  /** The client treats endpoints that grant or spend something differently, so none may be missing from their list. */
  private answerAndCheck(request: HttpRequest) {
    const path = pathOf(request.url);
    const player = this.game.players.byToken(request.headers.Authorization ?? '');
    const owned = () =>
      player &&
      Object.values(propNames)
        .map((name) => player.count(name))
        .join();
    const before = owned();
    const outcome = this.game.answer(request);
    if (owned() !== before && !findRoute(path, grantPaths))
      loop.onError(
        new Error(`"${path}" grants or spends something, and belongs to the "grants" in endpoints.ts.`),
      );
    return outcome;
  }

  accept(url: string, client: Socket) {
    this.game.accept(url, client);
  }
}

/** Wraps a reply in the usual HTTP response. */
export const envelope = (reply: { code: number; data?: unknown; message?: string }): HttpOutcome => ({
  status: 200,
  body: JSON.stringify(reply),
});

/** Runs a task after some seconds of game time. */
export const after = <T>(seconds: number, task: () => T) =>
  new Promise<T>((done) => world.after(seconds * 1000, () => done(task())));

/** An interceptor that overrides some fields of the server's reply. */
export const altered =
  (fields: object): Interceptor =>
  (answer) => {
    const { data } = JSON.parse((answer() as { body: string }).body);
    return envelope({ code: 200, data: { ...data, ...fields } });
  };
