/*
 * Plays the duel against the local server, from entering and betting to the payout and the
 * histories, and checks that the client's coins agree with the server's. The helpers bring a
 * player to a chosen second of a round, tap bets and wait for the round number to change. Some
 * tests replace the server with a script that decides when coins are paid; others lose messages,
 * cut the link, restart the server or hide the game. A few check the planning of the fight, the
 * bet levels and the reading of world players by themselves.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, stage } from '#engine';
import { CCGlobal, gx, Transfer, WebSocketLink } from '#framework';
import { duel, duelBets } from '#server/tables/duel.ts';
import { CannonLevelMsg } from '#src/room/messages/cannons.ts';
import { altered } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { RoomServer } from '../../../test/room.ts';
import { arriveInLobby, expectInSync, type Session, type SessionOptions } from '../../../test/session.ts';
import { DuelWebSocketLink } from './link.ts';
import { DuelBetMsg, DuelEnterRoomMsg, DuelInfoMsg, DuelResultMsg, type DuelRoomPlayer } from './messages.ts';
import { readWorldPlayer } from './panels/world-players.ts';
import { getNextDuelLevel } from './seats/levels.ts';
import { planFight } from './table/fight-plan.ts';

// Each test plays whole rounds of 40 seconds.
vi.setConfig({ testTimeout: 60_000 });

/**
 * In milliseconds: 25 s of betting, 10 s of fight, 3 s of result and 2 s of award.
 */
const ROUND = 40_000;
const manager = () => gx.scene.DuelManager;
const button = (id: number) => manager().buttonsLayer.getBetBtnByBetId(id)!;
const isSeated = () => gx.CannonManager?.own?.data && !Transfer.transfer;

/** Enters the duel with about `secondsLeft` seconds of the round left. */
async function arriveInDuel(secondsLeft = 39, options: SessionOptions = {}) {
  const session = await arriveInLobby({ as: 'veteran', ...options });
  const { game, server } = session;
  // Rounds follow the server's clock, starting at multiples of 40 s. For 39 seconds left, this
  // waits until the clock is between 1,000 and 1,999 ms into a round.
  await game.until(() => Math.ceil((ROUND - (server.now % ROUND)) / 1000) === secondsLeft);
  gx.SceneManager.enterAbyssDuelRoom();
  await game.until(isSeated);
  return session;
}

async function bet({ game }: Session, ...ids: number[]) {
  await game.step(1);
  for (const id of ids) {
    game.tap(button(id).node);
    await game.step(0.2);
  }
}

/**
 * The round number is read when the helper is called, so it waits for the change from that round
 * unless another one is passed in.
 */
const nextRound = ({ game }: Session, round = manager().roundNum) =>
  game.until(() => manager().roundNum !== round);

const gainOf = (ids: number[], stake = 10_000) =>
  duelBets.filter(({ id }) => ids.includes(id)).reduce((sum, { playScore }) => sum + playScore * stake, 0);

test('a round from the bets to the payout, and the histories that it leaves', async () => {
  const session = await arriveInDuel();
  const { game, player, account } = session;
  const before = player.coins;
  const round = manager().roundNum;
  // One bet of 10,000 on each of the nine places costs 90,000.
  await bet(session, 1, 2, 3, 4, 5, 6, 7, 8, 9);
  expect(gx.scene.CannonManager.own!.bullets).not.toEqual([]);
  await game.step(2);
  expect(gx.scene.CannonManager.own!.bullets).toEqual([]);
  expect(button(5).userBetLabel.string).toBe('1万');
  expect(account.coins).toBe(before - 90_000);

  const { result, weaponRed, weaponBlue } = await game.until(() => manager().resultData);
  game.tap(button(1).node);
  await game.see('本局资助已结束，下局再来。');
  expect(account.coins, 'the coins must not give the winner away').toBe(before - 90_000);
  await game.until(() => manager().remainTime === 1);
  // The outcome and one weapon of each side win, so exactly three buttons are marked during the
  // award.
  const winners = manager().buttonsLayer.buttons.filter(({ winNode }) => winNode.active);
  expect(winners.map(({ betId }) => betId)).toEqual([result, weaponRed, weaponBlue]);
  expect(player.coins).toBe(before - 90_000 + gainOf([result, weaponRed, weaponBlue]));
  expectInSync(session);

  // The server is ahead, and someone bets on the next round.
  const { worldTotalBet } = manager().buttonsLayer;
  gx.scene.WSLinkManager.deliver(DuelBetMsg, {
    userId: -7,
    place: 3,
    coins: 0,
    betId: 1,
    userTotalBet: 10_000,
    worldTotalBet: '10000',
  });
  expect(manager().buttonsLayer.worldTotalBet).toBe(worldTotalBet);

  await nextRound(session);
  expect(button(5).userBetLabel.string).toBe('0万');
  expect(manager().lastMatchInfo.at(-1)).toEqual({ roundNum: round, result });
  await game.press('DuelInfoPanel');
  expect(game.texts('AbyssHistoryPop')).toContain(round.slice(9));
  await game.closePopups();
  await game.press('记录');
  await game.press('详情');
  const names = duelBets.map(({ playName }) => playName);
  // Bet ids begin at 1 and the names at index 0, hence the subtraction.
  expect(game.texts('DuelFightDetailPop')).toEqual(
    expect.arrayContaining([...names, `${names[weaponRed - 1]}(人鱼)`]),
  );
});

// One entry for each phase: 20 seconds left is betting, 12 the fight, 3 the result and 1 the
// award.
test.each([20, 12, 3, 1])(
  'entering with %i s left leads to the betting of the next round',
  async (seconds) => {
    const session = await arriveInDuel(seconds);
    // Entering takes time, and the round may have changed meanwhile. Then more seconds remain than
    // at the entry, and waiting again would skip a round.
    if (manager().remainTime <= seconds) await nextRound(session);
    await bet(session, 2);
    await session.game.until(() => button(2).userBetLabel.string === '1万', 2);
    expectInSync(session);
  },
);

test('a round whose responses are lost shows nothing of the one before, and the duel goes on', async () => {
  const session = await arriveInDuel(12);
  const { game } = session;
  await nextRound(session);
  await bet(session, 1, 2);
  const link = gx.scene.WSLinkManager;
  const deliver = link.deliver.bind(link);
  const lossy = vi.spyOn(link, 'deliver').mockImplementation((message, result) => {
    // Bets and the other messages still get through. Only the result and the round information are
    // lost, so the client has to reach the end of the round without a winner.
    if (message !== DuelResultMsg && message !== DuelInfoMsg) deliver(message, result);
  });
  const { coins } = session.account;
  await game.until(() => manager().remainTime === 0);
  await game.step(5);
  expect(manager().buttonsLayer.winner).toBeUndefined();
  expect(session.account.coins).toBe(coins);
  lossy.mockRestore();
  await nextRound(session);
  await bet(session, 1);
  expectInSync(session);
});

test('a lost link restores the seat and the bets', async () => {
  const session = await arriveInDuel();
  const { game } = session;
  await bet(session, 7, 7);
  const lost = manager();
  gx.scene.WSLinkManager.ws!.close();
  // The new scene brings a new manager. Without the comparison, the old scene could still count as
  // seated and end the wait at once.
  await game.until(() => gx.DuelManager !== lost && isSeated());
  expect(button(7).userBetLabel.string).toBe('2万');
  expectInSync(session);
});

test('a player who has left is paid exactly once, also by a restarted server', async () => {
  const session = await arriveInDuel();
  const { game, server, player, account } = session;
  // One red weapon wins in each round, so bets on all three are sure to bring a payout, though its
  // size depends on which one it is.
  await bet(session, 4, 5, 6);
  const { coins } = player;
  gx.scene.ControlManager.drawerMenu!.onBackHomeScene();
  await game.see('对决还未结束 确定要退出吗？');
  await game.press('残忍离开');
  await game.until(() => stage.scene?.name === 'HomeScene');
  // On leaving, the account's cannon levels must no longer step through the duel's four sizes.
  expect(account.cannonConfig.getNextLevel).not.toBe(getNextDuelLevel);
  server.game.players.save();
  // The bets have to outlive this restart, since the round ends only during the 45 seconds that
  // follow. The second restart below must not pay them again.
  server.restart();
  await game.step(45);
  const paid = server.game.players.byId(player.id)!.coins;
  expect([gainOf([4]), gainOf([5]), gainOf([6])]).toContain(paid - coins);
  server.game.players.save();
  server.restart();
  await game.step(3);
  expect(server.game.players.byId(player.id)!.coins).toBe(paid);
});

test('short of coins, the bet size steps down, and at last the shop opens', async () => {
  const session = await arriveInDuel(39, {
    // Adds the difference, so that the player has exactly 15,000 coins whatever they started with.
    prepare: (player) => player.change({ coin: 15_000 - player.coins }),
  });
  const { game } = session;
  const seat = gx.scene.CannonManager.own!;
  // Stepping down from the lowest size wraps around to 100,000, which the player cannot pay.
  await game.press(seat.assets.btnSub.node);
  expect(seat.level).toBe(100_000);
  await bet(session, 1);
  await game.see('自动切换武器...');
  await game.until(() => seat.level === 10_000, 2);
  // The first bet leaves 5,000 coins. The second costs more than that even at the lowest size, so
  // the shop opens and nothing is taken.
  await bet(session, 1, 1);
  await game.until(() => game.find('ShopPop'), 2);
  expect(session.account.coins).toBe(5000);
});

test('the server takes no bet that is invalid, over the limit or late', async () => {
  const { game, player } = await arriveInDuel();
  const link = gx.scene.WSLinkManager;
  const before = player.coins;
  link.send(DuelBetMsg, { betId: 10, betCoins: 10_000 });
  link.send(DuelBetMsg, { betId: 1, betCoins: -10_000 });
  // Asks for the result while bets are still open. The listener below must hear nothing, or a
  // player could learn the winner before betting.
  link.send(DuelResultMsg, { roundNum: manager().roundNum });
  const early = vi.fn();
  link.once(DuelResultMsg, early);
  await game.press(gx.scene.CannonManager.own!.assets.btnSub.node);
  expect([player.coins, early.mock.calls]).toEqual([before, []]);
  // Together these ask for 10,100,000 coins. What the player pays is exactly the limit of the
  // round.
  for (let i = 0; i < 101; i++) link.send(DuelBetMsg, { betId: 3, betCoins: 100_000 });
  await game.see('本局资助已达上限，请等待下一局');
  expect(player.coins).toBe(before - duel.roundLimit);
  await game.until(() => manager().resultData);
  const settled = player.coins;
  link.send(DuelBetMsg, { betId: 1, betCoins: 100_000 });
  await game.step(1);
  expect(player.coins).toBe(settled);
});

test("others' bets and totals beyond 32 bits reach only the world's labels", async () => {
  const { game } = await arriveInDuel(12);
  // Five billion does not fit into 32 bits, and world totals travel as text. With the 120 million
  // below they make 5.12 billion, shown as 51.20亿. The 30,000 of somebody else must not appear in
  // the player's own labels.
  manager().buttonsLayer.setBetsInfo(
    [{ betId: 1, userTotalBet: 30_000, worldTotalBet: '5000000000' }],
    false,
  );
  gx.scene.WSLinkManager.deliver(DuelBetMsg, {
    userId: -1,
    place: 1,
    coins: 0,
    betId: 2,
    userTotalBet: 30_000,
    worldTotalBet: '120000000',
  });
  const labels = [1, 2].map((id) => [button(id).userBetLabel.string, button(id).totalBetLabel.string]);
  expect(labels).toEqual([
    ['0万', '500000万'],
    ['0万', '12000万'],
  ]);
  expect(game.texts('WorldOverview')).toContain('51.20亿');
});

test.each([
  [10, 'red', 7],
  [6, 'blue', 3],
  [10, 'even', 7],
  [3, 'red', 0],
] as const)('a fight of %i s that ends %s has %i shots', async (seconds, winner, count) => {
  await play();
  const shots = planFight(seconds, winner);
  // A fight of 3 s has no shots at all, and one that ends even has no decisive one. In the other
  // cases the winner's side fires the last hit, and it has to be the final shot.
  const lastHits = count && winner !== 'even' ? [{ side: winner, isLastHit: true }] : [];
  expect(shots).toHaveLength(count);
  expect(shots.filter(({ isLastHit }) => isLastHit)).toEqual(lastHits);
  expect(shots.slice(0, -1).some(({ isLastHit }) => isLastHit)).toBe(false);
});

test('a level that is not one of the four changes to the next one in that direction', () => {
  // From 40,000 down the next size is 30,000. Below 500 there is none, so the lowest is taken, and
  // going up from the highest wraps around to it.
  expect([getNextDuelLevel(40_000, -1), getNextDuelLevel(500, -1), getNextDuelLevel(100_000, 1)]).toEqual([
    30_000, 10_000, 10_000,
  ]);
});

// The head and the score are read from the end, so a comma in the name does not shift them. Scores
// are cut, not rounded: 256,789 becomes 25.67万. Exactly 10,000 still reads 0, as does a score that
// is not a number.
test.each([
  ['船长,3,10001', { name: '船长', head: '3', score: '1.00万' }],
  ['船长,https://a.test/1.png,10000', { head: 'https://a.test/1.png', score: '0' }],
  ['a,http://evil.test/x,2,256789', { head: '2', score: '25.67万' }],
  ['船长,javascript:http,many', { head: '', score: '0' }],
  ['船长', { name: '船长', head: '', score: '0' }],
])('the world player "%s" is read safely', (entry, player) => {
  expect(readWorldPlayer(entry)).toMatchObject(player);
});

const GAIN = 60_000;

type Server = ReturnType<typeof scriptServer>;

/** Takes the place of the duel's server. It knows only the player, whose balance the test changes. */
function scriptServer({ server, account }: Session) {
  const link = gx.scene.WSLinkManager;
  // Keeps the working method before it is replaced. The real server's messages are dropped from
  // here on, while the script still delivers its own.
  const deliver = link.deliver.bind(link);
  vi.spyOn(link, 'deliver').mockImplementation(() => {});
  const own = gx.scene.CannonManager.own!.data!;
  const script = {
    balance: 0,
    startRound(roundNum: string) {
      // With 15 seconds left the betting is over, so the round begins with the fight.
      const betInfos = [{ betId: 1, userTotalBet: GAIN / 2, worldTotalBet: String(GAIN / 2) }];
      deliver(DuelInfoMsg, { roundNum, remainTimeSec: 15, betInfos, lastMatchInfo: [] });
    },
    sendResult(coins: number) {
      const awardPlayers = [{ id: own.id, place: own.place, gainCoins: GAIN, coins }];
      deliver(DuelResultMsg, { result: 1, weaponRed: 4, weaponBlue: 7, awardPlayers });
    },
    /** Sends the snapshot for a player who joins. */
    seatNewcomer() {
      const { roundNum, remainTime } = manager();
      const roomPlayers = [{ ...own, coins: script.balance }] as DuelRoomPlayer[];
      const round = { roundNum, remainTimeSec: remainTime, betInfos: [], lastMatchInfo: [] };
      // The id is not the player's, so this is somebody else's arrival. The snapshot still carries
      // the player's coins as the server has them at that moment.
      deliver(DuelEnterRoomMsg, { ...round, roomPlayers, playerPlace: own.place, enterUserId: -1 });
    },
    sell(coins: number) {
      script.balance += coins;
      account.refreshAccount();
    },
  };
  // The balance is read anew for each answer, so a refresh after a sale or a payout gets the
  // current value.
  server.intercept('GetUserStatusNew', (answer) => altered({ coin: script.balance })(answer));
  return script;
}

/**
 * What may happen between the result and the award. The purchases are smaller than, equal to and
 * larger than the winnings, so the client cannot tell from the size of a change whether the
 * winnings are in it.
 */
const meanwhile: [string, (server: Server) => void][] = [
  ['nothing happens', () => {}],
  ['somebody joins', (server) => server.seatNewcomer()],
  ['the player buys fewer coins than they have won', (server) => server.sell(GAIN / 2)],
  ['the player buys as many coins as they have won', (server) => server.sell(GAIN)],
  [
    'the player buys more, and somebody joins',
    (server) => {
      server.sell(GAIN * 5);
      server.seatNewcomer();
    },
  ],
];

test.each([
  ['with the result', 0],
  ['with the result', 500_000],
  ['at the award', 0],
  ['at the award', 500_000],
])('a server that pays %s leaves a winner who has %i coins with the right total', async (payTime, coins) => {
  const session = await arriveInDuel();
  const { game, account } = session;
  const server = scriptServer(session);
  for (const [index, [event, happen]] of meanwhile.entries()) {
    server.balance = coins;
    server.seatNewcomer();
    server.startRound(`scripted-${index}`);
    await game.step(1);
    if (payTime === 'with the result') server.balance += GAIN;
    // The result names the same total whenever the server pays. If it pays at the award, the
    // balance is still lower by the winnings at this point, and a snapshot or refresh in between
    // reports that lower value.
    server.sendResult(coins + GAIN);
    await game.step(5);
    happen(server);
    // Two seconds left is the start of the award. A late payer pays here, and the following 2.5
    // seconds carry the client past the end of the round. Starting with 0 coins and buying 30,000,
    // the player must end with 90,000.
    await game.until(() => manager().remainTime === 2);
    if (payTime === 'at the award') server.balance += GAIN;
    await game.step(2.5);
    expect(account.coins, event).toBe(server.balance);
  }
});

// The seconds left when the game is hidden and the seconds away: 14 less 4 returns to the fight,
// 14 less 10 to the result, and 14 less 12.5 or 20 less 18.5 to the award.
test.each([
  ['sees the fight end', 14, 4],
  ['returns when the winner is announced', 14, 10],
  ['returns at the payout', 14, 12.5],
  ['looked away while betting', 20, 18.5],
])('a player who %s knows the winner before the payout', async (_, secondsLeft, secondsAway) => {
  const session = await arriveInDuel();
  const { game } = session;
  await bet(session, 1, 2, 3);
  const seat = gx.scene.CannonManager.own!;
  const { coins } = seat;
  await game.until(() => manager().remainTime === secondsLeft);
  bus.emits(GAME_HIDE);
  // Moves the clock while the game is hidden, so the client has to catch up with the time that
  // passed when it is shown again.
  game.world.advance(secondsAway * 1000);
  bus.emits(GAME_SHOW);
  // As soon as the coins grow, the winner must already be on display. Bets on all three outcomes
  // make sure that there is a gain.
  await game.until(() => seat.coins > coins);
  const { winner } = manager().buttonsLayer;
  expect([winner?.winNode.active, winner?.betId]).toEqual([true, manager().resultData?.result]);
  await nextRound(session);
  await game.step(1);
  expectInSync(session);
});

test('a player who leaves during the fight finds the winnings of a server that pays at the award', async () => {
  const session = await arriveInDuel();
  const { game, account } = session;
  const server = scriptServer(session);
  server.startRound('scripted');
  await game.step(1);
  // Announces the winnings while the script's balance is still 0. The player leaves, and ten
  // seconds later has nothing yet; the payment that follows has to reach them in the lobby.
  server.sendResult(GAIN);
  gx.scene.ControlManager.drawerMenu!.onBackHomeScene();
  await game.press('残忍离开', 10);
  expect(account.coins).toBe(0);
  server.balance = GAIN;
  await game.step(10);
  expect(account.coins).toBe(GAIN);
});

// Someone who leaves while betting has to wait for the rest of the round, at most 25 seconds. In
// the fight the result is already known, so the short wait is enough.
test.each([
  ['betting', 25],
  ['fight', 0],
])('a player who leaves during the %s finds their winnings in the lobby', async (phase, secondsToWait) => {
  const session = await arriveInDuel(25);
  const { game, player } = session;
  await bet(session, 4, 5, 6);
  const { coins } = player;
  if (phase === 'fight') await game.until(() => manager().resultData);
  gx.scene.ControlManager.drawerMenu!.onBackHomeScene();
  await game.press('残忍离开', 4 + secondsToWait);
  expect(player.coins).toBeGreaterThan(coins);
  expectInSync(session);
});

test('a clock that is a second behind still opens the next round with its banner', async () => {
  const session = await arriveInDuel(12);
  // One second more on the countdown puts the client behind the server, so the new round arrives
  // before its own time has run out.
  manager().remainTime++;
  await nextRound(session);
  await session.game.step(0.5);
  expect(session.game.texts()).toContain('开始资助');
});

test('an entry without a response can be tried again', async () => {
  const { game } = await arriveInLobby({ as: 'veteran' });
  // The scene and its link do not exist yet, so the class is patched instead of an object. It is
  // restored before the second try, which then gets its reply.
  const lossy = vi.spyOn(WebSocketLink.prototype, 'deliver').mockImplementation(() => {});
  gx.SceneManager.enterAbyssDuelRoom();
  await game.see('再试一下');
  lossy.mockRestore();
  await game.press('再试一下');
  await game.until(isSeated);
});

test.each([
  ['the round is still running', 0],
  ['the round has ended', 30],
])(
  'a player who gives up a lost connection when %s finds their winnings in the lobby',
  async (_, seconds) => {
    const server = new RoomServer();
    const session = await arriveInDuel(39, { server });
    const { game, player } = session;
    await bet(session, 4, 5, 6);
    const { coins } = player;
    server.isOutOfReach = true;
    // The lobby cannot read the balance either until the server has paid. After that the
    // interception is lifted, and the next 11 seconds give the client time to ask again.
    server.intercept('GetUserStatusNew', () => 'offline');
    server.cut();
    bus.emits(GAME_SHOW);
    await game.see('直接退出');
    await game.step(seconds);
    await game.press('直接退出', 1);
    await game.until(() => player.coins > coins);
    server.intercept('GetUserStatusNew');
    await game.step(11);
    expect(stage.scene?.name).toBe('HomeScene');
    expectInSync(session);
  },
);

test('a player whose cannon is too weak gets no seat, and returns to the lobby', async () => {
  const { game } = await arriveInLobby();
  gx.SceneManager.enterAbyssDuelRoom();
  await game.step(10);
  // Without a seat this gives undefined or false, depending on what is there.
  expect(isSeated()).toBeFalsy();
  await game.press('确认');
  await game.until(() => stage.scene?.name === 'HomeScene' && !Transfer.transfer);
});

test('the link for trying the table answers messages with test data itself, and sends the others', async () => {
  const { game } = await arriveInLobby({ as: 'veteran' });
  const link = stage.scene!.addComponent(DuelWebSocketLink);
  const heard: unknown[] = [];
  link.on(CannonLevelMsg, (answer) => heard.push(answer));
  link.on(DuelEnterRoomMsg, ({ enterUserId }) => heard.push(enterUserId));
  link.init('/ws/duel');
  link.send(DuelEnterRoomMsg, { accessToken: CCGlobal.accessToken });
  link.send(CannonLevelMsg, { level: 50 });
  await game.step();
  // The answers do not come in the order of the requests: the level is answered within a step, and
  // the entry up to a second later.
  expect(heard).toEqual([{ place: 0, level: 50 }]);
  await game.step(1);
  expect(heard[1]).toBe(gx.account.userId);
});
