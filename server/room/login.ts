import type { Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import type { Players } from '../players.ts';

/** The rooms' error code for an invalid or expired token. HTTP requests use another. */
export const NOT_LOGGED_IN = 18;

/** Finds the player who sent a room message, or refuses the message. */
export function senderOf(players: Players, token: string): Player {
  const player = players.byToken(token);
  if (!player) throw new Refusal(NOT_LOGGED_IN);
  return player;
}
