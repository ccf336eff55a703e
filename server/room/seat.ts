import type { AnyMessage, Sent } from '#src/framework/wire/message.ts';
import { PropertyChangeMsg, PropsChangeMsg } from '#src/room/messages/index.ts';
import type { Changes, Player } from '../kit/player.ts';
import type { Connection } from './connection.ts';
import type { DiceGame } from './dice.ts';
import type { Table } from './table.ts';
import type { Weapon } from './weapons.ts';

/** Milliseconds for which a seat waits for a player whose connection is lost. */
const RESERVED_FOR = 120_000;
/** Bullets remembered per seat; more can't be in flight. */
const MAX_BULLETS = 100;

interface Bullet {
  /** The level that its hit is reported with. */
  level: number;
  /** The cost of the shot. */
  stake: number;
}

/** A player at one of a table's four places. Possessions are in `Player`; this holds what lasts only while seated. */
export class Seat {
  /** Absent for robots, and while the connection is lost. */
  connection?: Connection;
  /** When the player was last heard from, once the connection is lost. */
  lastHeardAt = 0;
  /** The prop that affects the cannon, its end time, and the factor by which it raises the cost of shots. */
  prop?: { costRate: number; until: number };
  weapon?: Weapon;
  dice?: DiceGame;
  private readonly bullets: Bullet[] = [];
  private stopWaiting = () => {};

  constructor(
    readonly table: Table,
    readonly place: number,
    readonly player: Player,
    public level: number,
  ) {}

  get isRobot() {
    return this.player.id <= 0;
  }

  // The connection

  /** Attaches a connection and drops the previous one. */
  connect(connection: Connection) {
    if (this.connection !== connection) this.connection?.dismiss();
    if (connection.seat !== this) connection.seat?.disconnect(connection);
    // A reconnecting client no longer shows the dice game.
    this.dice?.pay();
    this.stopWaiting();
    this.connection = connection;
    connection.seat = this;
  }

  /** Handles a lost connection. The player may reconnect. */
  disconnect(connection: Connection) {
    if (this.connection !== connection) return;
    this.connection = undefined;
    this.lastHeardAt = connection.lastFrameAt;
    this.reserve();
  }

  /** Holds the seat for a limited time. */
  reserve() {
    this.stopWaiting = this.table.world.after(RESERVED_FOR, () => this.leave());
  }

  leave() {
    this.stopWaiting();
    this.dice?.pay();
    this.weapon?.end();
    if (this.connection) this.connection.seat = undefined;
    this.table.leave(this);
  }

  send<M extends AnyMessage>(message: M, values: Sent<M['receive']>) {
    this.connection?.send(message, values);
  }

  /** Sends new totals to the player. */
  report({ props, propertyChange, propInfos }: Changes & { propInfos?: Changes['props'] }) {
    if (props.length) this.send(PropsChangeMsg, { props });
    if (propertyChange.propertys.length) this.send(PropertyChangeMsg, { ...propertyChange, propInfos });
  }

  // Coins, or pearls in the pearl room

  private get currency() {
    return this.table.isPearl ? 'pearl' : 'coin';
  }

  get coins() {
    return this.player.count(this.currency);
  }

  get jewels() {
    return this.player.count('jewel');
  }

  earn(coins: number) {
    return this.player.change({ [this.currency]: coins });
  }

  // Shots

  /** The prop that currently affects the cannon. */
  get runningProp() {
    return this.prop && this.prop.until > this.table.world.now() ? this.prop : undefined;
  }

  /** Pays for a shot and returns its stake: 0 if the player can't afford it. */
  shoot(): number {
    const { level } = this;
    const stake = level * (this.runningProp?.costRate ?? 1);
    const cost = this.table.isFree ? 0 : stake;
    if (this.coins < cost) return 0;
    this.earn(-cost);
    this.bullets.push({ level, stake });
    if (this.bullets.length > MAX_BULLETS) this.bullets.shift();
    return stake;
  }

  /** Removes a bullet that has hit and returns its cost: 0 if no such bullet was fired. */
  takeBullet(level: number): number {
    const index = this.bullets.map((bullet) => bullet.level === level).lastIndexOf(true);
    return index < 0 ? 0 : this.bullets.splice(index, 1)[0]!.stake;
  }
}
