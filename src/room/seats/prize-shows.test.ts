/*
 * Runs whole prize shows against a game server inside the test and checks that client and server
 * end with the same totals. A session enters a room, a fish is summoned and caught, and the tests
 * follow own.fakeShooting, which is true while a show runs. Totals are compared only after the
 * show, since the seat holds them back until then.
 */
import { expect, test, vi } from 'vitest';
import { Sprite } from '#engine';
import { gx } from '#framework';
import { makeVeteran } from '#server/kit/veteran.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { Angler } from '../../../test/angler.ts';
import { catchFish, shootFish, summon } from '../../../test/catching.ts';
import { arriveInRoom, expectInSync } from '../../../test/session.ts';
import { DiceAwardMsg, FortunateMsg } from '../messages/bonuses.ts';

const ASIDE = { x: 100, y: 100 };

test.each<{ prize: string; roomId: number; fish?: FishName }>([
  { prize: 'pot', roomId: 9 },
  { prize: 'turtle', roomId: 7, fish: 'fish_guichengxiang' },
  { prize: 'mermaid', roomId: 5, fish: 'fish_meirenyu' },
])(
  'shots during the show of a $prize cost nothing, and the totals agree afterwards',
  async ({ roomId, fish }) => {
    const session = await arriveInRoom(roomId, { as: 'veteran' });
    const { game, server, player } = session;
    const own = gx.scene.CannonManager.own!;
    let shots = 0;
    // Counts the shots that reach the server. Blank shots are never sent, so they don't appear
    // here.
    server.game.events.on('shot', () => shots++);
    // The touch is held until after the show, so the cannon keeps firing all through it.
    own.onTouchStart(ASIDE);
    await game.step(1);
    if (fish) await catchFish(session, await summon(session, fish));
    await game.until(() => own.fakeShooting);
    // Some shots are on their way to the server when the show begins.
    await game.step(0.2);
    const shotsBefore = shots;
    await game.until(() => !own.fakeShooting);
    expect(shots).toBe(shotsBefore);
    await game.step(1);
    expect(shots).toBeGreaterThan(shotsBefore);
    own.onTouchEnd(ASIDE);
    // A bullet still in flight could hit and change the coins, so the totals are compared only
    // when none is left and the last answers have had time to arrive.
    await game.until(() => !own.bullets.length);
    await game.step(0.2);
    expect(own.coins).toBe(server.game.rooms.seatOf(player)!.coins);
    expectInSync(session);
  },
);

test('a mermaid pays what its popup shows, and its diamond arrives without another hit', async () => {
  const session = await arriveInRoom(5, { as: 'veteran' });
  const { game, server, account } = session;
  const { jewels } = account;
  const paid = vi.fn();
  server.game.events.on('catch', paid);
  await shootFish(session, await summon(session, 'fish_meirenyu'));
  const own = gx.scene.CannonManager.own!;
  await game.until(() => !own.fakeShooting);
  await game.step(2);
  const { coins } = paid.mock.calls[0]![0];
  // The last text is the prize as a multiple of the cannon's level: 5000 coins at level 100 would
  // read 50.
  expect(game.texts('PrizePop')).toEqual([String(coins), '人鱼宝藏', `${coins / own.level}倍奖励`]);
  expect(account.jewels).toBe(jewels + 1);
  expectInSync(session);
});

test("a fortune prize during the turtle's show is added to the turtle's", async () => {
  const session = await arriveInRoom(7, { as: 'veteran' });
  const { game, server, player } = session;
  const own = gx.scene.CannonManager.own!;
  const { place, table } = server.game.rooms.seatOf(player)!;
  await shootFish(session, await summon(session, 'fish_guichengxiang'));
  // The message below only announces the gain, so the server's own count must rise as well, or the
  // two sides would differ by 5000 at the end.
  player.change({ pearl: 5000 });
  table.send(FortunateMsg, { infos: [{ place, userId: player.id, gainPearl: 5000 }] });
  await game.step(2);
  expect(game.texts('PrizePop')).toEqual(['5000', '好运连连']);
  // The turtle's prize is credited as a gain, not as the total it came with. With 1000 pearls, a
  // turtle total of 3000 and 5000 from fortune, the end is 8000; applying the old total would lose
  // the 5000.
  await game.until(() => !own.fakeShooting);
  await game.step(0.2);
  expectInSync(session);
});

test.each([
  [2, 'coin'],
  [7, 'pearl'],
] as const)(
  "a neighbour's dice prize in room %i shows in %ss at their seat, and in their total",
  async (roomId, currency) => {
    const session = await arriveInRoom(roomId, { as: 'veteran' });
    const { game, server } = session;
    const player = server.game.players.add();
    makeVeteran(player);
    const neighbour = new Angler(server, player).enter(roomId);
    await game.step(1);
    const seat = server.game.rooms.seatOf(player)!;
    await catchFish({ ...session, player }, await summon(session, 'fish_shaiziyu'));
    // Read after the catch, so that the difference below is the dice prize alone.
    const before = player.count(currency);
    neighbour.send(DiceAwardMsg);
    await game.step(2);
    const total = player.count(currency);
    expect(total).toBeGreaterThan(before);
    expect(game.texts('CannonDiceCoin')).toEqual([String(total - before)]);
    const pictures = game
      .find('CannonDiceCoin')!
      .getComponentsBelow(Sprite)
      .map(({ picture }) => picture);
    expect(pictures).toContain(currency);
    // The coins field of a seat holds pearls in the pearl room, so one check serves both
    // currencies.
    expect(gx.scene.CannonManager.batterys![seat.place]!.coins).toBe(total);
    expectInSync(session);
  },
);
