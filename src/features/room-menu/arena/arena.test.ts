/*
 * Plays the arena through the game's screens against a local server, from the lobby over a play to
 * its result. The helpers at the top build on one another: `startPlay` brings a player into the
 * lobby, opens the arena, signs up and waits for the room, and `shootToEnd` finishes the play.
 * Tests read or change the server's entry directly to reach rare situations quickly, then compare
 * it with what the client shows. Two tables check the card states and prices as plain functions.
 * The opening hours are shared by the tests and restored after each.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { world } from '#engine';
import { gx, serverClock, Transfer } from '#framework';
import { entryOf } from '#server/features/arena/entries.ts';
import { dailyMatch, grandMatch, type Match } from '#server/tables/arena.ts';
import { fishValues } from '#server/tables/fish.ts';
import { after, envelope } from '../../../../test/local-server.ts';
import { loseFile } from '../../../../test/lost-file.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { RoomServer } from '../../../../test/room.ts';
import { arriveInLobby, expectInSync, type Session } from '../../../../test/session.ts';
import { CARD_STATE, cardStateOf } from './card-states.ts';
import { priceOfPlay } from './price.ts';

/**
 * Copied when the module loads, before a test can change the hours.
 */
const HOURS = { signEnd: dailyMatch.signEnd, end: dailyMatch.end };
// `dailyMatch` is one object for all tests here, so changed hours would otherwise carry over into
// the next test.
afterEach(() => {
  Object.assign(dailyMatch, HOURS);
});

/**
 * Looks the entry up at the server's present time on each call. Tests that ask again therefore see
 * a new or ended play and not an old object.
 */
const entry = ({ player, server }: Session, match: Match) => entryOf(player, match, server.game.world.now());
const ownSeat = () => gx.scene.CannonManager.own!;

async function openArena({ game }: Session) {
  gx.SceneManager.loadLayer('ArenaLayer');
  // The second card stands for a complete list. The step after it gives the cards time to open
  // before one is pressed.
  await game.until(() => game.find('fight_1'));
  await game.step(1);
}

/** For a player who is on the way to the lobby. */
async function returnToArena(session: Session) {
  const { game } = session;
  await game.until(() => game.find('HomeLayer') && !Transfer.transfer);
  await game.closePopups();
  await openArena(session);
}

async function arrive({ game }: Session) {
  // The strict comparison with false matters: while the menu or the fight menu is missing, the
  // chain yields undefined and the wait goes on.
  await game.until(
    () => gx.ControlManager?.menuLayer?.fightMenu?.isFightFinish === false && !Transfer.transfer,
  );
  await game.step(2);
}

async function startPlay(match: Match, server = new RoomServer()) {
  const session = await arriveInLobby({ as: match === grandMatch ? 'veteran' : 'new', server });
  await openArena(session);
  // Card names count from 0 and match ids from 1, so id 2 presses `fight_1`.
  await session.game.press(`fight_${match.id - 1}`);
  await session.game.press('免费参赛');
  await arrive(session);
  return session;
}

/** Fires the play's last few bullets. */
async function shootToEnd(session: Session, match: Match) {
  const { game } = session;
  entry(session, match).play!.shots = 5;
  // Setting 5 shots on the server spares firing a full play. The loop stops when the shots are
  // used up or the play is gone, and after 20 taps at the latest, which is 20 × 0.4 = 8 seconds.
  for (let tries = 0; tries < 20 && entry(session, match).play?.shots; tries++) {
    game.tap({ x: -100, y: 0 });
    await game.step(0.4);
  }
  await game.see('本局最终积分');
}

// The rows sit on the borders of the hours below. The start belongs to the open time and the end
// doesn't, so 07:59 and 22:00 give no match. Level 90 misses the required 100 and locks the card,
// but not for a player who has signed up.
test.each([
  ['07:59', 100, 1, 'NO_MATCH'],
  ['08:00', 100, 0, 'SIGN_OPEN'],
  ['08:00', 90, 0, 'LEVEL_LOCKED'],
  ['08:00', 90, 1, 'SIGNED'],
  ['21:00', 90, 0, 'SIGN_STOPPED'],
  ['21:59', 100, 1, 'SIGNED'],
  ['22:00', 100, 1, 'NO_MATCH'],
] as const)('at %s, with cannon level %i and sign mark %i, a card is %s', (now, level, signMark, state) => {
  const hours = { matchStartTime: '08:00', matchSignEndTime: '21:00', matchEndTime: '22:00' };
  const match = { matchId: 2, matchType: 2, roomId: 202, signConditon: '1,100', signMark, ...hours };
  // Comparing the texts replaces the server clock. It works because the times have two digits for
  // hours and minutes, so '07:59' sorts before '08:00'.
  expect(cardStateOf(match, { equalTime: (time) => now.localeCompare(time) }, level)).toBe(CARD_STATE[state]);
});

test('an arena that could not be loaded opens when the player tries again, also if the page’s server is silent', async () => {
  const { game } = await arriveInLobby({ as: 'veteran' });
  vi.spyOn(console, 'error').mockReturnValue();
  const bringBack = loseFile('ArenaLayer');
  await game.press('竞技场');
  await game.see('加载失败，请检查网络后重试！');
  bringBack();
  // A promise that doesn't settle plays the silent server. The second try must open the arena
  // without waiting for it.
  vi.spyOn(world, 'isOutdated').mockReturnValue(new Promise(() => {}));
  await game.press('确认');
  expect(game.find('ArenaLayer')).toBeTruthy();
});

test('the grey button of a closed card answers like the rest of the card', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  server.intercept('GetArenaRoomInfo', (answer) => {
    const { data } = JSON.parse((answer() as { body: string }).body);
    // With start, sign-up end and end at the same moment the match has no open time, whatever the
    // clock says when the test runs.
    for (const match of data.matchList) match.matchEndTime = match.matchSignEndTime = match.matchStartTime;
    return envelope({ code: 200, data });
  });
  await game.press('竞技场');
  await game.press('暂未开放');
  await game.see('不在开放时间内');
  await game.press('暂未开赛');
  await game.until(() => game.find('ArenaRankPop'));
});

test.each([
  [{ joinCount: 0 }, true, 'free'],
  [{}, true, { item: 'fightTicket', count: 1 }],
  [{}, false, { item: 'coin', count: 500 }],
  [{ residueTicket: 0 }, true, { item: 'coin', count: 500 }],
  [{ joinCount: 3 }, true, undefined],
  [{ joinCount: 99, matchCount: -1 }, false, { item: 'coin', count: 500 }],
])('a ticket holder with %o (grand match: %s) pays %o', (change, isGrand, price) => {
  // One play has been made, one is free and three are allowed. So 0 plays are still free, a second
  // one costs a ticket in the grand match or 500 coins, and 3 plays leave no price. A `matchCount`
  // of -1 sets no limit: even after 99 plays the price is 500 coins.
  const terms = { joinCount: 1, freeCount: 1, matchCount: 3, needDiamond: 500, residueTicket: 1 };
  expect(priceOfPlay({ ...terms, ...change }, isGrand, 2)).toEqual(price);
});

test('a daily match from sign-up over a hunt to the result, a paid replay and the prize mail', async () => {
  const session = await startPlay(dailyMatch);
  const { game, server, player } = session;
  // Read after the free sign-up, as the starting point for both later checks: the first play takes
  // nothing, the replay takes the fee.
  const { coins } = player;
  expect([ownSeat().level, ownSeat().shots]).toEqual([1, dailyMatch.shots]);
  expect(ownSeat().assets.btnAdd.node.active).toBe(false);

  await game.see('限时任务');
  await game.until(() => game.find('FishLocate'));
  const { targets, points } = entry(session, dailyMatch).play!.hunt!;
  const seat = server.game.rooms.seatOf(player)!;
  // The catches are emitted on the server instead of being shot for, so the score can be worked
  // out beforehand. Two targets worth 10 each and a hunt worth 100 points would give 120.
  let score = points;
  for (const { name, total } of targets) {
    const fish = { id: 0, order: 0, kind: name, value: fishValues[name] };
    for (let caught = 0; caught < total; caught++) {
      server.game.events.emit('catch', { player, seat, fish, by: 'bullet', stake: 1, coins: 0 });
      score += fish.value;
    }
  }
  await game.see('任务完成');
  expect(ownSeat().score).toBe(score);
  await game.see('限时任务');

  await shootToEnd(session, dailyMatch);
  // The last bullets may still catch something, so the final score can be higher than the one
  // computed.
  expect(entry(session, dailyMatch).result!.scoreFinal).toBeGreaterThanOrEqual(score);
  expect(game.texts('FightResultPop')).not.toContain('炮等级加成');
  expect(player.coins).toBe(coins);

  await game.press('再来一局');
  await arrive(session);
  expect([player.coins, ownSeat().shots, ownSeat().score]).toEqual([
    coins - dailyMatch.fee,
    dailyMatch.shots,
    0,
  ]);
  expectInSync(session);

  // The prize is due once the match's day is over, and the login on the next day brings its mail.
  server.advanceDays(1);
  server.game.events.emit('login', { player });
  expect(mailsOf(player, '话费赛奖励')).toHaveLength(1);
});

test('a play that was not finished can be continued on the same day only, also in a lobby that stays open', async () => {
  const { game, server } = await startPlay(dailyMatch);
  gx.SceneManager.setHomeShowLayer('ArenaLayer').loadScene('HomeScene');
  await game.see('继续比赛');
  server.advanceDays(1);
  // Leaves the open lobby time to notice the new day, upon which `ArenaLayer` loads its cards
  // again.
  await game.step(7);
  await game.see('立即报名');
  expect(game.texts('ArenaLayer')).not.toContain('继续比赛');
});

test('the result shows without the ranking, and a ticket pays the replay of a player without coins', async () => {
  const session = await startPlay(grandMatch);
  const { game, server, player, account } = session;
  const tickets = player.count('fightTicket');
  entry(session, grandMatch).play!.score = 3000;
  // The ranking's request times out, so the result must appear with its bonuses and a waiting text
  // in place of the rank.
  server.intercept('GetArenaRank', () => 'timeout');
  await shootToEnd(session, grandMatch);
  expect(game.texts('FightResultPop')).toEqual(expect.arrayContaining(['VIP等级加成', '+20', '请稍候']));

  server.intercept('GetArenaRank');
  // Adds the difference to 1000, which is negative for a richer player: 5000 coins change by
  // -4000. The check below finds one ticket fewer and still 1000 coins, so the ticket paid.
  server.game.rooms.report(player, player.change({ coin: 1000 - player.coins }));
  await game.press('再来一局');
  await arrive(session);
  expect([player.count('fightTicket'), account.coins]).toEqual([tickets - 1, 1000]);
  expectInSync(session);
});

test.each([
  ['slow sign-ups', 0, 1],
  ['a slow fish configuration', 1, 0.1],
])('repeated taps sign up once with %s, and nothing interrupts the match', async (_, forFish, forSignUp) => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  let signUps = 0;
  server.intercept('GetArenaSingUp', (answer) => {
    signUps++;
    // Later sign-ups would take longer: the first waits once `forSignUp`, the second twice. A
    // superfluous one would thus be answered while the match is running.
    return after(forSignUp * signUps, answer);
  });
  server.intercept('GetFishConfig', (answer) => after(forFish, answer));
  await openArena(session);
  await game.press('fight_0');
  await game.press('免费参赛', 0);
  // Three taps 0.2 seconds apart fall within the first second, while the slow answer of either
  // case is still awaited.
  for (let taps = 0; taps < 3; taps++) {
    game.tap('免费参赛');
    await game.step(0.2);
  }
  await arrive(session);
  const seat = server.game.rooms.seatOf(player);
  // A second entry would show within these seconds as another seat.
  await game.step(5);
  expect([signUps, server.game.rooms.seatOf(player)]).toEqual([1, seat]);
});

test('an unfinished play is resumed from its card without a fee', async () => {
  const session = await startPlay(dailyMatch);
  const { game, player } = session;
  const { coins } = player;
  // Two values that a new play wouldn't have, so finding them in the room proves that the old play
  // was resumed.
  Object.assign(entry(session, dailyMatch).play!, { shots: 123, score: 45 });
  gx.SceneManager.loadScene('HomeScene');
  await returnToArena(session);
  await game.press('继续比赛');
  await arrive(session);
  expect([ownSeat().shots, ownSeat().score, player.coins]).toEqual([123, 45, coins]);
});

// After 130 seconds out of reach the seat has been given up, while 30 seconds cover the earlier
// return. The button decides whether the player asks for the seat again or goes through the lobby.
test.each([
  ['asks for the seat again, which was given up', 130, '再试一下'],
  ['returns from the lobby', 30, '直接退出'],
  ['returns from there later', 130, '直接退出'],
])('a player who is cut off with the last shot and %s, gets the result', async (_, seconds, button) => {
  const server = new RoomServer();
  const session = await startPlay(dailyMatch, server);
  const { game, player } = session;
  const { coins } = player;
  const { play } = entry(session, dailyMatch);
  Object.assign(play!, { shots: 1, score: 45 });
  game.tap({ x: -100, y: 0 });
  // The server must have counted the last shot before the connection is cut, otherwise the play
  // would still have a bullet.
  await game.until(() => !play!.shots);
  // Set before the cut, so that the client can't reconnect at once.
  server.isOutOfReach = true;
  server.cut();
  await game.step(seconds);
  server.isOutOfReach = false;
  await game.press(button);
  if (button === '直接退出') {
    await returnToArena(session);
    await game.press('继续比赛');
  }
  await game.see('本局最终积分');
  expect(game.texts()).not.toContain('比赛开始');
  expect(game.texts('FightResultPop')).toContain('45');
  expect(player.coins).toBe(coins);
  await game.press('再来一局');
  await arrive(session);
  expect([ownSeat().shots, player.coins]).toEqual([dailyMatch.shots, coins - dailyMatch.fee]);
});

test('a player who plays again right after a lost connection gets a new play', async () => {
  const server = new RoomServer();
  const session = await startPlay(dailyMatch, server);
  await shootToEnd(session, dailyMatch);
  // Cut right before the press, so the replay has to begin while the connection is being restored.
  server.cut();
  await session.game.press('再来一局');
  await arrive(session);
  expect(ownSeat().shots).toBe(dailyMatch.shots);
});

test('a player who closes the game at the result is offered a new play', async () => {
  const server = new RoomServer();
  const session = await startPlay(dailyMatch, server);
  const { game } = session;
  await shootToEnd(session, dailyMatch);
  await game.step(6);
  server.isOutOfReach = true;
  server.cut();
  await game.step(130);
  server.isOutOfReach = false;
  await game.press('直接退出');
  await returnToArena(session);
  // The finished play was already shown with its result, so the card offers a new sign-up and not
  // a continuation.
  expect(game.texts('fight_0')).toContain('立即报名');
});

test('a hunt fails on time although the game was hidden, and each tip shows once', async () => {
  const { game, server } = await startPlay(dailyMatch);
  await game.see('捕鱼即可获得积分');
  await game.see('完成任务赢额外积分');
  expect(gx.GameManager.getItem('FIGHT_GUIDE_SHOTS')).toBe('true');
  // Moving the server's clock by 120 seconds and syncing lets time pass without frames, as for a
  // hidden game. The hunt must end by the clock and not by counted frames.
  server.clockOffset += 120_000;
  serverClock.sync();
  await game.step(1);
  expect(game.texts()).toContain('任务失败');
  await game.see('限时任务');
  await game.step(3);
  expect(game.texts()).not.toContain('完成任务赢额外积分');
});

test('the closing time is announced, ends the room and voids the play', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  // Cutting off the seconds brings the end forward by up to 59 seconds, so it lies 221 to 280
  // seconds ahead. At 10:00:30 the sum is 10:05:10 and the end 10:05, 270 seconds away. That
  // leaves room for the notice at three minutes, and the loop of 290 seconds reaches the end.
  const end = new Date(serverClock.now + 280_000).toTimeString().slice(0, 5);
  Object.assign(dailyMatch, { signEnd: end, end });
  await openArena(session);
  await game.press('fight_0');
  await game.press('免费参赛');
  const closed = '竞技场关闭明日再来哦！';
  const seen = new Set<string>();
  // The texts are read once a second: reading them in every frame takes longer than the game itself.
  for (let second = 0; second < 290 && !seen.has(closed); second++) {
    await game.step(1);
    for (const text of game.texts()) if (text.startsWith('竞技场')) seen.add(text);
  }
  // A set keeps the order of insertion and drops repeats, so this checks the sequence of the
  // notices too.
  expect([...seen]).toEqual(['竞技场3分钟后关闭！', '竞技场1分钟后关闭！', closed]);
  await game.step(1);
  expect(entry(session, dailyMatch).play).toBeUndefined();
});

test('the daily match takes sign-ups until midnight, and closes then', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  // Puts the clock at 23:59:00, which leaves a minute to sign up and enter. The wait of up to 70
  // seconds below then reaches midnight.
  server.clockOffset += serverClock.secondsUntil('23:59:00') * 1000;
  serverClock.sync();
  await openArena(session);
  await game.press('fight_0');
  await game.press('免费参赛');
  await arrive(session);
  await game.until(() => game.texts().includes('竞技场关闭明日再来哦！'), 70);
  expect(serverClock.format('hh:mm')).toBe('00:00');
});

test('the ranking flips to the previous one, which can be loaded again, and back', async () => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server } = session;
  await openArena(session);
  await game.press('fight_1');
  server.intercept('GetArenaBeforeRank', () => 'offline');
  await game.press('上期排名');
  // Called without a handler, it lifts the failure, so the reload gets the real answer.
  server.intercept('GetArenaBeforeRank');
  await game.press('重新加载');
  expect(game.texts('ArenaRankPop').join()).toMatch(/上周排名.*周冠军.*周榜时间：\d+\.\d+-\d+\.\d+/);
  // From the previous ranking this button flips back, so the pop-up must still be there with
  // today's texts.
  await game.press('ArenaRankPop/close');
  expect(game.texts('ArenaRankPop')).toEqual(expect.arrayContaining(['本周积分', '免费参赛']));
});
