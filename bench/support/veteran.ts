import { stage } from '#engine';
import { gx, Transfer } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { makeVeteran } from '#server/kit/veteran.ts';
import { skipGreetings, skipRoomGuides } from '#src/dev/shortcuts.ts';
import type { LocalServer } from '../../test/local-server.ts';
import type { Game } from '../../test/play.ts';

export interface Veteran {
  game: Game;
  server: LocalServer;
  player: Player;
}

/**
 * Logs a veteran in and opens the lobby. Replaces `arriveInLobby`, which needs the test runner and can't run in a page.
 */
export async function logInVeteran(game: Game, server: LocalServer): Promise<Veteran> {
  skipGreetings();
  skipRoomGuides();
  const { players } = server.game;
  const player = makeVeteran(players.add());
  gx.GameManager.onGetToken({ accessToken: players.giveToken(player, 'game') });
  await game.until(() => stage.scene?.find('HomeLayer') && !Transfer.transfer);
  await game.step(2);
  await game.closePopups();
  return { game, server, player };
}
