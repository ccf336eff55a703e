import { CannonLocateMsg, CannonPropMsg, type FishTarget } from '#src/room/messages/index.ts';
import { type PropName, propNames } from '#src/ui/items.ts';
import { NO_BOSS_HERE, Refusal, SHORT_OF_ITEMS, TOO_LOW_VIP } from '../kit/refusal.ts';
import { items } from '../tables/items.ts';
import { type Call, calls, freezeLevel, propSeconds } from '../tables/props.ts';
import { vipLevels } from '../tables/vip.ts';
import { on } from './connection.ts';
import type { Seat } from './seat.ts';

const UNUSABLE = 14;
const IN_USE = 15;

/** The most cannons that "clone" gives a seat. Each may lock on its own fish. */
const MAX_CANNONS = 4;
const FREE_STRENGTH = 2;
/** Milliseconds before a prop expires from which the next use is accepted: clients count frames, and may be early. */
const RENEWAL_GRACE = 500;

/** An item's duration for a player, and the factor by which it raises the cost of shots. */
function effectOf(name: PropName, { isRobot, player: { cannonLevel, vipLevel } }: Seat) {
  switch (name) {
    case 'freeze':
      return cannonLevel < freezeLevel ? undefined : { seconds: propSeconds.freeze, costRate: 1 };
    case 'locate':
    case 'cloneFree':
      return { seconds: propSeconds[name], costRate: 1 };
    case 'crazyFree':
      return { seconds: propSeconds.crazyFree, costRate: FREE_STRENGTH };
    case 'crazy':
    case 'clone': {
      // Robots use these whatever their VIP level.
      const step = vipLevels[vipLevel - 1]?.openSkillArray[name === 'crazy' ? 0 : 1] ?? (isRobot ? 1 : 0);
      if (!step) return undefined;
      const [seconds, strength] = items[name].effectValue!.split('#')[step - 1]!.split(',').map(Number);
      return { seconds: seconds!, costRate: name === 'crazy' ? strength! : 1 };
    }
  }
}

/** Consumes one of the player's items, or charges its price if they have none. */
function pay(seat: Seat, name: PropName) {
  const { player } = seat;
  const { buyDiamond } = items[name];
  if (player.count(name)) seat.report(player.change({ [name]: -1 }));
  else if (buyDiamond) seat.report(player.change({ jewel: -buyDiamond }));
  else throw new Refusal(SHORT_OF_ITEMS);
}

/** Starts an item's effect on the cannon or the whole sea. Returns its duration in seconds. */
function start(seat: Seat, name: PropName): number {
  const { table } = seat;
  const effect = effectOf(name, seat);
  if (!effect) throw new Refusal(UNUSABLE);
  const { seconds, costRate } = effect;
  if (name === 'freeze') {
    pay(seat, name);
    table.freeze(seconds);
  } else {
    const remaining = (seat.prop?.until ?? 0) - table.world.now();
    if (remaining > RENEWAL_GRACE || seat.weapon) throw new Refusal(IN_USE);
    pay(seat, name);
    seat.prop = { costRate, until: table.world.now() + seconds * 1000 };
  }
  return seconds;
}

/** Summons a fish with an item. Returns the cooldown in seconds. */
function callFish(seat: Seat, name: PropName, { fish, rooms, isSkill, rest = 0, refusal }: Call): number {
  const { player, table } = seat;
  if (!rooms.includes(table.roomId)) throw new Refusal(NO_BOSS_HERE);
  if (isSkill && !player.vipLevel) throw new Refusal(TOO_LOW_VIP);
  if (!table.canCall(fish)) throw new Refusal(refusal);
  if (isSkill) seat.report(player.change({ jewel: -items[name].buyDiamond! }));
  else pay(seat, name);
  table.call(fish, rest);
  return rest;
}

export function useProp(seat: Seat, propId: number) {
  const name = propNames[propId];
  if (!name) throw new Refusal(UNUSABLE);
  const call = calls[name];
  const propTime = call ? callFish(seat, name, call) : start(seat, name);
  seat.table.send(CannonPropMsg, { place: seat.place, propId, propTime });
}

/** Broadcasts which fish the seat has locked on, at most one per cannon. */
export function lockOn({ place, runningProp, table }: Seat, targets: FishTarget[]) {
  if (runningProp) table.send(CannonLocateMsg, { place, targets: targets.slice(0, MAX_CANNONS) });
}

export const propHandlers = [
  on(CannonPropMsg, (seat: Seat, { propId }) => useProp(seat, propId)),
  on(CannonLocateMsg, (seat: Seat, { targets }) => lockOn(seat, targets)),
];
