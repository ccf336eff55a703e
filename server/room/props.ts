import { type PropName, propNames } from '#src/platform/account/prop-names.ts';
import { CannonLocateMsg, CannonPropMsg, type FishTarget } from '#src/room/messages/index.ts';
import type { Player } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { items } from '../tables/items.ts';
import { type Call, calls, freezeLevel, propSeconds } from '../tables/props.ts';
import { vipLevels } from '../tables/vip.ts';
import { on } from './line.ts';
import type { Seat } from './seat.ts';

const UNUSABLE = 14;
const IN_USE = 15;
const TOO_LOW_VIP = 19;
const NO_BOSS_HERE = 51;
const NONE_LEFT = 87;

/** "clone" makes no more cannons of one. Each may have a fish of its own. */
const MOST_CANNONS = 4;
const FREE_STRENGTH = 2;

/** How long a prop works for a player, and how strongly where that matters. */
function effectOf(name: PropName, { cannonLevel, vipLevel }: Player) {
  switch (name) {
    case 'freeze':
      if (cannonLevel < freezeLevel) return undefined;
      return { seconds: propSeconds.freeze, strength: 1 };
    case 'locate':
      return { seconds: propSeconds.locate, strength: 1 };
    case 'crazyFree':
    case 'cloneFree':
      return { seconds: propSeconds[name], strength: FREE_STRENGTH };
    case 'crazy':
    case 'clone': {
      const step = vipLevels[vipLevel - 1]?.openSkillArray[name === 'crazy' ? 0 : 1];
      if (!step) return undefined;
      const [seconds, strength] = items[name].effectValue!.split('#')[step - 1]!.split(',').map(Number);
      return { seconds: seconds!, strength: strength! };
    }
  }
}

/** Takes one of the player's items, or its price where none is left. */
function pay(seat: Seat, name: PropName) {
  const { player } = seat;
  const { buyDiamond } = items[name];
  if (player.count(name)) seat.report(player.change({ [name]: -1 }));
  else if (buyDiamond) seat.report(player.change({ jewel: -buyDiamond }));
  else throw new Refusal(NONE_LEFT);
}

/** Uses an item at the table: on the own cannon, on the whole sea, or to call a fish. */
export function useProp(seat: Seat, propId: number) {
  const { place, player, table } = seat;
  const name: PropName | undefined = propNames[propId as keyof typeof propNames];
  const call = name && calls[name];
  const effect = name && effectOf(name, player);
  let propTime = 0;
  if (call) {
    checkCall(seat, call);
    pay(seat, name);
    propTime = call.rest ?? 0;
    table.call(call.fish, propTime);
  } else if (effect) {
    if (name !== 'freeze' && (seat.runningProp || seat.weapon)) throw new Refusal(IN_USE);
    pay(seat, name);
    propTime = effect.seconds;
    if (name === 'freeze') table.freeze(propTime);
    else {
      const until = table.world.now() + propTime * 1000;
      seat.prop = { costRate: name.startsWith('crazy') ? effect.strength : 1, until };
    }
  } else throw new Refusal(UNUSABLE);
  table.tell(CannonPropMsg, { place, propId, propTime });
}

function checkCall({ player, table }: Seat, { fish, rooms, isForVips, refusal }: Call) {
  if (!rooms.includes(table.roomId)) throw new Refusal(NO_BOSS_HERE);
  if (isForVips && !player.vipLevel) throw new Refusal(TOO_LOW_VIP);
  if (!table.canCall(fish)) throw new Refusal(refusal);
}

/** Locks the cannon on fish. All are told of as many as there can be cannons. */
export function lockOn({ place, runningProp, table }: Seat, targets: FishTarget[]) {
  if (runningProp) table.tell(CannonLocateMsg, { place, targets: targets.slice(0, MOST_CANNONS) });
}

export const propHandlers = [
  on(CannonPropMsg, (seat: Seat, { propId }) => useProp(seat, propId)),
  on(CannonLocateMsg, (seat: Seat, { targets }) => lockOn(seat, targets)),
];
