import type { Socket } from '#src/engine/world.ts';
import type { BodyOf, EndpointKey, ReplyOf } from '#src/framework/http/endpoints.ts';
import type { Activity } from './activity.ts';
import type { Player } from './player.ts';
import type { RoomPlugin } from './room/plugin.ts';

/** What a client has sent: the fields are known, but nobody has looked at their values yet. */
export type Unchecked<Body> = unknown extends Body
  ? Readonly<Record<string, unknown>>
  : { readonly [Field in keyof Body]?: unknown };

/** Beside the body. */
export interface Details {
  /** What stands behind the endpoint's path. */
  appended: string;
  /** Proves who asks; empty before the login. */
  token: string;
}

type Answer<Key, Asker extends unknown[]> = (
  ...call: [...Asker, body: Unchecked<BodyOf<Key>>, details: Details]
) => ReplyOf<Key>;

/**
 * Something that the servers do for the game. Answers go by the endpoint's key, and what they give is checked against what
 * the client reads. They throw a `Refusal` where the client can't have what it wants.
 *
 * ```ts
 * export default function signature(server: GameServer): Feature {
 *   return { forPlayers: { EditUserSign: (player, { sign }) => { … } } };
 * }
 * ```
 */
export interface Feature {
  /** Answers to whoever asks. */
  forAnyone?: { [Key in EndpointKey]?: Answer<Key, []> };
  /** Answers only to players who are logged in. */
  forPlayers?: { [Key in EndpointKey]?: Answer<Key, [player: Player]> };
  /** What the feature adds to a player's status. */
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
  room?: RoomPlugin;
  /** Takes new connections, by path. */
  sockets?: Record<string, (client: Socket) => void>;
  /**
   * Pages for a browser, by path. They get what stands behind it, and whether a button was pressed, and give what is to stand
   * in the page.
   */
  pages?: Record<string, (appended: string, isPressed: boolean) => string>;
}
