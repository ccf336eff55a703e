/*
 * Shows the result of an exchange after the server has answered. Without a bonus game the awards
 * appear and done follows. With one, openGame opens its popup, at once or, if the reply carries a
 * multiplier, after the awards. A single PendingCredit goes through both steps, so the game
 * receives the one that noEventCoin was paid into. Showing awards through showAwards also records
 * the exchange.
 */
import { fadeOut } from '#engine';
import { gx, newBuryingPoint, Popup, type PopupEnd } from '#framework';
import { COIN, PendingCredit, PHONE_CREDIT, type PokerOffer } from '#platform';
import { awardRow, awardRowsOf } from '#src/platform/popups/awards.ts';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { itemAmount } from '#ui';
import {
  type GameKind,
  gameOfType,
  LUCKY_SCORE,
  needsAllSuits,
  POKER_POINTS,
  playedFlag,
  SUIT_TABLE,
} from './cards.ts';
import type { PokerExchangeReply } from './endpoints.ts';

/**
 * The values are sent as the type of GetExchangePoker, so they must match what the server expects:
 * 1 for one exchange and 2 for as many as the cards allow.
 */
export const ExchangeKind = { once: 1, all: 2 } as const;
export type ExchangeKind = (typeof ExchangeKind)[keyof typeof ExchangeKind];

/** An exchange that the server has made. */
interface Exchange {
  offer: PokerOffer;
  kind: ExchangeKind;
  /** How often the offer was taken. */
  times: number;
  reply: PokerExchangeReply;
  onGameShown(): void;
  /** Runs once, when all has been shown, unless the player has left the room. */
  done(): void;
}

/** Shows what an exchange has brought: its awards, its lucky score or its bonus game. */
export function presentExchange(exchange: Exchange) {
  const { eventType, eventScore, noEventCoin = 0 } = exchange.reply;
  const game = gameOfType(eventType);
  if (!game) return showAwards(exchange, [], exchange.done);
  const credit = new PendingCredit();
  const play = () => openGame(exchange, game, credit);
  if (!eventScore) return play();
  const extras: AwardTipEntry[] = [{ propDesc: `X${eventScore}倍`, propImg: game.picture, name: game.name }];
  if (noEventCoin > 0) extras.push(awardRow(COIN, noEventCoin));
  credit.pay([{ propId: COIN, propNum: noEventCoin }]);
  showAwards(exchange, extras, play);
}

function openGame({ reply, onGameShown, done }: Exchange, game: GameKind, credit: PendingCredit) {
  const { eventId = 0, eventRule = '', eventCoin = 0 } = reply;
  gx.GameManager.setLocalStorage(playedFlag(game), 1);
  const onEnd = (end: PopupEnd) => {
    // A popup that never opened never ran init, so the game's coins are paid here instead. A
    // 'cleared' end skips done, as the player has left the room.
    if (end === 'unopened') credit.pay([{ propId: COIN, propNum: eventCoin }]);
    if (end !== 'cleared') done();
  };
  const popup = <Name extends 'PokerColorGame' | 'PokerQueenGiftPop'>(name: Name) =>
    Popup(name).closingAction(fadeOut(0)).finally(onEnd);
  if (game === SUIT_TABLE) {
    popup('PokerColorGame').show((pop) => {
      onGameShown();
      pop.init(gx.account.getPokerConvertInfoById(eventId), eventCoin, credit);
    });
  } else {
    popup('PokerQueenGiftPop').show((pop) => {
      onGameShown();
      pop.init(eventRule, eventCoin, credit);
    });
  }
}

function rowsOf({ propertyChange, props = [], luckScore, pokerPoints, addRate }: PokerExchangeReply) {
  // Points are dropped from props because pokerPoints gives them a row of their own below, with
  // the bonus rate; keeping them could list them twice.
  const items = props.filter(({ propId }) => propId !== POKER_POINTS);
  const rows: AwardTipEntry[] = [...awardRowsOf({ propertyChange }), ...awardRowsOf({ props: items })];
  if (luckScore) rows.push(awardRow(LUCKY_SCORE, luckScore));
  if (pokerPoints) rows.push({ ...awardRow(POKER_POINTS, pokerPoints), propAddRate: addRate });
  return rows;
}

function record({ offer, kind, times }: Exchange, rows: AwardTipEntry[]) {
  // Adds up a single taking of the offer, while exchange_numb carries the times separately. Two
  // coin awards with amounts of 100 and 50 give 150, whatever times is.
  const sumOf = (id: number) =>
    offer.propConfigs.reduce((sum, award) => sum + (award.propId === id ? itemAmount(award) : 0), 0);
  newBuryingPoint(kind === ExchangeKind.once ? 'A_VELQUIN0118001044' : 'A_VELQUIN0118001045', {
    Gold_numb: sumOf(COIN),
    Telephone_amount: sumOf(PHONE_CREDIT),
    Prize: offer.propConfigs,
    exchange_reward: rows,
    exchange_numb: times,
    exchange_type: offer.id,
  });
}

function showAwards(exchange: Exchange, extras: AwardTipEntry[], then: () => void) {
  const { offer, reply } = exchange;
  const rows = rowsOf(reply);
  record(exchange, rows);
  // An offer of all five cards that brought a score or points opens LuckyScorePop first. The award
  // tips follow when it ends, and if it is cleared neither they nor then will run.
  if (needsAllSuits(offer) && (reply.luckScore || reply.pokerPoints)) {
    Popup('LuckyScorePop')
      .openingScale(1.15)
      .finally((end) => end !== 'cleared' && gx.PopupManager.showAwardTips(rows, then))
      .show((pop) => pop.initView(reply));
  } else {
    gx.PopupManager.showAwardTips([...rows, ...extras], then);
  }
}
