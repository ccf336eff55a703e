import { ROOM } from '#src/framework/rooms.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import type { PropName } from '#src/ui/items.ts';

/** Durations of props, in seconds. Those that depend on the VIP level are in the item's `effectValue`. */
export const propSeconds = { locate: 20, freeze: 10, crazyFree: 30, cloneFree: 30 };

/** The cannon level that "freeze" requires. */
export const freezeLevel = 50;

export interface Call {
  fish: FishName;
  rooms: number[];
  /** A skill of VIPs, which costs its price in diamonds each time. Any other call uses up the item. */
  isSkill?: true;
  /** The cooldown in seconds, shared by the whole table. */
  rest?: number;
  /** The error code for summoning during the cooldown. */
  refusal: number;
}

/** Fish that players can summon. */
export const calls: Partial<Record<PropName, Call>> = {
  dragonBall: {
    fish: 'fish_nezha',
    rooms: [ROOM.dragonBall, ROOM.dragonPalace, ROOM.vipDragonBall],
    isSkill: true,
    refusal: 50,
  },
  coral: { fish: 'fish_guichengxiang', rooms: [ROOM.pearl], isSkill: true, rest: 180, refusal: 86 },
  queenCard: { fish: 'fish_king', rooms: [ROOM.poker], refusal: 91 },
};
