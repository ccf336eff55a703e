/*
 * Offers a weighted prize draw and a fixed coin gift, and remembers in one state per player which
 * of the two were taken. Each claim checks its flag, changes the player's items and then sets the
 * flag, so a repeated request is refused.
 */
import type { GameServer } from '../game-server.ts';
import { dayOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { countsOf, type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { draw } from '../room/chance.ts';
import { downloadPrizes, seaGodCoins } from '../tables/welcome-gifts.ts';

const claimsOf = playerState('welcomeGifts', () => ({ download: false, seaGod: false }));

/** Two gifts that every player gets once: the draw for downloading the app, and the sea god's coins. */
export default function welcomeGifts({ world }: GameServer): Feature {
  // The gift is 0 on the day the account was created and after it was claimed. The display and the
  // claim both use this, so they can't disagree.
  const seaGodGift = (player: Player) =>
    claimsOf(player).seaGod || dayOf(player.createTime) === dayOf(world.now()) ? 0 : seaGodCoins;

  return {
    forPlayers: {
      // Reward ids are positions from 1, and only the first item of each prize is shown.
      bdDownloadAwardInfo: () => ({
        awards: downloadPrizes.map(({ items }, index) => ({ rewardId: index + 1, ...countsOf(items)[0]! })),
      }),

      bdDownloadAwardResult(player) {
        if (claimsOf(player).download) throw new Refusal('您已经抽过奖了');
        const prize = draw(world, downloadPrizes, ({ weight }) => weight);
        const changes = player.change(prize.items);
        claimsOf(player).download = true;
        // The position of the drawn row plus 1 matches the `rewardId` in the list above, so the
        // first prize is 1.
        return { awardId: downloadPrizes.indexOf(prize) + 1, ...changes };
      },

      GetSeaGodCoin: (player) => ({ awardCoin: seaGodGift(player) }),

      GetReceiveSeaGodAward(player) {
        const coin = seaGodGift(player);
        if (!coin) throw new Refusal('暂时没有可领取的奖励');
        const changes = player.change({ coin });
        claimsOf(player).seaGod = true;
        return changes;
      },
    },
  };
}
