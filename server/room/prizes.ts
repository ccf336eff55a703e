import type { FishType } from '#src/room/fish/kinds.ts';
import { JinLiAwardMsg, MermaidAwardMsg } from '#src/room/messages/index.ts';
import { MAX_TOTAL, propIds } from '../player.ts';
import { coinsPerCredit, coinsPerJewel, extras, luck, turtleGift } from '../tables/catches.ts';
import { typeOf } from './catches.ts';
import { draw, oneOf, roundByChance } from './chance.ts';
import { DiceGame } from './dice.ts';
import type { Catch, HitFields } from './plugin.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';
import { arm, type Weapon } from './weapons.ts';

/** Credits coins, or pearls in the pearl room, and returns the hit's field for them. */
export function pay(seat: Seat, coins: number): HitFields {
  const gainCoins = seat.table.isFree ? 0 : Math.min(Math.round(coins), MAX_TOTAL);
  seat.earn(gainCoins);
  return { gainCoins };
}

const drawLuck = ({ table }: Seat) => draw(table.world, luck, ({ chance }) => chance);

const leaveWeapon =
  (type: Weapon['type']) =>
  ({ seat, fish, stake, worth }: Catch) => {
    const weaponWorth = worth * (extras[typeOf(fish)]! - 1);
    // A seat holds only one weapon, and robots can't fire any: in both cases it is paid out in coins.
    if (seat.weapon || seat.isRobot) return pay(seat, worth + weaponWorth);
    arm(seat, type, fish, stake, Math.round(weaponWorth * drawLuck(seat).factor));
    return pay(seat, worth);
  };

/** Prizes of fish that don't simply pay their worth. */
const prizes: { [Type in FishType]?: (it: Catch) => HitFields } = {
  DRILL: leaveWeapon('drill'),
  BOMB: leaveWeapon('bomb'),

  /** The player gets the coins only after the dice game. */
  DICE({ seat, worth }) {
    if (seat.dice) return pay(seat, worth);
    seat.dice = new DiceGame(seat, worth);
    return { gainCoins: worth };
  },

  HUAFEI({ seat, worth }) {
    const pieces = roundByChance(seat.table.world, worth / coinsPerCredit);
    if (pieces) seat.report(seat.player.change({ cardHF: pieces }));
    return { ...pay(seat, worth), props: Array(pieces).fill(propIds.cardHF) };
  },

  /** The koi displays all of its possible payouts. */
  SPECIAL({ seat, worth }) {
    const { factor } = drawLuck(seat);
    const awardConfig = luck.map((each) => worth * each.factor);
    seat.table.send(JinLiAwardMsg, { place: seat.place, awardType: worth * factor, awardConfig });
    return pay(seat, worth * factor);
  },

  MERMAID({ seat, fish, worth }) {
    const { factor, reels } = drawLuck(seat);
    const gains = pay(seat, worth * factor);
    const { coins, place, table } = seat;
    const imageNum = oneOf(table.world, reels);
    const awardRate = fish.value * factor;
    table.send(MermaidAwardMsg, { ...gains, place, imageNum, awardRate, coins });
    return gains;
  },

  /** In the pearl room, the turtle's score is drawn digit by digit. */
  TORTOISE({ seat, fish, stake, worth }) {
    const { isPearl, world } = seat.table;
    if (!isPearl) return pay(seat, worth);
    const { factor } = drawLuck(seat);
    const tortoiseScore = Math.round(fish.value * factor * (0.5 + world.random()));
    const gifts = Math.floor(turtleGift.count * factor);
    seat.report(seat.player.change({ [turtleGift.item]: gifts }));
    const props = Array(gifts).fill(propIds[turtleGift.item]);
    return { ...pay(seat, tortoiseScore * stake), tortoiseScore, props };
  },
};

function dropJewel({ seat, worth }: Catch): HitFields | undefined {
  if (seat.table.world.random() >= worth / coinsPerJewel) return undefined;
  seat.player.change({ jewel: 1 });
  return { props: [propIds.jewel] };
}

function payPrize(caught: Catch): HitFields {
  const { seat, fish, worth } = caught;
  const type = typeOf(fish);
  for (const plugin of seat.table.host.plugins) {
    const fields = plugin.prizes?.[type]?.(caught);
    if (fields) return fields;
  }
  return prizes[type]?.(caught) ?? pay(seat, worth);
}

const addDrop = (fields: HitFields, drop: HitFields = {}): HitFields => ({
  ...fields,
  ...drop,
  gainCoins: (fields.gainCoins ?? 0) + (drop.gainCoins ?? 0),
  props: [...(fields.props ?? []), ...(drop.props ?? [])],
});

/** Grants the prize and the drops of a catch, and returns the fields that describe them. */
export function award(seat: Seat, fish: Fish, stake: number): HitFields {
  const caught = { seat, fish, stake, worth: fish.value * stake };
  const fields = addDrop(payPrize(caught), dropJewel(caught));
  if (seat.isRobot) return fields;
  return seat.table.host.plugins.reduce((sum, plugin) => addDrop(sum, plugin.drops?.(caught)), fields);
}
