/*
 * Spends a warhead on a randomly drawn share of its worth in coins plus a fixed number of
 * fragments, and trades fragments for prizes. Each blown box also posts a line to a news board,
 * which the news request reads back. Seeded lines, built once when the feature starts, fill that
 * news while the board has few lines of its own.
 */
import type { GameServer } from '../game-server.ts';
import { bannerLines, plainText, postBanner } from '../kit/banner.ts';
import type { Feature } from '../kit/feature.ts';
import { propIds } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { ruleUrlOf } from '../kit/rule-picture.ts';
import { seededPlayers } from '../kit/seeded-players.ts';
import { draw } from '../room/chance.ts';
import { warheads } from '../tables/catches.ts';
import { items } from '../tables/items.ts';
import { boxCoins, forgePrizes, fragmentRate, stormWarheads } from '../tables/warhead-storm.ts';

const BOARD = 'warhead-storm';
const NEWS_LINES = 5;

/**
 * The name passes through `plainText` because the line itself carries colour markup, which a
 * player's name must not alter.
 */
const newsOf = (name: string, warhead: string, coins: number) =>
  `<color=#9dff5a>${plainText(name)}</c>用${warhead}炸开宝箱，获得<color=#ffe04a>${coins}</c>金币！`;

/** Warheads blow open boxes of coins and fragments, and fragments are forged into prizes. */
export default function warheadStorm(server: GameServer): Feature {
  // The step of 23 spreads the names over the seeded players: index 2 takes player 46. That list
  // must reach 23 times the last index of `boxCoins`.
  const seededNews = boxCoins.map(({ share }, index) => ({
    content: newsOf(seededPlayers[index * 23]!.name, items.warhead4.name, warheads.warhead4! * share),
  }));

  return {
    userConfig: () => ({
      warheadStormRule: ruleUrlOf('warhead-storm'),
      warheadStormPropExchangess: forgePrizes.map(({ id, item, count, fragments }, seq) => ({
        id,
        seq,
        targetPropId: propIds[item],
        targetPropNum: count,
        sourcePropNum: fragments,
      })),
    }),

    forPlayers: {
      WarheadStormBoomBox(player, { propId }) {
        // The search covers `stormWarheads` only, so the id of any other item is refused even if
        // the player owns it.
        const warhead = stormWarheads.find((name) => propIds[name] === propId);
        if (!warhead) throw new Refusal('这种弹头不能炸宝箱');
        const { name } = items[warhead];
        if (!player.count(warhead)) throw new Refusal(`${name}数量不足`);
        const worth = warheads[warhead]!;
        // The weights decide which share is drawn. A worth of 200,000 and a share of 0.5 give
        // 100,000 coins.
        const coin = Math.round(worth * draw(server.world, boxCoins, ({ weight }) => weight).share);
        // Fragments depend on the worth alone and not on the draw: a worth of 50,000 at a rate of
        // 2 gives 10.
        const forgeFragment = Math.round((worth / 10_000) * fragmentRate);
        const changes = player.change({ [warhead]: -1, coin, forgeFragment });
        postBanner(server, newsOf(player.name, name, coin), { board: BOARD });
        return changes;
      },

      WarheadStormForge(player, { id }) {
        const prize = forgePrizes.find((each) => each.id === id);
        if (!prize) throw new Refusal('没有这个锻造奖励');
        return player.change({ forgeFragment: -prize.fragments, [prize.item]: prize.count });
      },

      // Seeded lines come first, so taking the last five drops them before any board line. With
      // two board lines, up to three seeded ones remain, and reversing puts the board's lines on
      // top.
      WarheadHorseRace: () => ({
        messages: [...seededNews, ...bannerLines(server, BOARD)].slice(-NEWS_LINES).reverse(),
      }),
    },

    rules: {
      'warhead-storm': [
        '选择一枚弹头，再点击宝箱，即可消耗弹头炸开宝箱。',
        '每个宝箱必得金币和锻造碎片，弹头越高级，奖励越丰厚。',
        '锻造碎片可以锻造成话费、钻石和弹头，话费可在兑换商城使用。',
      ],
    },
  };
}
