/*
 * Plays the scratch card event against the local server, from the lobby through the popups.
 * `openEvent` prepares the player's cards and opens the event, and `stroke` scratches with
 * simulated touches. The tests then compare what the game shows with the counts the server keeps,
 * also after slow, refused and lost responses.
 */
import { expect, test, vi } from 'vitest';
import { bus, type HttpOutcome, Sprite, touches } from '#engine';
import { Linker, Popup } from '#framework';
import { scratchCardsOf } from '#server/features/scratch-cards.feature.ts';
import { after, envelope } from '../../../../test/local-server.ts';
import type { Game } from '../../../../test/play.ts';
import { arriveInLobby, expectInSync, watchAwards } from '../../../../test/session.ts';
import { FRESH_SUPER_INFO } from '../recharge-drops/events.ts';

async function openEvent(counts: { super?: number; medium?: number; normal?: number } = {}) {
  const session = await arriveInLobby({
    as: 'veteran',
    prepare(player) {
      Object.assign(scratchCardsOf(player).counts, counts);
      // Counted from 0, this is the second grade, which shows two crowns.
      scratchCardsOf(player).nextGrades.normal = 1;
      // The comma checks that records are still split correctly when a name contains one.
      player.name = '甲,乙';
    },
  });
  await session.game.press('刮刮卡');
  return { ...session, cards: scratchCardsOf(session.player) };
}

/** Drags a finger from the middle of the card's cover by the given offset. */
function stroke(game: Game, x: number, y: number) {
  const area = game.find('ScrapingCardPlayerPop')!.find('area')!;
  touches.start(1, area.toWorld());
  touches.move(1, area.toWorld({ x, y }));
  touches.end(1, area.toWorld({ x, y }));
}

test('a card shows its grade, opens after strokes in both directions, and the last one closes the popup', async () => {
  const session = await openEvent({ normal: 2 });
  const { game, cards } = session;
  await game.press('normal/one');
  const symbols = game.find('slots')!.children;
  expect(symbols.map((slot) => slot.getComponent(Sprite)!.picture === 'scratch-crown')).toEqual([
    true,
    true,
    false,
  ]);
  // Spans 280 of 620 in width, about 0.45, but hardly any height, so the card must stay closed.
  stroke(game, 280, 0);
  await game.step(2);
  // Going back must do nothing here, because the card is already being spent.
  Popup.getScript().onGameBack();
  await game.step(1);
  expect(game.find('AwardTipsPop')).toBeUndefined();
  // The missing height: 90 of 220 is about 0.41, and the width of the first stroke still counts.
  stroke(game, 0, 90);
  await watchAwards({ game });
  expect(cards.counts.normal).toBe(1);
  await game.press('下一张卷轴');
  // This stroke passes a third in both directions at once.
  stroke(game, 280, 90);
  await watchAwards({ game });
  expect([game.find('ScrapingCardPlayerPop'), cards.counts.normal]).toEqual([undefined, 0]);
  expectInSync(session);
});

test('a slow response is awaited and spends one card; a refusal covers the card again; a lost one is counted', async () => {
  const { game, server, cards } = await openEvent({ normal: 3 });
  await game.press('normal/one');
  // The answer takes longer than the one second of looking, so the popup has to wait for it.
  server.intercept('GetGuaGuaKaAwardUrl', (answer) => after(4, answer));
  stroke(game, 280, 90);
  await game.step(2);
  // The card is open and waiting, so this stroke must not send a second request.
  stroke(game, 280, 90);
  expect(game.find('AwardTipsPop')).toBeUndefined();
  await watchAwards({ game });
  expect(cards.counts.normal).toBe(2);

  await game.press('下一张卷轴');
  server.intercept('GetGuaGuaKaAwardUrl', () => envelope({ code: 500, message: '稍后再试' }));
  stroke(game, 280, 90);
  // Long enough for the look to end, after which the refused card is covered again and may be
  // closed.
  await game.step(2);
  await game.press(game.find('ScrapingCardPlayerPop')!.find('close')!);
  expect(game.find('ScrapingCardPlayerPop')).toBeUndefined();

  await game.press('normal/one');
  // The server handles the request and spends the card, but the game gets no reply.
  server.intercept('GetGuaGuaKaAwardUrl', (answer) => answer() && 'offline');
  stroke(game, 280, 90);
  await game.step(2);
  await game.press(game.find('ScrapingCardPlayerPop')!.find('close')!);
  // Three cards less the slow one and the lost one; the refused one wasn't spent.
  expect(game.texts('normal/count')).toEqual(['1']);
});

test('cards are claimed, exchanged, used at once and recorded', async () => {
  const session = await openEvent({ super: 11 });
  const { game, cards } = session;
  const closeTop = () => game.closePopups({ except: 'MysteriousShopPop' });
  await game.press('点击领取');
  await closeTop();
  await game.press('兑换获得');
  await game.press('plus');
  await game.press('立即兑换');
  await closeTop();
  expectInSync(session);
  await game.press('使用10张', 0);
  // A second tap right after the first must not use ten more cards.
  game.tap('使用10张');
  await watchAwards({ game });
  await game.press('normal/skip');
  await game.press('normal/one');
  await watchAwards({ game });
  // Super cards: 11 and 2 exchanged less 10 used. Normal cards: 3 claimed less 1 used.
  expect(cards.counts).toEqual({ super: 3, medium: 0, normal: 2 });
  // The event alone must raise the displayed medium cards from 0 to 4.
  bus.emits(FRESH_SUPER_INFO, { addNum: 4, restGress: 0 });
  expect(['super', 'medium', 'normal'].flatMap((kind) => game.texts(`${kind}/count`))).toEqual([
    '3',
    '4',
    '2',
  ]);
  expectInSync(session);
  await game.press('记录');
  expect(game.texts('ScratcherAwardDetailPop')).toEqual(
    expect.arrayContaining(['甲,乙', '使用低级魔法卷轴']),
  );
});

test('whoever wants to pay for cards or coins finds goods in the shop each time', async () => {
  const { game, server } = await openEvent();
  // Passes the real answer through and counts the requests.
  const requests = vi.fn((answer: () => HttpOutcome) => answer());
  server.intercept('GetVipGift', requests);
  const seesGoods = async () => {
    await game.see('小资神秘宝箱礼包');
    await game.press('gold');
    await game.press('ShopPop/close');
  };
  await game.press('充值获得');
  await seesGoods();
  await game.press('兑换获得');
  await game.press('补充金币');
  await seesGoods();
  // One for each visit to the shop, so the second doesn't rely on goods loaded by the first.
  expect(requests).toHaveBeenCalledTimes(2);
});

test('the server refuses bad numbers, missing cards and a second claim', async () => {
  const session = await openEvent({ super: 1 });
  // More cards than the player has, a negative number, a fraction and an unknown kind. They are
  // sent directly, as the popups don't offer such values.
  for (const query of [
    '2&scratchType=10001',
    '-1&scratchType=10001',
    '0.5&scratchType=10001',
    '1&scratchType=7',
  ])
    Linker('GetGuaGuaKaAwardUrl').append(query).request();
  for (const convertNum of [-1, 1e9]) Linker('ExchangeGuaGuaKaUrl', { convertNum }).request();
  for (const _ of [1, 2]) Linker('GetGuaGuaKaReciveUrl').request();
  await session.game.step(1);
  // The super card is untouched, and the normal cards come from the first claim alone.
  expect(session.cards.counts).toEqual({ super: 1, medium: 0, normal: 3 });
  expectInSync(session);
});
