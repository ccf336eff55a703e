import { FIREABLE_WARHEADS } from '#src/features/room-menu/panels/warhead-kinds.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { JinLiAwardMsg, MermaidAwardMsg } from '#src/room/messages/index.ts';
import type { PropName } from '#src/ui/items.ts';
import { MAX_TOTAL, propIds } from '../kit/player.ts';
import { coinsPerCredit, coinsPerJewel, luck, warheads } from '../tables/catches.ts';
import { totalWorthOf } from './catches.ts';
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

/** The worth of a fish's prize besides its coins. */
const extraOf = ({ fish, worth }: Catch) => worth * (totalWorthOf(fish) - 1);

/** Gives as many of an item as an amount of coins pays for on average, and returns the hit's field for them. */
export function give(seat: Seat, name: PropName, price: number, coins: number): HitFields {
  const count = roundByChance(seat.table.world, coins / price);
  if (count) seat.report(seat.player.change({ [name]: count }));
  return { props: Array(count).fill(propIds[name]) };
}

/** Gives warheads of the most valuable kind that an amount pays for. */
function giveWarheads(seat: Seat, coins: number): HitFields {
  const kind = FIREABLE_WARHEADS.filter((name) => warheads[name]! <= coins).at(-1) ?? FIREABLE_WARHEADS[0]!;
  return give(seat, kind, warheads[kind]!, coins);
}

const leaveWeapon = (type: Weapon['type']) => (caught: Catch) => {
  const { seat, fish, stake, worth } = caught;
  const weaponWorth = extraOf(caught);
  // A seat holds only one weapon, and robots can't fire any: in both cases it is paid out in coins.
  if (seat.weapon || seat.isRobot) return pay(seat, worth + weaponWorth);
  arm(seat, type, fish, stake, Math.round(weaponWorth * drawLuck(seat).factor));
  return pay(seat, worth);
};

/** Prizes of fish that don't simply pay their worth. */
const prizes: { [Kind in FishKind]?: (it: Catch) => HitFields } = {
  fish_jiguangyu: leaveWeapon('drill'),
  fish_bomb: leaveWeapon('bomb'),

  /** The player gets the coins only after the dice game. */
  fish_shaiziyu({ seat, worth }) {
    if (seat.dice) return pay(seat, worth);
    seat.dice = new DiceGame(seat, worth);
    return { gainCoins: worth };
  },

  fish_huafeiyu(caught) {
    const { seat, worth } = caught;
    return { ...pay(seat, worth), ...give(seat, 'cardHF', coinsPerCredit, extraOf(caught)) };
  },

  fish_nezha(caught) {
    const { seat, worth } = caught;
    return { ...pay(seat, worth), ...giveWarheads(seat, extraOf(caught)) };
  },

  /** The koi displays all of its possible payouts. */
  fish_jinli({ seat, worth }) {
    const { factor } = drawLuck(seat);
    const awardConfig = luck.map((each) => worth * each.factor);
    seat.table.send(JinLiAwardMsg, { place: seat.place, awardType: worth * factor, awardConfig });
    return pay(seat, worth * factor);
  },

  fish_meirenyu({ seat, fish, worth }) {
    const { factor, reels } = drawLuck(seat);
    const gains = pay(seat, worth * factor);
    const { coins, place, table } = seat;
    const imageNum = oneOf(table.world, reels);
    const awardRate = fish.value * factor;
    table.send(MermaidAwardMsg, { ...gains, place, imageNum, awardRate, coins });
    return gains;
  },

  /** In the pearl room, the turtle's score is drawn digit by digit. */
  fish_guichengxiang(caught) {
    const { seat, fish, stake, worth } = caught;
    const { isPearl, world } = seat.table;
    if (!isPearl) return pay(seat, worth);
    const { factor } = drawLuck(seat);
    const tortoiseScore = Math.round(fish.value * factor * (0.5 + world.random()));
    const gifts = giveWarheads(seat, extraOf(caught) * factor);
    return { ...pay(seat, tortoiseScore * stake), ...gifts, tortoiseScore };
  },
};

function dropJewel({ seat, worth }: Catch): HitFields | undefined {
  if (seat.table.world.random() >= worth / coinsPerJewel) return undefined;
  seat.player.change({ jewel: 1 });
  return { props: [propIds.jewel] };
}

function payPrize(caught: Catch): HitFields {
  const { seat, fish, worth } = caught;
  for (const plugin of seat.table.host.plugins) {
    const fields = plugin.prizes?.[fish.kind]?.(caught);
    if (fields) return fields;
  }
  return prizes[fish.kind]?.(caught) ?? pay(seat, worth);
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
