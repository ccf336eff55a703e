import { createHash, randomBytes } from 'node:crypto';
import type { World } from '#src/engine/world.ts';
import { DAY } from './kit/days.ts';
import { Player } from './kit/player.ts';

/** Persistent storage for the players. */
export interface PlayerStore {
  /** Names the store in error messages. */
  location?: string;
  read(): string | undefined;
  /** Must be atomic. */
  write(text: string): void;
}

/** Token lifetimes since the last use. A login token is exchanged for a game token. */
const LIFETIMES = { login: 365 * DAY, game: 7 * DAY };
type Purpose = keyof typeof LIFETIMES;

interface Token {
  player: number;
  purpose: Purpose;
  /** In milliseconds since 1970. */
  until: number;
}

/** Only digests are stored, so the file can't be used to log in. */
const digest = (token: string) => createHash('sha256').update(token).digest('base64url');

const FIRST_ID = 100_001;

/** All players and their tokens. */
export class Players {
  private readonly players = new Map<number, Player>();
  private readonly tokens = new Map<string, Token>();
  /** See `GameServer.state`. */
  readonly sharedState: Record<string, object> = {};
  /** Never given to another player, even if its owner has been removed from the file. */
  private lastId = FIRST_ID - 1;
  private savedText?: string;
  /** Whether the last write failed. Only the first of several failures is reported. */
  private hasFailed = false;

  constructor(
    private readonly world: Pick<World, 'now'>,
    private readonly archive?: PlayerStore,
    private readonly onNewPlayer?: (player: Player) => void,
  ) {
    try {
      this.savedText = archive?.read();
      if (this.savedText !== undefined) this.restore(this.savedText);
    } catch (cause) {
      const location = archive?.location ?? 'the archive';
      throw new Error(
        `The players can't be loaded from ${location}. Repair it, or move it away to start afresh.`,
        { cause },
      );
    }
  }

  private restore(text: string) {
    const { players, tokens, lastId = 0, sharedState } = JSON.parse(text) as ReturnType<Players['toJSON']>;
    // Fields missing from an older file get a new player's values.
    for (const saved of players) {
      if (!Number.isInteger(saved.id)) throw new Error('A player has no id.');
      if (this.players.has(saved.id)) throw new Error(`Two players have the id ${saved.id}.`);
      this.players.set(saved.id, Object.assign(new Player(saved.id, saved.createTime), saved));
    }
    for (const [key, token] of tokens) this.tokens.set(key, token);
    this.lastId = Math.max(this.lastId, lastId, ...this.players.keys());
    Object.assign(this.sharedState, sharedState);
  }

  get all() {
    return [...this.players.values()];
  }

  add(): Player {
    const player = new Player(++this.lastId, this.world.now());
    this.players.set(player.id, player);
    this.onNewPlayer?.(player);
    return player;
  }

  byId(id: number) {
    return this.players.get(id);
  }

  byPhone(phone: string) {
    return this.all.find(({ account }) => account?.phone === phone);
  }

  /** Returns nothing for a token that is unknown, expired, revoked or issued for another purpose. */
  byToken(token: string, purpose: Purpose = 'game'): Player | undefined {
    const known = this.tokens.get(digest(token));
    if (known?.purpose !== purpose || known.until < this.world.now()) return undefined;
    known.until = this.endOf(purpose);
    return this.players.get(known.player);
  }

  giveToken({ id }: Player, purpose: Purpose): string {
    for (const [key, { until }] of this.tokens) if (until < this.world.now()) this.tokens.delete(key);
    const token = randomBytes(24).toString('base64url');
    this.tokens.set(digest(token), { player: id, purpose, until: this.endOf(purpose) });
    return token;
  }

  revokeTokens({ id }: Player, purpose: Purpose) {
    for (const [key, token] of this.tokens) {
      if (token.player === id && token.purpose === purpose) this.tokens.delete(key);
    }
  }

  /** Rounded to whole days, so that using a token rarely causes a write. */
  private endOf(purpose: Purpose) {
    return Math.ceil(this.world.now() / DAY) * DAY + LIFETIMES[purpose];
  }

  /**
   * Saves, if anything has changed. What can't be saved stays in memory, and the next call tries again: a request that
   * was carried out must not be answered with an error, or the player would repeat it.
   */
  save() {
    if (!this.archive) return;
    const text = JSON.stringify(this);
    if (text === this.savedText) return;
    try {
      this.archive.write(text);
      this.savedText = text;
      this.hasFailed = false;
    } catch (error) {
      if (!this.hasFailed)
        console.error(
          `${this.archive.location} can't be written. Until it can, changes are only in memory, and are lost if the server stops: ${(error as Error).message}`,
        );
      this.hasFailed = true;
    }
  }

  toJSON() {
    const { all: players, lastId, sharedState } = this;
    return { players, tokens: [...this.tokens], lastId, sharedState };
  }
}
