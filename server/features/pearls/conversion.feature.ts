/*
 * Keeps one list of conversions, built at load from the warhead table, and uses it twice: the user
 * config tells clients the entries, and the room handler carries out the entry that a client
 * names. An entry's position is its id in both places, so the two must go on reading the same
 * list. A conversion changes the player's items first and is then announced to the whole table.
 */
import { FIREABLE_WARHEADS } from '#src/features/room-menu/panels/warhead-kinds.ts';
import { PearlExchangeMsg } from '#src/room/messages/index.ts';
import type { PropName } from '#src/ui/items.ts';
import type { Feature } from '../../kit/feature.ts';
import { MAX_TOTAL, propIds } from '../../kit/player.ts';
import { NOT_ALLOWED, Refusal } from '../../kit/refusal.ts';
import { on } from '../../room/connection.ts';
import type { Seat } from '../../room/seat.ts';
import { warheads } from '../../tables/catches.ts';
import { conversionFee, convertibleWarheads, MAX_CONVERSIONS } from '../../tables/pearls.ts';

const OUT_OF_RANGE = 88;

interface Conversion {
  /** 1 turns warheads into pearls, 2 pearls into warheads. */
  type: 1 | 2;
  source: PropName;
  cost: number;
  target: PropName;
  gain: number;
}

/** An entry's id is its index plus one. */
const conversions = convertibleWarheads.flatMap((warhead): Conversion[] => {
  const pearls = warheads[warhead]!;
  const toPearls: Conversion = { type: 1, source: warhead, cost: 1, target: 'pearl', gain: pearls };
  // A warhead that can't be fired gets no way back, so entries don't come in fixed pairs and an id
  // can't be computed from the warhead's position.
  if (!FIREABLE_WARHEADS.includes(warhead)) return [toPearls];
  // The fee is a percentage on top: at a fee of 10, a warhead worth 500 pearls would cost 550.
  const cost = (pearls * (100 + conversionFee)) / 100;
  return [toPearls, { type: 2, source: 'pearl', cost, target: warhead, gain: 1 }];
});

function convert(seat: Seat, { excId, excNum }: { excId: number; excNum: number }) {
  const { player, place, table } = seat;
  // An `excId` of 0 or one past the end finds no entry and is refused below.
  const conversion = conversions[excId - 1];
  if (!table.isPearl || !conversion) throw new Refusal(NOT_ALLOWED);
  const { source, cost, target, gain } = conversion;
  const overflows = player.count(target) + gain * excNum > MAX_TOTAL;
  if (excNum < 1 || excNum > MAX_CONVERSIONS || overflows) throw new Refusal(OUT_OF_RANGE);
  player.change({ [source]: -cost * excNum, [target]: gain * excNum });
  // Built after the change, so `propCount` is the new total, while `addCount` keeps its sign.
  const count = [
    { propId: propIds[source], addCount: -cost * excNum, propCount: player.count(source) },
    { propId: propIds[target], addCount: gain * excNum, propCount: player.count(target) },
  ];
  table.send(PearlExchangeMsg, { place, count });
}

/** Converts warheads into the pearl room's pearls, and pearls into the warheads that can be fired. */
export default function pearlConversion(): Feature {
  return {
    room: { handlers: [on(PearlExchangeMsg, convert)] },
    userConfig: () => ({
      propExchangess: conversions.map(({ type, source, cost, target, gain }, index) => ({
        id: index + 1,
        type,
        sourcePropId: propIds[source],
        sourcePropNum: cost,
        targetPropId: propIds[target],
        targetPropNum: gain,
      })),
    }),
  };
}
