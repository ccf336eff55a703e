/*
 * Runs robots in a real room to check who drives them, how their prop actions begin and end, and
 * how actions are drawn. The client under test drives, because the observer joined the server
 * earlier and has a lower id. The observer's received messages prove that shots went through the
 * server and weren't just drawn locally.
 */
import { expect, test, vi } from 'vitest';
import { world } from '#engine';
import { gx } from '#framework';
import { robots as robotTable } from '#server/tables/robots.ts';
import { Angler } from '../../../test/angler.ts';
import { enterRoom, RoomServer } from '../../../test/room.ts';
import { CannonFireMsg, CannonLevelMsg, ExitRoomMsg } from '../messages/index.ts';

/** The player, who drives the robots, and an observer whose id is lower. */
async function sitWithRobots() {
  vi.spyOn(robotTable, 'visit', 'get').mockReturnValue(Number.POSITIVE_INFINITY);
  const server = new RoomServer();
  server.game.rooms.robotsPerTable = 2;
  const earlier = server.game.players.add();
  const { game } = await enterRoom(server);
  const witness = new Angler(server, earlier).enter(1);
  const robots = () => gx.scene.CannonManager.batterys!.filter(({ data }) => data && data.id <= 0);
  // An action exists only once the start delay of 2 seconds has passed, so this also proves that
  // the client has taken control.
  await game.until(() => robots().filter(({ robot }) => robot!.action).length === 2);
  const battery = robots()[0]!;
  const seat = [...server.game.rooms.tables()[0]!.seats].find(({ place }) => place === battery.data!.place)!;
  return { game, server, witness, robots, battery, robot: battery.robot!, seat };
}

test('robots are driven by the player with the highest id, and everybody sees their shots', async () => {
  const { game, server, witness, robots, seat } = await sitWithRobots();
  const { coins } = seat;
  await game.step(60);
  expect(new Set(witness.hear(CannonFireMsg).map(({ place }) => place)).size).toBe(2);
  expect(witness.hear(CannonLevelMsg)).not.toEqual([]);
  // Checks for a change, not a decrease, since hits may win back more than the shots cost.
  expect(seat.coins).not.toBe(coins);

  // The newcomer has the highest id and takes over. What the observer heard up to the handover is
  // discarded, so the next 10 seconds count alone. One robot is left by then, without an action
  // here.
  const newcomer = new Angler(server).enter(1);
  await game.step(3);
  witness.hear(CannonFireMsg);
  await game.step(10);
  expect([robots().map(({ robot }) => robot!.action?.name), witness.hear(CannonFireMsg)]).toEqual([
    [undefined],
    [],
  ]);
  newcomer.send(ExitRoomMsg, {});
  // Slightly more than the start delay of 2 seconds, after which the returned control yields an
  // action.
  await game.step(2.2);
  expect(robots().some(({ robot }) => robot!.action)).toBe(true);
});

test.each(['locate', 'crazy', 'clone'] as const)(
  'a robot uses %s, pays for its shots and then starts its next action',
  async (name) => {
    const { game, witness, robots, battery, robot } = await sitWithRobots();
    // A fish that stays, and that nobody catches.
    const fish = await game.until(() => robot.getRandomFish());
    fish.stopped = true;
    // Every choice now falls on the stopped fish, so the lock can't be lost to one that swims
    // away.
    robot.getRandomFish = () => fish;
    for (const each of robots()) each.bulletHitFish = () => {};
    robot.switchAction(name);
    const { action } = robot;
    await game.until(() => battery.locate?.prop.propType === name, 3);
    witness.hear(CannonFireMsg);
    await game.until(() => battery.bullets.some(({ locateFish }) => locateFish), 15);
    await game.step(0.5);
    expect(witness.hear(CannonFireMsg).map(({ place }) => place)).toContain(battery.data!.place);
    expect(battery.cannon.clones.length > 0).toBe(name === 'clone');
    await game.until(() => !battery.locate);
    // The action outlives its prop by 2 to 4 seconds, hence the limit of 4.1 below.
    expect(robot.action?.name).toBe(name);
    await game.until(() => robot.action !== action, 4.1);
  },
);

test('a robot continues when its prop is refused, or it lacks the coins for one', async () => {
  const { game, battery, robot, seat } = await sitWithRobots();
  // With neither the prop nor jewels, the server refuses the request. With 0 coins the robot can't
  // shoot, so it never sends one. Both end by the action's own timeout of 2 + 5 seconds, within
  // the 8 allowed.
  const obstacles = [
    () => seat.player.change({ locate: -seat.player.count('locate'), jewel: -seat.jewels }),
    () => vi.spyOn(battery, 'coins', 'get').mockReturnValue(0),
  ];
  for (const obstruct of obstacles) {
    obstruct();
    robot.switchAction('locate');
    const { action } = robot;
    await game.until(() => robot.action !== action, 8);
    expect(battery.locate).toBeUndefined();
  }
});

test('actions are drawn by their weights', async () => {
  const { robot } = await sitWithRobots();
  const random = vi.spyOn(world, 'random');
  // The weights add up to 154, so a draw has 155 outcomes, 0 to 154, and the half keeps each value
  // in the middle of its slot. The draws sit at the borders: 140 - 80 - 20 - 40 is 0 and still
  // gives 'level', while 141 leaves 1 for 'locate'.
  const drawn = [80, 81, 140, 141, 152, 154].map((draw) => {
    random.mockReturnValueOnce((draw + 0.5) / 155);
    return robot.getRandomAction();
  });
  expect(drawn).toEqual(['fire', 'idle', 'level', 'locate', 'crazy', 'clone']);
});
