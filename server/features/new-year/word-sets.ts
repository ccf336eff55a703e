import { cashShare, completeSets } from '#src/features/lobby-events/new-year/words.ts';
import type { GameServer } from '../../game-server.ts';
import type { Player } from '../../kit/player.ts';
import { newYear, words } from '../../tables/new-year.ts';

const setsOf = (player: Player) => completeSets(words.map((word) => player.count(word)));

export const allSets = ({ players }: GameServer) =>
  players.all.reduce((sum, player) => sum + setsOf(player), newYear.seededSets);

/** What the player's complete sets are worth now, in fen. */
export const wordCashOf = (server: GameServer, player: Player) =>
  cashShare(setsOf(player), allSets(server), newYear.jackpot);

/** Takes the complete sets, whose cash the caller pays out. */
export function redeemSets(player: Player) {
  const sets = setsOf(player);
  return player.change(Object.fromEntries(words.map((word) => [word, -sets])));
}
