import { PirateTurntableEventDropMsg } from '#src/room/messages/index.ts';
import { COIN_MULTIPLIER, RANDOM_PRIZE } from '#src/ui/items.ts';
import { countsOf, multiplyItems, playerState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { draw, oneOf } from '../../room/chance.ts';
import type { Seat } from '../../room/seat.ts';
import { wheelSlots } from '../../tables/pirates.ts';

const NOTHING_TO_CLAIM = 39;

/** The wheels that a player has won and not spun yet, with the level and coins of their boats. */
export const wheelsOf = playerState('pirateWheels', () => [] as { level: number; coins: number }[]);

export const describeWheel = (level: number) =>
  wheelSlots.map((slot, index) => {
    const place = { rewardId: index + 1, rewardLv: level };
    if ('percent' in slot) return { ...place, propId: COIN_MULTIPLIER, propNum: slot.percent };
    if ('oneOf' in slot) return { ...place, propId: RANDOM_PRIZE, propNum: 1 };
    return { ...place, ...countsOf(multiplyItems(slot.item, level))[0]! };
  });

/** Spins the newest wheel. The client credits the prize when its animation has ended. */
export function spinWheel({ player, place, table }: Seat) {
  const wheel = wheelsOf(player).pop();
  if (!wheel) throw new Refusal(NOTHING_TO_CLAIM);
  const slot = draw(table.world, wheelSlots, ({ weight }) => weight);
  const prize =
    'percent' in slot
      ? { coin: Math.round(wheel.coins * (slot.percent / 100 - 1)) }
      : multiplyItems('item' in slot ? slot.item : oneOf(table.world, slot.oneOf), wheel.level);
  player.change(prize);
  table.send(PirateTurntableEventDropMsg, {
    playerId: player.id,
    place,
    rewardIndex: wheelSlots.indexOf(slot) + 1,
    propInfo: countsOf(prize),
  });
}
