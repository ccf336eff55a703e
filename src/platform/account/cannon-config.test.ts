/*
 * Checks which cannon levels a player can choose in each room and how the next level is unlocked.
 * The first tests only set the room and the player's level and then step through the levels. The
 * unlocking tests log a player in on the local server, load the upgrade table and compare the
 * lobby's HTTP request with a room's socket message. Those tests must read the account after
 * logIn, which replaces it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node, type Socket, stage } from '#engine';
import { CCGlobal, gx, messageIdOf, WebSocketLink, writeFrame } from '#framework';
import { unlockCannon } from '#server/kit/cannons.ts';
import { Events } from '#server/kit/events.ts';
import type { Player } from '#server/kit/player.ts';
import { rooms } from '#server/tables/rooms.ts';
import { haveAccount } from '../../../test/account.ts';
import { LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import type { AccountManager } from './account-manager.ts';
import { EVENT_CANNON_UPGRADE } from './events.ts';
import { CannonUpgradeMsg } from './messages.ts';

/** Levels of the current scheme, and two that only old accounts have. */
const LEVELS = [5, 10, 15, 20, 50, 90, 100, 500, 1000, 1500, 5000, 9000, 10_000, 60_000, 100_000];

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let account: AccountManager;

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  server = new LocalServer();
  game = await play({ servers: server });
  // gx outlives a single test. A link or a control manager left over from an earlier one would
  // make the account act as if it were still in a room.
  delete gx.WSLinkManager;
  delete gx.ControlManager;
  account = haveAccount();
  // Builds the client's room table from the server's own rooms, so the ranges tested are those
  // that the server uses.
  const roomConfig = Object.entries(rooms).map(([id, { name, levels }]) => ({
    id: Number(id),
    name,
    type: 1,
    enterBatteryLv: levels[0],
    enterMaxBatteryLv: levels[1],
    enterMinMoney: 0,
  }));
  account.roomConfig.initConfigData({ room: { roomConfig } });
});

function enter(room: number) {
  account.roomConfig.enterRoomId = room;
  stage.showScene(new Node('GameScene'));
}

/** Collects the levels that repeated steps visit, until they wrap around. */
function walk(step: (level: number) => number) {
  // The walk starts at the level on which the room puts the player, so it also checks that
  // stepping leads back there.
  const first = account.roomConfig.getRoomCannonLevel();
  const levels = [first];
  // The limit ends the loop if a faulty step never returns to the first level.
  while (levels.length < 99) {
    const next = step(levels.at(-1)!);
    if (next === first) break;
    levels.push(next);
  }
  return levels;
}

test('the level wraps around within the range of every room, for every player', () => {
  const { cannonConfig, roomConfig } = account;
  for (const { id, enterBatteryLv, enterMaxBatteryLv } of roomConfig.data!) {
    // The daily match has one fixed level; the next test covers it.
    if (id === 201) continue;
    enter(id);
    // Skips levels too low to enter the room.
    for (const own of LEVELS.filter((level) => level >= enterBatteryLv)) {
      account.cannonLevel = own;
      const levels = cannonConfig.CANNON_LEVEL_VALUE;
      const up = walk((level) => cannonConfig.getNextLevel(level, 1));
      const down = walk((level) => cannonConfig.getNextLevel(level, -1));
      const place = `room ${id}, level ${own}: ${up}`;
      // Both walks start at the same level, so only the rest is reversed: going up 5, 10, 15 means
      // going down 5, 15, 10.
      expect(down.slice(1).reverse(), place).toEqual(up.slice(1));
      // No level is left out, and only the last may still be locked.
      const from = levels.indexOf(up[0]!);
      expect(up, place).toEqual(levels.slice(from, from + up.length));
      if (id === 7) {
        // The pearl room offers these two levels whatever the player's own level is, so the
        // general rules below don't apply.
        expect(up, place).toEqual([10_000, 20_000]);
        continue;
      }
      expect(up[0], place).toBe(Math.max(5, enterBatteryLv));
      expect(up.at(-1), place).toBeLessThanOrEqual(enterMaxBatteryLv);
      // A player below the room's maximum sees exactly one locked level, the next to unlock; at or
      // above the maximum there is none.
      const locked = up.filter((level) => level > own).length;
      expect(locked, place).toBe(own < enterMaxBatteryLv ? 1 : 0);
      // Robots aren't bound by the player's level: their walk reaches the room's maximum even
      // where the player's stops earlier.
      const robots = walk((level) => cannonConfig.getRobotLevel(level, 1));
      expect([robots[0], robots.at(-1)], place).toEqual([up[0], enterMaxBatteryLv]);
    }
  }
});

test('in the arena everybody starts at the same level, or at one they can afford', () => {
  const { cannonConfig, roomConfig } = account;
  enter(8);
  gx.SceneManager.roomData = { type: 'daily' };
  expect(roomConfig.getRoomCannonLevel()).toBe(1);
  gx.SceneManager.roomData = { type: 'award' };
  const entry = (coins: number, level: number) => {
    Object.assign(account, { coins, cannonLevel: level });
    return roomConfig.getRoomCannonLevel();
  };
  // With 55_000 coins the start is 500 for a player of level 1000, but 300 for one whose own level
  // is 300. Without coins it is still 100.
  expect([entry(0, 1000), entry(55_000, 1000), entry(55_000, 300)]).toEqual([100, 500, 300]);
  // Nothing is locked there, so nothing above the player's level is shown.
  expect([cannonConfig.getNextLevel(300, 1), cannonConfig.getNextLevel(50, -1)]).toEqual([50, 300]);
});

test('the seat switches to a newly unlocked level, unless the player has chosen to play well below it', () => {
  const follows = (level: number, isAuto = false) => {
    Object.assign(gx, { ControlManager: { battery: { level } } });
    return account.cannonConfig.isUpCannonLv(isAuto);
  };
  enter(8);
  account.cannonLevel = 600;
  // With 600 unlocked, a seat at 500 follows but one at 300 stays, unless the switch is automatic.
  // 15 follows again, although it is lower still: it lies below 50, the lowest level that the test
  // above finds in this room.
  expect([follows(500), follows(300), follows(300, true), follows(15)]).toEqual([true, false, true, true]);
  enter(7);
  expect(follows(10_000)).toBe(true);
});

// Unlocking

/** Logs in a player whose next level comes with a box. */
async function logIn() {
  const { players } = server.game;
  const player = players.add();
  player.change({ jewel: 90 });
  player.cannonLevel = 40;
  account = haveAccount({ batteryGrade: 40, diamond: player.count('jewel') });
  CCGlobal.accessToken = players.giveToken(player, 'game');
  account.cannonConfig.refreshData();
  await game.until(() => account.cannonConfig.data.length);
  return player;
}

/** Enters a room whose responses the test sends by hand. */
async function joinRoom(player: Player) {
  let seat!: Socket;
  const asked: (number | undefined)[] = [];
  // Takes the place of the server's own room: it keeps the client's socket and notes the id of
  // each message, but answers nothing.
  vi.spyOn(server, 'accept').mockImplementation((_, client) => {
    seat = client;
    client.onmessage = (frame) => asked.push(messageIdOf(frame));
  });
  const link = stage.root.addChild(new Node()).addComponent(WebSocketLink);
  gx.WSLinkManager = link;
  link.init('ws://room');
  await game.until(() => link.connected);
  // The returned function waits for the unlock request before it changes the player and answers. A
  // request noted earlier counts as well, so after a retry it answers at once.
  return async () => {
    await game.until(() => asked.includes(CannonUpgradeMsg.id));
    const { propertyChange, ...gains } = unlockCannon({ events: new Events() }, player);
    // The room's message holds the list of changes directly, so it is taken out of its wrapper.
    const answer = { ...gains, propertyChange: propertyChange.propertys };
    seat.send(writeFrame(CannonUpgradeMsg, 'receive', answer));
  };
}

test('the pearl room has a table of its own, which is dropped with it', async () => {
  await logIn();
  const { cannonConfig } = account;
  const grades = () => cannonConfig.data.map(({ grade }) => grade);
  const own = grades();
  // Its response comes when the player has already changed rooms.
  cannonConfig.refreshData();
  // Changes rooms while the request is still on its way. The table must be empty at once and stay
  // so when the late response for the old room arrives.
  enter(7);
  expect(grades()).toEqual([]);
  await game.step(1);
  expect(grades()).toEqual([]);
  cannonConfig.refreshData();
  await game.until(() => grades().length);
  expect(grades()).toEqual([10_000, 20_000]);
  enter(8);
  expect(grades()).toEqual([]);
  cannonConfig.refreshData();
  await game.until(() => grades().length);
  // Back outside the pearl room, a reload must bring the player's former table again.
  expect(grades()).toEqual(own);
});

test('unlocking a level works in a room as it does in the lobby', async () => {
  const ways = {
    async lobby() {
      account.cannonConfig.upgradeCannonLevel();
    },
    async room(player: Player) {
      const answer = await joinRoom(player);
      account.cannonConfig.upgradeCannonLevel();
      await answer();
    },
  };
  const outcomes = [];
  for (const way of Object.values(ways)) {
    const player = await logIn();
    const emitted: unknown[] = [];
    // Takes its values while the event is being emitted, so the new level, the jewels and the next
    // locked level must all be in place by then.
    account.on(EVENT_CANNON_UPGRADE, ({ detail }) => {
      const { cannonLevel, jewels, cannonConfig } = account;
      const { grade, nowCannonLvConfig, upGradeData } = detail;
      const levels = [nowCannonLvConfig?.grade, grade, cannonLevel, cannonConfig.getNextLockConfig()?.grade];
      emitted.push([levels, jewels, upGradeData.boxAward]);
    });
    await way(player);
    await game.until(() => emitted.length);
    outcomes.push(emitted);
  }
  const box = [12, 11].map((propId) => ({ propId, propNum: 5 }));
  // The levels are the former one, the unlocked one, the account's own and the next locked one.
  // The jewels have gone from 90 to 85.
  expect(outcomes[0]).toEqual([[[40, 50, 50, 60], 85, box]]);
  expect(outcomes[1]).toEqual(outcomes[0]);
});

test('unlocking times out without a response, and the retry is applied once', async () => {
  const player = await logIn();
  const failed = vi.fn();
  const emitted = vi.fn();
  account.on(EVENT_CANNON_UPGRADE, ({ detail }) => emitted(detail.grade));
  const { cannonConfig } = account;
  server.intercept('CannonUpgradeLevel', () => 'offline');
  cannonConfig.upgradeCannonLevel(failed);
  await game.until(() => failed.mock.calls.length);

  const answer = await joinRoom(player);
  cannonConfig.upgradeCannonLevel(failed);
  // Eleven seconds without an answer are enough for the room's request to time out, which makes
  // the second failure after the one from the lobby.
  await game.step(11);
  expect(failed).toHaveBeenCalledTimes(2);
  // Reloading the table fails, but the level stays unlocked.
  server.intercept('CannonUpgradeConfig', () => 'offline');
  cannonConfig.upgradeCannonLevel(failed);
  await answer();
  // Waits past the timeout once more: the answer must have ended it, or failed would be called a
  // third time.
  await game.step(11);
  expect(failed).toHaveBeenCalledTimes(2);
  expect(emitted.mock.calls).toEqual([[50]]);
  // The table couldn't be reloaded, so the next locked level has to follow from the rows that were
  // already there.
  expect(cannonConfig.getNextLockConfig()?.grade).toBe(60);
});
