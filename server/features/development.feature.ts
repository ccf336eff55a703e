import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { developmentOf, makeVeteran } from '../veteran.ts';

/** The switch that keeps players with strong cannons out of the beginners' rooms. */
const ENTRY_LEVEL_LIMIT = 124;

/** Shortcuts for the development page. A production server doesn't have them. */
export default function development({ events, options, players }: GameServer): Feature {
  if (!options.isDevelopment) return {};

  /** A veteran's token skips the platform login, so the features hear of the login here. */
  function logInVeteran() {
    const player = makeVeteran(players.add());
    events.emit('login', { player });
    return players.giveToken(player, 'game');
  }

  return {
    switches: (player): Record<number, 0 | 1> =>
      developmentOf(player).isVeteran ? { [ENTRY_LEVEL_LIMIT]: 0 } : {},

    pages: {
      /** A POST creates a veteran and answers with their access token. */
      '/api/dev/veteran': (_, isPosted) =>
        isPosted
          ? `<output>${logInVeteran()}</output>`
          : '<form method="post"><button>Create a veteran</button></form>',
    },
  };
}
