import { ROOM } from '#src/framework/rooms.ts';
import { writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Sent } from '#src/framework/wire/message.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { ChangeRoomMsg, type EnterRoomMsg, RefreshFishMsg } from '#src/room/messages/index.ts';
import { isNoble } from '../kit/noble.ts';
import type { Player } from '../kit/player.ts';
import { cannonLevels, pearlLevels } from '../tables/cannons.ts';
import { rooms } from '../tables/rooms.ts';
import { seas } from '../tables/spawns.ts';
import type { RoomHost, RoomPlugin } from './plugin.ts';
import { updateRobots } from './robots.ts';
import { Sea } from './sea.ts';
import { Seat } from './seat.ts';

const PLACES = [0, 1, 2, 3];
const SECOND = 1000;
/** Milliseconds of clock offset that nobody notices. */
const TOLERANCE = 30;

let lastId = 0;

/** Four seats around one sea. */
export class Table {
  readonly id = ++lastId;
  readonly world: RoomHost['world'];
  readonly seats = new Set<Seat>();
  readonly sea: Sea;
  readonly isPearl: boolean;
  /** Whether shots cost nothing and catches pay nothing. */
  readonly isFree: boolean;
  /** The cannon levels allowed at this table. */
  readonly levels: readonly number[];
  /** The time of the clock's last full second, not counting time spent frozen. */
  private secondAt: number;
  private frozenUntil = 0;
  private nextCall = 0;
  private stopClock = () => {};
  private readonly waitingTasks: (() => void)[] = [];

  constructor(
    readonly host: RoomHost,
    readonly roomId: number,
    /** The table's number, in rooms where players choose a table. */
    readonly number: number,
  ) {
    this.world = host.world;
    const [lowest, highest] = rooms[roomId]!.levels;
    this.isPearl = roomId === ROOM.pearl;
    this.isFree = rooms[roomId]!.match === 'free';
    const levels = this.isPearl ? pearlLevels : Object.keys(cannonLevels).map(Number);
    this.levels = this.isFree ? [lowest] : levels.filter((level) => level >= lowest && level <= highest);
    this.sea = new Sea(this.world, seas[roomId]!);
    this.secondAt = this.world.now();
    this.waitForSecond();
  }

  // The clock

  private waitForSecond() {
    this.stopClock();
    this.stopClock = this.world.after(this.secondAt + SECOND - this.world.now(), () => this.tick());
  }

  private tick() {
    this.secondAt = this.world.now();
    this.waitForSecond();
    for (const fishes of this.sea.tick()) {
      this.send(RefreshFishMsg, { timestamp: this.sea.time, fishes });
      for (const spawn of fishes) this.host.events.emit('fishSpawned', { table: this, spawn });
    }
    this.host.events.emit('tableTick', { table: this });
    updateRobots(this);
    this.runWaitingTasks();
  }

  /**
   * Runs a task when the clock is at a full second. The entry reply carries whole seconds, so only then does a
   * joining player see the fish where the others do.
   */
  atFullSecond(task: () => void) {
    this.waitingTasks.push(task);
    const now = this.world.now();
    if (now < this.frozenUntil || now - this.secondAt < TOLERANCE) this.runWaitingTasks();
  }

  private runWaitingTasks() {
    for (const task of this.waitingTasks.splice(0)) task();
  }

  /** Stops all fish for some seconds from now on. */
  freeze(seconds: number) {
    const now = this.world.now();
    const until = now + seconds * 1000;
    this.secondAt += until - Math.max(this.frozenUntil, now);
    this.frozenUntil = until;
    this.waitForSecond();
    this.runWaitingTasks();
  }

  // Summoned fish

  canCall(fish: FishName) {
    return this.nextCall <= this.world.now() && this.sea.canCall(fish);
  }

  /** Summons a fish and starts the table's cooldown, in seconds. */
  call(fish: FishName, rest: number) {
    this.sea.call(fish);
    this.nextCall = this.world.now() + rest * 1000;
  }

  // The players

  /** The seats of real players. */
  get people() {
    return [...this.seats].filter(({ isRobot }) => !isRobot);
  }

  /** Whether all places are taken, counting robots. */
  get isFull() {
    return this.seats.size === PLACES.length;
  }

  /** Whether a real player can join; robots give up their seats. */
  get hasRoom() {
    return this.people.length < PLACES.length;
  }

  /** Seats a player, replacing a robot if the table is full. */
  join(player: Player, level: number): Seat {
    if (this.isFull) [...this.seats].find(({ isRobot }) => isRobot)?.leave();
    const taken = [...this.seats].map((seat) => seat.place);
    const place = PLACES.find((each) => !taken.includes(each))!;
    const seat = new Seat(this, place, player, this.levelFor(player, level));
    this.seats.add(seat);
    if (!seat.isRobot) this.host.events.emit('seatTaken', { player, seat });
    this.sendSeats();
    return seat;
  }

  leave(seat: Seat) {
    if (!this.seats.delete(seat)) return;
    if (!seat.isRobot) this.host.events.emit('seatLeft', { player: seat.player, seat });
    if (this.people.length) this.sendSeats();
    else this.stopClock();
  }

  /** The highest allowed level that doesn't exceed the wanted one, or else the lowest. */
  levelFor(player: Player, wanted: number): number {
    const highest = this.isPearl ? wanted : Math.min(wanted, player.cannonLevel);
    return this.levels.filter((level) => level <= highest).at(-1) ?? this.levels[0]!;
  }

  // Messages

  /** Sends a message to everybody at the table. */
  send<M extends AnyMessage>(message: M, values: Sent<M['receive']>) {
    const frame = writeFrame(message, 'receive', values);
    for (const { connection } of this.seats) connection?.sendFrame(frame);
  }

  sendSeats() {
    this.send(ChangeRoomMsg, this.describeSeats());
  }

  private describeSeats() {
    const seats = [...this.seats];
    return {
      roomPlayers: seats.map(({ place, level, coins, jewels, player }) => ({
        id: player.id,
        place,
        level,
        coins,
        jewels,
        name: player.name,
        photo: player.head,
        vipLevel: player.vipLevel,
      })),
      playerExtras: seats.map(({ player }) => ({
        isNoble: Number(isNoble(player, this.host.world.now())),
        skinId: player.skin,
      })),
      ...this.collect((plugin) => plugin.seatList?.(this)),
    };
  }

  /** The entry reply for a player who joins or reconnects. */
  describe(seat: Seat): Sent<typeof EnterRoomMsg.receive> {
    const { player } = seat;
    return {
      code: 0,
      playerId: player.id,
      roomId: this.id,
      timestamp: this.sea.time,
      freezeTime: Math.max(0, Math.ceil((this.frozenUntil - this.world.now()) / 1000)),
      fishes: this.sea.spawns,
      ...this.describeSeats(),
      redStoneNum: player.count('redStone'),
      purpleStoneNum: player.count('purpleStone'),
      yelloStoneNum: player.count('yelloStone'),
      drills: [...this.seats].flatMap(({ place, weapon }) =>
        weapon?.type === 'drill' && !weapon.isFired ? { place, state: 1, overTime: weapon.countdown } : [],
      ),
      pearlCoolTime: Math.max(0, Math.ceil((this.nextCall - this.world.now()) / 1000)),
      ...this.collect((plugin) => plugin.entry?.(seat)),
    };
  }

  /** Merges the fields that the features contribute to one message. */
  collect<Fields extends object>(contribution: (plugin: RoomPlugin) => Fields | undefined): Fields {
    return Object.assign({}, ...this.host.plugins.map(contribution));
  }
}
