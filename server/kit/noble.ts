import { type Player, playerState } from './player.ts';

/** Until when a player is a noble, in milliseconds. Membership cards extend it. */
export const nobilityOf = playerState('nobility', () => ({ until: 0 }));

/** Nobles have auto fire and a cannon skin of their own. */
export const isNoble = (player: Player, now: number) => nobilityOf(player).until > now;
