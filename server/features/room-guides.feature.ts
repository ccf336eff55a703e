import { ROOM } from '#src/framework/rooms.ts';
import { unitsOf } from '#src/ui/items.ts';
import type { Feature } from '../kit/feature.ts';
import { playerState, propIds } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { guideAward } from '../tables/new-player.ts';
import { rooms } from '../tables/rooms.ts';

const GOLD_EXCHANGE_GUIDE = 130;
const PHONE_FRAGMENT = 7;

const guideOf = playerState('roomGuides', () => ({ hasAward: false }));

/** The server's side of the guides in the rooms. The client keeps what it has shown in the player's preferences. */
export default function roomGuides(): Feature {
  return {
    // The pot of the blue hole introduces the exchange button. Otherwise a beginner would be led to exchange gold before
    // their first shot.
    switches: (player) => ({
      [GOLD_EXCHANGE_GUIDE]: player.cannonLevel >= rooms[ROOM.blueHole]!.levels[0] ? 1 : 0,
    }),

    forPlayers: {
      UserGuidePiece(player) {
        const guide = guideOf(player);
        if (guide.hasAward) throw new Refusal('新手话费已经领取过了');
        const changes = player.change(guideAward);
        guide.hasAward = true;
        return changes;
      },

      /** One fragment is one yuan of phone credit. */
      GetMineBagList: (player) => ({
        fragmentBag: [
          { fragmentId: PHONE_FRAGMENT, price: player.count('cardHF') / unitsOf(propIds.cardHF) },
        ],
      }),
    },
  };
}
