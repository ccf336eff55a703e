import type { Socket } from '#src/engine/world.ts';
import type { BodyOf, EndpointKey, ReplyOf } from '#src/framework/http/endpoints.ts';
import type { RoomPlugin } from '../room/plugin.ts';
import type { Activity } from './activity.ts';
import type { Goods } from './mall.ts';
import type { Player } from './player.ts';

/** A request body: the field names are known, but the values are not validated yet. */
type Unchecked<Body> = unknown extends Body
  ? Readonly<Record<string, unknown>>
  : { readonly [Field in keyof Body]?: unknown };

/** The parts of a request other than its body. */
export interface Details {
  /** The part of the URL after the endpoint's path. */
  appended: string;
  /** The access token; empty before the login. */
  token: string;
}

type Answer<Key, Asker extends unknown[]> = (
  ...call: [...Asker, body: Unchecked<BodyOf<Key>>, details: Details]
) => ReplyOf<Key>;

/**
 * A server feature: the default export of a `*.feature.ts` file under `features/` returns one. Handlers are keyed by
 * endpoint, and their results are type-checked against what the client reads. They throw a `Refusal` to reject a request.
 *
 * ```ts
 * export default function signature(server: GameServer): Feature {
 *   return { forPlayers: { EditUserSign: (player, { sign }) => { … } } };
 * }
 * ```
 */
export interface Feature {
  /** Handlers that need no login. */
  forAnyone?: { [Key in EndpointKey]?: Answer<Key, []> };
  /** Handlers for logged-in players. */
  forPlayers?: { [Key in EndpointKey]?: Answer<Key, [player: Player]> };
  /** Fields for the player's status. */
  status?: (player: Player) => Partial<ReplyOf<'GetUserStatusNew'>>;
  /** Fields for the heartbeat, which the client polls every five seconds. */
  heartbeat?: (player: Player) => Partial<ReplyOf<'HttpHeartBeat'>>;
  /** Fields for the configuration that is fetched at every login (the account's `initConfig`). */
  userConfig?: (player: Player) => Partial<ReplyOf<'GetUserConfig'>>;
  /** Fields for the configuration that is the same for everybody and cached on the device. */
  baseConfig?: Partial<ReplyOf<'GetBaseConfig'>>;
  /** Feature switches by id. They override `tables/switches.ts`. */
  switches?: (player: Player) => Record<number, 0 | 1>;
  activities?: Activity[];
  /** Rule texts by name. The file server draws each as a picture, at `ruleUrlOf(name)`. */
  rules?: Record<string, readonly string[]>;
  /** Draws an SVG picture for the file server, if the file is one of this feature's. */
  drawPicture?: (file: string) => string | undefined;
  /** What the feature sells for money. */
  goods?: Goods[];
  room?: RoomPlugin;
  /** WebSocket handlers, by path. */
  sockets?: Record<string, (client: Socket) => void>;
  /** HTML pages, by path. They get the rest of the URL and whether a form was submitted, and return the page's content. */
  pages?: Record<string, (appended: string, isPressed: boolean) => string>;
}
