/*
 * Keeps tables lively with artificial players that a real player's client controls. `updateRobots`
 * adds or removes at most one robot per call, so a table fills gradually. A driver's messages pass
 * through `robotOf`, which checks the sender and finds the robot's seat. They then reach the same
 * functions that serve a player's own seat.
 */
import {
  RobotFireMsg,
  RobotHitFishMsg,
  RobotLevelMsg,
  RobotLocateMsg,
  RobotPropMsg,
} from '#src/room/messages/index.ts';
import { Player } from '../kit/player.ts';
import { NOT_ALLOWED, Refusal } from '../kit/refusal.ts';
import { robots } from '../tables/robots.ts';
import { rooms } from '../tables/rooms.ts';
import { draw } from './chance.ts';
import { on } from './connection.ts';
import { lockOn, useProp } from './props.ts';
import type { Seat } from './seat.ts';
import { fire, hit, setLevel } from './shooting.ts';
import type { Table } from './table.ts';

const HEADS = ['1', '2', '3', '4', '5', '6'];

/**
 * Counts down across all tables, so the ids are unique and negative.
 */
let lastId = 0;

function createRobot({ world, isPearl, levels, seats }: Table) {
  const robot = new Player(--lastId, world.now());
  const evenly = () => 1;
  const isFree = (name: string) => [...seats].every(({ player }) => player.name !== name);
  robot.name = draw(world, robots.names.filter(isFree), evenly);
  robot.head = draw(world, HEADS, evenly);
  robot.cannonLevel = draw(world, levels, evenly);
  robot.paid = draw(world, robots.paid, evenly);
  const coins = robot.cannonLevel * robots.shots;
  robot.change({ ...robots.items, [isPearl ? 'pearl' : 'coin']: coins });
  return robot;
}

/** Seats and removes robots. Runs every second. */
export function updateRobots(table: Table) {
  const { random } = table.world;
  const present = [...table.seats].filter(({ isRobot }) => isRobot);
  const wanted = rooms[table.roomId]!.match ? 0 : table.host.robotsPerTable;
  // A robot that can't pay for one more shot leaves at once. Otherwise, at one call per second, a
  // `visit` of 300 would mean a stay of about 300 seconds on average.
  const leaving = present.find(({ coins, level }) => coins < level || random() < 1 / robots.visit);
  if (leaving) leaving.leave();
  else if (present.length < wanted && !table.isFull && random() < 1 / robots.absence) {
    const robot = createRobot(table);
    table.join(robot, robot.cannonLevel);
  }
}

/** Finds a robot for its driver: the player with the highest id at the table. Refuses everybody else. */
function robotOf({ player, table }: Seat, matches: (robot: Seat) => boolean): Seat {
  const robot = [...table.seats].find((seat) => seat.isRobot && matches(seat));
  // Worked out anew for each message, so no handover is needed when the driver leaves. With
  // players 3 and 7 at the table, only 7 passes.
  const isDriver = table.people.every((other) => other.player.id <= player.id);
  if (!robot || !isDriver) throw new Refusal(NOT_ALLOWED);
  return robot;
}

const robotById = (driver: Seat, userId: number) => robotOf(driver, ({ player }) => player.id === userId);

/** Messages that a driver sends for a robot. They work like a player's own. */
export const robotHandlers = [
  on(RobotFireMsg, (driver: Seat, { place, rotation }) =>
    fire(
      robotOf(driver, (robot) => robot.place === place),
      rotation,
    ),
  ),
  on(RobotHitFishMsg, (driver: Seat, { userId, ...report }) => hit(robotById(driver, userId), report)),
  on(RobotLevelMsg, (driver: Seat, { userId, level }) => setLevel(robotById(driver, userId), level)),
  on(RobotPropMsg, (driver: Seat, { userId, propId }) => useProp(robotById(driver, userId), propId)),
  on(RobotLocateMsg, (driver: Seat, { userId, targets }) => lockOn(robotById(driver, userId), targets)),
];
