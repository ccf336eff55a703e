/*
 * Exercises the activity centre from the player's side. Tests open the centre or the lobby on a
 * local server, tap texts on the screen, and step the game until the expected text or window
 * appears. Server replies can be recorded or altered on the way, so what a page shows can be
 * compared with what it was sent. Some tests go past the pages and address the server or a
 * converter directly. Time passes only through the stepping calls, so a missing step leaves an
 * animation or a reply unfinished.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_SHOW } from '#engine';
import { CCGlobal, CLOSE, gx, Linker, Popup, type ScriptOf } from '#framework';
import { type ActivityEntry, activityBadge } from '#platform';
import { mailboxOf } from '#server/kit/mail.ts';
import { ordersOf } from '#server/kit/mall.ts';
import type { Player } from '#server/kit/player.ts';
import type { Seat } from '#server/room/seat.ts';
import { randomGift } from '#server/tables/activity-centre.ts';
import type { EndpointKey } from '#src/framework/http/endpoints.ts';
import { LotteryDropMsg } from '#src/room/messages/drops.ts';
import { getUserName } from '#src/room/rankings/rows.ts';
import { notifyBadge, PrizeRing, RankingView } from '#ui';
import { fillForm } from '../../../../test/forms.ts';
import { LocalServer } from '../../../../test/local-server.ts';
import { fire } from '../../../../test/prizes.ts';
import {
  arriveInLobby,
  expectInSync,
  payOrder,
  type Session,
  type SessionOptions,
  watchAwards,
} from '../../../../test/session.ts';
import type { ActivityPop } from './ActivityPop.tsx';
import { ActivityTab } from './ActivityTab.tsx';
import { ActivityPage } from './activity-page.tsx';
import { ActivityType } from './pages.ts';
import { readRoomRank } from './rankings/room-rankings.ts';

/**
 * Options given by a caller replace the default as a whole. A test that passes only `{ server }`
 * therefore no longer asks for the veteran, and one that passes `{}` plays as a beginner.
 */
async function openAt(type: number, options: SessionOptions = { as: 'veteran' }) {
  const session = await arriveInLobby(options);
  gx.PopupManager.showActivityPop(type);
  // The window exists before its page does, so waiting for a child of `content` is what makes the
  // page usable for the test.
  await session.game.until(
    () => session.game.find('ActivityPop')?.getScript<ActivityPop>()?.content.children.length,
  );
  await session.game.step(1);
  return session;
}

/** Records the replies of an endpoint, after an optional change. */
function watch<Reply>(server: LocalServer, key: EndpointKey, change?: (reply: Reply) => void) {
  // The array is returned at once and filled later, so read it after the requests have been made.
  const replies: Reply[] = [];
  server.intercept(key, (answer) => {
    const response = answer();
    // A string stands for a failed request, as in the 'offline' used below. It has no body to
    // parse, so it passes through unrecorded.
    if (typeof response === 'string') return response;
    const envelope = JSON.parse(response.body);
    // The change works in place and its return value is ignored. It runs before the recording, so
    // a test sees the same data as the client.
    change?.(envelope.data);
    replies.push(envelope.data);
    return { ...response, body: JSON.stringify(envelope) };
  });
  return replies;
}

/**
 * Waits for the window first, because awards appear only after an animation has ended.
 */
async function close(game: Session['game'], popup: string) {
  (await game.until(() => game.find(popup))).emits(CLOSE);
  await game.step(1);
}

/**
 * Takes the first ring below the window, so it suits tests that have opened a single page with a
 * wheel.
 */
const litCell = ({ game }: Session) => game.find('ActivityPop')!.getComponentsBelow(PrizeRing)[0]!.index;

test("a server's banner that is higher than the page's banner area is shown whole", async () => {
  const server = new LocalServer();
  // Every entry gets the banner, so the result doesn't depend on which entry the page belongs to.
  watch<ActivityEntry[]>(server, 'GetActivityList', (entries) => {
    for (const entry of entries) entry.bannerUrl = 'banner.png';
  });
  const { game } = await openAt(ActivityType.turnoverRanking, { as: 'veteran', server });
  const { banner } = game.find('ActivityPop')!.getComponentsBelow(ActivityPage)[0]!;
  expect(banner.node.height).toBe(banner.node.parent!.height);
});

test('only entries that belong in the centre get a tab, in their order, and a placeholder page leaves the badge', async () => {
  const { game } = await arriveInLobby();
  // As text, 1.2.9 sorts after 1.2.10. The two versions in the table therefore also catch a
  // comparison of plain strings.
  CCGlobal.gameVersion = '1.2.10';
  // The settings of a sale are keyed by game and channel. An entry without the key of this client,
  // such as '1-1', must get no tab.
  const here = `${CCGlobal.appInfo?.gameId}-${CCGlobal.appChannel}`;
  const sale = (settings: object) => ({ activityType: 7, ruleUrl: JSON.stringify(settings) });
  const entries: [string, Partial<ActivityEntry>][] = [
    ['last', { order: 9 }],
    ['no tab', { showType: 1 }],
    ['first', {}],
    ['older client only', sale({ version: '1.2.9', [here]: 'x' })],
    ['this version', sale({ version: '1.2.10', [here]: 'x' })],
    ['other channel', sale({ '1-1': 'x' })],
    ['broken settings', { activityType: 7, ruleUrl: '{' }],
    ['no settings', { activityType: 7, ruleUrl: '' }],
    ['codes', { activityType: 1 }],
  ];
  const { switchConfig } = gx.account;
  // Only this one switch reads as off, which must remove the entry 'codes'.
  vi.spyOn(switchConfig, 'findStateByName').mockImplementation((name) => name !== 'exchangeCode');
  Popup('ActivityPop').show();
  const pop = await game.until(() => game.find('ActivityPop')?.getScript<ActivityPop>());
  // The position in the table becomes the `activityId`, and the fields of a row override the
  // defaults spread before them.
  pop.tabData = entries.map(([activityName, fields], activityId) => ({
    ...{ activityId, activityName, activityType: 20, order: 1, showType: 0 },
    ...fields,
  }));
  const shown = pop.initTab().map(({ activityName }) => activityName);
  // 'last' stands first in the table but has order 9, so it moves to the end. The others share
  // order 1 and keep the sequence of the table.
  expect(shown).toEqual(['first', 'this version', 'no settings', 'last']);

  const { badge } = pop.column.children[0]!.getComponent(ActivityTab)!;
  // 'first' is at index 2 of the table, so its badge is the one for activity 2.
  notifyBadge(activityBadge(2), true);
  pop.setFirstState();
  await game.see('敬请期待我们的精彩活动吧！');
  await game.step(1);
  // The placeholder has been on show for a while by now, so a badge cleared with a delay would be
  // caught too.
  expect(badge.node.active).toBe(true);
});

test('every tab opens its page, and quick switching leaves one page on show and requests nothing twice', async () => {
  const server = new LocalServer();
  const infos = watch(server, 'GetActivityInfo');
  const { game } = await openAt(ActivityType.prizePool, { server });
  await game.see('当前奖池');
  const pop = game.find('ActivityPop')!.getScript<ActivityPop>()!;
  const visitAll = async () => {
    // A single step between two selections leaves no time for a page to finish loading, which is
    // what makes the switching quick.
    for (const position of pop.column.children.keys()) {
      pop.setFirstState(position);
      await game.step();
    }
    // Pages stay in `content` once they are opened, so there is one child for each tab in the end.
    await game.until(() => pop.content.children.length === pop.column.children.length);
    await game.step(1);
  };
  await visitAll();
  // The first round may request what it needs. The second one must not add any request to this
  // count.
  const requests = infos.length;
  await visitAll();
  expect(infos).toHaveLength(requests);
  // The last tab visited is the only one whose page is active. The others are kept but hidden.
  expect(pop.content.children.filter(({ active }) => active).map(({ name }) => name)).toEqual(['RedeemCode']);
});

test('a gift draw is sent once, ends on the cell of its prize, and locks the tabs', async () => {
  const session = await openAt(ActivityType.randomGift);
  const { game, server } = session;
  const draws = watch<{ rewardIds: number[] }>(server, 'GetLotteryDraw');
  // The second number is the running total that the page shows: 1 after the single draw, then 1 +
  // 7 = 8.
  for (const [button, count] of [
    ['(1次)', 1],
    ['(7次)', 8],
  ] as const) {
    const before = draws.length;
    game.tap(button);
    // The second tap arrives while the first draw is running and must not send another request.
    game.tap(button);
    // Tries to change to another lottery during the draw. The texts checked below belong to the
    // first lottery, so they would differ if the tab had changed.
    await game.press('钻石夺宝', 0);
    await game.until(() => game.find('AwardTipsPop'));
    expect(draws).toHaveLength(before + 1);
    // Reward ids count from 1 in the order of the cells, so id 4 is cell 3. In a multi-draw the
    // light stops on the last prize.
    expect(litCell(session)).toBe(draws.at(-1)!.rewardIds.at(-1)! - 1);
    expect(game.texts('RandomGiftNode')).toEqual(
      expect.arrayContaining([`累计抽奖:${count}次`, '累计抽29次,下次必得']),
    );
    await close(game, 'AwardTipsPop');
  }
  expectInSync(session);
});

test('a draw ends when its prize is unknown, and shows its prizes at once when the player leaves', async () => {
  const { game, server } = await openAt(ActivityType.randomGift);
  // No cell has the id 99, so the page finds no prize, skips the animation and shows its general
  // message.
  watch<{ rewardIds: number[] }>(server, 'GetLotteryDraw', (reply) => reply.rewardIds.fill(99));
  await game.press('(1次)');
  await game.see('奖励已发放到您的账号');
  server.intercept('GetLotteryDraw');
  // This draw needs known prizes again, since a draw without any gives a message and no award
  // window.
  await game.press('(7次)');
  await game.press('百万奖池');
  // Looks for the window without waiting for it: leaving the page must present the prizes instead
  // of letting the animation go on.
  expect(game.find('AwardTipsPop')).toBeDefined();
});

test('a drawn word shows its card, and the New Year button pulses when the centre closes', async () => {
  const { game, server } = await openAt(ActivityType.randomGift);
  // Turns the position of the word among the prizes into its reward id, which counts from 1.
  const wordId = 1 + randomGift.lotteries[1]!.prizes.findIndex(({ item }) => item === 'wordGuang');
  watch<{ rewardIds: number[] }>(server, 'GetLotteryDraw', (reply) => reply.rewardIds.fill(wordId));
  // Changes to the second lottery, the one whose prizes were searched for the word.
  await game.press('钻石夺宝');
  await game.press('(1次)');
  await game.until(() => game.find('SpringFestiveAnim'));
  await game.until(() => !game.find('SpringFestiveAnim'));
  const { beat } = game.find('NewYearButton')!.getScript<ScriptOf<'NewYearButton'>>()!;
  // The button may still be pulsing from the win itself. Waiting for it to rest makes sure that
  // the pulse checked below comes from closing the centre.
  await game.until(() => !beat.playing);
  await game.closePopups();
  expect(beat.playing).toBe('beat');
});

test('the server keeps its guarantee, and refuses a draw that the player cannot pay', async () => {
  // `change` takes differences, so subtracting the present balance sets it to exactly 400,000
  // coins.
  const { game, player } = await arriveInLobby({ prepare: (it) => it.change({ coin: 400_000 - it.coins }) });
  const won: number[] = [];
  const draw = async (lotteryId: number) => {
    // Requests the draws without the page, so that only the server's own rules are tested.
    Linker('GetLotteryDraw', { lotteryId, lotteryType: 2 }).request(({ rewardIds }) =>
      won.push(...rewardIds),
    );
    await game.step(0.3);
  };
  player.change({ jewel: 319 - player.count('jewel') });
  await draw(2);
  // A refused draw grants nothing and takes nothing: no prize is recorded and all 319 diamonds
  // remain.
  expect([won, player.count('jewel')]).toEqual([[], 319]);
  for (let times = 0; times < 5; times++) await draw(1);
  // Each multi-draw gives seven prizes, so four of them reach 28 and the fifth covers draws 29 to
  // 35. Index 29 is the thirtieth draw, where the guaranteed prize 4 is due.
  expect(won[29]).toBe(4);
});

test('a bought gift gives one turn of its wheel, and a wheel without a gift sells nothing', async () => {
  const server = new LocalServer();
  // Without the last gift, one wheel has nothing on sale. That is the one opened with '98元' below.
  watch<unknown[]>(server, 'GetOncePayDrawGift', (gifts) => gifts.pop());
  const draws = watch<{ rewardId: number }>(server, 'GetActivityOncePayLotteryDraw');
  const session = await openAt(ActivityType.singleCharge, { server });
  const { game } = session;
  await game.press('98元');
  expect(game.texts('buy')).toEqual(['暂未开放']);
  // The short step keeps the toast on the screen for the next check.
  await game.press('开始', 0.2);
  await game.see('抽奖次数不足');
  await game.press('30元');
  // The reload after the payment fails, and another one brings the lotteries before it is repeated.
  server.intercept('GetActivityInfo', () => 'offline');
  await game.press('￥30');
  await payOrder(session);
  await close(game, 'AwardTipsPop');
  // Lets time pass while the request for the lotteries keeps failing, so the recovery below starts
  // from a page without counts.
  await game.step(7);
  server.intercept('GetActivityInfo');
  // An account refresh makes the page load its lotteries again, independently of the repeated
  // request.
  session.account.refreshAccount();
  await game.see('剩余次数:1');
  // The start button takes 0.4 seconds to pop in and ignores taps until then.
  await game.step(1);
  game.tap('开始');
  // This tap meets a running draw, so it gives only the toast checked next.
  game.tap('开始');
  await game.see('正在进行抽奖，请稍后...');
  await game.until(() => game.find('AwardTipsPop'));
  // Comparing whole lists checks two things at once: one draw was sent, and the light rests on its
  // prize.
  expect(draws.map(({ rewardId }) => rewardId - 1)).toEqual([litCell(session)]);
  expect(game.texts('OncePayRandAward')).toEqual(
    expect.arrayContaining(['剩余次数:0', '金币X1.5倍', '￥30']),
  );
  expectInSync(session);
});

test('ten tickets offer a choice and nine do not; the points rank the player, whose share is mailed', async () => {
  const server = new LocalServer();
  const openings = watch<{ selfIntegral: number; currLottery: number }>(
    server,
    'GetActivityMillionLotteryDraw',
  );
  const { game, player } = await openAt(ActivityType.prizePool, {
    server,
    // The coins fired here are worth ten tickets, the least number that offers a choice.
    prepare: (it) => fire(server, it, 105_000),
  });
  await game.press('开启奖券');
  await game.press('开启一张');
  // Nine tickets are left, so no choice would appear. The previous opening is still running,
  // though, and the press is refused with a toast.
  await game.press('开启奖券', 0.2);
  await game.see('正在抽奖中！');
  await game.see(String(openings[0]!.selfIntegral));
  await game.press('开启奖券', 6);
  // Ten tickets less one are nine, and the next press opens one more directly. The refused press
  // in between left no reply.
  expect(openings.map(({ currLottery }) => currLottery)).toEqual([9, 8]);

  fire(server, player, 20_000_000);
  await game.press('开启奖券', 6);
  await game.press('开启奖券');
  await game.press('全部开启', 3);
  expect(game.texts('myAward')).toEqual(['X30%', 'X1']);
  await game.press('开启奖券', 0.2);
  await game.see('奖券不足，打鱼可获得奖券！');

  // The share is mailed when the player logs in after the period has ended, so both the days and
  // the login are needed.
  server.advanceDays(7);
  server.game.events.emit('login', { player });
  // The last five digits are left open, so the check fixes the size of the share at 3.3 million
  // and not the exact sum.
  expect(JSON.stringify(mailboxOf(player).mails.find(({ title }) => title === '百万奖池奖励'))).toMatch(
    /33\d{5}/,
  );
});

test('the prize pool’s ranking keeps its place when the player returns to the game', async () => {
  const { game } = await openAt(ActivityType.prizePool);
  const { list } = game.find('ActivityPop')!.getComponentsBelow(RankingView)[0]!;
  // Both values matter: a reload could drop the further entries or move the view back to the top.
  const place = () => [list.entries.length, list.view.offset.y];
  const top = place();
  list.view.scrollToBottom();
  await game.step(1);
  const before = place();
  // Makes sure that scrolling changed something, as the last comparison would prove nothing
  // otherwise.
  expect(before).not.toEqual(top);
  bus.emits(GAME_SHOW);
  await game.step(1);
  expect(place()).toEqual(before);
});

test('recharge tiers are claimed once, move to the end of the list, and start afresh the next day', async () => {
  const server = new LocalServer();
  const { mall } = server.game;
  // Settles an order directly, without a payment window, so the player arrives with 30 yuan paid.
  // That reaches the tiers 6 and 30 but not 98.
  const prepare = (player: Player) => {
    const order = mall.order(player, 'draw-gift-30');
    ordersOf(player).test = order;
    mall.settle(player, order);
  };
  const session = await openAt(ActivityType.dailyReturn, { server, prepare });
  const { game, account } = session;
  // A greater `y` is higher on the screen, so the descending sort lists the rows from top to
  // bottom.
  const rows = () =>
    [6, 30, 98, 198].map((id) => game.find(`tier-${id}`)!).sort((a, b) => b.parent!.y - a.parent!.y);
  const buttons = () => rows().map((row) => `${row.name} ${game.texts(row).at(-1)}`);
  const canClaim = () =>
    account.initConfig.activity?.find(({ activityType }) => activityType === 21)?.canDrawAble;
  expect(buttons()).toEqual(['tier-6 领取', 'tier-30 领取', 'tier-98 充值', 'tier-198 充值']);

  // After the first claim another tier is still waiting, so the flag stays true. The second claim
  // uses up the last one.
  for (const isLeft of [true, false]) {
    await game.press('领取');
    expect(canClaim()).toBe(isLeft);
    await close(game, 'AwardTipsPop');
  }
  expect(buttons()).toEqual(['tier-98 充值', 'tier-198 充值', 'tier-6 已领取', 'tier-30 已领取']);
  // A claimed row has no button to press, so the repeated claim is sent directly to see the server
  // refuse it.
  Linker('GetActivityReward', { activityId: account.getActivityIdByType(21)!, param: 6 }).request();
  await game.see('该奖励已领取');
  expectInSync(session);

  server.advanceDays(1);
  account.refreshAccount();
  await game.see('0/6');
});

test("the limited sale's text is a code that the next page takes once", async () => {
  const session = await openAt(ActivityType.limitedSale);
  const { game, player } = session;
  await game.press('复制口令');
  await game.closePopups();
  gx.PopupManager.showActivityPop(ActivityType.redeemCode);
  const { coins } = player;
  const redeem = async () => {
    await game.press('兑 换');
    // The copied text is typed in lower case, so the code must be accepted regardless of case.
    fillForm(game, 'ChangeAwardPop', game.world.copiedText.toLowerCase());
    await game.press('领取');
  };
  await redeem();
  await watchAwards(session);
  await redeem();
  await game.see('您已经使用过这个兑换码');
  // The coins were read before the first attempt. A difference of one award shows that the second
  // attempt paid nothing.
  expect(player.coins).toBe(coins + 6_666);
  expectInSync(session);
});

test('the ranking replies of the four rooms are converted to one format', async () => {
  const { userId } = (await arriveInLobby()).account;
  // The same award as the text '2:25000' used below: item 2, 25,000 pieces.
  const award = [{ propId: 2, propNum: 25_000 }];
  const row = { userId, rank: 7, userName: '甲', score: 90 };
  // Each room names its fields differently, and the award comes as text, as JSON or as a list. All
  // four replies describe the same row and the same standing of the player.
  const pages = [
    readRoomRank(15, {
      rank: [{ ...row, award: '2:25000' }],
      idx: 7,
      points: 90,
      award: JSON.stringify(award),
    }),
    readRoomRank(16, { rankAwardResponses: [{ ...row, propInfoList: award }], selfRank: 7, selfCrystal: 90 }),
    readRoomRank(17, {
      rank: [{ userId, index: 7, nickName: '甲', integral: 90, propInfos: award }],
      idx: 7,
      integral: 90,
      award: '2:25000',
    }),
    readRoomRank(18, {
      rankAwardResponses: [{ ...row, award: '2:25000' }],
      selfRank: 7,
      selfScore: 90,
      selfAward: '2:25000',
    }),
  ];
  for (const page of pages)
    expect(page).toEqual({ rows: [{ ...row, addScore: 0, award }], own: { rank: 7, score: 90, award } });
  expect(['abcdefghijkl', 'abc一二三四'].map(getUserName)).toEqual(['abcdefghij', 'abc一二三四...']);
});

test('a room ranking enters its room, or shows a beginner the room’s introduction', async () => {
  // The empty options matter: they drop the default veteran, and a beginner gets the introduction
  // on the first press.
  const { game, account } = await openAt(ActivityType.pirateRanking, {});
  await game.press('立即前往');
  await close(game, 'RoomIntroducePop');
  account.cannonLevel = 100_000;
  // Replaces the real entry, so no room is loaded and the calls can be read. The one call with
  // room 6 also shows that the beginner's press didn't enter.
  const enter = vi.spyOn(gx.SceneManager, 'enterGameRoom').mockReturnValue();
  await game.press('立即前往');
  expect(enter.mock.calls).toEqual([[6]]);
});

test('prize-pool tickets are announced at the seat, but not with every shot of a big cannon', async () => {
  const { game, server, player } = await arriveInLobby();
  const drops: unknown[] = [];
  const send = (message: unknown, fields: unknown) => message === LotteryDropMsg && drops.push(fields);
  // Holds just the fields that the announcement is expected to touch, hence the cast.
  const seat = { level: 1, table: { isPearl: false }, send } as unknown as Seat;
  const shoot = (stake: number) => server.game.events.emit('shot', { player, seat, stake });
  // The first two shots add up to 10,000 coins, which is one ticket and is announced. The 20,000
  // that follow give two more, too soon for another message.
  for (const stake of [9000, 1000, 20_000]) shoot(stake);
  await game.step(31);
  shoot(10_000);
  // The 3 is made of the two tickets held back and the one from the last shot, so a delayed
  // announcement loses none.
  expect(drops).toEqual([{ lotteryNum: 1 }, { lotteryNum: 3 }]);
});
