import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import type { GameServer } from '../../game-server.ts';
import type { Player } from '../../kit/player.ts';
import { recordPrize } from '../../kit/prize-records.ts';
import { items } from '../../tables/items.ts';

const TYPES = { cardHF: PRIZE_TYPES.phoneCredit, cardJD: PRIZE_TYPES.shoppingCard };

/** Orders phone credit or a shopping card for a phone number. The player follows it in the prize records. */
export function orderPrize(
  server: GameServer,
  player: Player,
  item: keyof typeof TYPES,
  yuan: number,
  phone: string,
) {
  recordPrize(server, player, {
    name: `${yuan}元${items[item].name}`,
    type: TYPES[item],
    receiver: { name: '', phone, address: '' },
  });
}
