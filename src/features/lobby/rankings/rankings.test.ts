/*
 * Plays through the ranking screens against a local server and compares the texts that a player
 * would see. Each test enters the lobby with a session of its own, prepares the player, the
 * replies or the account where it needs to, and then opens a screen and presses its buttons.
 */
import { expect, test } from 'vitest';
import { type Node, stage } from '#engine';
import { Popup, Prefaber } from '#framework';
import { FreeListView } from '#ui';
import { after, altered } from '../../../../test/local-server.ts';
import { arriveInLobby, type Session } from '../../../../test/session.ts';
import type { CelebrityListPop } from './CelebrityListPop.tsx';
import type { RankEvent } from './endpoints.ts';
import type { FishRankListPop } from './FishRankListPop.tsx';

/**
 * Searches the node itself before its children, and gives the first list found or undefined.
 */
const listIn = (node: Node): FreeListView | undefined =>
  node.getComponent(FreeListView) ?? node.children.map(listIn).find(Boolean);

/**
 * The awaited text is on the button of a listed row, so the first page has arrived when this
 * returns.
 */
async function openCelebrities({ game }: Session) {
  Popup('CelebrityListPop').show();
  await game.see('留言');
}

/**
 * Without an order of its own, a sub-ranking is sorted by its id.
 */
const subRanking = (rankName: string, rankId: number, rankOrder = rankId) => ({
  rankName,
  rankId,
  rankOrder,
  startTime: '2024-06-03',
  endTime: '2024-06-09',
  updateTime: 1,
});

/**
 * One daily and one weekly list, since the popup treats their dates differently.
 */
const POWER: RankEvent = {
  activityName: '战力榜',
  status: 1,
  rankInfoResponseList: [subRanking('战力日榜', 20001), subRanking('战力周榜', 20002)],
};

test('the rich ranking shows the richest player on the podium, and ends after page 13', async () => {
  // The coins have to be set before arrival and be high enough to lead the rich ranking.
  const session = await arriveInLobby({ prepare: (player) => player.change({ coin: 900_000_000 }) });
  const { game, player } = session;
  await openCelebrities(session);
  // The warhead tab comes first, and the player has no rank there.
  expect(game.texts('own')).toContain('未上榜');
  await game.press('富豪榜');
  expect(game.texts('第一名')).toEqual([player.name]);
  expect(game.texts('own')).toContain(`X${player.coins}`);

  const list = listIn(game.find('CelebrityListPop')!)!;
  // Each scroll to the bottom asks for a further page, and the step gives its reply time to
  // arrive.
  while (!list.isDataEnd) {
    list.scrollToBottom();
    await game.step(0.5);
  }
  // These are 13 pages of 8 rows, with no rank missing or doubled where two pages meet.
  expect(list.itemData.map(({ rank }) => rank)).toEqual(Array.from({ length: 104 }, (_, index) => index + 1));
});

test('a late response for the last tab changes neither the list nor the podium', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  await openCelebrities(session);
  const warheads = game.texts('CelebrityListPop');
  // The reply is held back for 3, but the tab is left after 0.5, so it arrives during the last
  // step of 5, when the warheads are showing again.
  server.intercept('GetRankList', (answer) => after(3, answer));
  const { pages } = game.find('CelebrityListPop')!.getScript<CelebrityListPop>()!;
  pages.selected = 1;
  await game.step(0.5);
  pages.selected = 0;
  await game.step(5);
  // The texts are those of the whole popup, so this covers the podium as well as the list.
  expect(game.texts('CelebrityListPop')).toEqual(warheads);
});

test('a ranking shows vacant places and prizes, and the dates of a weekly list for today only', async () => {
  const { game, server } = await arriveInLobby();
  // The user id 0 makes the place vacant: its score of 5 shows as "--", but the prize of 25000
  // still appears, as "X2.5万".
  const rankAwardResponses = [{ rank: 1, userId: 0, score: 5, award: '2:25000' }];
  server.intercept('GetFishRankDetail', altered({ rankAwardResponses, selfRank: 57, selfScore: 12 }));
  Popup('FishRankListPop').show((pop) => pop.initPopActivity('btnPower', POWER));
  await game.see('虚位以待');
  expect(game.texts('row')).toEqual(['虚位以待', '--', 'X2.5万']);
  expect(game.texts('own')).toEqual(['57', '我的排名', '12', '暂无奖励']);
  expect(game.texts()).toContain('战力值');

  const showsDates = () => game.texts().includes('活动时间：06.03-06.09');
  // The daily list is selected first, and its name rules out dates even for today.
  expect(showsDates()).toBe(false);
  await game.press('战力周榜');
  expect(showsDates()).toBe(true);
  await game.press('昨日排行');
  expect(showsDates()).toBe(false);
});

test('switching the boss ranking to another sub-ranking selects today’s list and tab', async () => {
  const { game } = await arriveInLobby();
  // The power event serves here as well, because the test needs only two sub-rankings to switch
  // between.
  Popup('BossRankPop').show((pop) => pop.initPopActivity('btnBoss', POWER));
  await game.press('昨日排行');
  await game.press('战力周榜');
  const { ranking } = game.find('BossRankPop')!.getScript<FishRankListPop>()!;
  // Today has the value 1 as a day, but its tab is the first, at index 0.
  expect([ranking.day, ranking.dayTabs?.selected]).toEqual([1, 0]);
});

test('an event without sub-rankings stays empty on both days', async () => {
  const { game } = await arriveInLobby();
  // The event has no list at all, so `loadPage` answers both days without a request.
  Popup('FishRankListPop').show((pop) =>
    pop.initPopActivity('btnScore', { activityName: '积分榜', status: 1 }),
  );
  await game.press('昨日排行');
  expect(game.texts()).toContain('暂无排行');
});

test('the older fold puts open rankings first, badges them until seen, and explains closed ones', async () => {
  const { game, account } = await arriveInLobby();
  // This has to be set before the fold loads, which reads it at once. The second name contains
  // "大师榜", so that event becomes the master ranking.
  account.initConfig.rankActivity = [
    { ...POWER, status: 0 },
    { ...POWER, activityName: '至尊大师榜' },
  ];
  Prefaber('FishRankList').attachTo(stage.scene!, 20_000).load();
  await game.press('FishRankList');
  // Only master is open and moves to the front; the others keep their usual order, and the fold's
  // caption comes last.
  expect(game.texts('FishRankList')).toEqual(['大师榜', '战力榜', '积分榜', '猎杀榜', '排行榜']);
  const badge = game.find('masterRankBotton')!.find('NotifyBadge')!;
  expect(badge.active).toBe(true);
  // Opening the popup clears the badge, because both use the button's name for its key.
  await game.press('masterRankBotton');
  await game.see('我的排名');
  expect(badge.active).toBe(false);
  await game.closePopups();
  // This event has the status 0, so its button leads to the notice.
  await game.press('turnoveRankButton');
  await game.see('战力榜暂未开启，下次再来哦！');
});
