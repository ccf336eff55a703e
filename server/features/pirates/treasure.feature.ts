/*
 * Sells draws for pirate cores and announces the best prizes on a banner board of its own. A draw
 * picks a random number, and the first prize whose `from` it reaches is won. Gift packs bought
 * today widen the range of numbers upwards. Cores last only for a day, so they are expired at
 * login and again before each request reads them.
 */
import type { GameServer } from '../../game-server.ts';
import { bannerLines, plainText, postBanner } from '../../kit/banner.ts';
import type { Feature } from '../../kit/feature.ts';
import { countsOf, type Items, type Player, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { items } from '../../tables/items.ts';
import { packBonus, treasure } from '../../tables/pirates.ts';
import { expireCores, packsToday } from './holdings.ts';

const BOARD = 'pirate-treasure';
const NEWS_LINES = 3;

/** The draw that pirate cores pay for, and the news line of its winners. */
export default function pirateTreasure(server: GameServer): Feature {
  const { prizes } = treasure;
  // A fraction, not a percentage: two packs at 10 percent each give 0.2.
  const bonusOf = (player: Player) => (packsToday(server, player) * packBonus.treasure) / 100;

  server.events.on('login', ({ player }) => expireCores(server, player));

  // Names just the first item of the prize, without its count.
  function announce(player: Player, prize: Items) {
    const { name } = items[Object.keys(prize)[0] as keyof Items];
    const news = `恭喜<color=#9dff5a>${plainText(player.name)}</color>开启海盗宝藏，获得<color=#ffe04a>${name}</color>！`;
    postBanner(server, news, { board: BOARD });
  }

  return {
    userConfig: () => ({ pirateTime: treasure.opensAt }),

    forPlayers: {
      GetPirateBoxInfo(player) {
        expireCores(server, player);
        return {
          treasureCore: player.count('pirateScore'),
          addRate: bonusOf(player),
          consumePropId: propIds.pirateScore,
          consumePropNum: treasure.cores,
          lotteryAwards: prizes.map(({ from, item }, index) => ({
            rewardId: index + 1,
            descr: index ? `${from}-${prizes[index - 1]!.from - 1}` : `${from}以上`,
            ...countsOf(item)[0]!,
          })),
        };
      },

      // Expiry has to come before the check, or cores of an earlier day could pay for the draw.
      DrawPirateBox(player) {
        expireCores(server, player);
        if (player.count('pirateScore') < treasure.cores) throw new Refusal('海盗核心不足');
        // With 1000 numbers and a bonus of 0.2, this gives 0 to 1199 instead of 0 to 999.
        const randomNumber = Math.floor(server.world.random() * treasure.numbers * (1 + bonusOf(player)));
        // Needs the prizes sorted by falling `from`, with the last one starting at 0, so that
        // every number finds a prize.
        const index = prizes.findIndex(({ from }) => randomNumber >= from);
        const { item } = prizes[index]!;
        // The prize is spread last, so an item that itself held `pirateScore` would replace the
        // cost.
        const changes = player.change({ pirateScore: -treasure.cores, ...item });
        if (index < treasure.announced) announce(player, item);
        return { ...changes, pirateCore: player.count('pirateScore'), randomNumber, rewardId: index + 1 };
      },

      PirateHorseLamp: () => ({ messages: bannerLines(server, BOARD).slice(-NEWS_LINES) }),
    },
  };
}
