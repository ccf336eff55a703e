/*
 * One long test plays a newcomer's first week through the client against a local server and
 * compares both sides as the days end. The helpers are the player's moves: they press buttons by
 * text or node name, wait for a scene or popup, and read the result from the server's player, the
 * client's account or both. They share `game` and `server`, which the test sets before the first
 * helper runs. Order matters, because the same player goes through all the days: cannon levels
 * unlocked on one day open rooms on a later one, and most moves expect to start in the lobby.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, KEY_UP, stage, touches } from '#engine';
import { gx, Popup, Transfer } from '#framework';
import { tallyOf } from '#server/features/tasks/progress.ts';
import { DAY } from '#server/kit/days.ts';
import { mailboxOf } from '#server/kit/mail.ts';
import { TUTORIAL_FINISHED } from '#server/kit/player.ts';
import { duel, duelBets } from '#server/tables/duel.ts';
import { firstDays, NEW_STAR_SKIN, newStarDays } from '#server/tables/sign-in.ts';
import { LocalServer } from './local-server.ts';
import { type Game, play } from './play.ts';
import { expectInSync, payOrder, type Session, watchAwards, watchDrops } from './session.ts';

/**
 * The point that is touched when no particular fish is the target.
 */
const SEA = { x: -300, y: 100 };

let game: Game;
let server: LocalServer;

const account = () => gx.account;
/**
 * Works only while the client is logged in, because the server's record is looked up by the
 * client's user id.
 */
const player = () => server.game.players.byId(account().userId)!;
/** The account is a new object after each login. */
const session = (): Session => ({ game, server, player: player(), account: account() });
const isOpen = (popup: string) => Popup.getScript().isPopOpen(popup);

/**
 * The scene's name alone isn't enough: the wait also lasts until no transfer is left.
 */
const arriveIn = (scene: string) =>
  game.until(() => stage.scene?.name === scene && !Transfer.transfer, 60, `the player is in ${scene}`);

/**
 * Call it once a room is being entered. The two seconds let popups come up, so that they can be
 * closed before the first shot.
 */
async function takeSeat() {
  await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  await game.step(2);
  await game.closePopups();
}

/**
 * The question about leaving comes in one of two popups with different buttons, so the wait
 * accepts either and the press goes by the one that is open.
 */
async function returnToLobby() {
  await game.closePopups();
  bus.emits(KEY_UP, 'Escape');
  await game.until(() => isOpen('GameExitPop') || isOpen('HFExitGamePop'), 5);
  await game.press(isOpen('GameExitPop') ? '残忍离开' : '直接退出');
  await arriveIn('HomeScene');
  await game.step(1);
  await game.closePopups();
}

/** Holds a finger on the sea until `isDone` returns true, and lets the last bullets land. */
async function fishUntil(isDone: () => boolean) {
  // Each turn holds the finger for one second. After 300 turns without success the test fails, and
  // the message gives the condition's source and the texts on screen.
  for (let seconds = 0; !isDone(); seconds++) {
    expect(seconds, `${isDone}: ${game.texts().join(' | ')}`).toBeLessThan(300);
    if (Popup.getScript().requests.size) await game.closePopups();
    touches.start(1, SEA);
    await game.step(1);
    touches.end(1, SEA);
  }
  await game.step(4);
  await game.closePopups();
}

/**
 * The loop reads the server's level, the last line the client's. `level` must be one on which the
 * upgrades land exactly: the loop also ends above it, but the check wants equality.
 */
async function unlockUpTo(level: number) {
  for (let taps = 0; player().cannonLevel < level; taps++) {
    expect(taps, `at level ${player().cannonLevel}: ${game.texts().join(' | ')}`).toBeLessThan(40);
    await game.press('statePanel', 2);
    await game.closePopups();
  }
  expect(account().cannonLevel).toBe(level);
}

/**
 * Doesn't wait for the next scene, because it differs: a newcomer gets to GuideScene, a returning
 * player to HomeScene.
 */
async function logIn() {
  await arriveIn('LoginScene');
  await game.press('开始游戏');
}

async function logOut() {
  bus.emits(KEY_UP, 'Escape');
  await game.press('退出登录');
  await game.until(() => !gx.AccountManager);
}

/** Takes the gifts with which the lobby greets a newcomer, and turns the offers down. */
async function takeGreetings(day: number) {
  // The balance before both gifts. The coins must grow by exactly their sum, so nothing else may
  // pay in between.
  const { coins } = player();
  // This table starts with day 1 at index 0, while `newStarDays` is indexed by the day itself: day
  // 2 reads `firstDays[1]` and `newStarDays[2]`. Days past the table's end have no gift.
  const gift = firstDays[day - 1];
  if (gift) {
    await game.see(`第${day}天登录奖励`);
    await game.press('立即领取', 0);
    await watchAwards({ game });
  }
  // Here the calendar must have come up by itself, as `signIn` presses the day's button without
  // opening a menu.
  await signIn(day);
  expect(player().coins - coins).toBe((gift?.coin ?? 0) + newStarDays[day]!.coin!);
}

async function signIn(day: number) {
  await game.press(`day${day}/Button`, 0);
  // The last day's prize is a cannon, which has a popup of its own.
  await watchAwards({ game }, day === 7 ? 'NewStarCannonPop' : undefined);
  await game.closePopups();
  expect(account().isTodaySigned).toBe(true);
}

/**
 * For days on which the lobby doesn't bring up the calendar: the first one, and the one without a
 * login.
 */
async function signInFromMenu(day: number) {
  await game.press('福利');
  await game.press('新星计划');
  await signIn(day);
}

async function returnNextDay() {
  // Read before the logout, while there is still an account. The check at the end proves that the
  // login led back to the same player and didn't create another.
  const { id } = player();
  await logOut();
  game.world.advance(DAY);
  await logIn();
  await arriveIn('HomeScene');
  expect(account().userId).toBe(id);
}

/** The game stays in the background over night, so no login tells it of the new day. */
async function resumeNextDay() {
  bus.emits(GAME_HIDE);
  game.world.advance(DAY);
  bus.emits(GAME_SHOW);
  await game.step(2);
  await game.closePopups();
}

/**
 * Needs a server with `hasTutorial` set. Waiting for each prompt before acting keeps the taps from
 * running ahead of the guide.
 */
async function playTutorial() {
  await arriveIn('GuideScene');
  await game.press('GuideActor/shadow');
  await game.see('点击或者长按屏幕任意位置即可开炮');
  for (let shot = 0; shot < 5; shot++) {
    game.tap(SEA);
    await game.step(0.4);
  }
  await game.see('点击升级炮台');
  await game.press('statePanel');
  await game.until(() => game.find('GuideLocateTips'));
  await game.press('locate');
  await game.see('点击下一步>>');
  await game.press('GuideActor/shadow');
  await arriveIn('GameScene');
  expect([player().guideStep, player().cannonLevel]).toEqual([TUTORIAL_FINISHED, 20]);
}

async function fishInFirstRoom() {
  await takeSeat();
  await game.see('捕获5条任意鱼');
  // A function, so that each check reads the current counts. An action that hasn't happened yet
  // has no entry, hence the zeros below.
  const today = () => tallyOf(player(), 'day', server.now).actions;
  await fishUntil(() => (today().fire ?? 0) >= 50 && (today().catch ?? 0) >= 5);
  await unlockUpTo(40);
  // The next rooms, which have no newbie tasks, stay closed until the tasks have paid for another level.
  expect(account().jewels).toBeLessThan(account().cannonConfig.getNextLockConfig()!.diamond);
  expect(account().roomConfig.defaultRoomId).toBe(1);
  expectInSync(session());
  await returnToLobby();
}

async function claimTasks() {
  const { coins } = player();
  await game.press('任务');
  await game.press('每日任务');
  await game.press('领取', 0);
  await watchAwards({ game });
  await game.closePopups();
  expect(player().coins).toBeGreaterThan(coins);
}

/**
 * `price` is the text of a button on the open page. The order exists only after the press, and the
 * awards come only after it is paid.
 */
async function buy(price: string) {
  await game.press(price);
  await payOrder(session());
  await watchAwards({ game });
  await watchDrops({ game });
  await game.closePopups();
}

async function makeFirstCharge() {
  await game.press('首充');
  await buy('6元');
  expect([player().cannonLevel, account().cannonLevel]).toEqual([1000, 1000]);
  expect(game.texts()).not.toContain('首充');
}

async function playArenaMatch() {
  await game.press('竞技场');
  await game.press('fight_0');
  await game.press('免费参赛');
  await takeSeat();
  for (let seconds = 0; !isOpen('FightResultPop'); seconds++) {
    expect(seconds, game.texts().join(' | ')).toBeLessThan(400);
    // The best fish is looked up anew each second, so the aim follows it. With no fish in sight,
    // the shot goes to the open sea.
    touches.start(1, gx.FishManager?.getMaxValueFish()?.position ?? SEA);
    await game.step(1);
    touches.cancel(1);
  }
  await game.see('本局最终积分');
  await game.step(1);
  await game.press('FightResultPop/close');
  await arriveIn('HomeScene');
  await game.step(1);
  await game.closePopups();
  await leaveMode();
}

/** The lobby comes back on the page from which the player left it. */
async function leaveMode() {
  bus.emits(KEY_UP, 'Escape');
  await game.step(1);
  await game.closePopups();
}

async function readMail() {
  // Mails without an attachment don't count. The list must have entries before the claim, or
  // finding it empty afterwards would prove nothing.
  const unclaimed = () => mailboxOf(player()).mails.filter((mail) => mail.attachment && !mail.claimedAt);
  await game.press('邮件');
  await game.see('话费赛奖励');
  expect(unclaimed()).not.toEqual([]);
  await game.press('快速领取');
  await game.closePopups();
  expect(unclaimed()).toEqual([]);
}

async function fishInThemedRoom() {
  await game.press('欢乐渔场');
  await game.press('魔晶洞窟');
  await takeSeat();
  expect(account().roomConfig.enterRoomId).toBe(3);
  // The tally is kept per day, so shots from earlier days don't help to reach 30.
  await fishUntil(() => (tallyOf(player(), 'day', server.now).actions.fire ?? 0) >= 30);
  expectInSync(session());
  // Two steps back: the first leaves the room, the second the page of themed rooms.
  await returnToLobby();
  await leaveMode();
}

async function exchangeCredit() {
  const [coins, credit] = [player().coins, player().count('cardHF')];
  await game.press('兑换');
  await game.press('2话费', 0);
  await watchAwards({ game });
  await game.closePopups();
  // The differences run in opposite directions: the coins rise by 20,000 while `cardHF` falls by
  // 20, for the offer labelled 2话费.
  expect([player().coins - coins, credit - player().count('cardHF')]).toEqual([20_000, 20]);
}

/**
 * Prepares the next day: the duel room asks for a minimum cannon level, and the diamonds bought
 * here pay for the way up to 20,000.
 */
async function earnDuelCannon() {
  await game.press('商城');
  await game.press('diamond');
  await buy('￥648');
  await game.press('快速开始');
  await takeSeat();
  await unlockUpTo(20_000);
  expect(player().cannonLevel).toBeGreaterThanOrEqual(duel.minCannonLevel);
  await returnToLobby();
}

async function playDuelRound() {
  await game.press('经典渔场');
  await game.press('决斗');
  await takeSeat();
  const manager = gx.scene.DuelManager;
  // Joins only a round with more than 20 left on its clock, so that all the bets fit in.
  await game.until(() => manager.remainTime > 20);
  const { coins } = player();
  // One of the three outcomes always pays.
  const bets = duelBets.filter(({ playType }) => playType === 1);
  for (const { id } of bets) {
    // The buttons take no touches themselves: the sea passes them on.
    game.tap(manager.buttonsLayer.getBetBtnByBetId(id)!.node);
    await game.step(0.3);
  }
  await game.until(() => manager.remainTime === 1);
  const won = bets.find(({ id }) => id === manager.resultData!.result)!;
  // The balance was read before betting, so the stakes of 10,000 each are part of the difference.
  // With three bets and a winning `playScore` of 4, it would be (4 - 3) * 10,000 = 10,000.
  expect(player().coins - coins).toBe((won.playScore - bets.length) * 10_000);
  expectInSync(session());
  await returnToLobby();
  await leaveMode();
}

test("a player's first week: the client and the server agree at the end of each day", {
  timeout: 300_000,
}, async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  // Has to be set before the login, which leads to the tutorial.
  server.hasTutorial = true;
  game = await play({ servers: server });
  gx.SceneManager.loadScene('LoginScene');

  await logIn();
  await playTutorial();
  await fishInFirstRoom();
  await signInFromMenu(1);
  await claimTasks();
  expectInSync(session());

  const laterDays = [
    { day: 2, plans: [makeFirstCharge] },
    { day: 3, plans: [playArenaMatch] },
    { day: 4, plans: [readMail] },
    { day: 5, plans: [fishInThemedRoom], staysLoggedIn: true },
    { day: 6, plans: [exchangeCredit, earnDuelCannon] },
    { day: 7, plans: [playDuelRound] },
  ];
  for (const { day, plans, staysLoggedIn } of laterDays) {
    // `resumeNextDay` closes the popups without taking anything, so the player signs in from the
    // menu. After a login, the greetings include the sign-in.
    if (staysLoggedIn) {
      await resumeNextDay();
      await signInFromMenu(day);
    } else {
      await returnNextDay();
      await takeGreetings(day);
    }
    for (const plan of plans) await plan();
    expectInSync(session());
  }

  // On the eighth day the weekly calendar replaces the newcomer's, and all that was won is still there.
  const { coins, jewels, cannonLevel } = account();
  await returnNextDay();
  await game.until(() => isOpen('SignInPop'));
  // `account()` is a new object by now, so this compares the totals saved before the logout with
  // those that the login brought.
  expect(account()).toMatchObject({ coins, jewels, cannonLevel });
  expect(account().batteryConfig.getEquipBattery()).toBe(NEW_STAR_SKIN);
  expectInSync(session());
});
