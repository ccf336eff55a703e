import {
  BulletHitFishMsg,
  CannonBrokenMsg,
  CannonFireMsg,
  CannonLevelMsg,
  CannonSkinMsg,
  CannonUpgradeMsg,
  PropsChangeMsg,
  RefreshUserCoinsMsg,
} from '#src/room/messages/index.ts';
import { ALL_UNLOCKED, unlockCannon } from '../kit/cannons.ts';
import { Refusal } from '../kit/refusal.ts';
import { wearSkin } from '../kit/skins.ts';
import { returnOf } from '../tables/catches.ts';
import { catchFish, isReserved, totalWorthOf } from './catches.ts';
import { on } from './connection.ts';
import { award } from './prizes.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';

/** A hit as a client reports it. */
interface Hit {
  fishId: number;
  fishOrder: number;
  /** The level that the bullet was fired with. */
  level: number;
}

export function fire(seat: Seat, rotation: number) {
  const { place, player, table } = seat;
  if (table.host.plugins.some((plugin) => plugin.mayShoot?.(seat) === false)) return;
  const stake = seat.shoot();
  // The next hit's response corrects the client's coin total.
  if (!stake) return;
  table.send(CannonFireMsg, { place, rotation });
  if (!seat.isRobot) table.host.events.emit('shot', { player, seat, stake: table.isFree ? 0 : stake });
}

/** Decides a hit, and sends the result and the player's new totals to the table. */
export function hit(seat: Seat, { fishId, fishOrder, level }: Hit) {
  const { place, table } = seat;
  const stake = seat.takeBullet(level);
  const fish = table.sea.find(fishId, fishOrder);
  const isCaught = fish !== undefined && stake > 0 && table.world.random() < chanceOf(seat, fish);
  const gains = isCaught ? award(seat, fish, stake) : fish && stake ? payMiss(seat, fish, stake) : {};
  if (isCaught) catchFish(seat, fish, { by: 'bullet', stake, coins: gains.gainCoins ?? 0 });
  const fields = { ...gains, ...table.collect((plugin) => plugin.hitFields?.(seat)) };
  const { coins, jewels } = seat;
  table.send(BulletHitFishMsg, { place, fishId, fishOrder, level, ...fields, isCaught, coins, jewels });
}

function payMiss(seat: Seat, fish: Fish, stake: number) {
  const miss = { seat, fish, stake, worth: fish.value * stake };
  return seat.table.collect((plugin) => plugin.misses?.[fish.kind]?.(miss));
}

/** Inversely proportional to the prize, so that every fish has the same expected return. */
function chanceOf({ isRobot, table }: Seat, fish: Fish) {
  if (isRobot && isReserved(fish)) return 0;
  return returnOf(table.roomId) / (fish.value * totalWorthOf(fish));
}

export function setLevel(seat: Seat, level: number) {
  const { place, player, table } = seat;
  seat.level = table.levelFor(player, level);
  table.send(CannonLevelMsg, { place, level: seat.level });
}

export const shootingHandlers = [
  on(CannonFireMsg, (seat: Seat, { rotation }) => fire(seat, rotation)),
  on(BulletHitFishMsg, hit),
  on(CannonLevelMsg, (seat: Seat, { level }) => setLevel(seat, level)),
  on(CannonBrokenMsg, ({ place, table }: Seat) => table.send(CannonBrokenMsg, { place })),

  on(CannonSkinMsg, ({ place, player, table }: Seat, { skinId }) => {
    wearSkin(table.world, player, skinId);
    table.send(CannonSkinMsg, { place, skinId });
  }),

  on(CannonUpgradeMsg, (seat: Seat) => {
    if (seat.table.isPearl) throw new Refusal(ALL_UNLOCKED);
    const { boxAward, props, propertyChange } = unlockCannon(seat.table.host, seat.player);
    // The client takes new counts from this message only; the response's `props` just name what to show.
    if (props.length) seat.send(PropsChangeMsg, { props });
    seat.send(CannonUpgradeMsg, { propertyChange: propertyChange.propertys, boxAward, props });
  }),

  // Rooms and shop share the same player records, so there is nothing to synchronise.
  on(RefreshUserCoinsMsg, (seat: Seat) => seat.send(RefreshUserCoinsMsg, { code: 0 })),
];
