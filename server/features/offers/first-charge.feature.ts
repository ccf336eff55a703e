/*
 * Sells packs for a player's first payment, and a ladder of one-time packs that opens when that
 * offer is closed. The first payment ends the sale of all first-charge packs, whichever product it
 * was for. Items and display fields are functions of the player, because the cannon level and
 * earlier payments change them. On payment, `onPaid` adds what can't be expressed as items: the
 * cannon level and the skin.
 */
import type { Award } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../../game-server.ts';
import { raiseCannon } from '../../kit/cannons.ts';
import { DAY } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { awardsOf, type Goods } from '../../kit/mall.ts';
import type { Items, Player } from '../../kit/player.ts';
import { grantSkin } from '../../kit/skins.ts';
import { calabashes, type FirstChargePack, firstCharge } from '../../tables/offers.ts';
import { switches } from '../../tables/switches.ts';
import { cannonAward, skinAward } from './awards.ts';

const FIRST_CHARGE_SWITCH = 1;

/**
 * Rows appear in the order skin, cannon, items. The cannon row also carries the first award of the
 * substitute, for players who don't need the raise.
 */
function rowsOf({ skinId, cannon, items }: FirstChargePack): Award[] {
  const rows = awardsOf(items);
  if (cannon) {
    const raise = cannonAward(cannon.level, `炮倍#立即解锁${cannon.level}倍炮。`);
    rows.unshift({ ...raise, awardsReplace: awardsOf(cannon.instead)[0] });
  }
  return skinId ? [skinAward(skinId), ...rows] : rows;
}

/**
 * For a player who already has the cannon level, the raise would bring nothing, so the substitute
 * is given along with the items.
 */
function itemsFor(player: Player, { cannon, items }: FirstChargePack): Items {
  return cannon && player.cannonLevel >= cannon.level ? { ...cannon.instead, ...items } : items;
}

/** The three packs for a player's first payment, and the series of calabash packs that follows them. */
export default function firstChargeOffers(server: GameServer): Feature {
  const { mall, world } = server;
  // Counts from the creation of the account and stays at 0 after the deadline, never below.
  const timeLeft = (player: Player) => Math.max(0, player.createTime + firstCharge.days * DAY - world.now());
  // Only the value 0 turns the offer off; a switch missing from the table counts as on.
  const isFirstChargeOpen = (player: Player) =>
    switches[FIRST_CHARGE_SWITCH] !== 0 && !player.paid && timeLeft(player) > 0;

  const packs = firstCharge.packs.map(
    (pack, index): Goods => ({
      id: `first-charge-${index + 1}`,
      name: pack.name,
      price: pack.price,
      picture: pack.picture,
      // Must be evaluated before `onPaid` raises the cannon. Afterwards the player would seem to
      // have had the level already and would get the substitute as well.
      items: (player) => itemsFor(player, pack),
      // The first pack stays on sale after the countdown.
      isAvailable: (player) => !player.paid && (index === 0 || timeLeft(player) > 0),
      // A `buyFlag` of 0 means only "bought" here: the client recognises an expired pack by the countdown.
      fields: (player) => ({ awardsList: rowsOf(pack), buyFlag: player.paid ? 0 : 1 }),
      onPaid(player) {
        if (pack.cannon) raiseCannon(server, player, pack.cannon.level);
        if (pack.skinId) grantSkin(player, pack.skinId);
      },
    }),
  );

  const ladder: Goods[] = calabashes.map(({ price, worth, items }, index) => ({
    id: `calabash-${index + 1}`,
    name: `${index + 1}级葫芦礼包`,
    price,
    items,
    limit: { times: 1 },
    // The first step waits for the first-charge offer to close, and each later one for the step
    // before it to be used up. `ladder` can be read here because this runs only after the array
    // has been built.
    isAvailable: (player) =>
      index === 0 ? !isFirstChargeOpen(player) : mall.remaining(player, ladder[index - 1]!) === 0,
    fields: { level: index + 1, cornerDesc: worth },
  }));

  return {
    goods: [...packs, ...ladder],
    forPlayers: {
      GetNewFirstCharge: (player) => ({
        list: packs.map((goods) => mall.productOf(player, goods)),
        countDown: timeLeft(player),
      }),
      // The list is empty when no step can be bought at the moment.
      GetCalabash: (player) =>
        ladder.filter((goods) => mall.canBuy(player, goods)).map((goods) => mall.productOf(player, goods)),
    },
  };
}
