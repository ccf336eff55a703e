/*
 * Plays the stone event end to end against a local server: stones are gained, forged into a key,
 * and lost or won with the treasure draw. `enter` sets up the session that the tests share, and
 * its `counts` and `grant` compare the client's numbers with what the server has handed out. Draws
 * are forced by raising the pool in the server's state to `drawAt` and then emitting a `tableTick`
 * for the seat's table. Time passes only through the `game` helpers, so the steps must be long
 * enough for the animations.
 */
import { expect, test, vi } from 'vitest';
import { gx } from '#framework';
import type { Items } from '#server/kit/player.ts';
import { treasure } from '#server/tables/stones.ts';
import { StoneChangeMsg } from '#src/room/messages/index.ts';
import { catchFish, summon, withLuck } from '../../../../test/catching.ts';
import { LocalServer } from '../../../../test/local-server.ts';
import { arriveInRoom, expectInSync, type SessionOptions } from '../../../../test/session.ts';
import type { StoneCollect } from './StoneCollect.tsx';
import { shortName } from './treasures-rank-list.tsx';

/**
 * Arrives in room 5 with the given stones and waits for the panel, which may load later than the
 * room. The extra second lets it settle before a test reads it.
 */
async function enter(stones: Items = {}, options: SessionOptions = {}) {
  const session = await arriveInRoom(5, {
    ...options,
    prepare: (player) => player.change({ coin: 1_000_000, ...stones }, { cannonLevel: 200 }),
  });
  const { game, server, player, account } = session;
  const panel = (await game.until(() => game.find('StoneCollect'))).getScript<StoneCollect>()!;
  await game.step(1);
  const seat = server.game.rooms.seatOf(player)!;
  return {
    ...session,
    panel,
    seat,
    state: server.game.state('stoneTreasure', () => ({ pool: 0 })),
    // In the order of the model's fields: red, purple and yellow stones, then keys. `[1, 1, 2, 0]`
    // is thus one red, one purple, two yellow and no key.
    counts: () => Object.values(account.userStoneConfig!.counts),
    grant: (items: Items) => seat.report(player.change(items)),
  };
}

test('the third colour forges a key, which wins the treasure', async () => {
  const session = await enter({ purpleStone: 1, yelloStone: 2 });
  const { game, server, player, panel, seat, state, counts } = session;
  const send = vi.spyOn(gx.scene.WSLinkManager, 'send');
  // The catch must supply the red stone, the one colour missing from the player's start.
  await catchFish(session, await summon(session, 'fish_jinshayu'));
  expect(counts()).toEqual([1, 1, 2, 0]);
  // The new counts are shown only after the forging animation. One stone of each colour is spent,
  // so 1, 1, 2 becomes 0, 0, 1 with one key.
  await game.step(7);
  expect(counts()).toEqual([0, 0, 1, 1]);
  // Exactly one request: a second one for the same three stones would show here.
  expect(send.mock.calls.filter(([message]) => message === StoneChangeMsg)).toHaveLength(1);
  expectInSync(session);

  const { coins } = player;
  const { keys } = server.game.state('stoneTreasure', () => ({ keys: [] as { userId: number }[] }));
  // Puts the keys in a fixed order, so that a luck of 0 gives the same winner on each run.
  keys.sort((a, b) => a.userId - b.userId);
  state.pool = treasure.drawAt;
  withLuck(session, 0, () => server.game.events.emit('tableTick', { table: seat.table }));
  await game.see('恭喜您赢得宝箱！');
  await game.step(6);
  expect(player.coins).toBe(coins + treasure.drawAt);
  // The draw takes the left-over yellow stone as well as the key. The win shows as a banner on the
  // panel, not as the popup.
  expect([counts(), panel.winBanner.active, game.find('TreasuresAwardPop')]).toEqual([
    [0, 0, 0, 0],
    true,
    undefined,
  ]);
  expectInSync(session);

  await game.press('StoneCollect');
  expect(panel.winBanner.active).toBe(false);
  await game.press('我的钥匙');
  await game.see('您当前没有钥匙哦！');
  await game.press('上期编号');
  await game.see('已中奖');
  await game.press('历史中奖信息');
  await game.see(`用户${player.name}获得${treasure.drawAt}金币`);
});

test('stones gained during the forging animation are kept, and a draw during it takes the key', async () => {
  const { game, counts, grant, state, seat, server } = await enter();
  grant({ locate: 1, redStone: 1, purpleStone: 1, yelloStone: 1 });
  await game.step(1);
  // Arrives while the first key is still being forged. The deferred counts of the forging are
  // older than this report, so they must not overwrite the red count: 1 - 1 + 2 leaves 2.
  grant({ redStone: 2 });
  await game.step(6);
  expect(counts()).toEqual([2, 0, 0, 1]);

  grant({ purpleStone: 1, yelloStone: 1 });
  await game.step(1);
  // The draw comes one second into the second forging. Its zeros are newer than the deferred
  // counts, which would otherwise bring back a red stone and the keys when the animation ends.
  state.pool = treasure.drawAt;
  server.game.events.emit('tableTick', { table: seat.table });
  await game.step(7);
  expect(counts()).toEqual([0, 0, 0, 0]);
});

test('stones are counted and forged also while the configuration can’t be loaded', async () => {
  const server = new LocalServer();
  // Counts don't depend on this request: `isCanChangKey` looks at the stones alone, and only the
  // hint near the draw needs the configuration.
  server.intercept('GetStoneConfig', () => 'offline');
  const { game, counts, grant } = await enter({ redStone: 1 }, { server });
  expect(counts()).toEqual([1, 0, 0, 0]);
  grant({ purpleStone: 1, yelloStone: 2 });
  await game.step(7);
  expect(counts()).toEqual([0, 0, 1, 1]);
});

test('a draw during a lost connection clears the panel on return', async () => {
  const { game, counts, state, seat, server } = await enter({ redStone: 2, purpleStone: 1, yelloStone: 1 });
  await game.step(7);
  expect(counts()).toEqual([1, 0, 0, 1]);
  // The draw happens while the seat has no connection, so the client can learn of it only from
  // what it gets on its return.
  seat.connection!.close();
  state.pool = treasure.drawAt;
  server.game.events.emit('tableTick', { table: seat.table });
  await game.step(20);
  expect(counts()).toEqual([0, 0, 0, 0]);
});

test('the pool counts up, and near the draw a hint takes its place for a moment', async () => {
  const { game, panel, state } = await enter();
  const { figure } = panel;
  const hint = figure.node.find('window/hint')!;
  expect(figure.shown).toBeGreaterThanOrEqual(treasure.start);
  state.pool = treasure.hintAt;
  await game.until(() => figure.target >= treasure.hintAt);
  // The figure takes five seconds to reach a new target, so after one second it must still be
  // below it.
  await game.step(1);
  expect(figure.shown).toBeLessThan(treasure.hintAt);
  await game.step(5);
  expect(hint.y).toBe(0);
  expect(figure.shown).toBeGreaterThanOrEqual(treasure.hintAt);
  // The hint shows after 5 seconds and stays for 3, so about 10 seconds after the pool rose it is
  // back at -40, one line below the window.
  await game.step(4);
  expect(hint.y).toBe(-40);
});

test('the rankings keep the day across lists, and break down only the lucky points of today', async () => {
  const session = await enter();
  const { game, server, seat } = session;
  const { data, order } = await summon(session, 'fish_jinshayu');
  const caught = { seat, fish: seat.table.sea.find(data!.id, order)!, stake: 200, worth: 0 };
  withLuck(session, 0.99, () => {
    // Calls the drops of the plugins directly, as if the fish had been caught, so that no other
    // result of a catch plays a part.
    for (const plugin of server.game.rooms.plugins) plugin.drops?.(caught);
  });
  await game.press('StoneCollect');
  await game.press('积分排行');
  expect(game.texts('own')).toContain('30');
  // The day is chosen before the list is switched, so the lucky list must open on yesterday too.
  // It has no entry for the player there, and the button for the breakdown stays hidden.
  await game.press('昨日排行');
  await game.press('幸运积分榜');
  expect(game.texts('own')).toContain('未上榜');
  expect(game.texts('TreasuresPop')).not.toContain('我的幸运');
  await game.press('今日排行');
  await game.press('我的幸运');
  await game.see('0+0+30=30');
  // Five Chinese characters have a width of 10 and are marked as cut; nine Latin letters have a
  // width of 9 and stay whole.
  expect(['深海小鲨鱼', 'abcdefghi'].map(shortName)).toEqual(['深海小鲨鱼...', 'abcdefghi']);
});
