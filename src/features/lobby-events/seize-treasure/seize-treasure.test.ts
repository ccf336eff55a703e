/*
 * Plays the lottery through the real lobby screens against a local server. A helper puts one issue
 * into a known state and opens its card; the tests then press buttons, move time forward, and
 * compare the texts on screen with the server's own records. They cover a won and claimed issue,
 * one drawn before the popup opened, one that hasn't started, a prize delivered by phone, and a
 * failed issue with its refund.
 */
import { expect, test } from 'vitest';
import { Popup } from '#framework';
import { Issues } from '#server/features/seize-treasure/issues.ts';
import { timeText } from '#server/kit/days.ts';
import { prizesOf } from '#server/kit/prize-records.ts';
import { after, altered, LocalServer } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';
import { parseWinner } from './issue.ts';
import type { SeizeTreasurePhonePop } from './records/SeizeTreasurePhonePop.tsx';
import { DRAWN } from './terms.ts';

const COINS = 1;
const CREDIT = 3;
const DAY = 86_400_000;

/** Opens the lottery on an issue that ends in 20 s, with no other players in it. */
async function openIssue(prizeId: number, { tickets = 1000, minimum = 6 } = {}) {
  const session = await arriveInLobby({
    as: 'veteran',
    // `change` adds to the player's count, so the difference is passed to end up with exactly
    // `tickets`.
    prepare: (player) => player.change({ treasureTicket: tickets - player.count('treasureTicket') }),
  });
  const { game, server } = session;
  const issue = new Issues(server.game).current().find(({ prize }) => prize.id === prizeId)!;
  // The server's own issue object is altered, before the popup opens, so the first reply already
  // holds these times and counts. With the crowd at zero, each code taken belongs to the tested
  // player, who must then win any draw.
  Object.assign(issue, {
    start: server.now - 2000,
    end: server.now + 20_000,
    crowd: 0,
    crowdTaken: 0,
    taken: 0,
  });
  Object.assign(issue.prize, { minimum, perPlayer: 10 });
  const card = `issue-${prizeId}-${issue.number}`;
  // The first press opens the list of issues, the second the detail panel of this card.
  await game.press('全民夺宝');
  await game.press(card);
  return { ...session, issue, card };
}

// A trailing number is a count only if the field before it looks like a head. In "阿海,3,12" the "3"
// does, so 12 is the count. In "海,阔,4" the "阔" doesn't, so 4 is the head and the comma stays in
// the name.
test.each([
  ['阿海,3,12', '阿海', '3', '12'],
  ['阿海,3', '阿海', '3', ''],
  ['海,阔,天空,https://a.b/c.png,2', '海,阔,天空', 'https://a.b/c.png', '2'],
  ['海,阔,4', '海,阔', '4', ''],
  ['海,null,4', '海', '', '4'],
])('the winner "%s" is read from the right', (info, name, head, count) => {
  expect(parseWinner(info)).toEqual({ name, head, count });
});

test('a player takes codes up to the limit, sees the draw, and claims the prize once', async () => {
  const session = await openIssue(COINS);
  const { game, server, player, card } = session;
  const { coins } = player;
  await game.press('最大');
  // One code costs one ticket here: 1000 tickets would pay for 1000 codes, but the limit of 10 per
  // player is lower, so the button asks for 10 and 990 remain after the bet.
  await game.see('x10参加');
  await game.press('bet');
  expect(player.count('treasureTicket')).toBe(990);
  await game.press('plus');
  await game.see('每期最多只能夺宝10次，您已夺宝10次');
  await game.press('我的夺宝码');
  await game.see('本期获得10个夺宝码，幸运券一致则中奖!');
  await game.press('SeizeTreasureMyCodePop/close');

  // A slow server must not bring the finished issue back.
  server.intercept('GetTreasureQueryInfoUrl', (answer) => {
    // The answer is made at once but delivered 2.5 s later, so a reply that still calls the issue
    // running can arrive after the client has seen it end.
    const reply = answer();
    return after(2.5, () => reply);
  });
  await game.step(14);
  await game.see('恭喜获奖玩家');
  await game.until(() => !game.find(card));
  // Four seconds are longer than the delay, so replies that were under way when the card vanished
  // have arrived before the check.
  await game.step(4);
  expect(game.find(card)).toBeUndefined();
  expect(game.texts('RightContent').find((text) => text.endsWith('获得'))).toContain(player.name.slice(0, 4));

  // The stored result keeps the name from the time of the draw. The flag must still say that the
  // player won, which shows that it compares codes rather than names.
  player.name = '改过名字';
  await game.press('我的记录');
  await game.see('已中奖');
  await game.press('我的奖品');
  await game.press('领取', 0);
  // A second tap while the claim is under way. The exact coin balance below proves that the prize
  // was paid once.
  game.tap('领取中');
  await game.see('已领取');
  expect(player.coins).toBe(coins + 20_000);
  expectInSync(session);
});

test('an issue that was drawn before the popup opened shows its draw, and then once in the history', async () => {
  const server = new LocalServer();
  const drawn = {
    id: 5,
    treasureId: COINS,
    issue: 5,
    icon: 'coins-2',
    award: '2:20000',
    startTime: '2025-01-01 10:00:00',
    endTime: '2025-01-01 11:00:00',
    status: DRAWN,
    resultNo: 7,
    userInfo: '阿海,3,1',
  };
  // The same issue is sent both as a latest one and as history. The card plays its draw and then
  // reports itself to the history, where it must not appear twice.
  server.intercept(
    'GetTreasureInfoUrl',
    altered({ latestTreasureInfos: [drawn], historyTreasureInfos: [drawn] }),
  );
  const { game } = await arriveInLobby({ as: 'veteran', server });
  await game.press('全民夺宝');
  await game.see('夺宝号码开奖');
  await game.see('恭喜获奖玩家');
  await game.until(() => !game.texts('SeizeTreasurePop').includes('恭喜获奖玩家'));
  expect(game.texts('RightContent').filter((text) => text === '第5期')).toEqual(['第5期']);
});

test('a waiting issue shows the date and time of its start', async () => {
  const { game, server, card, issue } = await openIssue(COINS);
  // The popup is closed and opened again so that its cards are built from the new start time.
  await game.closePopups();
  Object.assign(issue, { start: server.now + DAY, end: server.now + 2 * DAY });
  await game.press('全民夺宝');
  expect(game.texts(card)).toContain(`${timeText(issue.start)} 开启`);
});

test('phone credit is claimed with a valid number and becomes a delivery', async () => {
  const { game, server, player, issue } = await openIssue(CREDIT, { minimum: 5 });
  await game.press('最大');
  await game.press('bet');
  // Ten codes are this issue's cap.
  expect(issue.winner?.id).toBe(player.id);
  await game.closePopups();
  Popup('SeizeTreasureMyRecordPop').show();
  await game.press('我的奖品');
  await game.see('话费X5');
  await game.press('领取');
  const { phone } = game.find('SeizeTreasurePhonePop')!.getScript<SeizeTreasurePhonePop>()!;
  // This number has the full 11 digits but is refused, so the popup must stay open for the second
  // try, which passes and reaches the delivery's receiver.
  phone.string = '23800138000';
  await game.press('确定');
  await game.see('请填写正确的手机号');
  phone.string = '13800138000';
  await game.press('确定');
  await game.see('5元话费');
  expect(prizesOf(player, server.now)).toMatchObject([{ receiver: { phone: '13800138000' } }]);
});

test('too few tickets buy nothing, and an issue below its minimum returns the spent ones by mail', async () => {
  const { game, player, issue } = await openIssue(CREDIT, { tickets: 5 });
  await game.press('最大');
  await game.press('bet');
  await game.press('最大');
  await game.see('夺宝券不足哦~快去获取夺宝券吧');
  await game.press('bet');
  // A code of this prize costs 3 tickets. Five tickets pay for floor(5 / 3) = 1 code and leave 2,
  // too few for another, so the second attempt changes neither count.
  expect([issue.taken, player.count('treasureTicket')]).toEqual([1, 2]);
  // One code is below the minimum of 6, so the issue fails at its end and the 3 spent tickets come
  // back by mail.
  await game.step(10);
  await game.see('开奖失败，奖券返还');
  const refunds = mailsOf(player, '夺宝券返还');
  expect(refunds).toMatchObject([{ attachment: { treasureTicket: 3 } }]);

  // The next issue waits, and then counts down from the newest polled time.
  await game.step(12);
  const next = `issue-${CREDIT}-${issue.number + 1}`;
  await game.press(next);
  expect(game.find('bet')).toBeUndefined();
  await game.step(16);
  expect(game.texts(next).join()).toMatch(/倒计时：00:03:2\d/);
});
