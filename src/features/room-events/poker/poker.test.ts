/*
 * Plays the poker feature through a test room: the tests bring in a player, press nodes by name,
 * step the clock and compare what the screens show with what the server's player owns. `enter`
 * prepares the items, and `openExchange` builds on it with a way to fix the server's random
 * numbers for one tap. Many tests end with `expectInSync`, after the animations that hold back
 * coins have finished. The last test needs no room and checks `queenPicks` alone.
 */
import { expect, test, vi } from 'vitest';
import { Button, bus, GAME_HIDE } from '#engine';
import { gx, Linker, Popup } from '#framework';
import type { Items } from '#server/kit/player.ts';
import { catchFish, summon } from '../../../../test/catching.ts';
import { RoomServer } from '../../../../test/room.ts';
import { arriveInRoom, expectInSync, watchAwards } from '../../../../test/session.ts';
import { queenPicks } from './games/queen-picks.ts';
import type { LuckyScorePop } from './LuckyScorePop.tsx';

/**
 * Takes away the ten of each card that the veteran starts with, so that the counts begin at 0.
 */
const NO_CARDS = { pokerSpades: -10, pokerHearts: -10, pokerClubs: -10, pokerDiamonds: -10, pokerKing: -10 };

async function enter(items: Items = {}) {
  const session = await arriveInRoom(2, { as: 'veteran', prepare: (player) => player.change(items) });
  await session.game.step(2);
  return session;
}

/** Opens the exchange. `exchange` taps a button of an offer, and fixes the random numbers of the server's decision. */
async function openExchange(items?: Items) {
  const session = await enter(items);
  const { game, server, player } = session;
  await game.press('PokerCollectPop');
  const coins = player.coins;
  async function exchange(button: string, ...rolls: number[]) {
    let next = 0;
    // The rolls are used in order, and the last one repeats for all further calls. `??` matters
    // here, because a roll of 0 is a real value and must not be skipped.
    const spy = vi
      .spyOn(server.game.world, 'random')
      .mockImplementation(() => rolls[next++] ?? rolls.at(-1)!);
    await game.press(button, 0.3);
    // Restored right after the tap, so that the rest of the room gets real random numbers again.
    spy.mockRestore();
    await game.step(1);
  }
  // `won` reads the server's player, so it counts coins as soon as they are granted, even while
  // the screen still holds them back.
  return { ...session, session, exchange, won: () => player.coins - coins };
}

test('caught suit fish fill the panel, and the first pair is pointed out once', async () => {
  const session = await enter(NO_CARDS);
  const { game, player } = session;
  await catchFish(session, await summon(session, 'fish_spades'));
  // The number of cards from one fish is not fixed, so the text is compared with the player's
  // count, and the next line makes sure that it is not 0.
  expect(game.texts('PokerCollectPop')).toEqual([String(player.count('pokerSpades')), '0', '0', '0', '0']);
  expect(player.count('pokerSpades')).toBeGreaterThan(0);
  await catchFish(session, await summon(session, 'fish_hearts'));
  expect(game.texts('PokerCollectPop')).toContain('花色牌桌');
  // The steps give the hint time to go away. Otherwise the later check could find the first hint
  // and not a second one.
  await game.step(5);
  await catchFish(session, await summon(session, 'fish_hearts'));
  expect(game.texts('PokerCollectPop')).not.toContain('花色牌桌');
  await game.step(5);
  expectInSync(session);
});

test('a queen card summons the queen, and no second one while she swims', async () => {
  const { game, player } = await enter();
  await game.press('KingCardButton');
  await game.until(() => gx.scene.FishManager.fishLayer.fishes.some(({ info }) => info.name === 'fish_king'));
  await game.step(1);
  // The spy is set after the first card has been used, so an empty list of calls means that the
  // second tap sent nothing. The count of 9 is the ten at the start less that one card.
  const send = vi.spyOn(gx.scene.WSLinkManager, 'send');
  game.tap('KingCardButton');
  expect([send.mock.calls, player.count('queenCard')]).toEqual([[], 9]);
  expect(game.texts('KingCardButton')).toContain('9');
});

test('a shoal locks the queen card after its queen has fled, and also when the button loads late', async () => {
  const session = await enter();
  const { game, server, player } = session;
  // `isLocked` looks the button up on each call, because the test replaces it halfway.
  const menu = gx.scene.ControlManager.menuLayer!;
  const isLocked = () => menu.kingCardButton!.node.getComponent(Button)!.disabled;
  const isShoal = () => gx.scene.FishManager.isState(gx.scene.FishManager.STATE.SHOAL);
  const queen = await summon(session, 'fish_king');
  await game.until(() => queen.anim.boxed);
  server.game.rooms.seatOf(player)!.table.sea.call('fish_shoal_1');
  await game.until(isShoal);
  await game.step(2);
  expect(isLocked()).toBe(true);
  const early = menu.kingCardButton;
  // Loads the button again in the middle of the shoal. The new one cannot have seen the shoal
  // begin, so it must find out the state by itself.
  menu.initKingCardButton!();
  await game.until(() => menu.kingCardButton !== early);
  expect(isLocked()).toBe(true);
  await game.until(() => !isShoal(), 100);
  expect(isLocked()).toBe(false);
});

test('cards and items that were won while the connection was lost arrive with the next one', async () => {
  const server = new RoomServer();
  const session = await arriveInRoom(2, {
    server,
    as: 'veteran',
    prepare: (player) => player.change(NO_CARDS),
  });
  const { game, player } = session;
  // The change happens on the server while the link is cut. The texts can reach "1,0,0,0,0" only
  // once the client is connected again.
  server.cut();
  player.change({ pokerSpades: 1, locate: 3 });
  await game.until(() => game.texts('PokerCollectPop').join() === '1,0,0,0,0');
  expectInSync(session);
});

test('the first list is reversed, affordable offers lead, and missing cards are refused on both sides', async () => {
  const { game, player } = await openExchange({ pokerKing: -10, pokerClubs: -10 });
  // Lists the offers from top to bottom by their place on the screen, where a greater y is higher.
  const order = () =>
    [1, 2, 3, 4].sort((a, b) => game.find(`offer-${b}`)!.toWorld().y - game.find(`offer-${a}`)!.toWorld().y);
  // Without kings and clubs only offer 1 can be paid, so it leads, and the others follow in
  // reverse.
  expect(order()).toEqual([1, 4, 3, 2]);
  await game.press('offer-4/once', 0.3);
  await game.see('花色不足');
  player.change({ pokerSpades: -10 });
  await game.press('offer-1/once');
  expect(order()).toEqual([1, 2, 3, 4]);
  // No button has the id 99, so the request is made directly to get the server's refusal.
  Linker('GetExchangePoker', { id: 99, type: 1 }).request();
  await game.see('兑换信息有误');
});

test('a plain exchange pays at once, and the next one works', async () => {
  const { game, session, exchange, won } = await openExchange();
  // One exchange leaves nine pairs, and "all" takes those. Ten pairs at 1600 make the 16,000
  // below, with spades and hearts at 0.
  for (const button of ['offer-1/once', 'offer-1/all']) {
    await exchange(button, 0.9);
    expectInSync(session);
    await watchAwards({ game });
  }
  expect([won(), game.texts('PokerCollectPop')]).toEqual([16_000, ['0', '0', '10', '10', '10']]);
});

test('the suit table shows the drawn pattern and pays at its end', async () => {
  const { game, session, account, player, exchange, won } = await openExchange();
  await exchange('offer-1/once', 0);
  // The server has already granted 2400 coins, but the client's account does not count them yet.
  // They show up there only when the game pays.
  expect([game.find('PokerPop'), player.coins - account.coins]).toEqual([undefined, 2400]);
  for (const place of [0, 5, 2]) await game.press(`place-${place}`, 0.4);
  await game.see('对子');
  await game.step(7);
  expect([game.find('PokerColorGame'), won(), game.texts('PokerCollectPop')[0]]).toEqual([
    undefined,
    2400,
    '9',
  ]);
  expectInSync(session);
});

test('claiming all multiplies the game, and a total that arrives meanwhile is not paid twice', async () => {
  const { game, session, account, exchange, won } = await openExchange();
  await exchange('offer-2/all', 0, 0, 0.9);
  await game.see('X2倍');
  await watchAwards({ game });
  account.refreshAccount();
  // Presses that come after the last pick do nothing, so eight are enough without knowing the
  // drawn number of picks.
  for (let gift = 0; gift < 8; gift++) await game.press(`gift-${gift}`, 0.2);
  await game.until(() => !game.find('PokerQueenGiftPop'));
  // Eight plain wins of 1600 make 12,800, and the doubled game adds 25,600, which gives 38,400.
  expect(won()).toBe(8 * 1600 + 2 * 1600 * 8);
  expectInSync(session);
});

test('a game waits while its rules are open, and pays in full when it times out', async () => {
  const { game, session, exchange } = await openExchange();
  await exchange('offer-2/once', 0);
  await game.press('rules');
  // Longer than the 15 seconds for a pick, so the game would be over if its countdown ran on
  // behind the rules.
  await game.step(25);
  Popup.getScript().onGameBack();
  // Closing the rules starts a fresh 15 seconds, so the game is still open after 12. After 20 it
  // is gone, because the countdown and the 3.6 seconds of the prize take 18.6.
  await game.step(12);
  expect(game.find('PokerQueenGiftPop')).toBeDefined();
  await game.step(8);
  expect(game.find('PokerQueenGiftPop')).toBeUndefined();
  expectInSync(session);
});

test('a game closes when the app goes to the background', async () => {
  const { game, exchange } = await openExchange();
  await exchange('offer-1/once', 0);
  bus.emits(GAME_HIDE);
  await game.step(0.5);
  expect(game.find('PokerColorGame')).toBeUndefined();
});

test('five suits roll the lucky score, which enters both rankings', async () => {
  const { game, server, session, exchange } = await openExchange();
  await exchange('offer-4/once', 0.99999);
  Popup.getScript().onGameBack();
  await game.step(7);
  // The wheels are listed from the lowest digit up, so these digits read 20000, the score that the
  // lucky ranking shows further down.
  expect(
    game
      .find('LuckyScorePop')!
      .getScript<LuckyScorePop>()!
      .wheels.nums.map(({ digit }) => digit),
  ).toEqual([0, 0, 0, 0, 2]);
  await watchAwards({ game });
  expectInSync(session);
  await game.press('集卡排行');
  expect(game.texts('own')).toContain('28000');
  await game.press('昨日排行');
  expect(game.texts('own')).toContain('未上榜');
  // Changing the tab also goes back to today, which is why the button offers yesterday again
  // afterwards.
  await game.press('幸运积分榜');
  expect(game.texts('own')).toContain('20000');
  server.advanceDays(1);
  await game.press('昨日排行');
  expect(game.texts('own')).toContain('20000');
});

// Each row has the rule, the coins and the least and most picks. "12,20" is cut to the nine gifts.
// "8,8" with 2 coins allows only two crowns, which makes four picks with the bombs. An empty rule
// still gives one crown and so three picks.
test.each([
  ['3,3', 500, 3, 3],
  ['4,9', 123_457, 4, 9],
  ['12,20', 4800, 9, 9],
  ['8,8', 2, 4, 4],
  ['', 100, 3, 3],
])(
  "the queen's picks for rule %j add up to %i, with two bombs of which one is last",
  (rule, coins, least, most) => {
    for (let round = 0; round < 100; round++) {
      const picks = queenPicks(rule, coins);
      const sum = picks.reduce((total, share) => total + share);
      // Counting shares of 0 or less also proves that no crown came out empty or negative: just
      // the two bombs may match.
      expect([sum, picks.filter((share) => share <= 0).length, picks.at(-1)]).toEqual([coins, 2, 0]);
      expect(picks.length).toBeGreaterThanOrEqual(least);
      expect(picks.length).toBeLessThanOrEqual(most);
    }
  },
);
