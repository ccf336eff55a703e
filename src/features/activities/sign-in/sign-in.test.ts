/*
 * Plays the sign-in popups through whole game sessions against a local server: the sail package,
 * the new-star plan, the weekly calendar and the exchange codes. The tests arrive in the lobby or
 * a room, move the server's clock or intercept an endpoint where needed, then press nodes by their
 * text or path. Results are read from the texts and nodes on screen and from the player's
 * balances. Presses and steps also move the game on, so their order within a test matters.
 */
import { expect, test, vi } from 'vitest';
import { gx, Popup, serverClock } from '#framework';
import { roundOf, weekdayOf } from '#server/kit/days.ts';
import { firstDays, newStarDays, vipDoubleDays, weekdays } from '#server/tables/sign-in.ts';
import { useHost } from '#src/platform/host/proxy.ts';
import { parseAwards } from '#ui';
import { after, envelope, LocalServer } from '../../../../test/local-server.ts';
import {
  arriveInLobby,
  arriveInRoom,
  expectInSync,
  type Session,
  watchAwards,
} from '../../../../test/session.ts';
import { withMoneyInMiddle } from './sail-package/NewPlayerSailPackagePop.tsx';

const SAIL = 'SailPackagePop';
/**
 * Ignores the `answer` function that `intercept` offers, so the real endpoint does not run and
 * nothing is paid.
 */
const refuse = () => envelope({ code: 500, message: '繁忙' });

/**
 * `signPop` is given no name and picks the calendar itself; `name` says which one the test expects
 * to appear.
 */
async function openCalendar({ game }: Session, name: string) {
  gx.PopupManager.signPop();
  await game.until(() => game.find(name));
  await game.step(1);
}

test('a new player gets the sail package and the first room, and on the next day the next package and the sign-in', async () => {
  const first = await arriveInLobby({ greetings: true });
  const { server, player } = first;
  const { coins } = player;
  await first.game.see('X0.2元');
  // The package is claimed automatically, without a press.
  expect(await watchAwards(first)).toHaveLength(4);
  await first.game.until(() => gx.CannonManager?.own?.data);
  expect(player.coins - coins).toBe(firstDays[0]!.coin);

  server.advanceDays(1);
  const second = await arriveInLobby({ server, player, greetings: true });
  const { game } = second;
  const before = player.coins;
  await game.see('第2天登录奖励');
  await game.press('立即领取', 0);
  // A second tap right behind the press. The exact sum at the end shows that the package is still
  // paid once.
  game.tap('立即领取');
  await watchAwards(second);
  await game.press('day2/Button');
  await watchAwards(second);
  // `firstDays` counts from 0 and `newStarDays` is read by day number, so both entries belong to
  // the second day.
  expect(player.coins - before).toBe(firstDays[1]!.coin! + newStarDays[2]!.coin!);
  expectInSync(second);
});

test.each([
  ['without its list it still pays and closes', 'GetThreeDaySignConfig', firstDays[0]!.coin],
  ['a refused claim closes it', 'GetThreeDaysGift', 0],
] as const)('the sail package: %s', async (_, failing, gain) => {
  const server = new LocalServer();
  server.intercept(failing, refuse);
  const { game, player } = await arriveInLobby({ server });
  const { coins } = player;
  const done = vi.fn();
  gx.PopupManager.showNewPlayerSailPackagePop(undefined, done);
  await game.press('立即领取');
  await game.until(() => !game.find(SAIL));
  await game.step(1);
  // The callback must run exactly once in both cases, also when the claim is refused and the
  // player gains nothing.
  expect([done.mock.calls.length, player.coins - coins]).toEqual([1, gain]);
});

// In both lists of four, propId 3 ends up at index 1. In the second list 19 and 2 trade places
// around it, and a list of one stays as it is.
test.each([
  ['2:1,3:1,1:1,27:1', [2, 3, 1, 27]],
  ['2:1,3:1,19:1,1:1', [19, 3, 2, 1]],
  ['3:1', [3]],
])('the sail package shows %s in the order %j', (awards, order) => {
  expect(withMoneyInMiddle(parseAwards(awards)).map(({ propId }) => propId)).toEqual(order);
});

test('a missed day of the new-star plan is made up once for its price, and not without diamonds', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  server.advanceDays(2);
  await openCalendar(session, 'NewStarPlanPop');
  const buttons = () => [1, 2, 3, 4].flatMap((day) => game.texts(`day${day}/Button`));
  // Two days on, day 3 is today: days 1 and 2 were missed and day 4 is still to come.
  expect(buttons()).toEqual(['补签', '补签', '领取', '未开启']);
  expect(game.texts('day1')).toContain('补签(10钻石)');

  const jewels = player.count('jewel');
  game.tap('day1/Button');
  game.tap('day1/Button');
  expect(await watchAwards(session)).toHaveLength(3);
  // Day 1 gives 5 diamonds and its make-up costs 10, so one claim leaves -5; a second charge from
  // the double tap would show here. A made-up day does not count as today's sign-in.
  expect([player.count('jewel') - jewels, account.isTodaySigned]).toEqual([5 - 10, false]);
  expectInSync(session);

  // Empties the diamond balance, so that the next make-up cannot be paid.
  player.change({ jewel: -player.count('jewel') });
  const { coins } = player;
  await game.press('day2/Button');
  expect([buttons(), player.coins]).toEqual([['已领取', '补签', '领取', '未开启'], coins]);
});

test('a new-star plan that is open over midnight signs the day that was tapped, and gives way after its last day', async () => {
  const session = await arriveInRoom(2, { prepare: (player) => player.change({}, { cannonLevel: 100 }) });
  const { game, server, player } = session;
  server.advanceDays(5);
  await game.step(6);
  await game.press('免费福利');
  await game.press('新星计划');
  // Puts the server's clock 1000 ms before the end of its round, whatever the hour was, so that
  // the step below crosses midnight with the popup open.
  server.clockOffset += roundOf(1, server.now).end - 1000 - server.now;
  serverClock.sync();
  await game.step(2);
  const { coins } = player;
  // Day 6 was still claimable when it was drawn. The tap must not sign day 7 in its place: nothing
  // is paid, and the cells change to the new day's state.
  await game.press('day6/Button');
  expect([player.coins, game.texts('day6/Button'), game.texts('day7/Button')]).toEqual([
    coins,
    ['补签'],
    ['领取'],
  ]);
  await game.press('day7/Button');
  await game.see('装备(0s)');
  await game.until(() => !game.find('NewStarCannonPop'));

  // The plan's seven days are over, so the text of the weekly calendar's button has to appear
  // instead.
  server.advanceDays(1);
  await game.step(6);
  await game.see('签到领取');
  expect(game.find('NewStarPlanPop')).toBeUndefined();
});

test.each(['lobby', 'room'])('the seventh day’s cannon equips itself in the %s', async (place) => {
  const session = await (place === 'room' ? arriveInRoom(1) : arriveInLobby());
  const { game, server, player, account } = session;
  server.advanceDays(6);
  // Otherwise the clock would jump by six days at the next heartbeat, which would end the countdown.
  serverClock.sync();
  await openCalendar(session, 'NewStarPlanPop');
  await game.press('day7/Button');
  await game.see('装备(0s)');
  await game.until(() => !game.find('NewStarCannonPop'));
  expect([player.skin, account.batteryConfig.getEquipBattery()]).toEqual([4002, 4002]);

  await game.closePopups();
  server.advanceDays(1);
  await openCalendar(session, 'SignInPop');
});

test('the cannon popup can be left when equipping is refused', async () => {
  const { game, player } = await arriveInLobby();
  Popup('NewStarCannonPop').show((pop) => pop.init([]));
  await game.step(8);
  await game.press('NewStarCannonPop/close');
  expect([game.find('NewStarCannonPop'), player.skin]).toEqual([undefined, 0]);
});

test('the weekly calendar pays each day once, twice as much on VIP days, and a milestone when it is reached', async () => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server, player } = session;
  const { coins } = player;
  await openCalendar(session, 'SignInPop');
  // The total is still short of 7 days, so the claim is refused and the award's description
  // appears.
  await game.press('total7/award');
  expect(game.find('DesViewPop')).toBeDefined();
  await game.closePopups({ except: 'SignInPop' });
  // Worked out at each call, because the loop below moves the clock.
  const today = () => `day${weekdayOf(server.now)}`;
  game.tap(today());
  // The cell and the button claim the same day; the week's sum shows that it is paid once.
  game.tap('签到领取');
  await watchAwards(session);
  expect(game.find(`${today()}/checkmark`)).toBeDefined();

  // The popup stays open over every midnight.
  for (let day = 2; day <= 7; day++) {
    server.advanceDays(1);
    await game.step(6);
    expect(game.find(`${today()}/checkmark`)).toBeUndefined();
    await game.press(today(), 0);
    await watchAwards(session);
    expect(game.texts('SignInPop')).toEqual(expect.arrayContaining([`累计签到${day}天`, '已签到']));
  }
  // Seven days in a row cover each weekday once, whichever day the test starts on. A day without
  // coins adds 0, and a VIP day of 500 coins would add 1000.
  const week = Object.entries(weekdays).map(
    ([day, { coin = 0 }]) => coin * (vipDoubleDays.includes(+day) ? 2 : 1),
  );
  expect(player.coins - coins).toBe(week.reduce((sum, coin) => sum + coin));

  await game.press('total7/award', 0);
  expect(await watchAwards(session)).toEqual(['X10']);
  await game.press('total7/award');
  expect(game.find('AwardTipsPop')).toBeUndefined();
  expectInSync(session);
});

test('a day that is signed while the weekly calendar reloads stays signed', async () => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server, account } = session;
  await openCalendar(session, 'SignInPop');
  // Takes the server's answer at once but delivers it later. The sign-in happens in between, so
  // the answer lacks the day and would wipe the tick if the popup accepted it.
  server.intercept('GetSignInInfo', (answer) => {
    const response = answer();
    return after(1, () => response);
  });
  account.refreshAccount();
  await game.step(0.5);
  await game.press('签到领取', 3);
  expect(game.find(`day${weekdayOf(server.now)}/checkmark`)).toBeDefined();
});

test('in WeChat the share popup shows the day’s awards in place of the award list', async () => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game } = session;
  await openCalendar(session, 'SignInPop');
  useHost({ codes: {}, operations: {}, isType: (type) => type === 'WEIXIN' });
  await game.press('签到领取');
  expect(game.texts('WxSharePop')).toContainEqual(expect.stringMatching(/^X\d+$/));
  await game.press('确定');
  expect(game.find('WxSharePop') ?? game.find('AwardTipsPop')).toBeUndefined();
});

test.each([
  ['veteran', 'SignInPop', '签到领取'],
  [undefined, 'NewStarPlanPop', 'day1/Button'],
] as const)(
  'a word that comes with a sign-in (%s, %s) is shown after the awards',
  async (as, popup, button) => {
    const session = await arriveInLobby({ as });
    const { game, server, account } = session;
    server.intercept('GetDaySignAward', (answer) => {
      const response = answer();
      if (typeof response === 'string') return response;
      const wordTag = account.initConfig.wordTagInitConfig!.words[0];
      return envelope({ ...JSON.parse(response.body), data: { ...JSON.parse(response.body).data, wordTag } });
    });
    await openCalendar(session, popup);
    await game.press(button, 0);
    await watchAwards(session);
    // Waiting for the start first matters: before it, the second wait would be met at once.
    await game.until(() => game.find('SpringFestiveAnim'));
    await game.until(() => !game.find('SpringFestiveAnim'));
    await game.press(`${popup}/close`);
    expect(game.find(popup)).toBeUndefined();
  },
);

test('an exchange code is copied from its award, and later from the list of codes', async () => {
  const server = new LocalServer();
  // One code is text and one a number, since the list has to show both.
  const records = ['A7K2-9QXM', 20_250_307].map((bttExchangeCode) => ({
    createTime: '2025-03-08 12:00:00',
    bttExchangeCode,
  }));
  server.intercept('GetCodeList', () => envelope({ code: 200, data: records }));
  const { game } = await arriveInLobby({ server });
  Popup('BttAwardPop').show((pop) => pop.initContent(4711));
  await game.press('复制');
  expect([game.world.copiedText, game.find('BttAwardPop')]).toEqual(['4711', undefined]);
  Popup('BttRecordPop').show();
  await game.see('A7K2-9QXM');
  await game.press('复制');
  expect(game.world.copiedText).toBe('A7K2-9QXM');
  expect(game.texts()).toContain('20250307');
});
