import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { developmentOf, makeExtremeVeteran, makeVeteran } from '../kit/veteran.ts';

/** The switch that keeps players with strong cannons out of the beginners' rooms. */
const ENTRY_LEVEL_LIMIT = 124;

/** Shortcuts for the development page. A production server doesn't have them. */
export default function development({ events, options, players }: GameServer): Feature {
  if (!options.isDevelopment) return {};

  /** A POST to this page creates a player and returns their access token. */
  const creationPage = (prepare: typeof makeVeteran) => (_: string, isPosted: boolean) => {
    if (!isPosted) return '<form method="post"><button>Create a veteran</button></form>';
    const player = prepare(players.add());
    // The token skips the platform login, which would send this event.
    events.emit('login', { player });
    return `<output>${players.giveToken(player, 'game')}</output>`;
  };

  return {
    switches: (player): Record<number, 0 | 1> =>
      developmentOf(player).isVeteran ? { [ENTRY_LEVEL_LIMIT]: 0 } : {},

    pages: {
      '/api/dev/veteran': creationPage(makeVeteran),
      '/api/dev/extreme': creationPage(makeExtremeVeteran),
    },
  };
}
