/*
 * Works out what an exchange of cards costs and yields, without changing the player. The caller
 * first asks how often an offer is affordable, then draws the results and books them together with
 * the cost.
 */
import { sum } from '#src/engine/sum.ts';
import type { World } from '#src/engine/world.ts';
import { type Items, itemEntries, type Player } from '../../kit/player.ts';
import { draw } from '../../room/chance.ts';
import {
  type CardOffer,
  gameChance,
  maxExchanges,
  patterns,
  queenGifts,
  type Range,
} from '../../tables/poker.ts';

type Chance = Pick<World, 'random'>;

const cardsOf = ({ cards }: CardOffer) => itemEntries(cards);

/**
 * The scarcest card decides: 7 held of a card that needs 2, and 4 of one that needs 1, allow 3
 * times. A missing card gives 0.
 */
export const timesAffordable = (player: Player, offer: CardOffer) =>
  Math.min(maxExchanges, ...cardsOf(offer).map(([card, count]) => Math.floor(player.count(card) / count)));

export const costOf = (offer: CardOffer, times: number): Items =>
  Object.fromEntries(cardsOf(offer).map(([card, count]) => [card, -count * times]));

function drawGame(world: Chance, eventType: 1 | 2, coins: number) {
  if (eventType === 1) {
    const { id, factor } = draw(world, patterns, ({ weight }) => weight);
    return { eventType, eventId: id, eventCoin: Math.round(coins * factor) };
  }
  const { picks, factor } = draw(world, queenGifts, ({ weight }) => weight);
  return { eventType, eventRule: picks.join(), eventCoin: Math.round(coins * factor) };
}

/**
 * Decides several exchanges of one offer. Those that open the bonus game share one game, and their number is its
 * multiplier; `coins` is what the others pay.
 */
export function drawExchanges(world: Chance, offer: CardOffer, times: number) {
  // Each call rolls afresh, so games, credit and points don't depend on each other. `times` must
  // be at least 1, or `bestPoints` would be -Infinity.
  const rolls = () => Array.from({ length: times }, () => world.random());
  // Both ends are included: for [2, 5] a roll of 0.99 gives 2 + 3 = 5. An offer without a range
  // gets zeros.
  const amounts = ([min, max]: Range = [0, 0]) =>
    rolls().map((roll) => min + Math.floor(roll * (max - min + 1)));
  const games = offer.game ? rolls().filter((roll) => roll < gameChance).length : 0;
  // If 2 of 5 exchanges open the game, it plays for twice the offer's coins and the other 3 pay
  // normally.
  const game = offer.game && games ? drawGame(world, offer.game, offer.coins * games) : undefined;
  const points = amounts(offer.points);
  return {
    coins: offer.coins * (times - games),
    credit: sum(amounts(offer.credit)),
    points: sum(points),
    bestPoints: Math.max(...points),
    game: game && { ...game, eventScore: times > 1 ? games : undefined },
  };
}
