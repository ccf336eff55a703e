/*
 * Runs the card exchange of the poker room and its two rankings. Fish drop cards; an exchange
 * request checks how many times the player can afford the offer, draws the results, books cost and
 * winnings in one change and then records the points. The total board adds up all points of the
 * day with a VIP bonus, while the lucky board holds a player's best single exchange. The list
 * requests read those boards for today or yesterday.
 */
import type { GameServer } from '../../game-server.ts';
import { dayOf, daysLater } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard, periodOfType } from '../../kit/leaderboard.ts';
import { countsOf, type Player, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { give } from '../../room/prizes.ts';
import {
  type CardOffer,
  cardDrops,
  cardOffers,
  patterns,
  pokerRankings,
  type Range,
} from '../../tables/poker.ts';
import { BONUS_PER_VIP_LEVEL, BonusBoard } from '../room-rankings/bonus-board.ts';
import { costOf, drawExchanges, timesAffordable } from './exchanges.ts';

/**
 * The values of `type` in an exchange request: a single exchange, or as many as the cards and the
 * limit allow.
 */
const ONCE = 1;
const ALL = 2;
/** Makes the client reload its card counts. */
const SHORT_OF_CARDS = 73;

const RULES = [
  '兑换带有积分的花色组合可获得积分，积分总榜按当天获得的积分排名。',
  `VIP每级可获得${BONUS_PER_VIP_LEVEL}%的积分加成，加成已计入总积分。`,
  '当天单次兑换“财源滚滚”的最高积分（不含加成）为幸运积分，幸运积分榜按它排名。',
  '两个排行榜每天0:00重置，名次奖励通过邮件发放。',
];

/**
 * A random award is described by its range, with a count of 0. An offer without the range adds no
 * entry.
 */
const randomAward = (propId: number, range?: Range) =>
  range ? [{ propId, propNum: 0, min: range[0], max: range[1] }] : [];

/**
 * Tells the client what an offer costs and may pay. An offer with the id 4 and game 2 gets the
 * event text `4#2,`.
 */
const describe = (id: number, { cards, coins, credit, points, game }: CardOffer) => ({
  id,
  seq: id,
  pokerSuitInfos: countsOf(cards),
  propConfigs: [
    ...countsOf({ coin: coins }),
    ...randomAward(propIds.cardHF, credit),
    ...randomAward(propIds.pokerScore, points),
  ],
  event: game && `${id}#${game},`,
});

/** The poker room: its fish drop cards, which are exchanged for awards, bonus games and points in two daily rankings. */
export default function poker(server: GameServer): Feature {
  const { world } = server;
  const total = new BonusBoard(server, 'room-2', '扑克积分榜', pokerRankings.total);
  const lucky = new Leaderboard(server, 'poker-lucky', {
    ...pokerRankings.lucky,
    mail: { title: '幸运积分榜', period: 'today' },
  });

  // Takes the same day names as the boards, so a reply's date matches the ranking it comes with.
  const dateOf = (day: 'today' | 'yesterday') => dayOf(daysLater(world.now(), day === 'today' ? 0 : -1));

  function totalList(player: Player, day: 'today' | 'yesterday', page: unknown, count: unknown) {
    const ranking = total.ranking(day);
    const { rank: idx, score: points, award } = ranking.own(player);
    // The board's own score is kept as it is; `addScore` tells which part of it is bonus, looked
    // up for the same day.
    const rank = ranking.page(page, count).map((row) => ({ ...row, addScore: total.bonusOf(row, day) }));
    return { rank, idx, points, award, date: dateOf(day) };
  }

  /** Returns the score if it is the player's best of the day. */
  function recordLuck(player: Player, score: number) {
    // The board can only be added to, so the difference is added to make the score equal the new
    // best: with 30 on the board, a 45 adds 15. An equal or lower score changes nothing.
    const gain = score - lucky.scoreOf(player);
    if (gain <= 0) return undefined;
    lucky.add(player, gain);
    return score;
  }

  return {
    activities: [{ type: 15, name: '扑克积分榜', days: 1, hasTab: true }],
    rules: { poker: RULES },
    baseConfig: {
      pokerConvertEventConfig: patterns.map(({ id, name, hands }) => ({
        id,
        patternGroupName: name,
        patternGroupDetail: hands.join('#'),
      })),
    },
    room: {
      drops({ seat, fish, worth }) {
        // Fish kinds without an entry in the table drop no card.
        const drop = cardDrops[fish.kind];
        return drop && give(seat, drop.card, drop.coins, worth);
      },
    },
    forPlayers: {
      GetPokerUserInfo: (player) => ({
        spades: player.count('pokerSpades'),
        hearts: player.count('pokerHearts'),
        clubs: player.count('pokerClubs'),
        diamonds: player.count('pokerDiamonds'),
        king: player.count('pokerKing'),
      }),
      // Keys that are whole numbers are listed in rising order, so the offers come sorted by id.
      // They arrive as strings, hence the conversion.
      GetPokerExchangeConfig: () =>
        Object.entries(cardOffers).map(([id, offer]) => describe(Number(id), offer)),

      GetExchangePoker(player, { id, type }) {
        // The type check keeps other input, such as a string, from being used as a key of the
        // table.
        const offer = typeof id === 'number' && cardOffers[id];
        if (!offer || (type !== ONCE && type !== ALL)) throw new Refusal('兑换信息有误');
        const affordable = timesAffordable(player, offer);
        // Refused before anything is drawn, which also guarantees that `drawExchanges` gets at
        // least one exchange.
        if (!affordable) throw new Refusal(SHORT_OF_CARDS);
        const times = type === ALL ? affordable : 1;
        const { coins, credit, points, bestPoints, game } = drawExchanges(world, offer, times);
        // The cards are taken and everything won is credited in one step. This includes the game's
        // coins, although the client shows them later. Credit of 0 is left out, so it causes no
        // entry for `cardHF`.
        const { props, propertyChange } = player.change({
          ...costOf(offer, times),
          ...(credit && { cardHF: credit }),
          coin: coins + (game?.eventCoin ?? 0),
        });
        // Points are booked only after the change has gone through. An offer that gave none leaves
        // out the points fields of the reply.
        const earned = points ? total.earn(player, points) : undefined;
        return {
          props,
          // The client adds a game's coins itself, when it has shown them.
          ...(game ? { ...game, noEventCoin: coins } : { propertyChange }),
          ...(earned && { pokerPoints: earned.points, addRate: earned.percent / 100 }),
          luckScore: offer.isLucky ? recordLuck(player, bestPoints) : undefined,
        };
      },

      GetTodayRankList: (player, { page, count }) => ({
        ...totalList(player, 'today', page, count),
        rule: ruleUrlOf('poker'),
      }),
      GetYesterdayRankList: (player, { page, count }) => totalList(player, 'yesterday', page, count),
      // Renames the fields of the common ranking reply to those this list uses, and adds the prize
      // of each rank. The fields around the rows are passed on unchanged.
      GetLuckyScoreRankList(player, { pageIdx, pageNum, type }) {
        const day = periodOfType(type);
        const ranking = lucky.ranking(day);
        const reply = ranking.reply(player, pageIdx, pageNum);
        const rankAwardResponses = reply.rankAwardResponses.map(({ rank, userId, userName, score }) => ({
          index: rank,
          userId,
          nickName: userName,
          pokerPoints: score,
          propInfos: countsOf(ranking.prizeOf(rank)),
        }));
        return { ...reply, rankAwardResponses, date: dateOf(day) };
      },
    },
  };
}
