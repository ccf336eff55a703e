/*
 * Plays whole sessions against a local server through simulated clients, and checks the messages
 * that they receive. A test sends messages, advances the simulated time so that they are delivered
 * and answered, and then reads the answers with `hear`. The tests rely on `hear` handing out each
 * message once, so the order of reads matters and an earlier read keeps old answers out of later
 * checks. Random draws are fixed only while `settle` runs with a chance. Some tests also change a
 * player's coins, items or levels directly, to skip the play that would earn them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { world } from '#engine';
import { writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Sent } from '#src/framework/wire/message.ts';
import {
  BombBulletHitFishMsg,
  BombCannonFireMsg,
  BombTimeoutMsg,
  BulletHitFishMsg,
  CannonFireMsg,
  CannonLevelMsg,
  CannonLocateMsg,
  CannonPropMsg,
  CannonUpgradeMsg,
  ChangeRoomMsg,
  DiceAwardMsg,
  DiceGuessMsg,
  DrillBulletHitFishMsg,
  DrillCannonDropMsg,
  DrillCannonFireMsg,
  EnterRoomMsg,
  ErrorCodeMsg,
  ExitRoomMsg,
  type FishSpawn,
  MermaidAwardMsg,
  PropsChangeMsg,
  parseBombTargets,
  ReconnectMsg,
  RobotFireMsg,
  RobotHitFishMsg,
  WarheadUseMsg,
} from '#src/room/messages/index.ts';
import { Angler } from '../../test/angler.ts';
import { LocalServer } from '../../test/local-server.ts';
import { TestWorld } from '../../test/world.ts';
import { propIds } from '../kit/player.ts';

const GROUP = 5;

let server: LocalServer;
let time: TestWorld;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  server = new LocalServer();
  // A new server and world for each test keep seats, clocks and unread messages from leaking into
  // the next one.
  time = new TestWorld(7, server);
});

/** Seats players at one table. */
function seat(count: number, roomId = 1) {
  const anglers = Array.from({ length: count }, () => new Angler(server).enter(roomId));
  time.advance(1100);
  // Fails early if seating goes wrong. It also uses up the answer, so a later check of
  // `EnterRoomMsg` sees only later entries.
  for (const angler of anglers) expect(angler.hear(EnterRoomMsg)).toMatchObject([{ code: 0 }]);
  return anglers;
}

/** Advances time until the named fish spawns. */
function waitFor(angler: Angler, name: string | RegExp) {
  for (let seconds = 0; seconds < 3000; seconds++) {
    // Accepts spawns of the last ten seconds with no member caught, so the fish stays long enough
    // to be shot. At a room time of 100 seconds, a spawn at 91 is accepted and one at 90 is not.
    const isNew = ({ time, dead }: FishSpawn) =>
      !dead.length && time * 1000 > angler.clock + world.now() - 10_000;
    // The name is a pattern that may match anywhere in a fish's name, and the newest match wins.
    const fish = angler.sea.filter((spawn) => spawn.name.match(name) && isNew(spawn)).at(-1);
    if (fish) return fish;
    time.advance(1000);
  }
  throw new Error(`No ${name} spawned.`);
}

/** Delivers the pending messages and their responses. `chance` fixes the server's random numbers meanwhile. */
function settle(chance?: number) {
  // In these tests 0 makes a valid hit a catch, and 0.999 makes it a miss. The mock must be
  // removed afterwards, or later spawns would keep drawing the same number.
  const random = chance === undefined ? undefined : vi.spyOn(world, 'random').mockReturnValue(chance);
  time.advance(50);
  random?.mockRestore();
}

test('everybody at a table receives the same shots, catches and totals', () => {
  const [ann, ben] = seat(2) as [Angler, Angler];
  for (let round = 0; round < 200; round++) {
    // Spreads the shots over the ten newest fish: round 0 takes the last one, and round 13 the
    // fourth from the end.
    for (const angler of [ann, ben]) angler.shoot(angler.sea.at(-1 - (round % 10))!);
    time.advance(200);
  }
  settle();
  const answers = ann.hear(BulletHitFishMsg);
  expect(ben.hear(BulletHitFishMsg)).toEqual(answers);
  expect(ann.hear(CannonFireMsg)).toEqual(ben.hear(CannonFireMsg));
  expect(answers).toHaveLength(400);
  expect(answers.filter(({ isCaught }) => isCaught).length).toBeGreaterThan(20);
  // Seats are filled in order of arrival, so the index in the list is also the place.
  for (const { place, player } of [ann, ben].map(({ player }, place) => ({ place, player }))) {
    expect(answers.filter((answer) => answer.place === place).at(-1)).toMatchObject({
      coins: player.coins,
      jewels: player.count('jewel'),
    });
  }
});

/** Checks that a player who joined late has the same fish and the same room clock as an earlier one. */
function compareSeas(late: Angler, old: Angler) {
  const ids = late.sea.map(({ id }) => id);
  // Lists what the late player must have: a recent spawn that is a group or is uncaught. If the
  // newest fish came at second 100, a caught single fish from second 95 may be missing, but an
  // uncaught one may not. Spawns from second 90 or before may be missing in any case.
  const isThere = ({ id, time, dead, type }: FishSpawn) =>
    ids.includes(id) || (time > old.sea.at(-1)!.time - 10 && (type === GROUP || !dead.length));
  expect(late.clock).toBe(old.clock);
  expect(late.sea).toEqual(old.sea.filter(isThere));
}

test('a player who joins late sees the same fish', () => {
  const [ann] = seat(1) as [Angler];
  const group = waitFor(ann, 'fish_gh');
  ann.shoot(group, { order: 2 });
  ann.shoot(ann.sea.at(-2)!);
  settle(0);
  time.advance(430);
  const ben = new Angler(server).enter(1);
  time.advance(1100);
  compareSeas(ben, ann);
  // A group with one member caught stays in the sea, and its list of caught orders has to reach a
  // player who joins later.
  expect(ben.sea.find(({ id }) => id === group.id)?.dead).toEqual([2]);

  // A shoal clears the other fish, and nothing else spawns until it has passed.
  const shoal = waitFor(ann, 'fish_shoal');
  // Joins while the shoal passes, so the fish that it drove away must not be in the list he gets.
  const carl = new Angler(server).enter(1);
  time.advance(40_000);
  expect(carl.sea).toEqual([shoal]);
  ann.shoot(shoal, { order: 20 });
  settle(0);
  expect(carl.hear(BulletHitFishMsg)).toMatchObject([{ isCaught: 1 }]);
  time.advance(20_000);
  expect(carl.sea.length).toBeGreaterThan(1);
});

test('a disconnected player keeps their seat for two minutes, and loses no coins', () => {
  const [ann, ben] = seat(2) as [Angler, Angler];
  ben.shoot(ben.sea.at(-1)!);
  settle();
  // Read after the shot is settled, so its cost and any gain are already included.
  const { coins } = ben.player;
  ben.socket.close();
  time.advance(60_000);
  ben.resume();
  time.advance(1100);
  const [room] = ben.hear(ReconnectMsg);
  expect(room!.roomPlayers.map(({ id, place }) => [id, place])).toEqual([
    [ann.player.id, 0],
    [ben.player.id, 1],
  ]);
  expect(room!.roomPlayers[1]!.coins).toBe(coins);
  compareSeas(ben, ann);

  ben.socket.close();
  // The two minutes start again with the second disconnection, so 130 seconds are enough to lose
  // the seat.
  time.advance(130_000);
  expect(ann.hear(ChangeRoomMsg).at(-1)!.roomPlayers).toHaveLength(1);
  ben.resume();
  time.advance(1100);
  expect(ben.hear(ReconnectMsg)).toEqual([{ code: 9 }]);
});

/** Builds a frame as a malicious client might. */
const forged = <M extends AnyMessage>(message: M, values: Sent<M['send']>, bytes?: number) =>
  writeFrame(message, 'send', values).slice(0, bytes);

// The last value of each row says whether the sender is disconnected. Frames that name no known
// message are ignored, while a known message with broken or oversized content closes the
// connection. A second login leaves it open.
test.each<[string, (ann: Angler) => ArrayBuffer, isClosed: boolean]>([
  ['a frame without a message', () => new ArrayBuffer(3), false],
  ["a message that there isn't", () => new Uint16Array([0, 0xff7f, 0, 0]).buffer, false],
  ['a message cut short', () => forged(CannonFireMsg, { rotation: 1 }, 12), true],
  ['a message without its last field', () => forged(RobotFireMsg, { rotation: 1 }, 16), true],
  ['a list longer than its frame', () => forged(CannonLocateMsg, { targets: [] }, 9), true],
  ['a direction that is none', () => forged(CannonFireMsg, { rotation: Number.NaN }), true],
  ['far too long a message', () => forged(BombBulletHitFishMsg, { fishIds: '1,1;'.repeat(8000) }), true],
  ['a second login', ({ player }) => forged(ReconnectMsg, { accessToken: String(player.id) }), false],
])('%s does no harm', (_, forge, isClosed) => {
  const [ann, ben] = seat(2) as [Angler, Angler];
  ann.socket.send(forge(ann));
  settle();
  expect(ann.socket.state).toBe(isClosed ? 'closed' : 'open');
  // The other player's shot shows that the server and the table still work after the bad frame.
  ben.shoot(ben.sea.at(-1)!);
  settle();
  expect(ben.hear(BulletHitFishMsg)).toHaveLength(1);
});

test('flooding closes the connection, but a burst after a stall is allowed', () => {
  const [ann, ben] = seat(2) as [Angler, Angler];
  for (let i = 0; i < 300; i++) ben.shoot(ben.sea.at(-1)!);
  settle();
  expect([ben.socket.state, ben.hear(BulletHitFishMsg).length]).toEqual(['open', 300]);
  // Sent without advancing time, so all 1200 arrive as one flood. Ben's 300 shots above were all
  // answered.
  for (let i = 0; i < 1200; i++) ann.send(CannonFireMsg, { rotation: i });
  settle();
  expect([ann.socket.state, ben.socket.state]).toEqual(['closed', 'open']);
});

test('hits count only for bullets that were fired and fish that exist', () => {
  const [ann] = seat(1) as [Angler];
  const { id } = ann.sea.at(-1)!;
  // Fills in a valid hit by default, so each call below shows only what is wrong with it.
  const report = (hit: Sent<typeof BulletHitFishMsg.send>) =>
    ann.send(BulletHitFishMsg, { fishId: id, level: 10, ...hit });
  report({});
  ann.send(CannonFireMsg, { rotation: 0 });
  report({ level: 1000 });
  report({ fishId: 99_999 });
  // Fails although the report itself is valid, because the one bullet fired so far has been used
  // up by the reports before it.
  report({});
  ann.send(CannonFireMsg, { rotation: 0 });
  report({ fishOrder: 7 });
  ann.send(CannonFireMsg, { rotation: 0 });
  report({});
  settle(0);
  // With a chance of 0 each accepted hit is a catch, so a 0 here means that the report was turned
  // down.
  expect(ann.hear(BulletHitFishMsg).map(({ isCaught }) => isCaught)).toEqual([0, 0, 0, 0, 0, 1]);
});

test("a cannon can't use a locked level, or fire without coins", () => {
  const [ann] = seat(1) as [Angler];
  for (const level of [100, 7, -5]) ann.send(CannonLevelMsg, { level });
  ann.send(CannonUpgradeMsg);
  ann.send(CannonLevelMsg, { level: 20 });
  settle();
  // Level 100 is locked and leaves the cannon at 10. Level 7 becomes 5, -5 also ends at 5, and 20
  // works after the upgrade.
  expect(ann.hear(CannonLevelMsg).map(({ level }) => level)).toEqual([10, 5, 5, 20]);
  // `change` adds to the total, so this leaves exactly 39 coins. One shot of 20 leaves 19, too few
  // for the second.
  ann.player.change({ coin: 39 - ann.player.coins });
  for (let i = 0; i < 3; i++) ann.shoot(ann.sea.at(-1)!, { level: 20 });
  settle(0.999);
  expect(ann.hear(BulletHitFishMsg).map(({ coins }) => coins)).toEqual([19, 19, 19]);
  expect(ann.hear(CannonFireMsg)).toHaveLength(1);
});

test('players are seated together, or choose their table in rooms that allow it', () => {
  const anglers = seat(5);
  const lists = anglers.map((angler) => angler.hear(ChangeRoomMsg).at(-1)?.roomPlayers.length);
  // The first three hear of later arrivals until four are listed. The fourth completes the table
  // and the fifth sits alone at another, so neither hears of a newcomer.
  expect(lists).toEqual([4, 4, 4, undefined, undefined]);
  const rich = anglers.slice(0, 2);
  for (const angler of rich) {
    angler.enter(101, { selectRoomId: 3 });
    time.advance(1100);
    expect(angler.hear(EnterRoomMsg)).toEqual([{ code: 62 }]);
    angler.player.change({ coin: 9_000_000 }, { cannonLevel: 10_000 });
    angler.player.paid = 1000;
    angler.enter(101, { selectRoomId: 3, cannonLevel: 10_000 });
    time.advance(1100);
    expect(angler.hear(EnterRoomMsg)).toMatchObject([{ code: 0 }]);
  }
  expect([2, 3].map((table) => server.game.rooms.seated(101, table))).toEqual([0, 2]);
  rich[0]!.send(ExitRoomMsg);
  settle();
  expect([rich[0]!.hear(ExitRoomMsg), server.game.rooms.seated(101, 3)]).toEqual([[{ code: 0 }], 1]);
});

test('entering from a second device disconnects the first', () => {
  const [ann] = seat(1) as [Angler];
  const second = new Angler(server, ann.player).enter(1);
  time.advance(1100);
  expect([ann.hear(EnterRoomMsg), ann.socket.state]).toEqual([[{ code: 9 }], 'closed']);
  expect(second.hear(EnterRoomMsg)[0]!.roomPlayers).toHaveLength(1);
});

test("robots fill the table, are driven by a player's client, and give up their seats to players", () => {
  server.game.rooms.robotsPerTable = 3;
  const [ann, ben] = seat(2) as [Angler, Angler];
  let robot: { id: number; place: number; level: number } | undefined;
  while (!robot) {
    time.advance(1000);
    // The fourth entry exists only once two robots have joined the two players, so the loop runs
    // until the table is full.
    robot = ann.hear(ChangeRoomMsg).at(-1)?.roomPlayers[3];
  }
  const { id: userId, place, level } = robot;
  expect(userId).toBeLessThan(1);
  const shoot = (driver: Angler) => {
    driver.send(RobotFireMsg, { place, rotation: 30 });
    driver.send(RobotHitFishMsg, { fishId: driver.sea.at(-1)!.id, level, userId });
    settle();
  };
  shoot(ann);
  // Both messages are refused, since Ben has the higher id and is therefore the driver.
  expect(ann.hear(ErrorCodeMsg)).toEqual([{ code: 38 }, { code: 38 }]);
  expect(ben.hear(CannonFireMsg)).toEqual([]);
  shoot(ben);
  expect(ann.hear(CannonFireMsg)).toEqual([{ place, rotation: 30 }]);
  expect(ann.hear(BulletHitFishMsg)).toMatchObject([{ place, level }]);
  // Robot messages can't control a real player's seat.
  ben.send(RobotFireMsg, { place: 0, rotation: 0 });
  settle();
  expect(ben.hear(ErrorCodeMsg)).toEqual([{ code: 38 }]);

  // Two more players take the places of both robots, so only positive ids remain.
  seat(2);
  expect(
    ann
      .hear(ChangeRoomMsg)
      .at(-1)!
      .roomPlayers.every(({ id }) => id > 0),
  ).toBe(true);
});

/** Waits for a fish and catches it. Other random draws go against the player. */
function land(angler: Angler, name: string, level = 10) {
  angler.shoot(waitFor(angler, name), { level });
  settle(0);
  return angler.hear(BulletHitFishMsg).at(-1)!;
}

test('a drill catches fish until they make up its worth', () => {
  const [ann] = seat(1) as [Angler];
  const hit = land(ann, 'fish_jiguangyu');
  // The fish is worth 60 times the shot of 10. It pays these 600 at once and leaves a drill worth
  // another 600.
  expect(hit).toMatchObject({ isCaught: 1, gainCoins: 600 });
  expect(ann.hear(DrillCannonDropMsg)).toMatchObject([{ place: 0, fishId: hit.fishId }]);
  const strike = () => {
    for (const { id } of ann.sea) ann.send(DrillBulletHitFishMsg, { fishId: id, fishOrder: 0 });
    settle();
    return ann.hear(DrillBulletHitFishMsg);
  };
  // Hits with a drill count only after it has been fired.
  expect(strike()).toEqual([]);
  ann.send(DrillCannonFireMsg, { rotation: 40 });
  settle();
  expect(ann.hear(DrillCannonFireMsg)).toEqual([{ overTime: 10, place: 0, rotation: 40 }]);
  const catches = strike();
  // Most of its worth is kept for the rest of the flight.
  expect(catches.at(-1)!.totalGainCoins).toBeLessThan(250);
  time.advance(7000);
  catches.push(...strike());
  expect(catches.at(-1)!.totalGainCoins).toBeGreaterThan(500);
  // The end of the flight brings the rest.
  time.advance(20_000);
  catches.push(...strike());
  // The sum must be exact: the drill may neither lose nor add coins, however the catches are
  // spread over the flight.
  expect(catches.reduce((sum, { gainCoins }) => sum + gainCoins, 0)).toBe(600);
  expect(catches.at(-1)).toMatchObject({ totalGainCoins: 600, coins: ann.player.coins });

  const { coins } = land(ann, 'fish_jiguangyu');
  // A drill that is never fired runs out, and its full worth of 600 is paid.
  time.advance(26_000);
  expect([ann.hear(BombTimeoutMsg), ann.player.coins]).toEqual([[{ type: 0, place: 0 }], coins + 600]);
});

test('bombs, dice fish and mermaids pay the amounts that they display', () => {
  const ann = new Angler(server);
  ann.player.change({ coin: 1_000_000, warhead1: 1 }, { cannonLevel: 200 });
  ann.enter(2, { cannonLevel: 100 });
  time.advance(100);

  land(ann, 'fish_bomb', 100);
  ann.send(BombCannonFireMsg, { x: 5, y: -5 });
  // Reports the whole sea as hit, and leaves it to the server which fish the bomb catches.
  const fishIds = ann.sea.map(({ id }) => `0,${id}`).join(';');
  ann.send(BombBulletHitFishMsg, { fishIds, bombId: 1 });
  settle();
  const [blast] = ann.hear(BombBulletHitFishMsg);
  expect(blast).toMatchObject({ coins: ann.player.coins, gainCoins: 7000 });
  expect(parseBombTargets(blast!.fishIds).length).toBeGreaterThan(8);

  const { coins, gainCoins } = land(ann, 'fish_shaiziyu', 100);
  ann.send(DiceGuessMsg, { bet: 1 });
  // Two won guesses double the prize twice, so a prize of 5000 would become 10,000 and then
  // 20,000.
  ann.send(DiceGuessMsg, { bet: 0 });
  settle(0);
  ann.send(DiceAwardMsg);
  ann.send(DiceAwardMsg);
  settle();
  expect(ann.hear(DiceGuessMsg).map((guess) => guess.coins)).toEqual([2 * gainCoins, 4 * gainCoins]);
  // The catch itself credited nothing, so the full amount is added to the coins of that answer.
  // The repeated request gets no second payment.
  expect(ann.hear(DiceAwardMsg)).toMatchObject([{ gainCoins: 4 * gainCoins, coins: coins + 4 * gainCoins }]);

  // The lookahead skips the koi, whose name starts the same way. Ann owns one warhead, so the
  // second use below goes unanswered.
  const golden = waitFor(ann, 'fish_jin(?!li)').id;
  for (let i = 0; i < 2; i++) ann.send(WarheadUseMsg, { propId: propIds.warhead1, fishId: golden });
  settle();
  expect(ann.hear(WarheadUseMsg)).toMatchObject([{ gainCoins: 100_000, coins: ann.player.coins }]);

  ann.enter(5, { cannonLevel: 200 });
  time.advance(100);
  land(ann, 'fish_meirenyu', 200);
  // The displayed rate times the shot's cost must equal the payment: 150 * 200 = 30,000.
  expect(ann.hear(MermaidAwardMsg)).toMatchObject([{ awardRate: 150, gainCoins: 30_000 }]);
});

test("freezing stops the table's clock, and rage raises both the cost of shots and the payouts", () => {
  const [ann, ben] = seat(2) as [Angler, Angler];
  // Freezing needs a minimum cannon level.
  ann.player.change({}, { cannonLevel: 50 });
  const { clock } = ben;
  ann.send(CannonPropMsg, { propId: propIds.freeze });
  time.advance(4000);
  const carl = new Angler(server).enter(1);
  time.advance(100);
  expect(carl.hear(EnterRoomMsg)).toMatchObject([{ freezeTime: 6 }]);
  time.advance(10_000);
  // The clock is an offset from the world's time, so ten frozen seconds lower it by 10,000.
  expect(ben.clock).toBe(clock - 10_000);

  const { coins } = ben.player;
  // Only the first item takes effect, since it still has 30 seconds to run when the others are
  // tried.
  for (const name of ['crazyFree', 'cloneFree', 'crazy'] as const) {
    ben.send(CannonPropMsg, { propId: propIds[name] });
  }
  ben.shoot(waitFor(ben, 'fish_xiaoguangyu'));
  settle(0);
  expect(ann.hear(CannonPropMsg)).toMatchObject([
    { place: 0, propTime: 10 },
    { place: 1, propTime: 30 },
  ]);
  // Rage doubles the cost from 10 to 20, and the fish pays twice the cost, 40. The total therefore
  // rises by 20 instead of 10.
  expect(ann.hear(BulletHitFishMsg)).toMatchObject([{ gainCoins: 40, coins: coins + 20 }]);
  // The refused items don't appear here, because an item is consumed only after the checks have
  // passed.
  expect(ben.hear(PropsChangeMsg)).toEqual([{ props: [{ propId: propIds.crazyFree, propNum: 2 }] }]);
});
