import type { HttpRequest, Socket, World } from '#src/engine/world.ts';
import { type EndpointKey, GameUrls } from '#src/framework/http/endpoints.ts';
import { Codes } from './codes.ts';
import { activityIdOf } from './kit/activity.ts';
import { Events } from './kit/events.ts';
import type { Details, Feature } from './kit/feature.ts';
import { parseObject } from './kit/json.ts';
import { Mall } from './kit/mall.ts';
import type { Player } from './kit/player.ts';
import { Refusal } from './kit/refusal.ts';
import { drawRules, ruleUrlOf } from './kit/rule-picture.ts';
import { type PlayerStore, Players } from './players.ts';
import { RecentAnswers } from './recent-answers.ts';
import { Rooms } from './room/rooms.ts';

const LOGIN_LOST = 401;
const NO_ANSWER = 404;

/** Every `*.feature.ts` under `features/` is installed; its default export makes the feature. */
const featureFactories = import.meta.glob<(server: GameServer) => Feature>('./features/**/*.feature.ts', {
  eager: true,
  import: 'default',
});

interface Options {
  /** The clock, random numbers and timers. Timers stop with the server. */
  world: Pick<World, 'now' | 'random' | 'after'>;
  /** Without it nothing is saved. */
  archive?: PlayerStore;
  /** Whether playing without an account is allowed. */
  allowsVisitors?: boolean;
  /** Delivers an SMS verification code. */
  sendCode?: (phone: string, code: string) => void;
  /** Whether the pages under `/api/dev/` exist, which show the codes and create veterans. */
  isDevelopment?: boolean;
  /** False switches off the red-packet rain, which covers the screen every few minutes. */
  hasRain?: boolean;
  /** Lets tests change what new players start with. */
  onNewPlayer?: (player: Player) => void;
}

type AnyAnswer = (...call: unknown[]) => unknown;

/** All of the game's back-end services in one object. Requests and sockets share the players. */
export class GameServer {
  readonly world: Options['world'];
  readonly players: Players;
  readonly events = new Events();
  readonly codes: Codes = new Codes(this);
  readonly mall: Mall = new Mall(this);
  readonly rooms: Rooms;
  /** Not set yet while the features are being created. */
  readonly features: Feature[];
  /** By path, since several keys may share one. */
  private readonly answers = new Map<string, { answer: AnyAnswer; isPublic: boolean }>();
  private readonly sockets: NonNullable<Feature['sockets']> = {};
  private readonly pages: NonNullable<Feature['pages']> = {};
  private readonly recentAnswers: RecentAnswers = new RecentAnswers(this);

  constructor(readonly options: Options) {
    this.world = options.world;
    this.players = new Players(options.world, options.archive, options.onNewPlayer);
    this.rooms = new Rooms(this.world, this.events);
    this.features = Object.values(featureFactories).map((create) => create(this));
    for (const { forAnyone = {}, forPlayers = {}, goods = [], sockets, pages, room } of this.features) {
      this.register(forAnyone, true);
      this.register(forPlayers, false);
      for (const each of goods) this.mall.add(each);
      Object.assign(this.sockets, sockets);
      Object.assign(this.pages, pages);
      if (room) this.rooms.plugins.push(room);
    }
    const ids = this.features.flatMap(({ activities = [] }) => activities.map(activityIdOf));
    const duplicate = ids.find((id, index) => ids.indexOf(id) !== index);
    if (duplicate) throw new Error(`Two activities have the id ${duplicate}.`);
  }

  /** State that belongs to no single player, such as a pool or a board. Mutate it; it is saved as JSON with the players. */
  state<State extends object>(feature: string, create: () => State): State {
    this.players.sharedState[feature] ??= create();
    return this.players.sharedState[feature] as State;
  }

  /** Merges the fields that the features contribute to one reply. */
  collect<Fields extends object>(contribution: (feature: Feature) => Fields | undefined): Fields {
    return Object.assign({}, ...this.features.map(contribution));
  }

  private register(answers: object, isPublic: boolean) {
    for (const [key, answer] of Object.entries(answers)) {
      const { path } = GameUrls[key as EndpointKey];
      if (this.answers.has(path)) throw new Error(`"${key}" already has a handler: ${path}`);
      this.answers.set(path, { answer, isPublic });
    }
  }

  /** Handles a request. Its changes are saved before the response is sent. */
  answer(request: Pick<HttpRequest, 'url' | 'headers' | 'body'>) {
    return { status: 200, body: this.recentAnswers.once(request, () => this.run(request)) };
  }

  private run({ url, headers, body }: Pick<HttpRequest, 'url' | 'headers' | 'body'>): string {
    let reply: object;
    try {
      reply = { code: 200, data: this.reply(url, readBody(body), headers.Authorization ?? '') };
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      reply = { code: error.code, message: error.message };
    }
    this.players.save();
    return JSON.stringify(reply);
  }

  private reply(url: string, body: object, token: string): unknown {
    const path = pathOf(url);
    const route = findRoute(path, this.answers.keys());
    if (!route) throw new Refusal(`本地服务器不认识这个接口：${path}`, NO_ANSWER);
    const { answer, isPublic } = this.answers.get(route)!;
    const details: Details = { appended: path.slice(route.length), token };
    return isPublic ? answer(body, details) : answer(this.playerOf(token), body, details);
  }

  /** Finds the owner of a token. Refuses an invalid or expired token. */
  playerOf(token: string): Player {
    const player = this.players.byToken(token);
    if (!player) throw new Refusal('请重新登录', LOGIN_LOST);
    return player;
  }

  /** Receives the server's end of a new connection. */
  accept(url: string, client: Socket) {
    const take = this.sockets[url];
    if (take) take(client);
    else client.close();
  }

  /** Returns the SVG picture of a feature's rules, if the file has that name. */
  showRules(file: string): string | undefined {
    const all = Object.entries(this.collect(({ rules }) => rules));
    const [, points] = all.find(([name]) => ruleUrlOf(name) === file) ?? [];
    return points && drawRules(points);
  }

  /** Returns the SVG picture that a feature draws for this file, if any does. */
  drawPicture(file: string): string | undefined {
    return this.showRules(file) ?? this.features.map(({ drawPicture }) => drawPicture?.(file)).find(Boolean);
  }

  /** Returns the content of an HTML page, if there is one at this URL. */
  showPage(url: string, isPressed: boolean): string | undefined {
    const path = findRoute(url, Object.keys(this.pages));
    if (!path) return undefined;
    const page = this.pages[path]!(url.slice(path.length), isPressed);
    this.players.save();
    return page;
  }
}

/** Strips the prefix that selects the service. */
export const pathOf = (url: string) => url.replace(/^\/api\/(game|platform)/, '');

function readBody(text = '{}'): object {
  const body = parseObject(text);
  if (!body) throw new Refusal('请求格式有误');
  return body;
}

/** Finds the longest route that a path starts with, followed by nothing or by a parameter. */
export function findRoute(path: string, routes: Iterable<string>): string | undefined {
  const isStart = (route: string) =>
    path.startsWith(route) && (path === route || /[=/]$/.test(route) || '/?'.includes(path[route.length]!));
  return [...routes].filter(isStart).sort((a, b) => b.length - a.length)[0];
}
