import { expect, test } from 'vitest';
import { setWorld } from '#engine';
import { sum } from '#src/engine/sum.ts';
import { ROOM } from '#src/framework/rooms.ts';
import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';
import type { PropName } from '#src/ui/items.ts';
import { catchOne, fishIn, sitDown } from '../test/lone-seat.ts';
import { type Items, itemEntries } from './kit/player.ts';
import { coinsPerCredit, returnOf, warheads } from './tables/catches.ts';
import { coinsPerCrystal } from './tables/crystal-hunt.ts';
import { pirateDrops } from './tables/pirates.ts';
import { cardDrops } from './tables/poker.ts';
import { rooms } from './tables/rooms.ts';

const CATCHES = 400;

/** What items are worth in coins. */
const worths: Items = {
  coin: 1,
  pearl: 1,
  /** As in the shop. */
  jewel: 1000,
  cardHF: coinsPerCredit,
  magicCrystal: coinsPerCrystal,
  pirateStone: pirateDrops.coinsPerGem,
  ...warheads,
  ...Object.fromEntries(Object.values(cardDrops).map(({ card, coins }) => [card, coins])),
};

/** Every fish drops these now and then. They are chances in draws that pay from funds of their own. */
const isChance = (item: PropName) => item === 'treasureTicket' || item.startsWith('word');

const worthOf = ([item, count]: [PropName, number]) => {
  if (!count || isChance(item)) return 0;
  if (!worths[item])
    throw new Error(`A catch brings "${item}": enter its worth in coins into \`worths\`, above.`);
  return count * worths[item];
};

/** The square roots of primes: their multiples spread evenly, so that few catches give an exact average. */
const STEPS = [2, 3, 5, 7, 11, 13, 17, 19, 23, 29].map(Math.sqrt);

/** What catches of a fish are worth on average, as a multiple of their coins. */
function averageWorth(kind: FishKind, roomId: number) {
  const seat = sitDown(roomId);
  const { player, level } = seat;
  const won = Array.from({ length: CATCHES }, (_, index) => {
    let draws = 0;
    setWorld({ random: () => ((index + 1) * STEPS[draws++ % STEPS.length]!) % 1 });
    // Nobody can have more than some number of coins.
    player.change({ coin: -player.coins, pearl: -player.count('pearl') });
    return sum(itemEntries(catchOne(seat, kind)).map(worthOf));
  });
  return sum(won) / (CATCHES * level * fishKinds[kind].value);
}

test('no fish pays back more than is fired at it', () => {
  const roomIds = Object.keys(rooms).map(Number);
  const wrong = (Object.keys(fishKinds) as FishKind[]).flatMap((kind) => {
    // A pirate boat brings the treasure box.
    const roomId = roomIds.find((id) => fishIn(id).includes(kind)) ?? ROOM.pirate;
    const worth = averageWorth(kind, roomId);
    const { totalWorth = 1 } = fishKinds[kind];
    if ((worth * returnOf(roomId)) / totalWorth < 1) return [];
    return `${kind} is worth ${worth.toFixed(2)} times its coins, but its \`totalWorth\` is ${totalWorth}.`;
  });
  expect(wrong).toEqual([]);
});
