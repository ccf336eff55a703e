/*
 * Runs a weekly board game paid for with its own coins, which come from payments, from shots and
 * from one claim per round. The prizes of a single game are drawn and stored in the player's state
 * when the client first asks for its path. Playing that game pays out the stored draw, and a new
 * one then takes its place; playing all coins at once draws separate games. Both ways go through
 * play, which takes the cost, grants the items and adds points to the weekly leaderboard.
 */
import { addPayment } from '#src/features/lobby-events/recharge-drops/drop-rules.ts';
import { BOMB_ID } from '#src/features/lobby-events/rich-man/board.ts';
import type { RichManInfo } from '#src/features/lobby-events/rich-man/endpoints.ts';
import { RichManCoinDropMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { activityIdOf } from '../kit/activity.ts';
import { bannerLines, plainText, postBanner } from '../kit/banner.ts';
import type { Round } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { Leaderboard } from '../kit/leaderboard.ts';
import { type Items, itemsText, type Player, periodicState, sumItems } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { draw, oneOf } from '../room/chance.ts';
import { type RichManLevel, richMan } from '../tables/rich-man.ts';
import { rooms } from '../tables/rooms.ts';

/** A round is a week, like the ranking whose prizes are mailed after it. */
const ACTIVITY = { type: 14, name: '大富翁', days: 7, hasTab: false };
const NEWS_BOARD = 'richMan';
const NEWS_SHOWN = 5;
const STANDING_NEWS = {
  content: '掷骰子环游宝岛，每局都得积分，冲榜赢<color=#ffe04a>弹头大奖</color>！',
  playTime: 3,
};
/** An award list starts with two bombs: the first ends the paths, the second is scattered over the boards. */
const BOMBS = 2;

/** Unspent coins expire with the round. */
export const richManOf = periodicState('richMan', ACTIVITY.days, () => ({
  coins: 0,
  hasClaimed: false,
  /** Yuan paid and game coins fired towards the next coin. */
  paid: 0,
  fired: 0,
  /** By game id, the prizes of the next single game, as indexes into the level's prizes. */
  nextGames: {} as Record<number, number[]>,
}));

/**
 * Turns prize indexes into sequence numbers of the award list, which start at 1 with the bombs in
 * front. The prizes [0, 2] become 3+5+1, where the closing 1 is the bomb that ends the path.
 */
const pathOf = (game: number[]) => [...game.map((index) => BOMBS + index + 1), 1].join('+');
/**
 * Relies on each level listing its best prize last; the banner and the previews depend on that
 * order.
 */
const bestOf = ({ prizes }: RichManLevel) => prizes.at(-1)![0];

/** The rich-man board game. Each game is decided before it starts, so that the client can lay out its board. */
export default function richManEvent(server: GameServer): Feature {
  const { events, world } = server;
  const { levels, yuanPerCoin, firedPerCoin } = richMan;
  const stateOf = (player: Player) => richManOf(player, world.now());
  const board = new Leaderboard(server, 'richMan', {
    topScore: richMan.topScore,
    prizes: richMan.rankPrizes,
    mail: { title: '大富翁积分榜', period: 'week' },
  });

  events.on('payment', ({ player, price }) => {
    const state = stateOf(player);
    const { count, rest } = addPayment(state.paid, price, yuanPerCoin);
    state.coins += count;
    state.paid = rest;
  });

  events.on('shot', ({ player, seat, stake }) => {
    // Shots at pearl tables and in match rooms bring no progress.
    if (seat.table.isPearl || rooms[seat.table.roomId]?.match) return;
    const state = stateOf(player);
    // Must be worked out before the next line overwrites the progress. With 1,000 fired per coin,
    // 900 saved and a stake of 250, this gives 1 coin and leaves 150.
    const coinNum = Math.floor((state.fired + stake) / firedPerCoin);
    state.fired = (state.fired + stake) % firedPerCoin;
    state.coins += coinNum;
    if (coinNum) seat.send(RichManCoinDropMsg, { coinNum });
  });

  /** A game's id is its level's number. */
  function levelOf(id: unknown) {
    // Ids start at 1. A number outside the list or a fraction finds no entry, and a value of
    // another type gives false, so both are refused below.
    const level = typeof id === 'number' && levels[id - 1];
    if (!level) throw new Refusal('场次不存在');
    return { ...level, id };
  }

  function drawGame({ prizes }: RichManLevel) {
    const length = oneOf(world, richMan.prizesPerGame);
    // A game can hold the same prize several times. The lookup compares by identity, so draw has
    // to hand back the very entry of prizes, not a copy.
    return Array.from({ length }, () => prizes.indexOf(draw(world, prizes, ([, weight]) => weight)));
  }

  function nextGame(player: Player, level: RichManLevel & { id: number }) {
    const { nextGames } = stateOf(player);
    // Keeps a draw that is already there, so asking for the board again can't change its prizes.
    nextGames[level.id] ??= drawGame(level);
    return nextGames[level.id]!;
  }

  /** Takes the coins for these games, and grants their prizes and points. */
  function play(player: Player, level: RichManLevel, games: number[][]) {
    const state = stateOf(player);
    const cost = games.length * level.cost;
    // A cost of zero means no games, as when the coins don't reach for one, and is refused like
    // too high a cost.
    if (!cost || cost > state.coins) throw new Refusal('活动币不足');
    const won = games.flat().map((index) => level.prizes[index]![0]);
    const changes = player.change(sumItems(won));
    // Taken after the items are granted, so a throw from player.change costs no event coins.
    state.coins -= cost;
    board.add(player, games.length * level.score);
    if (won.includes(bestOf(level))) {
      const name = `<color=#ffe04a>${plainText(player.name)}</color>`;
      postBanner(server, `恭喜${name}在大富翁之旅中赢得最高奖励！`, { board: NEWS_BOARD });
    }
    // The event's coins come after the spread and replace any coin field of the changes.
    return { ...changes, coin: state.coins, selfScore: board.scoreOf(player, 'week') };
  }

  function info(player: Player, _: unknown, round: Round): RichManInfo {
    const { coins, hasClaimed, paid } = stateOf(player);
    const { rank, score, award } = board.ranking('week').own(player);
    const prizes = levels.flatMap(({ prizes }) => prizes.map(([item]) => item));
    // A key keeps the place where it was first set, so the best prizes lead, from the last level
    // to the first. An item that occurs in several prizes appears once, with the count of the last
    // one.
    const oneOfEach: Items = Object.assign({}, ...levels.map(bestOf).reverse(), ...prizes);
    return {
      startTime: round.start,
      endTime: round.end - 1,
      userCoin: coins,
      selfScore: score,
      selfRank: rank,
      userAward: award,
      drawStatus: Number(hasClaimed),
      dropRichCoinRecharge: yuanPerCoin,
      userRechargeProgress: paid,
      dropRichCoinHitFish: firedPerCoin,
      richGame: levels.map((level, index) => ({
        id: index + 1,
        seq: index + 1,
        coin: level.cost,
        score: level.score,
        bestReward: itemsText(bestOf(level)),
      })),
      awardPreview: itemsText(oneOfEach),
    };
  }

  return {
    activities: [{ ...ACTIVITY, info }],
    status: () => ({ richActivityId: activityIdOf(ACTIVITY) }),

    forPlayers: {
      DrawRichFreeCoin(player, { activityId }) {
        if (activityId !== activityIdOf(ACTIVITY)) throw new Refusal('活动已关闭');
        const state = stateOf(player);
        // The flag is part of the periodic state, so a new round opens the claim again.
        if (state.hasClaimed) throw new Refusal('已经领取过了');
        state.hasClaimed = true;
        state.coins += richMan.freeCoins;
        return { userCoin: state.coins };
      },

      GetRichGameInfo(player, { richGameId }) {
        const level = levelOf(richGameId);
        // These take numbers 1 and 2 of the list, which is the offset that pathOf adds.
        const bombs = Array.from({ length: BOMBS }, () => `${BOMB_ID}:0`);
        const awards = [...bombs, ...level.prizes.map(([item]) => itemsText(item))];
        return {
          awardConfigs: awards.map((bountyTaskAward, index) => ({ seq: index + 1, bountyTaskAward })),
          path: pathOf(nextGame(player, level)),
        };
      },

      PlayRichGameOnce(player, { richGameId }) {
        const level = levelOf(richGameId);
        const result = play(player, level, [nextGame(player, level)]);
        // The played game has to go before nextPath is made, or nextGame would return it again. A
        // refusal in play leaves it in place.
        delete stateOf(player).nextGames[level.id];
        return { ...result, nextPath: pathOf(nextGame(player, level)) };
      },

      /** Leaves the next single game as it is, since the client keeps its board. */
      PlayRichGameAll(player, { richGameId }) {
        const level = levelOf(richGameId);
        // With 250 coins and a cost of 100 this is 2 games, and 50 coins remain.
        const length = Math.floor(stateOf(player).coins / level.cost);
        return play(
          player,
          level,
          Array.from({ length }, () => drawGame(level)),
        );
      },

      GetRichManRank: (player, { pageIdx, pageNum }) => board.ranking('week').reply(player, pageIdx, pageNum),
      GetRichManHorseLampMsg: () => ({
        messages: [...bannerLines(server, NEWS_BOARD).slice(-NEWS_SHOWN), STANDING_NEWS],
      }),
    },
  };
}
