/*
 * Plays the sea events from the player's side against a local game server, and checks what the
 * screen shows as well as the mails and coins on the server. A test first brings a player into the
 * lobby or a room, then opens a popup and presses its buttons by their text or node path.
 * `advanceDays` moves the server past the end of a week, `game.step` lets the client's time run,
 * and `intercept` replaces or delays single answers.
 */
import { expect, test, vi } from 'vitest';
import { Popup } from '#framework';
import { Seasons } from '#server/features/sea-events/seasons.ts';
import { after, envelope } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';
import type { SeaRewardPop } from './rewards/SeaRewardPop.tsx';
import type { SeacraftMyRecord } from './seacraft/my-record.tsx';

/**
 * The awaited text appears even if the overview cannot be loaded, so the extra step leaves time
 * for the reply before a tab is pressed.
 */
async function openSeacraft({ game }: Session) {
  Popup('SeacraftPop').show();
  await game.see('上季头衔');
  await game.step(1);
}

test('the winner of a season gets prizes, a title with a daily award, a record and an entrance', async () => {
  const { server, player } = await arriveInLobby({ as: 'veteran' });
  // The points must be added before the week passes, so that they count for the season that ends.
  new Seasons(server.game).add(player, 9_000_000);
  server.advanceDays(7);
  const session = await arriveInRoom(8, { server, player });
  const { game } = session;
  await game.until(() => game.find('SeaGodAnim'));
  expect(mailsOf(player, '航海争霸奖励').map(({ attachment }) => attachment?.coin)).toEqual([
    500_000, 5_000_000,
  ]);

  await openSeacraft(session);
  // Read after the season's prizes were mailed, so the difference below measures the claimed title
  // award alone.
  const { coins } = player;
  await game.press('领取');
  await game.closePopups({ except: 'SeacraftPop' });
  expect(player.coins - coins).toBe(200_000);
  expect(game.texts('SeacraftOverview')).toEqual(expect.arrayContaining(['海神', '已领取']));
  expectInSync(session);

  await game.press('我的战绩');
  await game.press('detail');
  expect(game.texts('days')).toEqual(['海神榜', 'NO.1', '9000000', expect.any(String)]);
  expect(game.texts('SeacraftMyRecord').filter((text) => text.startsWith('第'))).toHaveLength(1);

  await game.press('赛季总榜');
  await game.press('我要上榜');
  // The button leads away from the event, and the popup closes with it.
  expect(game.find('SeacraftPop')).toBeUndefined();
});

test('a zone card opens its daily ranking, and a late page of another zone is dropped', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  await openSeacraft(session);
  await game.press('海王榜');
  await game.see('( 无法参与此榜单 )');

  // The first zone's answer is held back for 3 while the second zone is tapped after 0.1. The step
  // of 5 then outlasts the delay, so the late page has arrived when the texts are read.
  server.intercept('GetSeacraftDailyRank', (answer) => after(3, answer));
  game.tap('zones/海神榜');
  await game.step(0.1);
  server.intercept('GetSeacraftDailyRank', (answer) => answer());
  game.tap('zones/海妖榜');
  await game.step(5);
  const texts = game.texts('SeacraftDailyRank');
  expect(texts).toEqual(expect.arrayContaining(['我的赛区-海妖榜', '未上榜', '暂无奖励', 'X10万']));
  // This award belongs to the zone tapped first and would show if its late page were drawn.
  expect(texts).not.toContain('X50万');
});

test('a season’s days fold out right under its row, one season at a time', async () => {
  const session = await arriveInLobby();
  const { game, account } = session;
  await openSeacraft(session);
  // The record leaves out seasons that ended before the account was created, so a creation time of
  // 0 lets all of them through.
  account.createTime = 0;
  await game.press('我的战绩');
  const { rows } = game.find('SeacraftMyRecord')!.getScript<SeacraftMyRecord>()!;
  const [first, second] = rows.children;
  const topDown = () => rows.children.filter(({ active }) => active).sort((a, b) => b.y - a.y);
  for (const [index, row] of [first!, second!].entries()) {
    await game.press(row.find('fold/detail')!);
    // Hidden blocks are filtered out, so the one open block is at place 1 under the first row,
    // then at place 2 under the second.
    expect(topDown().flatMap(({ name }, place) => (name === 'days' ? place : []))).toEqual([index + 1]);
  }
  await game.see('本赛季暂未冲上日榜，再接再厉哦！');
});

test('without an overview the other tabs stay closed, and a button loads it again', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  server.intercept('GetActivityInfo', () => envelope({ code: 400, message: '赛季维护中' }));
  await openSeacraft(session);
  await game.press('赛季总榜');
  // The press on a closed tab must change nothing, so no empty notice of a ranking may appear.
  expect(game.texts('SeacraftPop').filter((text) => /暂无|尚未/.test(text))).toEqual([]);
  // Without a handler the server answers normally again.
  server.intercept('GetActivityInfo');
  await game.press('重新加载');
  await game.press('赛季总榜');
  await game.see('我要上榜');
});

test('the pool grows while the sea reward is open, and closing after its end hides the button', async () => {
  const { game, server } = await arriveInLobby();
  const closed = vi.fn();
  Popup('SeaRewardPop').show(undefined, closed);
  await game.see('未上榜');
  // Lets the first count, which takes one second, come to rest before its figure is read.
  await game.step(2);
  const { counter } = game.find('SeaRewardPop')!.getScript<SeaRewardPop>()!;
  const first = counter.showNum;
  // Long enough for at least one more poll to raise the pool.
  await game.step(5);
  expect(counter.showNum).toBeGreaterThan(first);

  server.intercept('RefreshSeaRewardPool', () => envelope({ code: 200, data: { pool: 120_000_000_042 } }));
  server.advanceDays(7);
  await game.step(12);
  // The pool has twelve digits and the counter ten, so only the final 42 is left.
  expect([counter.showNum, counter.nums.length]).toEqual([42, 10]);
  await game.press('SeaRewardPop/close');
  expect(closed).toHaveBeenCalledExactlyOnceWith('hide');
});

// Each row gives the room, the coins mailed back and the number of sea reward mails. Room 8
// returns 2% of 20,000,000, which is 400,000; room 3 counts for the reward only, and room 1 for
// neither.
test.each([
  [8, [400_000], 1],
  [3, [], 1],
  [1, [], 0],
])('coins fired in room %i come back by mail after the week: %j', async (roomId, rebates, rewards) => {
  const { game, server, player } = await arriveInRoom(roomId, { as: 'veteran' });
  // The shot is emitted straight on the server, so a single event carries the whole stake.
  server.game.events.emit('shot', { player, seat: server.game.rooms.seatOf(player)!, stake: 20_000_000 });
  server.advanceDays(7);
  server.game.events.emit('login', { player });
  expect(mailsOf(player, '深海返利奖励').map(({ attachment }) => attachment?.coin)).toEqual(rebates);
  expect(mailsOf(player, '深海悬赏奖励')).toHaveLength(rewards);

  Popup('RebateRankPop').show();
  await game.see('未上榜');
  await game.press('上期排行');
  expect(game.texts('RebateRankPop/own')).toContain(rebates.length ? 'X40万' : '暂无奖励');
});
